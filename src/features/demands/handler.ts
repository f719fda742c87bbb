import type { Code } from '@/common/codes'

/** Who hands demands to shops (a distributor), or checks dossiers (an auditor). */
export interface Handler {
  number: string
  /** Of distributors. */
  rank?: Code
  relatedCustomerNo?: string
  relatedCustomerUserName?: string
  relatedCustomerInviteCode?: string
  relatedServiceProviderNo?: string
  relatedServiceProviderName?: string
  handlerShopList?: { shopNo: string; shopName?: string }[]
  createTime?: string
  updateTime?: string
}

export const AUDITOR = '1'
export const rankInfo = { 1: '一级分发员', 2: '二级分发员' }
