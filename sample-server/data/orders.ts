import { receiverOf, type pickupPlaceOf } from '../addresses'
import { nextNumber } from '../api'
import type { Row } from '../collection'
import { daysAgo, minutesAgo } from '../time'
import { goods, type Good } from './goods'
import { addresses, people, type Person } from './people'

/** One SKU of a purchase. */
export interface Order extends Row {
  customerNo: string
  /** The customer who is booked by it. */
  talentNo?: string
  /** What was bought together is paid together, under this number. */
  userTradeOrderNo: string
  /** It has become several, each with this one's number as its source. */
  isSplit?: boolean
  sourceGoodsTradeOrderNo?: string
  deliveryTime?: string
  skuNo: string
  /** "0" not paid, "1" paid, "2" sent, "3" received, "4" won't be sent, "5" cancelled. */
  status: string
  /** What was bought, as it was then. */
  sold: Good
  sellerProductNo: string
  productTitle: string
  productMainImg: string
  productSpecValues: string[]
  quantity: number
  price: string
  requireIntegral: boolean
  integralAmount: number
  freightAmount: string
  couponAmount: string
  totalGoodsAmount: string
  /** What was, or has to be, paid. */
  payAmount: string
  /** What the balance has paid of it, in cents. */
  byBalance: number
  /** What others than the seller get, in cents; agreed when it is paid. */
  commission?: number
  /** "0" by parcel, "1" nothing to send, "2" picked up. */
  deliveryType: string
  /** What the buyer wants besides, by the codes of its costs. */
  services?: string[]
  /** Where it goes, or the address of whoever picks it up. */
  receiveAddress?: ReturnType<typeof receiverOf>
  /** Where it is picked up. */
  pickup?: ReturnType<typeof pickupPlaceOf>
  remark: string
  orderTime: string
  paymentTime: string
  /** "支付宝", "账户余额"; more than one, if the balance wasn't enough. */
  paymentTypeList: string[]
  receiveTime: string
  cancelTime: string
  cancelReason: string
  cancelOperator?: string
  expressNo: string
  expressCompanyName: string
}

/** An order as it stands when somebody buys so many of a SKU. */
export function newOrder(
  good: (typeof goods)[number],
  skuNo: string,
  quantity: number,
  customerNo: string,
): Omit<Order, 'number'> {
  const sku = good.skus.find(({ number }) => number === skuNo)!
  const paid = Number(sku.discountPrice ?? sku.price) * quantity
  const total = Number(sku.price) * quantity
  return {
    userTradeOrderNo: nextNumber(),
    ownerNo: good.ownerNo,
    customerNo,
    skuNo,
    status: '0',
    sold: structuredClone(good),
    sellerProductNo: good.number,
    productTitle: good.title,
    productMainImg: sku.picture,
    productSpecValues: sku.values,
    quantity,
    price: sku.price,
    requireIntegral: !!good.points,
    integralAmount: (good.points ?? 0) * quantity,
    freightAmount: '0.00',
    couponAmount: (total - paid).toFixed(2),
    totalGoodsAmount: total.toFixed(2),
    payAmount: paid.toFixed(2),
    byBalance: 0,
    deliveryType: '0',
    remark: '',
    orderTime: minutesAgo(0),
    paymentTime: '',
    paymentTypeList: [],
    receiveTime: '',
    cancelTime: '',
    cancelReason: '',
    expressNo: '',
    expressCompanyName: '',
  }
}

interface Booking {
  what: string
  when: string[]
  amount: string
  phone: string
}

/** An order by which a customer books a talent. */
export const newBooking = (customerNo: string, talent: Person, { what, when, amount, phone }: Booking) => ({
  ...newOrder(goods[0]!, goods[0]!.skus[0]!.number, 1, customerNo),
  talentNo: talent.customerNo,
  productTitle: `和${talent.nickname}一起${what}`,
  productMainImg: talent.avatarUrl,
  productSpecValues: when,
  price: amount,
  couponAmount: '0.00',
  totalGoodsAmount: amount,
  payAmount: amount,
  // The talent gets all of it.
  commission: 0,
  deliveryType: '1',
  remark: `联系电话 ${phone}`,
})

/** How small amounts are paid. */
export const BALANCE = '账户余额'

/** Where somebody lives, as orders tell it. */
const homeOf = (person: Person) => {
  const { nickname: contactName, phone: contactPhone } = person
  return receiverOf({ ...addresses[people.indexOf(person) % 4]!, contactName, contactPhone })
}

/** Every status for the first buyer, and some of others. */
const sold: Order[] = Array.from({ length: 26 }, (_, index) => {
  const status = ['0', '1', '2', '3', '3', '5'][index % 6]!
  const isHers = index % 3 !== 2 || index < 6
  const buyer = isHers ? people[0]! : people[2 + (index % 9)]!
  const good = goods[(index * 7) % goods.length]!
  const days = index + (status === '0' ? 0 : 1)
  const isPaid = !['0', '5'].includes(status)
  const isSent = ['2', '3'].includes(status)
  const order = newOrder(good, good.skus[0]!.number, 1 + (index % 3 === 1 ? 1 : 0), buyer.customerNo)
  const way = Number(order.payAmount) < 50 ? BALANCE : index % 3 ? '支付宝' : '微信支付'
  return {
    ...order,
    number: `8026${String(26 - index).padStart(4, '0')}`,
    userTradeOrderNo: `7026${String(26 - index).padStart(4, '0')}`,
    status,
    receiveAddress: homeOf(buyer),
    remark: index % 4 === 1 ? '请用礼盒包装，谢谢' : '',
    orderTime: index ? daysAgo(days, '14:20') : minutesAgo(8),
    paymentTime: isPaid ? daysAgo(days, '14:22') : '',
    paymentTypeList: isPaid ? [way] : [],
    deliveryTime: isSent ? daysAgo(days, '17:40') : undefined,
    receiveTime: status === '3' ? daysAgo(Math.max(days - 3, 0), '18:05') : '',
    cancelTime: status === '5' ? daysAgo(days, '15:00') : '',
    cancelReason: status === '5' ? '不想要了' : '',
    cancelOperator: status === '5' ? '买家' : '',
    expressNo: isSent ? `SF10268800${100 + index}` : '',
    expressCompanyName: isSent ? '顺丰速运' : '',
  }
})

/** What friends have bought whom the first buyer has invited: she earns by it. */
const ofFriends = [3, 9, 15].map((index, turn) => ({
  ...sold[index]!,
  number: `8025000${turn + 1}`,
  userTradeOrderNo: `7025000${turn + 1}`,
  customerNo: people[2 + turn]!.customerNo,
  receiveAddress: homeOf(people[2 + turn]!),
}))

/** The latest first. */
export const orders: Order[] = [...sold, ...ofFriends].sort((one, other) =>
  other.orderTime.localeCompare(one.orderTime),
)
