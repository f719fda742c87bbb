import { getRecord, postJson } from '@/common/api/base'
import type { Code, Flag } from '@/common/codes'
import { $nRouter } from '@/common/tools/router'
import { openLogin } from '@/store/registration'
import { useInfoStore } from '@/store/selfShop/info'
import { currentCustomer, isLoggedIn } from '@/store/session'

/** What a member of the club has posted: a text, with pictures or a video. */
export interface Post {
  number: string
  publishMemberNo?: string
  publishEntity?: {
    name?: string
    avatarUrl?: string
    /** 0 female, 1 male. */
    sex?: Code
    afterFewYear?: string
    constellation?: string
  }
  textContent?: string
  /** 1 pictures, 2 video. */
  contentType?: Code
  imgUrlList?: string[]
  videoUrl?: string
  createTime?: string
  /** By kind; 1 is liking. */
  interactiveMap?: Record<string, Likes>
}

export interface Likes {
  interacted?: Flag
  count?: Code
}

/** Likes a post, or takes the like back: the server turns it round, whichever it was. `false`: nobody is logged in. */
export async function toggleLike(postNo: string): Promise<boolean> {
  if (!(await isLoggedIn())) {
    void openLogin()
    return false
  }
  const { customerNo } = await currentCustomer()
  await postJson('/interactiveRecord/interaction', {
    operateEntityType: 7,
    operateEntityNo: customerNo,
    ownerEntityType: 8,
    ownerEntityNo: useInfoStore().appNo,
    type: 1,
    relatedType: 0,
    relatedNo: postNo,
  })
  return true
}

export const openMember = (number?: string, customerName?: string): Promise<void> =>
  $nRouter.push('/packageCustomer1/customer/customer-info', { number, customerName })

/* ---- the contest of a category: members apply with one of their posts, and likes make them popular ---- */

export interface Application {
  isApplied?: Flag
  isCanApply?: Flag
  /** The post that the member has applied with. */
  contentNo?: string
}

export const getApplication = (categoryNo?: string): Promise<Application> =>
  getRecord<Application>('/vostrelPopularity/getApplyInfo', { categoryNo })

/** Where the server has the texts of the contest. */
export const CONTEST_TEXTS = '/vostrelPopularity/popupInfo'
export const contestTexts = {
  beforeApplying: 0,
  applied: 1,
  notApplied: 2,
  background: 3,
  places: 4,
} as const
