import { isOn, isOneOf, sameCode } from '@/common/codes'
import { afterSalesStatus as asked } from './afterSales'
import { isBooking, orderStatus as is, type Order, type Side } from './order'
import type { OperateEntity } from '@/store/entities'

export type BuyerAction =
  'cancel' | 'pay' | 'refund' | 'receive' | 'showAfterSales' | 'cancelAfterSales' | 'returnGoods'
export type SellerAction =
  'cancel' | 'split' | 'deliver' | 'changeExpress' | 'alarm' | 'reject' | 'approve' | 'returnGoods'
export type ActionName = BuyerAction | SellerAction

/** What can be done with an order, in the order of its buttons. */
export interface Action {
  name: ActionName
  label: string
  /** Not for a seller whose resource packs are used up. */
  gated?: boolean
}

/** What the buttons know of their order, and how they tell their page that it has changed. */
export interface ActionContext {
  order: Order
  /** For whom their page acts. */
  acting: OperateEntity
  /** The seller for whom the console works. */
  sellerNo: string
  /** "0" as an order, "1" in its after-sales. */
  refresh: (orderType: '0' | '1') => void
  /** Whether the user still looks at the page with the buttons: what they have asked for opens over no other. */
  isWaiting: () => boolean
  /** Closes what was asked about the order as it stands. */
  whileUnchanged: (close: () => void) => void
}

/** What each button of a side does. */
export type ActionHandlers<Name extends ActionName> = Record<Name, () => unknown>

interface Rule extends Action {
  side: Side
  /** Only of bookings, or only of goods. */
  booking?: boolean
  /** Whose it is where a talent is booked. */
  by?: 'talent' | 'shop'
  /** States of the order, while no request for money is open. */
  order?: string[]
  /** States of that request. */
  afterSales?: string[]
  when?: (order: Order) => boolean
}

const isPartlyRefunded = ({ afterSalesOrder, refundable }: Order): boolean =>
  sameCode(afterSalesOrder?.status, asked.refunded) && isOn(refundable)

const any = Object.values(asked)
const buyer = (rule: Omit<Rule, 'side'> & { name: BuyerAction }): Rule => ({ ...rule, side: 'buyer' })
const seller = (rule: Omit<Rule, 'side'> & { name: SellerAction }): Rule => ({
  gated: true,
  ...rule,
  side: 'seller',
})

const rules: Rule[] = [
  buyer({ name: 'cancel', label: '取消订单', order: [is.unpaid, is.paid] }),
  buyer({ name: 'pay', label: '去支付', order: [is.unpaid] }),
  buyer({
    name: 'refund',
    label: '申请退款',
    booking: false,
    order: [is.sent, is.received],
    when: (order) => !isPartlyRefunded(order),
  }),
  buyer({ name: 'receive', label: '确认收货', booking: false, order: [is.sent] }),
  buyer({ name: 'receive', label: '确认完成', booking: true, order: [is.sent] }),
  buyer({ name: 'showAfterSales', label: '售后详情', afterSales: any }),
  buyer({ name: 'cancelAfterSales', label: '取消售后', afterSales: [asked.asked, asked.toReturn] }),
  buyer({ name: 'returnGoods', label: '录入退货物流信息', booking: false, afterSales: [asked.toReturn] }),
  buyer({ name: 'refund', label: '申请退款', afterSales: [asked.failed] }),
  buyer({ name: 'refund', label: '申请退款', booking: false, when: isPartlyRefunded }),

  seller({ name: 'cancel', label: '取消订单', booking: false, order: [is.paid] }),
  seller({ name: 'cancel', label: '拒单', booking: true, by: 'talent', order: [is.paid] }),
  seller({
    name: 'split',
    label: '拆单',
    booking: false,
    order: [is.paid],
    when: ({ sourceGoodsTradeOrderNo, separableQuantity, afterSalesOrder }) =>
      !sourceGoodsTradeOrderNo && Number(separableQuantity) > 1 && !afterSalesOrder,
  }),
  seller({ name: 'deliver', label: '去发货', booking: false, order: [is.paid] }),
  seller({ name: 'deliver', label: '接单', booking: true, by: 'talent', order: [is.paid] }),
  seller({ name: 'changeExpress', label: '修改快递', booking: false, order: [is.sent] }),
  seller({
    name: 'alarm',
    label: '自动报警设置',
    booking: true,
    by: 'talent',
    order: [is.sent, is.received, is.cancelled],
    gated: false,
  }),
  seller({ name: 'reject', label: '驳回', by: 'shop', afterSales: [asked.asked, asked.returning] }),
  seller({ name: 'approve', label: '通过', by: 'shop', afterSales: [asked.asked] }),
  seller({ name: 'returnGoods', label: '帮用户录入退货物流信息', afterSales: [asked.toReturn] }),
  seller({ name: 'approve', label: '退货确认', afterSales: [asked.returning] }),
]

/** An open request for money takes the place of everything else. What was refunded in part goes on. */
export const isSettled = (order: Order): boolean =>
  !order.afterSalesOrder ||
  isOneOf(order.afterSalesOrder.status, [asked.rejected, asked.cancelled]) ||
  isPartlyRefunded(order)

/** `ofClub`: among the bookings that the club shows to whoever has made them, or is booked. */
export function actionsOf(order: Order, side: Side, ofClub = false): Action[] {
  const holds = (rule: Rule): boolean =>
    rule.side === side &&
    (rule.booking === undefined || rule.booking === isBooking(order)) &&
    (!rule.by || !isBooking(order) || rule.by === (ofClub ? 'talent' : 'shop')) &&
    (rule.order ? isSettled(order) && isOneOf(order.status, rule.order) : true) &&
    (rule.afterSales
      ? !!order.afterSalesOrder &&
        (rule.afterSales === any || isOneOf(order.afterSalesOrder.status, rule.afterSales))
      : true) &&
    (rule.when?.(order) ?? true)
  return rules.filter(holds).map(({ name, label, gated }) => ({ name, label, gated }))
}

/** Whether an action on an order can still be done. What an order that doesn't tell its state allows, the server knows. */
export const allows = (order: Order, side: Side, names: ActionName[], ofClub?: boolean): boolean =>
  order.status === undefined || actionsOf(order, side, ofClub).some(({ name }) => names.includes(name))
