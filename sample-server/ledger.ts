import { Refusal, type Call } from './api'
import { Collection, type Owners } from './collection'
import * as data from './data/ledger'
import type { Account, AccountRules, Booking, FundOrder, SubAccount } from './data/ledger'
import { apps } from './data/entities'
import type { Entities } from './entities'
import type { People } from './people'
import { now } from './time'

export type { Account, AccountRules, Booking, FundOrder, SubAccount }

/** The points of a purchase: one for each yuan. */
export const pointsFor = (yuan: string): number => Math.floor(Number(yuan))
/** What points are worth: a yuan for a hundred. */
export const worthOf = (points: number): number => points / 100

export const money = (amount: number): string => amount.toFixed(2)
export const cents = (amount: unknown): number => Math.round(Number(amount) * 100)
export const round = (amount: number): number => cents(amount) / 100

/** What a call wants to have moved, as long as that is an amount. */
export function amountOf({ text }: Call, name = 'amount'): number {
  const amount = text(name)
  if (!/^\d+(\.\d{1,2})?$/.test(amount) || !Number(amount)) throw new Refusal('金额有误')
  return Number(amount)
}

/** Accounts by their kind, with the selector by which pages ask for them. */
const kinds: [name: string, selector?: string][] = [
  ['基本账户', '0'],
  ['积分账户', '9'],
  ['消费卡账户', '10'],
  ['代收账户', '2'],
  ['代付账户', '3'],
  ['保证金账户', '4'],
  ['待结账户', '6'],
  ['佣金账户'],
  ['住户费账户', '11'],
]

/** Which of an owner's accounts a call is about. */
export const kindOf = ({ text }: Call): string =>
  text('baseType') ||
  String(
    Math.max(
      kinds.findIndex(([, selector]) => selector === text('balanceTypeCode')),
      0,
    ),
  )

/* In records, an account has a code of its own: that of its owner's type and the place of its kind. */
const recordCodes: Record<string, [first: number, kinds: string]> = {
  0: [0, '0'],
  1: [100, '0345'],
  3: [300, '0'],
  6: [500, '06'],
  7: [400, '012'],
}

/** Of each type of orders: its name, and what it does in the end. */
const types: Record<string, [name: string, does: string]> = {
  1: ['充值', '充值'],
  2: ['提现', '付款'],
  3: ['转账', '转入'],
  5: ['加账', '加账'],
  6: ['减账', '减账'],
}

/** From each state, where an order can go. Only transfers know "8", and nobody reviews a decrease. */
const ways: Record<string, string> = { 6: '57', 5: '23', 7: '68', 3: '5', 8: '6' }

/** How far a withdrawal is to its owner, who isn't told of the review: paid, failed or accepted. */
export const progressOf = ({ status }: FundOrder): string =>
  status === '2' ? '2' : ['3', '7'].includes(status) ? '3' : '6'

/**
 * Everybody's money and points: accounts, what they are made of, their statements, and the orders that move money.
 * What moves money is an `order`, or a `book`ing on the account `of` somebody, so that all of them agree.
 */
export class Ledger {
  readonly accounts: Collection<Account>
  /** What points and card accounts are made of. */
  readonly subAccounts = new Collection<SubAccount>('子账户', data.subAccounts)
  /** The statements of all accounts, the latest line first. */
  readonly bookings = new Collection<Booking>('资金明细', [])
  readonly orders: Collection<FundOrder>
  rules = structuredClone(data.accountRules)

  constructor(
    private readonly entities: Entities,
    people: People,
  ) {
    /* Who acts for the app sees what its customers have, too. */
    const owners: Owners = {
      ...entities,
      of: (call) => {
        const shown = entities.of(call)
        const isTheirs = shown.includes(apps[0]!.number)
        return isTheirs ? [...shown, ...people.rows.map(({ customerNo }) => customerNo)] : shown
      },
    }
    this.accounts = new Collection('账户', data.accounts, owners)
    this.orders = new Collection('资金订单', data.fundOrders, owners, {
      parties: ['ownerNo', 'customerNo', 'userNo'],
    })
  }

  /** What nothing is said of can do all. */
  rulesOf = ({ ownerNo, kind }: Account): AccountRules | undefined =>
    this.rules.find(
      ({ entityType, baseType }) => baseType === kind && entityType === this.entities.find(ownerNo)?.type,
    )

  /** Who has none yet gets one. */
  of = (ownerNo: string, kind = '0'): Account =>
    this.accounts.rows.find((account) => account.ownerNo === ownerNo && account.kind === kind) ??
    this.accounts.add({ ownerNo, kind, amount: 0 })

  /** An account, for its owner and for who looks after them. */
  see = (call: Call, number: string): Account => {
    const account = this.accounts.get(number)
    if (!this.entities.served(call).includes(account.ownerNo)) throw new Refusal('你没有权限查看该账户')
    return account
  }

  /** Changes a balance; what is paid is negative. */
  book = (
    account: Account,
    amount: number,
    what: Pick<Booking, 'orderType' | 'prefix' | 'orderNo'>,
    { part = {}, time = now() }: { part?: Partial<FundOrder>; time?: string } = {},
  ): Booking => {
    const balance = round(account.amount + amount)
    if (balance < 0) throw new Refusal('余额不足')
    if (['1', '2'].includes(account.kind)) this.bookPart(account, amount, part)
    account.amount = balance
    const { prefix, orderType, orderNo } = what
    const number = String(710001 + this.bookings.rows.length)
    const line = { number, accountNo: account.number, orderType, prefix, orderNo, amount, balance }
    this.bookings.rows.unshift({ ...line, finishTime: time })
    return this.bookings.rows[0]!
  }

  /* ---- orders ---- */

  /**
   * Writes an order, which awaits its review: `order({ type: '3', from: account.number, to: other.number, amount: 20 })`.
   * With `status: '2'` it is carried out at once.
   */
  order = ({
    status = '6',
    ...fields
  }: Partial<FundOrder> & Pick<FundOrder, 'type' | 'amount'>): FundOrder => {
    if (fields.type === '2') this.checkWithdrawal(fields)
    const order = this.orders.add({ ...fields, ...this.partiesOf(fields), status: '' })
    this.turn(order, status, order.createTime)
    return order
  }

  private checkWithdrawal({ from = '', amount }: Pick<FundOrder, 'from' | 'amount'>): void {
    const { supportWithdraw = true, lowestWithdrawAmountStr } = this.rulesOf(this.accounts.get(from)) ?? {}
    if (!supportWithdraw) throw new Refusal('该账户暂不支持提现')
    if (amount < Number(lowestWithdrawAmountStr ?? 0))
      throw new Refusal(`最低提现金额为${lowestWithdrawAmountStr}元`)
  }

  /** Reviews an order, carries it out (`"2"`) or lets it fail, as far as its state allows. */
  move = (order: FundOrder, status: string, about: Partial<FundOrder> = {}): void => {
    if (!this.waysOf(order).includes(status)) throw new Refusal('订单状态已变化，请刷新后查看')
    this.turn(order, status)
    Object.assign(order, about, { number: order.number, status })
  }

  /** The states to which an order can go from its own. */
  waysOf = ({ type, status }: FundOrder): string[] =>
    type === '6'
      ? [...(status === '6' ? '23' : '')]
      : [...(ways[status] ?? '')].filter((way) => way !== '8' || type === '3')

  /** "待加账" */
  stateOf = (type: string, status: string): string => {
    const does = types[type]![1]
    const states: Record<string, string> = {
      6: type === '6' ? `待${does}` : '待审核',
      5: `待${does}`,
      2: `已${does}`,
      7: '审核驳回',
      3: `${does}失败`,
      8: '转出失败',
    }
    return states[status] ?? ''
  }

  /* Both sides see the order. */
  private partiesOf({ from, to }: Partial<FundOrder>): Pick<FundOrder, 'ownerNo' | 'customerNo'> {
    const [ownerNo, customerNo] = [from, to].flatMap((number) =>
      number ? this.accounts.get(number).ownerNo : [],
    )
    return { ownerNo, customerNo }
  }

  /* What is withdrawn is gone from the day it is asked for, and comes back if it isn't paid. */
  private isTaken = (type: string, status: string) => (type === '2' ? '652' : '2').includes(status || '-')

  private turn(order: FundOrder, status: string, time = now()): void {
    const { type, from, to, amount, number: orderNo } = order
    const [name] = types[type]!
    const what = { orderType: name, prefix: `${name}单号`, orderNo }
    const [was, is] = [order.status, status].map((state) => this.isTaken(type, state))
    if (from && was !== is) {
      const orderType = is ? name : `${name}退回`
      this.book(this.accounts.get(from), is ? -amount : amount, { ...what, orderType }, { part: order, time })
    }
    if (to && is && !was) this.book(this.accounts.get(to), amount, what, { part: order, time })
    Object.assign(order, { status, finishTime: ['6', '5'].includes(status) ? '' : time })
  }

  /* ---- as the API tells them ---- */

  /** "基本账户" */
  nameOf = ({ kind }: Account): string => kinds[Number(kind)]![0]

  /** An order with both its sides, `payEntityName`, `collectAccountNo` …, and the states to which it can go. */
  orderRecord = ({ loginNo: _, ...order }: FundOrder): object => ({
    ...order,
    typeComment: types[order.type]![0],
    statusStr: this.stateOf(order.type, order.status),
    changeStatusList: [order.status, ...this.waysOf(order)].map((code) => ({
      code,
      label: this.stateOf(order.type, code),
    })),
    amount: money(order.amount),
    ...this.sideOf('pay', order.from),
    ...this.sideOf('collect', order.to),
  })

  private sideOf(side: string, accountNo = ''): object {
    const account = this.accounts.find(accountNo)
    if (!account) return {}
    const owner = this.entities.find(account.ownerNo)
    return {
      [`${side}EntityType`]: owner?.type,
      [`${side}EntityNo`]: account.ownerNo,
      [`${side}EntityName`]: owner?.name,
      [`${side}EntityInviteCode`]: owner?.inviteCode,
      [`${side}AccountTypeComment`]: this.nameOf(account),
      [`${side}AccountTypeCode`]: kinds[Number(account.kind)]![1],
      [`${side}AccountNo`]: account.number,
      [`${side}AccountBalance`]: money(account.amount),
    }
  }

  /** A line of a statement, with its account and the order that made it. */
  lineRecord = (line: Booking): object => {
    const account = this.accounts.get(line.accountNo)
    const owner = this.entities.find(account.ownerNo)
    const [first = 0, known = ''] = recordCodes[owner?.type ?? ''] ?? []
    const order = this.orders.find(line.orderNo)
    const isWithdrawal = order?.type === '2'
    return {
      ...line,
      amount: (line.amount > 0 ? '+' : '') + money(line.amount),
      colour: line.amount > 0 ? '#ff1260' : '#222222',
      amountUpdated: money(line.balance),
      relatedOrderNo: line.orderNo,
      detailType: order?.type === '1' ? 2 : undefined,
      showDetailFlag: true,
      withdrewDetailFlag: isWithdrawal,
      withdrewStatus: isWithdrawal ? progressOf(order) : undefined,
      withdrewFailMsg: isWithdrawal ? order.reason : undefined,
      accountBalanceType: known.includes(account.kind) ? first + known.indexOf(account.kind) : undefined,
      accountBalanceNo: account.number,
      entityType: owner?.type,
      entityNo: account.ownerNo,
      entityName: owner?.name,
      entityInviteCode: owner?.inviteCode,
    }
  }

  /* ---- */

  /** What comes in goes to the named part or makes the one that is described, what goes out leaves gifts first. */
  private bookPart(account: Account, amount: number, about: Partial<FundOrder>): void {
    const parts = this.subAccounts.rows.filter(({ accountNo }) => accountNo === account.number)
    const named = parts.find(({ number }) => number === about.subAccountNo)
    if (about.subAccountNo && !named) throw new Refusal('子账户不存在')
    if (amount > 0) {
      const principal = parts.find(({ subBalanceType }) => subBalanceType.endsWith('0'))
      const part = named ?? (about.subAccountType ? undefined : principal)
      const kept = part ?? {
        accountNo: account.number,
        subBalanceType: about.subAccountType || `40${account.kind}0`,
        parValue: 0,
        amount: 0,
        expireTime: about.expireTime || '-1',
        principalSubAccountBalanceNo: about.principalSubAccountBalanceNo,
      }
      kept.parValue = round(kept.parValue + amount)
      kept.amount = round(kept.amount + amount)
      if (!part) this.subAccounts.add(kept)
      return
    }
    if (named && named.amount < -amount) throw new Refusal('子账户余额不足')
    let rest = -amount
    const giftsFirst = parts.sort((one, other) => other.subBalanceType.localeCompare(one.subBalanceType))
    for (const part of named ? [named] : giftsFirst) {
      const taken = Math.min(part.amount, rest)
      part.amount = round(part.amount - taken)
      rest = round(rest - taken)
    }
  }

  /** What the first data tell of orders and other movements. */
  past = (): { time: string; run: (time: string) => void }[] => [
    ...data.movements.map(({ accountNo, amount, time, ...what }, index) => ({
      time,
      run: () => {
        const about = { prefix: '流水号', orderNo: `8027${index + 1000}`, ...what }
        this.book(this.accounts.get(accountNo), amount, about, { time })
      },
    })),
    ...this.orders.rows.flatMap((order) => {
      const { status, createTime, finishTime } = order
      Object.assign(order, { ...this.partiesOf(order), status: '' })
      const begins = { time: createTime, run: () => this.turn(order, status === '5' ? '5' : '6', createTime) }
      const ends = { time: finishTime, run: () => this.turn(order, status, finishTime) }
      return finishTime ? [begins, ends] : [begins]
    }),
  ]
}
