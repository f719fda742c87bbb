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
  /** From the account that collects for others to the basic one. */
  isCarriedOver?: boolean
}

const PARTY = '500001'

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
  amount,
  status,
  settleTime: status === '4' ? daysAgo((months - 1) * 30 - 5) : '',
})

/** Everybody has one of a type in a month. */
export const settlementBills: SettlementBill[] = [
  bill(0, '0', 1, 612.05, '3'),
  bill(23, '3', 0, 48.6, '1', '400001'),
  bill(20, '3', 1, 86.5, '2', '400001'),
  bill(21, '3', 1, 42.18, '2', '400103'),
  bill(22, '3', 2, 73.06, '4', '400001'),
  bill(24, '4', 1, 12.24, '3'),
  bill(25, '5', 0, 48.96, '2'),
  bill(26, '5', 0, 21.3, '3', '500002'),
  bill(1, '0', 2, 530.77, '3'),
  bill(2, '0', 0, 88.4, '1'),
  bill(3, '0', 3, 498.6, '4'),
  ...[470.15, 452.9, 431.02, 466.38, 440.7, 418.26, 395.5, 402.84, 388.1].map((amount, index) => ({
    ...bill(30 + index, '0', 4 + index, amount, '4'),
    isCarriedOver: true,
  })),
  bill(4, '2', 1, 36.72, '3'),
  bill(5, '2', 2, 31.85, '3'),
  bill(6, '2', 3, 29.92, '4'),
  bill(8, '0', 1, 316.4, '2', '500002'),
  bill(9, '0', 2, 274.18, '2', '500002'),
  bill(10, '2', 1, 18.99, '2', '500002'),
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
