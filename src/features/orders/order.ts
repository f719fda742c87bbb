import { getRecord, type CallOptions } from '@/common/api/base'
import { labelOf, sameCode, type Code, type Flag } from '@/common/codes'
import type { AnyAddress } from './address'

/** Who looks at an order. Buyers' pages lie in `packageCustomer2/order-manage`, sellers' in `packageManager1/order-manage`. */
export type Side = 'buyer' | 'seller'

/** `$nRouter.push(pageOf(side, 'order-detail/index'), { number })` */
export const pageOf = (side: Side, path: string): string =>
  `/${side === 'buyer' ? 'packageCustomer2' : 'packageManager1'}/order-manage/${path}`

/** Customers of the club book its talents by orders of their own kind; all others are for the goods of a shop. */
export const isBooking = ({ sceneType }: { sceneType?: Code }): boolean => sameCode(sceneType, 1)

export interface PaymentInfo {
  paymentTypeList?: string[]
  paymentTime?: string
  payAmount?: Code
  useIntegral?: Flag
  integralAmount?: Code
  integralDeductAmount?: Code
  useConsumeCard?: Flag
  consumeCardAmount?: Code
}

/** One SKU of a purchase, and what became of it. */
export interface Order {
  /** See `isBooking`. One that doesn't say is what its list is for. */
  sceneType?: Code
  goodsTradeOrderNo?: string
  /** Of the purchase to which it belongs, and of that shop's part of it. */
  userTradeOrderNo?: string
  shopTradeOrderNo?: string
  /** The order off which it was split. */
  sourceGoodsTradeOrderNo?: string
  status?: Code
  statusText?: string
  shopName?: string
  shopIcon?: string
  sourceTerminalType?: string
  productNo?: string
  goodsNo?: string
  productTitle?: string
  productMainImg?: string
  productSpecValues?: string[]
  quantity?: Code
  price?: Code
  requireIntegral?: Flag
  integralAmount?: Code
  freightAmount?: Code
  couponAmount?: Code
  totalGoodsAmount?: Code
  deliveryType?: Code
  /** Where it is picked up. */
  addressName?: string
  addressText?: string
  addressRemark?: string
  paymentInfo?: PaymentInfo
  paymentTime?: string
  shopkeeperIncome?: Code
  shopkeeperInviteCode?: string
  shopkeeperName?: string
  shopkeeperPhone?: string
  sellerEntityNo?: string
  sellerInviteCode?: string
  sellerEntityName?: string
  buyerInviteCode?: string
  buyerNickname?: string
  orderTime?: string
  deliveryTime?: string
  receiveTime?: string
  cancelTime?: string
  cancelOperator?: string
  cancelReason?: string
  remark?: string
  /** How many units may still be split off. */
  separableQuantity?: Code
  /** The buyer may ask again after a refund. */
  refundable?: Flag
  afterSalesOrder?: AfterSales
}

/** A request for the money of an order, with or without sending the goods back. */
export interface AfterSales {
  number?: string
  /** "0" money only, "1" the goods go back first. */
  type?: Code
  typeText?: string
  status?: Code
  reasonText?: string
  reasonRemark?: string
  refundAmount?: Code
  updateTime?: string
  goodsTradeOrderNo?: string
  goodsNo?: string
  returnAddress?: AnyAddress
  /** Of the parcel that brings the goods back. */
  expressNo?: string
  expressCompanyName?: string
  deliveryTime?: string
  sellerInviteCode?: string
  sellerEntityName?: string
  operationRecordList?: HistoryEntry[]
}

export interface HistoryEntry {
  /** Written by the system. */
  sysAutoLog?: Flag
  content?: string
  description?: string
  createTime?: string
  avatarUrl?: string
  entityTypeName?: string
  inviteCode?: string
  name?: string
}

/** What was bought together and isn't paid yet. */
export interface Purchase {
  sceneType?: Code
  /** What the cashier pays. */
  number?: string
  goodsTradeOrderNo?: string
  status?: Code
  receiveAddress?: AnyAddress
  requireReceiveAddress?: Flag
  /** Of all shops, unless they name their own. */
  couponAmount?: Code
  orderTime?: string
  paymentInfo?: PaymentInfo
  buyerInviteCode?: string
  buyerNickname?: string
  remark?: string
  shopTradeOrderList?: ShopPurchase[]
}

export interface ShopPurchase {
  shopName?: string
  shopIcon?: string
  totalGoodsAmount?: Code
  totalFreightAmount?: Code
  couponAmount?: Code
  remark?: string
  paymentInfo?: PaymentInfo
  goodsTradeOrderList?: Order[]
}

/** An unpaid purchase, or one of its orders once it is paid. */
export interface OrderDetail {
  userTradeOrder?: Purchase
  goodsTradeOrder?: Order
  receiveAddress?: AnyAddress
  expressOrder?: { expressNo?: string; expressCompanyName?: string }
}

export const orderStatus = {
  unpaid: '0',
  paid: '1',
  sent: '2',
  received: '3',
  refused: '4',
  cancelled: '5',
} as const

export const goodsStatusInfo = {
  0: '待付款',
  1: '待发货',
  2: '已发货',
  3: '已收货',
  4: '不发货',
  5: '已取消',
}
export const bookingStatusInfo = {
  0: '待付款',
  1: '待接单',
  2: '已接单',
  3: '已完成',
  4: '不服务',
  5: '已取消',
}

const bookingStatusOf = ({ status }: Order, side: Side): string =>
  side === 'seller' && sameCode(status, 3) ? '已服务' : labelOf(bookingStatusInfo, status)

/** A card's word for the status. */
export const statusOf = (order: Order, side: Side): string =>
  isBooking(order) ? bookingStatusOf(order, side) : (order.statusText ?? '')

/** What the head of an order's own page says. */
export const bannerOf = (order: Order, side: Side): string =>
  isBooking(order)
    ? bookingStatusOf(order, side)
    : labelOf(
        {
          0: '等待买家付款',
          1: '等待商家发货',
          2: '商家已发货',
          3: side === 'seller' ? '买家已收货' : '已收货',
          4: '不发货',
          5: '已取消',
        },
        order.status,
      )

/** Neither unpaid nor cancelled. */
export const isPaid = (status: unknown): boolean => !sameCode(status, 0) && !sameCode(status, 5)

/* ---- reasons ---- */

export interface Reason {
  value: string
  label: string
}

/** Why an order is cancelled or refused, by the group of whoever says so. */
export async function getReasons(group: number): Promise<Reason[]> {
  const path = '/metadata/reasons'
  const { data } = await getRecord<{ data: Record<string, Reason[]> }>(path, { reasonGroupCodes: group })
  return data?.[group] ?? []
}

export const reasonGroup = {
  platformCancels: 1000,
  buyerCancels: 2000,
  buyerRefundsUnsent: 2001,
  buyerRefundsSent: 2002,
  sellerCancels: 3000,
  sellerRejectsRequest: 3001,
  sellerRejectsGoods: 3002,
  sellerCancelsPaid: 3003,
  meet: 4000,
} as const

export const getOrder = async (query: object, options?: CallOptions): Promise<OrderDetail> =>
  (await getRecord<{ data: OrderDetail }>('/goodsTradeOrder/detail', query, options)).data ?? {}
