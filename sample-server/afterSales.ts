import { Collection, type Owners } from './collection'
import { afterSales, type AfterSales } from './data/afterSales'
import type { Order } from './data/orders'
import { cents } from './ledger'

export type { AfterSales }

/** Requests for the money of orders. */
export class AfterSalesRequests extends Collection<AfterSales> {
  constructor(owners: Owners) {
    super('售后申请', afterSales, owners, {
      steps: { status: { 0: [1, 4, 6, 7], 1: [2, 7], 2: [4, 6] } },
    })
  }

  /** Pages show `updateTime` as the time of the request. */
  override set(request: AfterSales, fields: object): AfterSales {
    const { updateTime } = request
    return Object.assign(super.set(request, fields), { updateTime })
  }

  /** An order has one that counts, the latest. */
  ofOrder = (orderNo: string): AfterSales | undefined =>
    this.rows.find(({ goodsTradeOrderNo }) => goodsTradeOrderNo === orderNo)

  /** Whether its money is asked back, or has been paid back whole. */
  isClaimed = (order: Order): boolean => {
    const { status = '7' } = this.ofOrder(order.number) ?? {}
    return !['6', '7'].includes(status) && !(status === '4' && this.refundable(order) > 0)
  }

  /** What has been paid back for an order, in cents. */
  refunded = (orderNo: string): number =>
    this.rows
      .filter(({ goodsTradeOrderNo, status }) => goodsTradeOrderNo === orderNo && status === '4')
      .reduce(
        (sum, { refundAmount, withheldAmount = 0 }) => sum + cents(refundAmount) + cents(withheldAmount),
        0,
      )

  /** What may still be asked for, in cents. Once something is sent, its freight isn't paid back. */
  refundable = ({ number, status, payAmount, freightAmount }: Order): number =>
    Math.max(cents(payAmount) - (status === '1' ? 0 : cents(freightAmount)) - this.refunded(number), 0)
}
