/*
 * Plays purchases, refunds, withdrawals, bills and fees through the server's calls, and checks
 * that money and points end up where they belong, or that a refused call changes nothing. `setUp`
 * builds the records first and the server on top of them, so a test can alter a balance or a row
 * by hand and the next call works with it. Calls run in the order of a real purchase: an order is
 * created, then paid, then perhaps refunded or split.
 */
import { expect, test } from 'vitest'
import { createSampleServer } from '.'
import { createRecords } from './records'
import { buyer, client, manager, platform } from './testing'

/**
 * Freight to this address comes to 8, a number that the tests on points and on moving an order
 * count on.
 */
const HANGZHOU = '410001'

function setUp() {
  const records = createRecords()
  const { goods, ledger, orders } = records
  const ask = client(createSampleServer(records))
  return {
    ...records,
    ask,
    account: ledger.of('300001'),
    points: ledger.of('300001', '1'),
    async buy(quantity = 1, { number: sellerProductSkuNo } = goods.sample.skus[0]!) {
      const goodsInfoList = [{ sellerProductSkuNo, quantity }]
      const { mdata } = await ask('/goodsTradeOrder/create', { goodsInfoList, addressNo: HANGZHOU })
      // Gives the server's own row, not a copy: tests see later calls change it, and may set its
      // state themselves.
      return orders.purchase(String(mdata.data))[0]!
    },
    // Way '3' leaves the order unpaid until `notify` calls back; the default way settles it within
    // this call.
    pay: (orderNo: string, way = '0') => ask('/goodsTradeOrder/pay/v2', { orderNo, payTypeList: [way] }),
    /** Another app says that it has paid. */
    notify: (paid: Awaited<ReturnType<typeof ask>>) =>
      ask(String(paid.mdata.paymentParam!.notify_url).replace('/api', ''), {}),
    /** The seller pays back what the buyer of something sent asks for. */
    async payBack(number: string, refundAmount: string) {
      const wish = { number, refundAmount, reasonCode: '20020', goodsReceiveStatus: '0' }
      expect(await ask('/afterSalesOrder/apply', wish)).toMatchObject({ result: 1 })
      // Counts on the newest request standing first, as `Collection.add` puts it.
      const [request] = records.afterSales.rows
      const audit = { number: request!.number, operation: '1' }
      expect(await ask('/afterSalesOrder/audit', audit, manager)).toMatchObject({ result: 1 })
    },
  }
}

test('what another app has paid can be told again, when the first time was refused', async () => {
  const { plans, buy, pay, notify, ledger } = setUp()
  const order = await buy()
  const paid = await pay(order.userTradeOrderNo, '3')
  const ratios = plans.get('790001').serviceFeeRatioConfig!
  // `order` is the live row, so without the clone the comparison after the refusal would hold it
  // against itself.
  const [before, ratio] = [structuredClone(order), ratios['0']!]
  ratios['0'] = '2'
  ledger.of(order.ownerNo!, '6').amount = 0
  expect(await notify(paid)).toMatchObject({ message: '余额不足' })
  expect(order).toEqual(before)
  // Only the ratio is put back. The seller's '6' account stays at 0, so the second notice has to
  // succeed without it.
  ratios['0'] = ratio
  expect(await notify(paid)).toMatchObject({ result: 1 })
  expect(order.status).toBe('1')
})

test('points that the buyer had before pay for a purchase, and go back with its goods; its freight is the seller’s', async () => {
  const { goods, ledger, points, buy, pay, payBack } = setUp()
  goods.sample.points = 100
  const order = await buy()
  const price = Number(order.payAmount) - Number(order.freightAmount)
  expect([price > 100, Number(order.freightAmount)]).toEqual([true, 8])
  points.amount = 99
  expect(await pay(order.userTradeOrderNo)).toMatchObject({ message: '积分不足' })
  points.amount = 100
  expect(await pay(order.userTradeOrderNo)).toMatchObject({ result: 1 })

  // Set by hand, which spares the test a call for sending the goods.
  order.status = '2'
  const [shop, had] = [ledger.of(order.ownerNo!), points.amount]
  const earned = shop.amount
  await payBack(order.number, '0.01')
  expect([points.amount, order.status]).toEqual([had, '2'])
  await payBack(order.number, (price - 0.01).toFixed(2))
  // A refund takes back whole points for its amount, rounded down. At a price of 200.00, the first
  // 0.01 takes none and the other 199.99 takes 199, while the 100 points spent come back only with
  // this last part.
  expect([points.amount, order.status]).toEqual([had + 100 - Math.floor(price - 0.01), '3'])
  // `earned` was read after the payment, so the 8 gained since then is the freight, which no
  // refund touched.
  expect(shop.amount - earned).toBeCloseTo(8, 1)
})

test('an order costs what it costs to where it goes', async () => {
  const { addresses, account, ask, buy, pay, notify } = setUp()
  const order = await buy()
  // Read before the move, which changes the amount in the same row.
  const { payAmount } = order
  const paid = await pay(order.userTradeOrderNo, '3')
  Object.assign(addresses.get(HANGZHOU), { cityId: '540100' })
  const move = { number: order.userTradeOrderNo, addressNo: HANGZHOU }
  expect(await ask('/goodsTradeOrder/updateReceiveAddress', move)).toMatchObject({ result: 1 })
  expect(Number(order.freightAmount)).toBeGreaterThan(8)
  expect(Number(order.payAmount) - Number(order.freightAmount)).toBeCloseTo(Number(payAmount) - 8)
  const before = account.amount
  await notify(paid)
  // The notice brings the old, smaller amount: the order stays unpaid, and the money goes to the
  // buyer's account instead.
  expect([order.status, account.amount]).toEqual(['0', expect.closeTo(before + Number(payAmount))])
})

test('nobody is paid for choosing a guest', async () => {
  const { ask, pay, ledger, account, invitations } = setUp()
  const invitation = invitations.rows.find(({ creatorNo, status }) => creatorNo === '300001' && !status)!
  Object.assign(invitation, { unitPrice: '-100.00', applicants: [{ customerNo: '300102' }] })
  // With 500 at hand, an empty balance can't be the reason for the refusal.
  ledger.of('300102', '6').amount = 500
  const before = account.amount
  const wish = { number: invitation.number, customerNo: '300102' }
  const { mdata } = await ask('/inviteAppointment/placeOrder', wish)
  expect(await pay(String(mdata.data))).toMatchObject({ message: '订单金额有误' })
  expect(account.amount).toBe(before)
})

test('a withdrawal that is refused comes back as it was', async () => {
  const { ask, ledger, account } = setUp()
  const before = account.amount
  const { number } = ledger.order({ type: '2', from: account.number, amount: 20 })
  // `amount` and `from` go along with both reviews and must be ignored: taken over, they would
  // return 900, or pay another account.
  const change = { number, originalStatus: '6', changedStatus: '6', amount: 900, from: '700101' }
  const review = (more: object) =>
    ask('/payment/batchEditWithdrawal', { orderParams: [{ ...change, ...more }] }, platform)
  await review({ remark: '核对中' })
  expect(ledger.orders.get(number)).toMatchObject({ amount: 20, remark: '核对中' })
  expect((await review({ changedStatus: '7', reason: '资料不全' })).mdata).toMatchObject({ successCount: 1 })
  expect(account.amount).toBe(before)
})

const PLAN = {
  operateEntityType: '3',
  operateEntityNo: '800001',
  operatedEntityType: '3',
  operatedEntityNo: '800001',
  ownerEntityType: '3',
  ownerEntityNo: '800001',
  priority: '1',
  relations: [{ relatedType: '2', relatedNo: '-1' }],
}
const REFUND = { reasonCode: '10000', goodsReceiveStatus: '0', sellerEntityNo: '800001' }

// Both splits add up to the 3 pieces bought, 4 - 1 and 1 + 2, so the sum gives no ground for
// refusing them.
test.each([
  ['a split into less than nothing', '/goodsTradeOrder/split', { quantityList: [4, -1] }],
  ['a split by the buyer', '/goodsTradeOrder/split', { quantityList: [1, 2] }, buyer],
  ['a cent for what won’t be sent', '/afterSalesOrder/apply', { ...REFUND, refundAmount: '0.01' }],
  ['a refund of less than nothing', '/afterSalesOrder/apply', { ...REFUND, refundAmount: '-5' }],
  ['a commission above the whole', '/commissionPlan/edit', { ...PLAN, serviceFeeRatioConfig: { 0: '1.5' } }],
])('%s is refused', async (_, path, sent, user = manager) => {
  const { ask, buy, pay, orders, afterSales, plans, account } = setUp()
  account.amount = 10_000
  const order = await buy(3)
  await pay(order.userTradeOrderNo)
  const all = () => structuredClone([orders, afterSales, plans].map(({ rows }) => rows))
  const before = all()
  // A plan isn't named by an order's number, so none is passed on there.
  const { number } = path.startsWith('/commissionPlan') ? { number: '' } : order
  expect(await ask(path, { ...sent, number }, user)).toMatchObject({ result: 0 })
  expect(all()).toEqual(before)
})

test('a bill that is named twice is paid once', async () => {
  const { ask, ledger, settlementBills } = setUp()
  const bill = settlementBills.rows.find(({ type, status }) => type === '0' && status === '3')!
  const system = ledger.of('-1')
  const before = system.amount
  const billNoList = [bill.number, bill.number]
  expect(await ask('/distribution/settlement', { billNoList }, platform)).toMatchObject({ result: 1 })
  // For a bill of 100 the system's account may fall by 100, not by 200.
  expect(before - system.amount).toBeCloseTo(bill.amount)
})

test('what residents pay is their estate’s', async () => {
  const { ask, ledger } = setUp()
  const [household, estate] = [ledger.of('241001', '8'), ledger.of('240001')]
  const before = [household.amount, estate.amount]
  const pay = { billingNo: '242003', paymentAmount: '100' }
  expect(await ask('/buildingSystem/billing/pay', pay)).toMatchObject({ result: 1 })
  // Both sides are checked, so that the 100 is neither lost nor made on the way.
  expect([household.amount, estate.amount]).toEqual([before[0]! - 100, before[1]! + 100])
})
