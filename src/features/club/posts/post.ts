import { getRecord, postJson } from '@/common/api/base'
import { isOn, type Code, type Flag } from '@/common/codes'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { appEvents, useAppEvent } from '@/platform/events'
import { topPage } from '@/platform/pages'
import { useInfoStore } from '@/store/modules/info'
import { askLogin, currentCustomer } from '@/store/session'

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

const LIKED = Symbol('liked')
interface Liked {
  postNo: string
  likes: Likes
}

/** Likes a post, or takes the like back: the server turns it round, whichever it was. Who shows the post hears of it. */
export async function toggleLike(postNo: string, { interacted, count }: Likes): Promise<void> {
  if (!(await askLogin())) return
  const { customerNo } = await currentCustomer()
  await postJson('/interactiveRecord/interaction', {
    operateEntityType: Number(party.customer),
    operateEntityNo: customerNo,
    ownerEntityType: Number(party.app),
    ownerEntityNo: useInfoStore().appNo,
    type: 1,
    relatedType: 0,
    relatedNo: postNo,
  })
  const liked = isOn(interacted)
  const likes = { interacted: !liked, count: Math.max(Number(count || 0) + (liked ? -1 : 1), 0) }
  appEvents.emit(LIKED, { postNo, likes } satisfies Liked)
}

/** The user has liked a post or taken the like back, on whichever page. */
export const useLikes = (changed: (postNo: string, likes: Likes) => void): void =>
  useAppEvent(LIKED, (liked) => {
    const { postNo, likes } = liked as Liked
    changed(postNo, likes)
  })

const POSTED = Symbol('posted')
/** The user has published a post. */
export const tellPosted = (): void => appEvents.emit(POSTED)
export const usePosted = (shown: () => void): void => useAppEvent(POSTED, shown)

const MEMBER = 'packageCustomer1/customer/customer-info'
/** Unless it is their page that is open. */
export async function openMember(number?: string, customerName?: string): Promise<void> {
  const page = topPage()
  if (page?.route !== MEMBER || page.query.number !== number)
    await $nRouter.push(`/${MEMBER}`, { number, customerName })
}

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
