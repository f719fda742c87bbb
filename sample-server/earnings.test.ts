import { expect, it } from 'vitest'
import { incomesOf } from './earnings'
import { createRecords } from './records'

const { saleUnits, saleSchemes, orders, ledger, trade } = createRecords()
const order = orders.rows.find(({ status }) => status === '3')!

/* The first two earn by the advanced algorithm, the third by the basic one. Of 10 yuan of commission, in cents: */
it.each([
  // Trained by one of their own level, below one who is below the top.
  ['300108', { 300108: 500, 300101: 0, 300105: 100, 300104: 100, 300102: 15, 300001: 5, 100001: 280 }],
  ['300102', { 300102: 500, 100001: 500 }],
  ['300001', { 300001: 500, 300102: 75, 100001: 425 }],
  // Who has no place earns nothing, and nobody by them.
  ['300121', { 100001: 1000 }],
])('an order of whom %s has invited brings %o', (inviterNo, expected) => {
  const earned: Record<string, number> = {}
  for (const { earnerNo, amount } of incomesOf(order, 1000, inviterNo, saleUnits.rows, saleSchemes.rows))
    earned[earnerNo] = (earned[earnerNo] ?? 0) + amount
  expect(earned).toEqual(Object.fromEntries(Object.entries(expected).filter(([, amount]) => amount)))
})

it('what is settled has come to the accounts of those who earn it', () => {
  const settled = trade.incomes.rows.filter(({ settleTime, amount }) => settleTime && amount)
  expect(settled.length).toBeGreaterThan(5)
  for (const { number, earnerNo, amount } of settled) {
    const line = ledger.bookings.rows.find(({ orderNo }) => orderNo === number)
    expect([line?.accountNo, line?.amount]).toEqual([ledger.of(earnerNo).number, amount / 100])
  }
})
