import { Refusal } from './api'
import { Collection } from './collection'
import type { AfterSales } from './data/afterSales'
import type { SettlementBill } from './data/business'
import type { Order } from './data/orders'
import type { SaleScheme, SaleUnit } from './data/sales'
import { incomesOf, ofSeller, type Income } from './earnings'
import { SYSTEM } from './entities'
import { pointsFor, round, type Account, type Ledger } from './ledger'
import type { People } from './people'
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
  ) {}

  private till = ({ ownerNo = '', talentNo }: Order, kind: string): Account =>
    this.ledger.of(talentNo ?? ownerNo, kind)

  private about = (orderType: string, { number }: Order) => ({ orderType, prefix: '订单号', orderNo: number })

  /** What a purchase brings, less what it costs: the buyer needs to have these. */
  pointsOf = (orders: Order[]): number => {
    const points = orders.reduce(
      (sum, { payAmount, integralAmount }) => sum + pointsFor(payAmount) - integralAmount,
      0,
    )
    if (this.ledger.of(orders[0]!.customerNo, '1').amount + points < 0) throw new Refusal('积分不足')
    return points
  }

  /** Orders that are paid together; another method pays what the balance doesn't. */
  pay = (orders: Order[], byBalance: number, time = now()): void => {
    const { ledger } = this
    const [first] = orders as [Order]
    const about = { ...this.about('购物', first), orderNo: first.userTradeOrderNo }
    const points = this.pointsOf(orders)
    if (byBalance) ledger.book(ledger.of(first.customerNo), -byBalance, about, { time })
    if (points) ledger.book(ledger.of(first.customerNo, '1'), points, about, { time })
    const inviter = this.people.byAccount(this.people.ofCustomer(first.customerNo)?.invitedBy ?? '')
    for (const order of orders) {
      ledger.book(this.till(order, WAITING), ofSeller(order.payAmount), this.about('货款', order), { time })
      this.incomes.rows.unshift(...incomesOf(order, inviter?.customerNo, this.units.rows, this.schemes.rows))
    }
  }

  /** What an order brings its seller, less what has been paid back. */
  earned = ({ number, payAmount }: Order): number =>
    this.ledger.bookings.rows
      .filter(({ orderType, orderNo }) => orderType === REFUND && orderNo === number)
      .reduce((left, { amount }) => round(left + amount), ofSeller(payAmount))

  /** The goods have come. */
  receive = (order: Order, time = now()): void => {
    const { ledger } = this
    const amount = this.earned(order)
    if (amount <= 0) return
    ledger.book(this.till(order, WAITING), -amount, this.about('货款结算', order), { time })
    ledger.book(this.till(order, BASIC), amount, this.about('货款', order), { time })
  }

  /** What a request has paid back: to the balance, unless it is transferred elsewhere. */
  refund = (order: Order, request: AfterSales, amount: number, time = now()): void => {
    if (amount <= 0) return
    const { ledger } = this
    const about = { orderType: REFUND, prefix: '售后编号', orderNo: request.number }
    const from = this.till(order, order.status === '3' ? BASIC : WAITING)
    ledger.book(from, -ofSeller(amount), this.about(REFUND, order), { time })
    this.cutIncomes(order, Math.round((amount - ofSeller(amount)) * 100))
    if (request.refundConfig?.refundWay !== '0')
      ledger.book(ledger.of(order.customerNo), amount, about, { time })
  }

  /** What is paid back brings nobody anything, unless they have been paid before. The app has what rounding leaves. */
  private cutIncomes({ number, sourceGoodsTradeOrderNo = number }: Order, cents: number): void {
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
