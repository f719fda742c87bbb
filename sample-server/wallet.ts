import { Refusal } from './api'
import { Collection } from './collection'
import { accounts, bookings, type Account, type Booking } from './data/wallet'
import { now } from './time'

export type { Account, Booking }

/** A purchase brings a point for each yuan, … */
export const pointsFor = (yuan: string): number => Math.floor(Number(yuan))
/** … and a hundred of them are worth one. */
export const worthOf = (points: number): number => points / 100

/** Everybody's money and points. */
export class Wallet {
  readonly accounts = new Collection('账户', accounts)
  /** The statements of all accounts, the latest line first. */
  readonly bookings = new Collection('资金明细', bookings)

  /** Who has none yet gets one. */
  of = (ownerNo: string, balanceTypeCode = '0'): Account =>
    this.accounts.rows.find(
      (account) => account.ownerNo === ownerNo && account.balanceTypeCode === balanceTypeCode,
    ) ?? this.accounts.add({ ownerNo, balanceTypeCode, amount: 0 })

  /** Changes a balance; what is paid is negative. */
  book = (
    account: Account,
    amount: number,
    what: Pick<Booking, 'orderType' | 'prefix' | 'orderNo'>,
  ): Booking => {
    const balance = Math.round((account.amount + amount) * 100) / 100
    if (balance < 0) throw new Refusal('余额不足')
    account.amount = balance
    return this.bookings.add({ ...what, accountNo: account.number, amount, balance, finishTime: now() })
  }
}
