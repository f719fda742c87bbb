import { getRecord } from '@/common/api/base'
import { isOn, isOneOf, sameCode, type Code, type Flag } from '@/common/codes'
import type { AfterSales, Order, Side } from './order'

/** Of a refund: with the goods coming back, or without. */
export const REFUND_ONLY = '0'
export const RETURN = '1'

/** Where the goods are, as a request says. */
export const goodsReceiveInfo = { 0: '未收到货', 1: '已收到货' }

export const afterSalesStatus = {
  asked: '0',
  toReturn: '1',
  returning: '2',
  refunding: '3',
  refunded: '4',
  failed: '5',
  rejected: '6',
  cancelled: '7',
} as const

/** The seller can say yes or no. */
export const awaitsSeller = ({ status }: AfterSales): boolean =>
  isOneOf(status, [afterSalesStatus.asked, afterSalesStatus.returning])

/** The seller's yes pays the money back, but where goods are to come back first: then it says to which address. */
export const needsReturnAddress = ({ type, status }: AfterSales): boolean =>
  sameCode(status, afterSalesStatus.asked) && !sameCode(type, REFUND_ONLY)

/** The customer's account that has fewer points left than the refund of a request takes back, if it is so. */
export async function getShortAccount(orderNo?: string): Promise<string | undefined> {
  const path = '/afterSalesOrder/checkVIPAccountForRefund'
  const answer = await getRecord<{ checkResult: Flag; balanceTypeText: string }>(path, { orderNo })
  return isOn(answer.checkResult) ? (answer.balanceTypeText ?? '') : undefined
}

export const afterSalesInfo = (side: Side) => ({
  0: side === 'buyer' ? '售后审核中' : '售后待审核',
  1: '待退货',
  2: '退货中',
  3: '退款中',
  4: '退款成功',
  5: '退款失败',
  6: '售后已驳回',
  7: '售后已取消',
})

/** The colours of requests for money back: open, done, failed, over. */
export const afterSalesTone = {
  0: '255 115 0',
  1: '255 115 0',
  2: '255 115 0',
  3: '255 115 0',
  4: '7 187 39',
  5: '255 0 0',
  6: '89 89 89',
  7: '255 0 0',
}

/** In filters. */
export const afterSalesShort = {
  0: '审核中',
  1: '待退货',
  2: '退货中',
  3: '退款中',
  4: '退款成功',
  5: '退款失败',
  6: '已驳回',
  7: '已取消',
}

/** What a request may come to, for whoever makes it. */
export interface AfterSalesData {
  refundableAmount?: Code
  amountEditable?: Flag
  goodsTradeOrder?: Order
}

/** What there is to ask for of an order; nothing when there is no such order. */
export const getAfterSalesData = async (order: object): Promise<AfterSalesData | undefined> =>
  (await getRecord<{ data: AfterSalesData }>('/afterSalesOrder/afterSalesData', order)).data
