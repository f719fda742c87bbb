import { Refusal, type Call } from './api'
import { Collection, type Owners } from './collection'
import { orders, type Order } from './data/orders'

export type { Order }

/** One for each SKU that was bought. */
export class Orders extends Collection<Order> {
  constructor(owners: Owners) {
    super('订单', orders, owners, {
      parties: ['ownerNo', 'customerNo', 'talentNo'],
      steps: { status: { 0: [1, 5], 1: [2, 4], 2: [2, 3, 4] } },
    })
    const { shownTo } = this
    /* Customers who act for themselves are talents: they see the bookings of them. */
    this.shownTo = (call: Call) =>
      call.text('operateEntityType') === '7'
        ? this.rows.filter(({ talentNo }) => talentNo === call.text('operatedEntityNo'))
        : shownTo(call)
  }

  /** All that is paid together: what is cancelled leaves the rest to be paid. */
  purchase = (number: string): Order[] => {
    const all = this.rows.filter(({ userTradeOrderNo }) => userTradeOrderNo === number)
    if (!all.length) throw new Refusal('订单不存在')
    const left = all.filter(({ status }) => status !== '5')
    return left.length ? left : all
  }

  /** For calls that take the number of an order as well as that of a purchase. */
  under = (number: string): Order[] => {
    const order = this.find(number)
    return order ? [order] : this.purchase(number)
  }
}
