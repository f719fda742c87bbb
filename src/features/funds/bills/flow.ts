import { labelOf, type Code } from '@/common/codes'

/* A flow: money that has come or gone at an outside payment channel. */

export const flowTypes = { 1: '收款', 2: '付款' }
export const matchStatus = { 1: '待匹配', 2: '匹配成功', 3: '匹配失败', 4: '无需匹配' }
export const refundStatus = { 1: '可退款', 2: '待退款', 3: '退款成功', 4: '退款失败' }
export const paymentTypes = { 1: '在线支付', 2: '转账' }

const ownerTypes = { 0: '用户', 3: '商家' }

interface Owner {
  entityType?: Code
  inviteCode?: string
  nickName?: string
}

/** "商家8001(山外小集)" */
export const ownerOf = ({ entityType, inviteCode = '', nickName }: Owner): string =>
  `${labelOf(ownerTypes, entityType)}${inviteCode}(${nickName || '-'})`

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
