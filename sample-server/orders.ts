import { Refusal, type Call } from './api'
import { Collection, type Owners } from './collection'
import { orders, type Order } from './data/orders'

export type { Order }

const BUYERS = ['customerNo'] as const
const SELLERS = ['ownerNo', 'talentNo'] as const

/** One for each SKU that was bought. */
export class Orders extends Collection<Order> {
  constructor(owners: Owners) {
    super('订单', orders, owners, {
      parties: ['ownerNo', 'customerNo', 'talentNo'],
      steps: { status: { 0: [1, 5], 1: [2, 4], 2: [2, 3, 4] } },
    })
    /* Customers who act for themselves are talents: they see the bookings of them, and not what they have bought. */
    this.shownTo = (call: Call) => {
      const parties = owners.of(call)
      const sides =
        call.text('operateEntityType') === '7'
          ? (['talentNo'] as const)
          : (['ownerNo', 'customerNo'] as const)
      return this.rows.filter((order) => sides.some((side) => parties.includes(order[side] ?? '')))
    }
  }

  /** The order that a call names, for its buyer; or for whoever sells, when the call says whose console it comes from. */
  ofCaller = (call: Call): Order =>
    this.own(call, 'number', ...(call.text('sellerEntityNo') ? SELLERS : BUYERS))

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
