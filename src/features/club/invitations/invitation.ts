import { sameCode, type Code, type Flag } from '@/common/codes'
import type { Params } from '@/common/tools/utils'
import { asCustomer, useOperator } from '@/store/acting'
import type { OperateEntity } from '@/store/entities'
import { currentCustomer } from '@/store/session'
import type { Notice } from '../ClubNotice.vue'
import { showServerNotice } from '../notice'

interface Region {
  name?: string
}

/** Something for which a member of the club looks for company, and pays those who come. */
export interface Invitation {
  number?: string
  labelNameList?: string[]
  /** When, as the server words it. */
  invitedTime?: string
  /** Until when it lasts. */
  expirationTime?: string
  /** In yuan, for each person. */
  unitPrice?: string | number
  locationInfo?: Partial<Record<'provinceInfo' | 'cityInfo' | 'districtInfo' | 'townInfo', Region>> & {
    detailSite?: string
  }
  /** How many are wanted, have applied, and have been chosen. */
  inviteNumber?: string | number
  applyCount?: string | number
  selectedCount?: string | number
  /** 0 it goes on; anything else: it has ended. */
  status?: Code
  /** In lists: the user has applied (0) or been chosen (1). */
  relationType?: Code
  isCreator?: Flag
}

/** As its own page tells it. */
export interface InvitationDetail extends Invitation {
  /** Only the host's page shows it. */
  phone?: string
  /** The host's customer number. */
  createNo?: string
  creatorInviteCode?: string
  creatorNickName?: string
  creatorMobilePhone?: string
  createTime?: string
  applyCustomerInfoList?: Applicant[]
}

/** Somebody who would like to come. */
export interface Applicant {
  customerNo?: string
  nickName?: string
  avatarUrl?: string
  /** 0 female, 1 male. */
  sex?: Code
  afterFewYear?: string
  constellation?: string
  /** 3: a talent whom the club has verified. */
  infoCollectAuditStatus?: Code
  infoCollectNo?: string
  /** 1: has been chosen. */
  type?: Code
}

export const isOngoing = ({ status }: Invitation): boolean => sameCode(status, 0)

export const relations = { 0: '已报名', 1: '已选定' }

export const regionOf = ({ locationInfo: place = {} }: Invitation): string =>
  [place.provinceInfo, place.cityInfo, place.districtInfo, place.townInfo]
    .map((region) => region?.name ?? '')
    .join('')

/** For whom the club's pages ask: a manager acts for their seller, everybody else for themselves. */
export function useMember() {
  const { operator } = useOperator()
  return async (isManager: boolean): Promise<OperateEntity> => {
    const nobody = { operateEntityNo: '', operatedEntityNo: '' }
    if (isManager) return { ...nobody, ...operator() }
    await currentCustomer()
    return { ...nobody, ...asCustomer() }
  }
}

/** What the server says before something is done to an invitation, and sometimes after it. */
const words = { apply: 0, applied: 1, choose: 2, finish: 3, cancel: 4, chosen: 5, create: 6 } as const

export const say = (about: keyof typeof words, notice?: Notice, beside?: Params): Promise<void> =>
  showServerNotice('/inviteAppointment/popupInfo', { type: words[about], ...beside }, notice)
