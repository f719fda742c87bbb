import { expect, test } from 'vitest'
import { createRecords } from './records'

const setUp = () => {
  const { ledger } = createRecords()
  const [from, to] = [ledger.of('500001'), ledger.of('400001')]
  return { ledger, from, to, balances: () => [from.amount, to.amount] }
}

test('what the statements tell adds up to the balances', () => {
  const { ledger } = setUp()
  for (const { number, amount } of ledger.accounts.rows) {
    const lines = ledger.bookings.rows.filter(({ accountNo }) => accountNo === number)
    lines.forEach((line, index) => {
      const next = index ? lines[index - 1]! : undefined
      expect(line.balance).toBeCloseTo(next ? next.balance - next.amount : amount)
    })
    const parts = ledger.subAccounts.rows.filter(({ accountNo }) => accountNo === number)
    if (parts.length) expect(parts.reduce((sum, part) => sum + part.amount, 0)).toBeCloseTo(amount)
  }
})

test('a transfer moves money on both sides when it is carried out, once', () => {
  const { ledger, from, to, balances } = setUp()
  const [payer, payee] = balances() as [number, number]
  const order = ledger.order({ type: '3', from: from.number, to: to.number, amount: 100.1 })
  expect(() => ledger.move(order, '2')).toThrow('状态')
  ledger.move(order, '5')
  expect(balances()).toEqual([payer, payee])
  ledger.move(order, '2')
  expect(balances()).toEqual([expect.closeTo(payer - 100.1), expect.closeTo(payee + 100.1)])
  expect(() => ledger.move(order, '2')).toThrow('状态')
  const lines = ledger.bookings.rows.filter(({ orderNo }) => orderNo === order.number)
  expect(lines.map(({ accountNo, amount }) => [accountNo, amount])).toEqual([
    [to.number, 100.1],
    [from.number, -100.1],
  ])
})

test('what is withdrawn is gone at once, and comes back with a refusal', () => {
  const { ledger, from, balances } = setUp()
  const [before] = balances() as [number]
  const order = ledger.order({ type: '2', from: from.number, amount: 50 })
  expect(from.amount).toBeCloseTo(before - 50)
  ledger.move(order, '7', { reason: '资料不全' })
  expect([from.amount, order.reason]).toEqual([before, '资料不全'])
})

test('what a buyer pays goes to the seller and those who brought the buyer, and comes back from the seller', () => {
  const { ledger, trade, orders, afterSales } = createRecords()
  const order = { ...orders.rows.find(({ status }) => status === '1')!, number: '1', payAmount: '100.00' }
  delete order.commission
  const { ownerNo = '', customerNo } = order
  const accounts = [ledger.of(ownerNo, '6'), ledger.of(ownerNo), ledger.of(customerNo)]
  const before = accounts.map(({ amount }) => amount)
  const moved = () => accounts.map(({ amount }, index) => Math.round((amount - before[index]!) * 100) / 100)
  trade.pay([order], 100)
  expect(moved()).toEqual([90, 0, -100])
  const expected = () =>
    trade.incomes.rows
      .filter(({ orderNo }) => orderNo === order.number)
      .reduce((sum, { amount }) => sum + amount, 0)
  expect(expected()).toBe(1000)
  trade.refund(order, { ...afterSales.rows[0]!, refundConfig: undefined }, 20)
  expect(moved()).toEqual([72, 0, -80])
  expect(expected()).toBe(800)
  trade.receive(order)
  expect(moved()).toEqual([0, 72, -80])
})
