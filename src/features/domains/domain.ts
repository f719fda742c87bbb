import { labelOf, type Code, type Flag } from '@/common/codes'
import { party } from '@/common/tables'
import type { Operator } from '@/store/acting'

/** An address under which pages and codes are served. */
export interface Domain {
  number?: string
  name?: string
  /* What it serves, and where: see `services` and `positions`. */
  forGeneral?: Flag
  forShopping?: Flag
  allPositionFlag?: Flag
  asEntryDomain?: Flag
  asLandingDomain?: Flag
  asWeChatWebDomain?: Flag
  asWeChatJSDomain?: Flag
  status?: Flag
  weChatBanStatus?: Code
  alipayBanStatus?: Code
  /** On for those that the platform offers to everybody. */
  commonFlag?: Flag
  recycleFlag?: Flag
  recycleTime?: string
  createTime?: string
  updateTime?: string
  createUserNo?: string
  createUserInviteCode?: string
  createUserNickname?: string
  /* Whose it is. */
  entityType?: Code
  entityNo?: string
  entityInviteCode?: string
  inviteCode?: string
  entityNickname?: string
  relationList: DomainUser[]
}

/** Somebody who may make codes under a domain. */
export interface DomainUser {
  /** Of `kinds` in `DomainUsers`. */
  specifyMethod: Code
  entityType?: Code
  entityInviteCode?: string
  entityName?: string
  /** "1" on, "2" off. */
  status: Code
}

export const services = { forGeneral: '通用', forShopping: '店铺' }
export const positions = {
  asEntryDomain: '入口域名',
  asLandingDomain: '落地域名',
  asWeChatWebDomain: '微信网页授权域名',
  asWeChatJSDomain: '微信JS接口安全域名',
}
export const banInfo = { 0: '未知', 1: '未封', 2: '已封' }
export const ownerTypes = { [party.user]: '用户主体', [party.system]: '系统主体', [party.seller]: '商家主体' }

export const banText = ({ weChatBanStatus, alipayBanStatus }: Domain): string =>
  `微信(${labelOf(banInfo, weChatBanStatus)}) 支付宝(${labelOf(banInfo, alipayBanStatus)})`

/** Whose domains a page shows and adds: sellers look after their own, whomever its address names. */
export const ownerIn = (query: Pick<Domain, 'entityNo' | 'entityType'>, { isRole, sellerNo }: Operator) => ({
  entityNo: sellerNo() || query.entityNo,
  entityType: isRole(party.seller) ? party.seller : query.entityType,
})

export const DOMAIN_SAVE = '/systemBackground/insertOrUpdateDomain'
/** The platform, where it owns something. */
export const SYSTEM_NO = '-1'
