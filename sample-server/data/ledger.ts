import type { Row } from '../collection'
import { daysAgo } from '../time'
import { orders } from './orders'
import { people, type Person } from './people'
import { feeBills, feeRecords, households } from './property'

/** Where a customer wants to be paid. */
export interface PayeeAccount extends Row {
  /** "1" a payment platform, "0" a bank. */
  baseAccountType: string
  /** "2" Alipay, "3" WeChat, banks from "100". */
  type: string
  payAccountName: string
  payAccountNo: string
  accountsBank: string
  remark: string
  defaultFlag: string
  createTime: string
}

/** Who asks for the money of a party. */
const runners: Record<string, Person> = { 500001: people[0]!, 800001: people[1]!, 200001: people[1]! }

export const payeeAccounts: PayeeAccount[] = [
  {
    number: '7201',
    ownerNo: '300001',
    baseAccountType: '1',
    type: '2',
    payAccountName: '林小满',
    payAccountNo: '13800000000',
    accountsBank: '',
    remark: '日常提现',
    defaultFlag: '1',
    createTime: daysAgo(210),
  },
  {
    number: '7202',
    ownerNo: '300001',
    baseAccountType: '0',
    type: '100',
    payAccountName: '林小满',
    payAccountNo: '6222000000000001234',
    accountsBank: '杭州西湖支行',
    remark: '',
    defaultFlag: '0',
    createTime: daysAgo(80),
  },
  {
    number: '7203',
    ownerNo: '241001', // a household
    baseAccountType: '0',
    type: '100',
    payAccountName: '林小满',
    payAccountNo: '6222000000000005678',
    accountsBank: '杭州文三路支行',
    remark: '物业费退款',
    defaultFlag: '1',
    createTime: daysAgo(160),
  },
  {
    number: '7204',
    ownerNo: '200001', // a shop
    baseAccountType: '0',
    type: '100',
    payAccountName: '杭州山外文化创意有限公司',
    payAccountNo: '3301000000000008899',
    accountsBank: '杭州西湖支行',
    remark: '货款',
    defaultFlag: '1',
    createTime: daysAgo(150),
  },
  ...[
    ...people.slice(1).map((person) => [person.customerNo, person] as const),
    ...['500001', '800001'].map((party) => [party, runners[party]!] as const),
  ].map(([ownerNo, { nickname, phone }], index) => ({
    number: String(7205 + index),
    ownerNo,
    baseAccountType: '1',
    type: '2',
    payAccountName: nickname,
    payAccountNo: phone,
    accountsBank: '',
    remark: '',
    defaultFlag: '1',
    createTime: daysAgo(120),
  })),
]

export interface Account extends Row {
  ownerNo: string
  /**
   * "0" basic, "1" points, "2" the consumption card, "3" collected for others, "4" paid for others, "5" deposit,
   * "6" pending settlement, "7" commission.
   */
  kind: string
  amount: number
}

/** What an account can do, by its owner's type and its kind; as consoles edit it. */
export interface AccountRules {
  entityType: string
  baseType: string
  balanceTypeStr: string
  viewTypeStr: string
  transferOutTargetAccountTypes?: { code: number; word: string; chooseFlag: boolean }[]
  supportWithdraw: boolean
  lowestWithdrawAmountStr: string
  supportCharge: boolean
}

const target = (code: number, word: string, chooseFlag = false) => ({ code, word, chooseFlag })
const toBusiness = [target(0, '用户-基本账户', true), target(103, '业务方-保证金账户')]
export const accountRules: AccountRules[] = (
  [
    ['1', '0', '业务方-基本账户', '业务方视角', toBusiness],
    ['1', '3', '业务方-代收账户', '业务方视角', [target(100, '业务方-基本账户', true)]],
    ['3', '0', '商家-基本账户', '商家视角'],
    ['7', '0', '客户-基本账户', '用户视角'],
  ] as const
).map(([entityType, baseType, balanceTypeStr, viewTypeStr, targets]) => ({
  entityType,
  baseType,
  balanceTypeStr,
  viewTypeStr,
  transferOutTargetAccountTypes: targets && [...targets],
  supportWithdraw: baseType === '0',
  lowestWithdrawAmountStr: '10.00',
  supportCharge: true,
}))

/** A part of a points or card account. */
export interface SubAccount extends Row {
  accountNo: string
  /** "4010" and "4011" of points, "4020" and "4021" of a card: what was paid for, and what came with it. */
  subBalanceType: string
  parValue: number
  amount: number
  createTime: string
  /** "-1" is never. */
  expireTime: string
  /** What it came with. */
  principalSubAccountBalanceNo?: string
}

/** A line of an account's statement. */
export interface Booking extends Row {
  accountNo: string
  orderType: string
  /** What `orderNo` is the number of. */
  prefix: string
  orderNo: string
  amount: number
  /** The balance after it. */
  balance: number
  finishTime: string
}

/** Money that somebody wants to have moved. */
export interface FundOrder extends Row {
  /** "1" recharge, "2" withdrawal, "3" transfer, "5" add, "6" decrease. */
  type: string
  /**
   * "6" awaits its review, "5" has passed it, "7" hasn't, "2" is done, "3" has failed, "8" is a transfer that the payer's
   * side has failed.
   */
  status: string
  /** The accounts' numbers; what comes from or goes to outside has one only. */
  from?: string
  to?: string
  amount: number
  createTime: string
  finishTime: string
  /** The user who asked for it. */
  userNo?: string
  /** Where they were logged in. */
  loginNo?: string
  applicationRemark?: string
  /** Of the review. */
  remark?: string
  reason?: string
  /** How it was paid outside. */
  externalOrderId?: string
  payChannelType?: string
  payAccountName?: string
  payAccountPersonName?: string
  /** The bill that it carries over. */
  billNo?: string
  /** To where it is withdrawn, as it was when that was asked for. */
  payee?: PayeeAccount
  /** The part of a points or card account that it is about, or the new one that it makes. */
  subAccountNo?: string
  subAccountType?: string
  principalSubAccountBalanceNo?: string
  expireTime?: string
}

/* ---- how it began: what has happened since is in the statements ---- */

const others: [number: string, ownerNo: string, kind: string, amount: number][] = [
  ['700001', '300001', '0', 1500],
  ['700002', '300001', '1', 2910],
  ['700003', '300001', '2', 623],
  ['700004', '300102', '0', 3200],
  ['700101', '800001', '0', 88_000],
  ['700102', '800001', '5', 20_000],
  ['700201', '500001', '0', 16_000],
  ['700202', '500001', '3', 3860.5],
  ['700203', '500001', '4', 1200],
  ['700204', '500001', '5', 5000],
  ['700301', '400001', '0', 9000],
  ['700401', '-1', '0', 500_000],
  ['700501', '200001', '0', 12_000],
  ['700502', '200001', '6', 0],
  ['700503', '200001', '7', 320],
  ['700600', '100001', '0', 8000],
  ['700601', '100001', '1', 100_000],
  ['700602', '100001', '2', 50_000],
  ['700701', '241001', '8', 520],
  ['700702', '241002', '8', 1860],
  ['700703', '241003', '8', 65.5],
  ['700801', '240001', '0', 36_000],
]

/** What households have paid to their estates, and got back. */
const fees = feeRecords.flatMap(({ billingNo: orderNo, type, amount, createTime: time }): Movement[] => {
  const { ownerNo: householdNo } = feeBills.find(({ number }) => number === orderNo)!
  const { ownerNo: estateNo } = households.find(({ number }) => number === householdNo)!
  const [orderType, paid] = type === '8' ? ['缴费', amount] : ['退费', -amount]
  return [[householdNo, -paid] as const, [estateNo, paid] as const].map(([party, change]) => {
    const [accountNo] = others.find(([, owner]) => owner === party)!
    return { accountNo, orderType, amount: change, time, prefix: '账单编号', orderNo }
  })
})
/** What is told above is left after that. */
const spentOn = (account: string): number =>
  fees.reduce((sum, { accountNo, amount }) => sum - (accountNo === account ? amount : 0), 0)

/** Has spent the points of an order that is to be refunded. */
const WITHOUT_POINTS = '300111'

export const accounts: Account[] = [
  ...others.map(([number, ownerNo, kind, amount]) => ({
    number,
    ownerNo,
    kind,
    amount: Math.round((amount + spentOn(number)) * 100) / 100,
  })),
  ...people.slice(2).flatMap(({ customerNo: ownerNo }, index) =>
    [2400 + index * 35.5, ownerNo === WITHOUT_POINTS ? 12 : 300 + index * 60, 200 + index * 50].map(
      (amount, kind) => ({
        number: `73${ownerNo.slice(-3)}${kind}`,
        ownerNo,
        kind: String(kind),
        amount,
      }),
    ),
  ),
]

/** A tenth of what is on points and card accounts came with the rest. */
export const subAccounts: SubAccount[] = accounts
  .filter(({ kind }) => ['1', '2'].includes(kind))
  .flatMap(({ number, kind, amount }) => {
    const gift = Math.floor(amount / 10)
    const part = { accountNo: number, createTime: daysAgo(120), expireTime: '-1' }
    const principal = { ...part, number: `${number}01`, subBalanceType: `40${kind}0` }
    return [
      { ...principal, parValue: amount - gift, amount: amount - gift },
      {
        ...part,
        number: `${number}02`,
        subBalanceType: `40${kind}1`,
        parValue: gift,
        amount: gift,
        expireTime: daysAgo(-240, '23:59'),
        principalSubAccountBalanceNo: principal.number,
      },
    ]
  })

/** What else has been moved, besides by orders and bills. */
export interface Movement {
  accountNo: string
  orderType: string
  amount: number
  time: string
  /** If it isn't for an order: what it is for. */
  prefix?: string
  orderNo?: string
}

const moved = (accountNo: string, orderType: string, amount: number, days: number): Movement => ({
  accountNo,
  orderType,
  amount,
  time: daysAgo(days, '18:20'),
})

const earnedPoints = orders
  .filter(({ customerNo, paymentTime }) => customerNo === WITHOUT_POINTS && paymentTime)
  .reduce((sum, { payAmount, integralAmount }) => sum + Math.floor(Number(payAmount)) - integralAmount, 0)

export const movements: Movement[] = [
  moved('700003', '消费', -88, 4),
  moved('700003', '消费', -35, 7),
  moved(`73${WITHOUT_POINTS.slice(-3)}1`, '兑换', -earnedPoints, 0),
  moved('700701', '充值', 300, 4),
  ...fees,
]

/** Orders of each type, in each state that it knows, enough for a second page. */
const states: Record<string, string> = { 1: '65273', 2: '65273', 3: '652738', 5: '65273', 6: '623' }
const customers = people.slice(2).map(({ customerNo }) => `73${customerNo.slice(-3)}0`)
/** Of everybody who can recharge and withdraw, … */
const anybody = ['700001', '700101', ...customers.slice(0, 4), '700501', '700201', ...customers.slice(4)]
/** … and pairs of a business and its user. */
const pairs = [
  ['700201', '700301'],
  ['700301', '700201'],
  ['700202', '700201'],
]
const channels = ['2', '3', '100']

/** Who has asked for a withdrawal, and to where. */
function askedFor(accountNo: string): Pick<FundOrder, 'userNo' | 'payee'> {
  const { ownerNo } = accounts.find(({ number }) => number === accountNo)!
  const asker = people.find(({ customerNo }) => customerNo === ownerNo) ?? runners[ownerNo]
  return { userNo: asker?.number, payee: payeeAccounts.find((account) => account.ownerNo === ownerNo) }
}

export const fundOrders: FundOrder[] = Object.entries(states)
  .flatMap(([type, all]) =>
    [...all].flatMap((status, at) =>
      Array.from({ length: 12 }, (_, index): FundOrder => {
        const account = anybody[(index + Number(type)) % anybody.length]!
        const [from, to] =
          type === '3' ? pairs[index % 3]! : ['2', '6'].includes(type) ? [account] : [undefined, account]
        const days = index * 2 + at + 1
        const isOver = !['6', '5'].includes(status)
        return {
          number: `90${type}${status}${String(index + 1).padStart(2, '0')}`,
          type,
          status,
          from,
          to,
          amount: 20 + ((index * 37 + at * 11) % 60) * 2.5,
          createTime: daysAgo(days, `1${Number(type)}:${10 + index}`),
          finishTime: isOver ? daysAgo(days - 1, `09:${10 + index * 4}`) : '',
          userNo: people[index % 3]!.number,
          applicationRemark: index % 3 ? '' : '线下已核对',
          ...(status === '7' && { reason: '信息不完整，请补充后重新提交' }),
          ...(status === '3' && { reason: '收款账户信息有误' }),
          ...(type === '1' && {
            externalOrderId: `2026${type}${at}${1000 + index}`,
            payChannelType: channels[index % 3],
          }),
          ...(type === '2' && askedFor(account)),
        }
      }),
    ),
  )
  .sort((one, other) => other.createTime.localeCompare(one.createTime))
