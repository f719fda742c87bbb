import { labelOf, type Code } from '@/common/codes'
import { party } from '@/common/tables'
import { readJson } from '@/common/tools/utils'
import type { Query } from '@/platform/query'
import type { Operator } from '@/store/acting'

/** An official account, or a mini program: the server keeps both in the same way. */
export interface Account {
  number: string
  name?: string
  iconUrl?: string
  /** "0" service account, "1" subscription account. */
  type?: Code
  status?: Code
  statusComment?: string
  connectionStatus?: Code
  connectionStatusComment?: string
  connectionFailedReason?: string
  belongEntityInfo?: string
  belongEntityInviteCode?: string
  belongEntityOwnerInfo?: string
  belongEntityOwnerInviteCode?: string
  createTime?: string
  updateTime?: string
  basicInfoAuditStatus?: Code
  detailInfoAuditStatus?: Code
  accountInfoAuditStatus?: Code
  showBasicInfoAuditStatusFlag?: Code
  showDetailInfoAuditStatusFlag?: Code
  showAccountInfoAuditStatusFlag?: Code
}

/** Which account an address is about: it says the number, or has a record with it. */
export const accountNoIn = ({ publicAccountNo, itemInfo }: Readonly<Partial<Query>>): string | undefined =>
  publicAccountNo ?? readJson<Account>(itemInfo)?.number

export const officialAccount = 0
export const miniProgram = 2
export type AccountKind = typeof officialAccount | typeof miniProgram

/** What is told to the platform of an account, each part with a review of its own. Calls know them by their codes. */
export type Track = '0' | '1' | '2'
export const tracks = {
  0: { name: '基本信息', field: 'basicInfo', flag: 'showBasicInfoAuditStatusFlag' },
  1: { name: '详细信息', field: 'detailInfo', flag: 'showDetailInfoAuditStatusFlag' },
  2: { name: '登记信息', field: 'accountInfo', flag: 'showAccountInfoAuditStatusFlag' },
} as const
const allTracks: Track[] = ['0', '1', '2']

/** Some are registered as they are, and have no other track than that. */
export const tracksOf = (account: Partial<Account>): Track[] =>
  allTracks.filter((track) => Number(account[tracks[track].flag]))

/** How far the review of a track is. */
export const review = { reviewed: '1', withdrawn: '2', approved: '3', rejected: '4' } as const

/** In lists and on the page of an account; the forms of its tracks have words of their own. */
const reviewInfo = { 1: '审核中', 2: '撤销审核', 3: '审核通过', 4: '审核未通过' }

export const reviewOf = (record: object, track: Track): string => {
  const status = String((record as Record<string, unknown>)[`${tracks[track].field}AuditStatus`] ?? '')
  return status === '0' ? '' : status
}

const tones = { 1: 'warn', 2: 'off', 3: 'good', 4: 'bad' }
export const toneOf = (status: unknown): string => labelOf(tones, status)

export const reviewText = (status: unknown): string => labelOf(reviewInfo, status)

/** Whoever runs the platform, or a business party, registers for others and decides. */
export const isOffice = ({ isRole }: Operator): boolean => isRole(party.business, party.system)
