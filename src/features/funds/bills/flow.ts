import type { Code } from '@/common/codes'
import { entityLabel } from '@/common/tools/entityText'

/* A flow: money that has come or gone at an outside payment channel. */

export const flowTypes = { 1: '收款', 2: '付款' }
export const matchStatus = { 1: '待匹配', 2: '匹配成功', 3: '匹配失败', 4: '无需匹配' }
export const refundStatus = { 1: '可退款', 2: '待退款', 3: '退款成功', 4: '退款失败' }
export const paymentTypes = { 1: '在线支付', 2: '转账' }

interface Owner {
  entityType?: Code
  inviteCode?: string
  nickName?: string
}

export const ownerOf = ({ entityType, inviteCode, nickName }: Owner): string =>
  entityLabel({ entityType, inviteCode, entityName: nickName })

export interface FlowRow extends Owner {
  number: string
  matchStatus?: Code
  matchStatusStr?: string
  amount?: string
  tradingTime?: string
  serialNumber?: string
  comment?: string
  refundStatusStr?: string
}

interface Option {
  code: Code
  comment: string
}

export interface Flow extends Omit<FlowRow, 'matchStatus'> {
  paymentSystemOrderId?: string
  merchantOrderId?: string
  paymentTypeStr?: string
  /** To whom, … */
  accountIdTypeStr?: string
  accountName?: string
  accountId?: string
  /** … and from whom. */
  relatedAccountTypeStr?: string
  relatedAccountName?: string
  relatedAccountId?: string
  typeStr?: string
  relateOrderTypeStr?: string
  relateOrderNo?: string
  /** What it may be changed to. */
  matchStatusList?: Option[]
  refundStatusList?: Option[]
}
