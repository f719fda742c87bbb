/*
 * Holds a customer's payee accounts, the balances of accounts and the statements that lead to
 * those balances. Only amounts are written down for a statement: `bookings` starts from the
 * account's present balance and works backwards through them, newest first. Balances and
 * statements thus agree without being kept in step by hand.
 */
import type { Row } from '../collection'
import { daysAgo } from '../time'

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
  /**
   * "1" on one of the customer's two accounts, "0" on the other.
   */
  defaultFlag: string
  createTime: string
}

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
]

export interface Account extends Row {
  ownerNo: string
  /** "0" money, "1" points, "2" the consumption card, "7" a shop's commission. */
  balanceTypeCode: string
  /**
   * The present balance. Changing it shifts the balance of each booking of the account.
   */
  amount: number
}

export const accounts: Account[] = [
  { number: '700001', ownerNo: '300001', balanceTypeCode: '0', amount: 1286.5 },
  { number: '700002', ownerNo: '300001', balanceTypeCode: '1', amount: 3260 },
  { number: '700003', ownerNo: '300001', balanceTypeCode: '2', amount: 500 },
  { number: '700101', ownerNo: '800001', balanceTypeCode: '0', amount: 86_420.15 },
]

/** A line of an account's statement. */
export interface Booking extends Row {
  accountNo: string
  orderType: string
  /** What `orderNo` is the number of. */
  prefix: string
  orderNo: string
  /**
   * Negative when it leaves the account.
   */
  amount: number
  /** The balance after it. */
  balance: number
  finishTime: string
}

/**
 * The place of an account matters: in the first one, negative amounts become withdrawals with
 * their own kind of number, in the others they become spending. Places also go into the numbers of
 * the bookings.
 */
const booked: [accountNo: string, orderType: string, prefix: string, amounts: number[]][] = [
  ['700001', '推广佣金', '订单号', [12.6, 7.35, 22.05, -200, 14.7, 35.18, 8.9, -150, 26.4, 18.2, 9.96, 41.3]],
  ['700002', '购物赠送', '订单号', [268, 128, -520, 398, 76]],
  ['700003', '充值', '充值单号', [500, -88, -35]],
  ['700101', '货款', '订单号', [358, 198, 268, -3000, 1288, 96]],
]

export const bookings: Booking[] = booked.flatMap(([accountNo, orderType, prefix, amounts], at) => {
  // The account has to be in `accounts`, or this throws while loading.
  let balance = accounts.find(({ number }) => number === accountNo)!.amount
  return amounts.map((amount, index) => {
    const line = {
      number: `71${at}0${index + 10}`,
      accountNo,
      orderType: amount < 0 ? (at ? '消费' : '提现') : orderType,
      prefix: amount < 0 && !at ? '提现单号' : prefix,
      orderNo: `8026${at}${index + 10}`,
      amount,
      balance,
      finishTime: daysAgo(1 + index * 3, '18:20'),
    }
    // Undoes the booking to get the balance before it, so it has to follow the making of `line`.
    // Account 700001 shows 1286.5 after +12.6, then 1273.9 after +7.35, then 1266.55. Rounding to
    // cents keeps floating-point errors from adding up.
    balance = Math.round((balance - amount) * 100) / 100
    return line
  })
})
