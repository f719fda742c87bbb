import type { Code, CodeRow, Flag } from '@/common/codes'
import { placeName, places } from '@/features/qrCodes/targets'

/** Somebody has scanned a code. */
export interface Visit {
  numberStr: string
  qrCodeNoStr: string
  /** The code is a sub-code. */
  childQRCodeFlag?: Flag
  qrCodeRemark?: string
  sessionId?: string
  /** The WeChat ID or group that the code showed. */
  qrCodeDisplayContentNo?: string
  /** The official account's own code behind this one. */
  relatedQRCodeNoStr?: string
  createTimeStr?: string
  /** Of `scanApps`. */
  scanApp?: Code
  deviceType?: Code
  deviceName?: string
  deviceModel?: string
  osType?: Code
  terminalType?: Code
  brandType?: Code
  ip?: string
  userAgent?: string
  entryDomain?: string
  landingDomain?: string
  callbackDomain?: string
  userNo?: Code
  inviteCode?: string
  userNickName?: string
  /** To whom the code belongs. */
  entityInfoList?: { entityType?: Code; inviteCode?: string; entityName?: string }[]
}

/** How often a visitor, or a user, has come. */
export interface Visitor {
  sessionNo?: string
  /** -1 for all who weren't logged in. */
  userNo?: Code
  userInviteCode?: string
  userNickName?: string
  count?: number
  ratio?: string
  registerTime?: string
  firstVisitTime?: string
  activeTime?: string
}

/** Visits number this app and browsers the other way round than codes do. */
export const placeOf = (scanApp?: Code): string => ({ 2: '3', 3: '2' })[String(scanApp)] ?? String(scanApp)

/** The app with which a code was scanned. */
export const scanApps = (): CodeRow[] =>
  places.map((place) => ({ value: placeOf(place.value), label: placeName(place) }))

export const deviceTypes = { 0: '手机', 1: '平板', 2: '电脑', 3: '其他' }
export const osTypes = { 0: 'ios', 1: 'android', 2: 'windows', 3: '其他', 4: 'MacOS' }
export const terminalTypes = { 0: 'APP', 1: '小程序', 2: 'H5' }
export const brandTypes = { 0: '当前品牌', 1: '其他品牌' }
export const ownerTypes = { 0: '用户', 2: '系统', 3: '商家' }

export const isKnown = (userNo?: Code): boolean => !!userNo && String(userNo) !== '-1'

/** What the filter says. */
export type VisitConditions = Record<string, string | number>
