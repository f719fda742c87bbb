import type { Row } from '../collection'
import { daysAgo, monthsAgo } from '../time'

/** What a business party has earned on outside platforms in a month, or owes the system for it. */
export interface SettlementBill extends Row {
  /** "0" what is collected for the party, "2" a system fee, "3" what a user earns, "4" an upstream fee, "5" a tax. */
  type: string
  month: string
  amount: number
  /** "1" to "4": awaits the system, awaits a person, confirmed, settled. */
  status: string
  settleTime: string
}

/** What of the income of a month others get, by the type of their bill. */
export const shares: Record<string, number> = { 2: 0.05, 3: 0.4, 4: 0.1, 5: 0.06 }

const PARTY = '500001'
const OTHER = '500002'

const bill = (
  index: number,
  type: string,
  months: number,
  amount: number,
  status: string,
  ownerNo = PARTY,
): SettlementBill => ({
  number: String(920001 + index),
  type,
  ownerNo,
  month: monthsAgo(months),
  amount: Math.round(amount * 100) / 100,
  status,
  settleTime: status === '4' ? daysAgo((months - 1) * 30 - 5) : '',
})

/** By how many months ago it was. */
const incomes = [
  88.4, 612.05, 530.77, 498.6, 470.15, 452.9, 431.02, 466.38, 440.7, 418.26, 395.5, 402.84, 388.1,
]
const others = [0, 316.4, 274.18]
const fee = (index: number, type: string, months: number, status: string, part = 1, ownerNo = PARTY) =>
  bill(
    index,
    type,
    months,
    (ownerNo === OTHER ? others : incomes)[months]! * shares[type]! * part,
    status,
    ownerNo,
  )

/** Everybody has one of a type in a month. */
export const settlementBills: SettlementBill[] = [
  ...incomes.map((amount, months) =>
    bill([2, 0, 1, 3][months] ?? 26 + months, '0', months, amount, ['1', '3', '3'][months] ?? '4'),
  ),
  fee(23, '3', 0, '1', 0.6, '400001'),
  fee(20, '3', 1, '2', 0.6, '400001'),
  fee(21, '3', 1, '2', 0.4, '400103'),
  fee(22, '3', 2, '4', 0.6, '400001'),
  fee(24, '4', 1, '3'),
  fee(25, '5', 0, '2'),
  fee(26, '5', 1, '3', 1, OTHER),
  fee(4, '2', 1, '3'),
  fee(5, '2', 2, '3'),
  fee(6, '2', 3, '4'),
  bill(8, '0', 1, others[1]!, '2', OTHER),
  bill(9, '0', 2, others[2]!, '2', OTHER),
  fee(10, '2', 1, '2', 1, OTHER),
]

/** An order on an outside platform that earns a commission. */
export interface AllianceOrder extends Row {
  /** Of the outside goods. */
  itemId: string
  userNo: string
  amount: number
  /** "0" to be settled, "1" settled, "2" void. */
  status: string
  tradeTime: string
}

const buyers = ['400001', '400103', '400104', '400106']
const items = ['683920175542', '100038004786', '401287365509', '702648831190']

export const allianceOrders: AllianceOrder[] = Array.from({ length: 26 }, (_, index) => ({
  number: String(930001 + index),
  itemId: items[(index * 3) % items.length]!,
  userNo: buyers[index % buyers.length]!,
  amount: 58 + ((index * 37) % 310),
  status: index < 9 ? '0' : index % 7 ? '1' : '2',
  tradeTime: daysAgo(index * 3 + 1, `${10 + (index % 10)}:${10 + index}`),
}))
