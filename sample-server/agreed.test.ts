/*
 * Checks rules of the sample server that span several of its records: money that moves whole or
 * not at all, orders that keep what they were told, and changes that are refused without a trace.
 * Each test makes its own records and a client that asks the server built on them. It may set a
 * balance in the records, send requests, and then look at both the answers and the records. An
 * answer with result 1 has succeeded, one with 0 was refused. Purchases for which no user is named
 * are paid from the accounts of 300001.
 */
import { expect, test } from 'vitest'
import { createSampleServer } from '.'
import { createRecords } from './records'
import { client, manager, platform } from './testing'

/**
 * Server and test hold the same record objects, so a balance that a test sets counts for the next
 * request. Made anew for each test, since nothing puts the records back.
 */
const setUp = () => {
  const records = createRecords()
  return { records, ask: client(createSampleServer(records)) }
}
/** For whom a console acts. */
const of = (type: string, number: string) => ({
  operateEntityType: type,
  operateEntityNo: number,
  operatedEntityType: type,
  operatedEntityNo: number,
})

test('a batch of which one can’t be paid moves nothing', async () => {
  const { records, ask } = setUp()
  const { ledger, settlementBills } = records
  const bills = settlementBills.rows.filter(({ type, status }) => type === '0' && status === '3')
  expect(bills.length).toBeGreaterThan(1)
  const sent = bills.map(({ number }) => number)
  // The rows are live objects that requests change in place; without a clone, the comparison would
  // hold them against themselves.
  const all = () =>
    structuredClone(
      [settlementBills, ledger.accounts, ledger.orders, ledger.bookings].map(({ rows }) => rows),
    )
  // The same bills are paid in two ways, each from an account of its own.
  for (const [path, list, account] of [
    ['/distribution/settlement', 'billNoList', ledger.of('-1')],
    ['/payment/carryOver', 'paymentOrderNoList', ledger.of('500001', '3')],
  ] as const) {
    // Enough for the first bill but not for all. With bills of 30 and 50 the account holds 31:
    // paying one by one would have moved 30 before the second failed.
    account.amount = bills[0]!.amount + 1
    // Taken anew in each round, because the payment that succeeds at the end of the first has
    // changed the rows.
    const before = all()
    expect(await ask(path, { [list]: sent }, platform)).toMatchObject({ message: '余额不足' })
    expect(all()).toEqual(before)
    account.amount = 100_000
    expect(await ask(path, { [list]: sent }, platform)).toMatchObject({ result: 1 })
    // Bills of 30 and 50 would leave 99,920 of the 100,000.
    expect(account.amount).toBeCloseTo(bills.reduce((left, { amount }) => left - amount, 100_000))
  }
})

test('who carries over what was collected moves the money of the party that they run', async () => {
  const { records, ask } = setUp()
  const { ledger } = records
  ledger.of('500002', '3').amount = 80
  const carryOver = (phone: string) =>
    ask('/payment/collectionAccountToBaseAccountRequest', { amountStr: '50' }, `sample-${phone}`)
  expect(await carryOver('13500006619')).toMatchObject({ result: 1 })
  // The newest order stands first. Its source must be the account of kind 3 that belongs to
  // 500002, although the request names no party.
  expect(ledger.orders.rows[0]).toMatchObject({ from: ledger.of('500002', '3').number, ownerNo: '500002' })
  expect(await carryOver('15800003316')).toMatchObject({ result: 0 })
})

test('an order goes to where it was sent by its buyer, whatever becomes of the addresses and the good', async () => {
  const { records, ask } = setUp()
  const { number: skuNo } = records.goods.rows[2]!.skus[0]!
  const pickup = { sellerProductSkuNo: skuNo, quantity: 1, deliveryType: '2', selfPickAddress: '420001' }
  // The same article twice, once sent to an address and once picked up, so that the purchase has
  // both kinds of delivery to remember.
  const goodsInfoList = [{ ...pickup, deliveryType: '0' }, pickup]
  const { mdata } = await ask('/goodsTradeOrder/create', { goodsInfoList, addressNo: '410002' })
  const orders = records.orders.purchase(String(mdata.data))
  // Asks for the delivery and the snapshot of each order. The answers stay in the order of the
  // requests, so the first is the delivery of the first order.
  const told = async () => {
    const details = orders.map(({ number }) => [
      ask(`/goodsTradeOrder/deliveryData?number=${number}`, undefined, manager),
      ask(`/goodsTradeOrder/productSnapshot?number=${number}`),
    ])
    return (await Promise.all(details.flat())).map((answer) => answer.mdata.data)
  }
  const before = await told()
  expect(before[0]!.address).toMatchObject({ detailedAddress: '小河直街 48 号' })
  expect(before).toContainEqual(
    expect.objectContaining({ current: expect.objectContaining({ addressName: '西湖门店' }) }),
  )
  // An address is deleted, a pickup place renamed and the good dropped. The answers stay equal
  // only if orders keep their own copy of all three.
  await ask('/productOrder/deleteAddress', { number: '410002' })
  Object.assign(records.addresses.get('420001'), { name: '搬走了' })
  records.goods.drop(records.goods.rows[2]!.number)
  expect(await told()).toEqual(before)

  // The purchase can still be cancelled, though its good no longer exists.
  const cancel = { number: mdata.data, cancelReasonCode: '20000' }
  expect(await ask('/goodsTradeOrder/cancel', cancel)).toMatchObject({ result: 1 })
})

test('a withdrawal is paid to where it was asked for', async () => {
  const { ask } = setUp()
  const wish = { amountStr: '20', withdrawalAccountNo: '700001', collectionAccountNo: '7201' }
  const { withdrawNo } = (await ask('/payment/applyWithdrawal', wish)).mdata
  // Changes name and number of the same payment account after the withdrawal was requested. The
  // list must go on naming the payee of that moment.
  const change = { number: '7201', type: '2', payAccountName: '别人', payAccountNo: '13911112222' }
  expect(await ask('/payChannelAccount/edit', change)).toMatchObject({ result: 1 })
  // Narrowed to the new withdrawal by its number: the expected array has one element, and a second
  // row would fail the match.
  const query = {
    ...of('3', '800001'),
    originalStatus: '6',
    pageSize: '1',
    numberListStr: String(withdrawNo),
  }
  const list = `/payment/getBatchEditWithdrawalList?${new URLSearchParams(query)}`
  expect((await ask(list, undefined, manager)).ldata).toMatchObject([
    { collectAccountPersonName: '林小满', collectAccountName: '13800000000' },
  ])
})

test('the withdrawals of the beginning go to whoever has asked for them', () => {
  const { ledger } = createRecords()
  // A withdrawal without a payee fails as well, since undefined is not the owner of the account.
  for (const { type, from, payee } of ledger.orders.rows)
    if (type === '2') expect(payee?.ownerNo).toBe(ledger.accounts.get(from!).ownerNo)
})

test('a refund goes back as it was paid, each part by its own way', async () => {
  const { records, ask } = setUp()
  const { ledger, goods, orders } = records
  const account = ledger.of('300001')
  const { good, sku } = goods.sku(goods.sample.skus[0]!.number)
  // Less than the price, so the payment is split: 30 come from the balance and the rest through
  // the other way of paying.
  account.amount = 30
  const goodsInfoList = [{ sellerProductSkuNo: sku.number, quantity: 1 }]
  const { mdata } = await ask('/goodsTradeOrder/create', { goodsInfoList, addressNo: '410001' })
  const pay = { orderNo: mdata.data, payTypeList: ['0', '3'] }
  // Calling this address plays the part of the payment service that reports success. The client
  // asks the server directly, without the /api prefix.
  const { notify_url } = (await ask('/goodsTradeOrder/pay/v2', pay)).mdata.paymentParam!
  await ask(String(notify_url).replace('/api', ''), {})
  const [order] = orders.purchase(String(mdata.data))
  expect([order!.status, account.amount]).toEqual(['1', 0])
  const refund = {
    number: order!.number,
    reasonCode: '10000',
    goodsReceiveStatus: '0',
    sellerEntityNo: '800001',
  }
  const { payAmount: refundAmount } = order!
  // Without this the check of the balance would prove little: the refund must exceed 30 for part
  // of it to go elsewhere.
  expect(Number(refundAmount)).toBeGreaterThan(30)
  expect(await ask('/afterSalesOrder/apply', { ...refund, refundAmount }, manager)).toMatchObject({
    result: 1,
  })
  expect([account.amount, records.trade.earned(order!), good.stock]).toEqual([30, 0, good.stock])
})

test('what is paid back is what was paid, to the cent, however an order is split and whoever has earned by it', async () => {
  const { records, ask } = setUp()
  const { ledger, goods, orders, trade, afterSales } = records
  // All in cents: balances are multiplied by 100, while incomes are in cents already and count
  // only until they are settled, when they would be in a balance too. Accounts of kind 1 hold
  // points, not money. Rounding each amount matters, as 0.29 * 100 is 28.999999999999996.
  const total = () =>
    [
      ...ledger.accounts.rows.filter(({ kind }) => kind !== '1').map(({ amount }) => amount * 100),
      ...trade.incomes.rows.filter(({ settleTime }) => !settleTime).map(({ amount }) => amount),
    ].reduce((sum, cents) => sum + Math.round(cents), 0)
  const account = ledger.of('300001')
  account.amount = 100.01
  const before = total()

  const goodsInfoList = [{ sellerProductSkuNo: goods.sample.skus[0]!.number, quantity: 5 }]
  const { mdata } = await ask('/goodsTradeOrder/create', { goodsInfoList, addressNo: '410001' })
  const pay = { orderNo: mdata.data, payTypeList: ['0', '3'] }
  // A manager can't pay the buyer's purchase from here; the same request succeeds for the buyer.
  expect(await ask('/goodsTradeOrder/pay/v2', pay, manager)).toMatchObject({ result: 0 })
  const { notify_url } = (await ask('/goodsTradeOrder/pay/v2', pay)).mdata.paymentParam!
  await ask(String(notify_url).replace('/api', ''), {})
  const { number } = orders.purchase(String(mdata.data))[0]!
  const split = (quantityList: number[]) => ask('/goodsTradeOrder/split', { number, quantityList }, manager)
  // Pays back in full each paid part of the given quantity that was split from the order. Parts
  // refunded earlier no longer have status 1 and are passed over.
  const payBack = async (quantity: number) => {
    for (const part of orders.rows.filter((one) => one.sourceGoodsTradeOrderNo === number))
      if (part.status === '1' && part.quantity === quantity) {
        const reason = { reasonCode: '10000', goodsReceiveStatus: '0', sellerEntityNo: '800001' }
        const refund = { ...reason, number: part.number, refundAmount: part.payAmount }
        expect(await ask('/afterSalesOrder/apply', refund, manager)).toMatchObject({ result: 1 })
      }
  }
  // Five pieces become 1 and 4, and the four become 2 and 2. Once 1, 2 and 2 are paid back,
  // nothing of the purchase is left, and both the balance and the total must be what they were.
  await split([1, 4])
  await payBack(1)
  await split([2, 2])
  await payBack(2)
  expect([account.amount, total()]).toEqual([100.01, before])

  // Their friends have been paid long ago.
  const request = afterSales.get('90260004')
  expect(
    await ask('/afterSalesOrder/audit', { number: request.number, operation: '1' }, manager),
  ).toMatchObject({
    result: 1,
  })
  // This refund leaves the accounts that are counted: 12.50 paid back lowers the total by 1250
  // cents.
  expect(total()).toBe(before - Number(request.refundAmount) * 100)
})

test('what another app has paid is the buyer’s, when the points for the purchase are gone', async () => {
  const { records, ask } = setUp()
  const { ledger, goods } = records
  const good = goods.rows.find(({ points }) => points)!
  // Points for exactly one of the two purchases.
  ledger.of('300001', '1').amount = good.points!
  // Both payments are begun before either is reported, so each still finds enough points.
  const [first, second] = await Promise.all(
    ['1', '2'].map(async () => {
      const goodsInfoList = [{ sellerProductSkuNo: good.skus[0]!.number, quantity: 1 }]
      const { mdata } = await ask('/goodsTradeOrder/create', { goodsInfoList, addressNo: '410001' })
      const pay = { orderNo: mdata.data, payTypeList: ['3'] }
      return String((await ask('/goodsTradeOrder/pay/v2', pay)).mdata.paymentParam!.notify_url)
    }),
  )
  const account = ledger.of('300001')
  const before = account.amount
  // Reported one after the other: the first purchase uses up the points, and the money of the
  // second goes to the buyer's balance.
  for (const address of [first!, second!]) await ask(address.replace('/api', ''), {})
  // Exactly one price is added. Two would mean that neither purchase went through, none that the
  // money was lost.
  expect(account.amount).toBeCloseTo(before + Number(good.price))
})

test('of a service fee that two people pay, the second gets theirs back', async () => {
  const { records, ask } = setUp()
  const { ledger } = records
  const [payer, shop] = [ledger.of('300102'), ledger.of('200001')]
  const before = [payer.amount, shop.amount]
  const pay = (payType: string, user?: string) =>
    ask('/demand/payServiceFee', { number: '980005', payType }, user)
  // The manager only begins to pay with another app; the other user then pays at once from the
  // balance, before that payment is reported.
  const { notify_url } = (await pay('3', manager)).mdata
  expect(await pay('0')).toMatchObject({ result: 1 })
  const fee = shop.amount - before[1]!
  expect(fee).toBeGreaterThan(0)
  await ask(String(notify_url).replace('/api', ''), {})
  // The late payment is credited to the manager's balance in full, and the shop keeps a single
  // fee.
  expect([payer.amount - before[0]!, shop.amount - before[1]!]).toEqual([expect.closeTo(fee), fee])
})

test('what sharing brings is one figure everywhere, that of the plan', async () => {
  const { records, ask } = setUp()
  const { goods, plans, trade, orders, addresses } = records
  const good = goods.rows.find(({ discountPrice }) => discountPrice)!
  // The friend needs an address of their own to order, so one is copied under their number.
  const { number: addressNo } = addresses.add({ ...addresses.get('410001'), ownerNo: '300103' })
  const told = async () => {
    const answers = await Promise.all([
      ask('/product/portal/search?pageNo=1&pageSize=100'),
      ask('/product/searchSellerShopProduct?pageNo=1&pageSize=100&showStyle=0'),
      ask(`/product/getPldProductDetail?productNo=${good.number}`),
    ])
    // The two searches answer with a list in which the good has to be found; the detail page
    // answers with the good itself.
    const rows = answers.map(
      ({ ldata, mdata }) => ldata?.find(({ number }) => number === good.number) ?? mdata,
    )
    return rows.map(({ incomeAmount }) => incomeAmount)
  }
  /** By a friend whom the buyer of most examples has invited. */
  const earned = async () => {
    const goodsInfoList = [{ sellerProductSkuNo: good.skus[0]!.number, quantity: 1 }]
    const sent = { goodsInfoList, addressNo }
    const { mdata } = await ask('/goodsTradeOrder/create', sent, 'sample-15800003316')
    const [order] = orders.purchase(String(mdata.data))
    // Pays in the records directly, since only the income that follows from the purchase matters
    // here.
    trade.pay([order!], 0)
    const own = trade.incomes.rows.find(
      ({ orderNo, earnerNo }) => orderNo === order!.number && earnerNo === '300001',
    )
    // Cents become the text that pages show: 123 gives 1.23. Without an income it is 0.00, which
    // the check of the first figure rules out.
    return ((own?.amount ?? 0) / 100).toFixed(2)
  }
  const first = await earned()
  expect(Number(first)).toBeGreaterThan(0)
  expect(await told()).toEqual([first, first, first])
  plans.get('790001').serviceFeeRatioConfig = { 0: '0.2' }
  const second = await earned()
  // Twice the share brings twice the income, but each figure is rounded to the cent: 1.23 may
  // become 2.47, hence the tolerance.
  expect(Number(second)).toBeCloseTo(Number(first) * 2, 1)
  expect(await told()).toEqual([second, second, second])
})

test.each([
  ['/product/portal/search?sortStrategy=2&sortType=', 'discountPrice'],
  ['/product/searchSellerShopProduct?showStyle=1&sortType=2&direction=', 'price'],
])('%s sorts by the price that is shown', async (path, field) => {
  const { ask } = setUp()
  // Each path ends in an open parameter, and the 0 appended here asks for ascending order.
  const { ldata } = await ask(`${path}0&pageNo=1&pageSize=300`)
  // Rows that show no such price drop out, as an empty array adds nothing in flatMap.
  const prices = ldata.flatMap((row) => (row[field] ? Number(row[field]) : []))
  // A handful of equal prices would look sorted in any order.
  expect(new Set(prices).size).toBeGreaterThan(10)
  expect(prices).toEqual([...prices].sort((one, other) => one - other))
})

test('who ignores a demand doesn’t undo what a colleague has done meanwhile', async () => {
  const { records, ask } = setUp()
  const { demands, demandTasks } = records
  const before = structuredClone([demands.rows, demandTasks.rows])
  const ignore = (number: string) =>
    ask(
      `/demand/updateVisibilityLevel?${new URLSearchParams({ number, ...of('3', '800001') })}`,
      undefined,
      manager,
    )
  // These three have moved on and must be refused; 980007 below shows that the request itself is
  // valid.
  for (const number of ['980006', '980003', '980005'])
    expect(await ignore(number)).toMatchObject({ result: 0 })
  expect([demands.rows, demandTasks.rows]).toEqual(before)
  expect(await ignore('980007')).toMatchObject({ result: 1 })
})

test('who agrees to a return that a colleague has agreed to doesn’t pay for what is still on its way', async () => {
  const { records, ask } = setUp()
  const request = records.afterSales.rows.find(({ status }) => status === '2')!
  const audit = (more: object) =>
    ask('/afterSalesOrder/audit', { number: request.number, operation: '1', ...more }, manager)
  // With an address, this agrees to the return, a step that a request of status 2 has behind it.
  // Taken as the next step, it would pay the money back.
  expect(await audit({ addressNo: '410101' })).toMatchObject({ result: 0 })
  expect(request.status).toBe('2')
  // Without an address the same operation does mean the next step, and is accepted.
  expect(await audit({})).toMatchObject({ result: 1 })
})

test('nobody manages those above them', async () => {
  const { records, ask } = setUp()
  // Sends a unit back with its own administrator and level, so that the parent is all that
  // changes.
  const node = (number: string, parentNo: string) => {
    const { customerNo: adminCustomerNo, level } = records.saleUnits.get(number)
    const place = { number, parentNo, adminCustomerNo, level, ownerEntityType: '8', ownerEntityNo: '100001' }
    return ask('/saleUnit/save', { ...of('3', '800001'), ...place }, manager)
  }
  const before = structuredClone([records.saleUnits.rows, records.saleSchemes.rows])
  // First under itself, then under units that stand below it: either would close a circle.
  for (const below of ['770002', '770001', '770006'])
    expect(await node('770002', below)).toMatchObject({ result: 0 })
  expect([records.saleUnits.rows, records.saleSchemes.rows]).toEqual(before)
  expect(await node('770006', '770003')).toMatchObject({ result: 1 })
})

test('nothing belongs to itself', async () => {
  const { records, ask } = setUp()
  const app = { ...of('2', '-1'), number: '100001', name: '山外小集', logoMaterialFileNo: '550000' }
  // The app as its own owner, then a shop as the owner of the app; the last request differs only
  // in the owner and succeeds.
  for (const ownerEntityNo of ['100001', '200001'])
    expect(await ask('/app/edit', { ...app, ownerEntityNo }, platform)).toMatchObject({ result: 0 })
  expect(records.apps.get('100001').ownerNo).toBe('800001')
  expect(await ask('/app/edit', { ...app, ownerEntityNo: '800002' }, platform)).toMatchObject({ result: 1 })
})
