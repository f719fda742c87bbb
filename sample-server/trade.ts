import { Collection } from './collection'
import type { AfterSales } from './data/afterSales'
import type { SettlementBill } from './data/business'
import type { Order } from './data/orders'
import { newNode, type SaleScheme, type SaleUnit } from './data/sales'
import { incomesOf, part, sharesOf, type Income } from './earnings'
import { SYSTEM } from './entities'
import type { Good, Sku } from './goods'
import { cents, money, pointsFor, round, type Account, type Ledger } from './ledger'
import type { People, Person } from './people'
import type { SalePlans } from './plans'
import { now } from './time'

/* Accounts of whoever sells: it waits until the goods have come. */
const WAITING = '6'
const BASIC = '0'
const REFUND = '退款'

/**
 * What purchases, refunds and monthly bills move, on all sides. Whoever changes the state of one calls this: nothing else
 * books them, neither now nor for what has happened before the server began.
 */
export class Trade {
  /** Written when an order is paid: whatever changes later, they stay. */
  readonly incomes = new Collection<Income>('收益记录', [])

  constructor(
    private readonly ledger: Ledger,
    private readonly units: Collection<SaleUnit>,
    private readonly schemes: Collection<SaleScheme>,
    private readonly people: People,
    private readonly plans: SalePlans,
  ) {}

  private till = ({ ownerNo = '', talentNo }: Order, kind: string): Account =>
    this.ledger.of(talentNo ?? ownerNo, kind)

  private about = (orderType: string, { number }: Order) => ({ orderType, prefix: '订单号', orderNo: number })

  /** What is paid for the goods of an order brings others than its seller a part, in cents: as agreed when it was paid. */
  private commissionOf = ({ commission, sold, payAmount, freightAmount }: Order): number =>
    commission ?? part(cents(payAmount) - cents(freightAmount), this.plans.commissionOf(sold))

  /** What somebody gets when a friend buys a good; a visitor, once they have joined. */
  shareOf = (good: Good, person?: Person, { price, discountPrice = price }: Good | Sku = good): string => {
    const commission = part(cents(discountPrice), this.plans.commissionOf(good))
    const units = person
      ? this.units.rows
      : [{ ...newNode, number: '', customerNo: '', createTime: '', updateTime: '' }]
    const [own] = sharesOf(person?.customerNo ?? '', commission, units, this.schemes.rows)
    return money((own?.amount ?? 0) / 100)
  }

  /** What a purchase brings, less what it costs. */
  private pointsOf = (orders: Order[]): number =>
    orders.reduce((sum, { payAmount, integralAmount }) => sum + pointsFor(payAmount) - integralAmount, 0)

  /** Whether the buyer has what a purchase costs in points, before it brings any. */
  hasPoints = (orders: Order[]): boolean =>
    this.ledger.of(orders[0]!.customerNo, '1').amount >=
    orders.reduce((sum, { integralAmount }) => sum + integralAmount, 0)

  /** Orders that are paid together; another method pays what the balance doesn't. */
  pay = (orders: Order[], byBalance: number, time = now()): void => {
    const { ledger } = this
    const [first] = orders as [Order]
    const about = { ...this.about('购物', first), orderNo: first.userTradeOrderNo }
    const points = this.pointsOf(orders)
    if (byBalance) ledger.book(ledger.of(first.customerNo), -byBalance, about, { time })
    if (points) ledger.book(ledger.of(first.customerNo, '1'), points, about, { time })
    const inviter = this.people.byAccount(this.people.ofCustomer(first.customerNo)?.invitedBy ?? '')
    let left = cents(byBalance)
    for (const order of orders) {
      order.commission = this.commissionOf(order)
      order.byBalance = Math.min(cents(order.payAmount), left)
      left -= order.byBalance
      ledger.book(this.till(order, WAITING), this.earned(order), this.about('货款', order), { time })
      this.incomes.rows.unshift(
        ...incomesOf(order, order.commission, inviter?.customerNo, this.units.rows, this.schemes.rows),
      )
    }
  }

  /** What an order brings its seller, less what has been paid back. */
  earned = (order: Order): number =>
    this.ledger.bookings.rows
      .filter(({ orderType, orderNo }) => orderType === REFUND && orderNo === order.number)
      .reduce(
        (left, { amount }) => round(left + amount),
        (cents(order.payAmount) - this.commissionOf(order)) / 100,
      )

  /** The goods have come. */
  receive = (order: Order, time = now()): void => {
    const { ledger } = this
    const amount = this.earned(order)
    if (amount <= 0) return
    ledger.book(this.till(order, WAITING), -amount, this.about('货款结算', order), { time })
    ledger.book(this.till(order, BASIC), amount, this.about('货款', order), { time })
  }

  /** What a request has paid back, as it was paid: to the balance its part, the rest by the other app. */
  refund = (order: Order, request: AfterSales, amount: number, time = now()): void => {
    if (amount <= 0) return
    const { ledger } = this
    const about = { orderType: REFUND, prefix: '售后编号', orderNo: request.number }
    const from = this.till(order, order.status === '3' ? BASIC : WAITING)
    const ofGoods = Math.min(cents(amount) / (cents(order.payAmount) - cents(order.freightAmount)), 1)
    const byOthers = this.cutIncomes(order, Math.floor(this.commissionOf(order) * ofGoods))
    ledger.book(from, (byOthers - cents(amount)) / 100, this.about(REFUND, order), { time })
    const isOutside = request.refundConfig?.refundWay === '0'
    const toBalance = isOutside ? 0 : Math.floor((order.byBalance * cents(amount)) / cents(order.payAmount))
    if (toBalance) ledger.book(ledger.of(order.customerNo), toBalance / 100, about, { time })
  }

  /**
   * What is paid back brings nobody anything, unless they have been paid before: then the seller bears it. The app has what
   * rounding leaves. Returns what they get less.
   */
  private cutIncomes({ number, sourceGoodsTradeOrderNo = number }: Order, cents: number): number {
    const open = this.incomes.rows.filter(
      ({ orderNo, settleTime }) => orderNo === sourceGoodsTradeOrderNo && !settleTime,
    )
    const total = open.reduce((sum, { amount }) => sum + amount, 0)
    const left = Math.max(total - cents, 0)
    let rest = left
    for (const income of open) {
      income.amount = income === open.at(-1) ? rest : Math.floor((income.amount * left) / (total || 1))
      rest -= income.amount
    }
    return total - left
  }

  /** Some days after the goods have come. */
  payIncomes = (order: Order, time: string): void => {
    const { ledger } = this
    for (const income of this.incomes.rows.filter(({ orderNo }) => orderNo === order.number)) {
      const about = { orderType: '推广佣金', prefix: '收益编号', orderNo: income.number }
      if (income.amount) ledger.book(ledger.of(income.earnerNo), income.amount / 100, about, { time })
      income.settleTime = time
    }
  }

  /* ---- monthly bills ---- */

  /** The system pays what somebody has earned, and gets its fees. */
  settle = (bill: SettlementBill, time = now()): void => {
    const { ledger } = this
    const { type, ownerNo = '', number: orderNo } = bill
    const about = { orderType: '账单结算', prefix: '账单编号', orderNo }
    const amount = ['0', '3'].includes(type) ? bill.amount : -bill.amount
    ledger.book(ledger.of(SYSTEM), -amount, about, { time })
    const account = ledger.of(this.people.find(ownerNo)?.customerNo ?? ownerNo, type === '0' ? '3' : '0')
    ledger.book(account, amount, about, { time })
    Object.assign(bill, { status: '4', settleTime: time })
  }

  /** From the account that collects for others to the basic one. */
  carryOver = ({ ownerNo = '', amount, number: billNo }: SettlementBill, createTime = now()): void => {
    const [from, to] = ['3', '0'].map((kind) => this.ledger.of(ownerNo, kind).number)
    this.ledger.order({ type: '3', from, to, amount, billNo, createTime, status: '2' })
  }
  isCarriedOver = ({ number }: SettlementBill): boolean =>
    this.ledger.orders.rows.some(({ billNo }) => billNo === number)
}
