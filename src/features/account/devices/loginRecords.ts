/*
 * Describes a login as the server reports it and turns its codes into the words shown for them.
 * Codes may be numbers or strings, so they are compared through `sameCode` and not with `===`. The
 * tables translate a single code, while the functions take a whole record and have a word for
 * codes they don't single out.
 */
import { sameCode } from '@/common/codes'
import { settings } from '@/common/settings'
import { bracketed } from '@/common/tools/entityText'

/** One login of an entity on a device. */
export interface LoginRecord {
  numberStr: string
  sessionNo?: string
  /** 0 offline. */
  status?: number | string
  currentDeviceFlag?: boolean
  /** 0 a user, else a business entity. */
  entityType?: number | string
  entityNo?: string
  inviteCode?: string
  nickname?: string
  /** Who logged in on the entity's behalf. */
  proxyUserInviteCode?: string
  proxyUserNickname?: string
  brandType?: number | string
  deviceType?: number | string
  deviceModel?: string
  deviceName?: string
  osType?: number | string
  container?: string
  terminalType?: number | string
  ip?: string
  userAgent?: string
  loginActionRecordNo?: string
  createTimeStr?: string
  expireTimeStr?: string
  offlineTimeStr?: string
}

export const loginStates = { 0: '离线', 1: '在线' }
/**
 * The keys have a gap: there is no word for 2, so readers need to cope with a missing entry.
 */
export const deviceTypes = { 0: '手机', 1: '平板', 3: '电脑', 4: '电视' }
export const osTypes = { 0: 'iOS', 1: 'Android', 2: 'Windows', 3: 'MacOS', 4: '其他' }
export const terminalTypes = { 0: 'APP', 1: '小程序', 2: 'H5' }

export const isOffline = (record: LoginRecord): boolean => sameCode(record.status, 0)
/**
 * Any code other than 0 reads as online, so 2 would, too, though `loginStates` has no entry for
 * it.
 */
export const stateOf = (record: LoginRecord): string => (isOffline(record) ? '离线' : '在线')
export const brandOf = (record: LoginRecord, other = '其他品牌'): string =>
  sameCode(record.brandType, 0) ? settings.brand : other
export const ownerOf = ({ inviteCode, nickname }: LoginRecord): string => bracketed(inviteCode, nickname)
