import { Collection, type Owners } from './collection'
import { afterSales, type AfterSales } from './data/afterSales'

export type { AfterSales }

/** Requests for the money of orders. */
export class AfterSalesRequests extends Collection<AfterSales> {
  constructor(owners: Owners) {
    super('售后申请', afterSales, owners)
  }

  /** An order has one that counts, the latest. */
  ofOrder = (orderNo: string): AfterSales | undefined =>
    this.rows.find(({ goodsTradeOrderNo }) => goodsTradeOrderNo === orderNo)
}
