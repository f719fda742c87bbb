/*
 * Checks who may read and change what on the sample server, by calling it in process. The spies on
 * `SampleApi` must be in place before the first server is built, since building it is what fills
 * `calls` with the registered paths. `tryAll` then sends a made-up request to each of these paths
 * as one person and compares the records of others before and after. The remaining tests are
 * written by hand: `start` gives them fresh records and callers who are logged in by phone. As
 * records are made anew for each run, a test may change them freely.
 */
import { expect, test, vi } from 'vitest'
import { createSampleServer } from '.'
import { SampleApi } from './api'
import { Collection, type Row } from './collection'
import { EVERYBODY, officeOf } from './offices'
import { createRecords } from './records'

/** A record of the merchant or of the first customer, by the paths that it is for. */
const records: Record<string, string> = {
  '/afterSalesOrder': '90260004',
  '/afterSalesOrder/a': '80260023',
  '/alliance/ADZone': '962001',
  '/alliance/account': '960001',
  '/alliance/media': '961001',
  '/app': '100001',
  '/appPageBlock': '850009',
  '/appRenovationTarget': '860001',
  '/article': '52010001',
  '/buildingSystem/billing': '242001',
  '/buildingSystem/itemWorkOrder': '650007',
  '/businessCard': '730001',
  '/category': '310101',
  '/category/background': '511',
  '/chat': '810018',
  '/commissionPlan': '790002',
  '/content': '52010001',
  '/dataMonitor': '830001',
  '/deliveryOrder': '980005',
  '/demand': '980007',
  '/demandHandler': '950001',
  '/demandTask': '970005',
  '/freightTemplate': '430001',
  '/goodsTradeOrder': '80260025',
  '/incomeDistributionScheme': '780001',
  '/inviteAppointment': '740002',
  '/label': '330201',
  '/label/category': '3305',
  '/materialManage': '550301',
  '/page': '910001',
  '/payChannelAccount': '7201',
  '/payment': '901601',
  '/permission': '985001',
  '/productOrder': '410001',
  '/publish': '5601',
  '/pushTask': '870002',
  '/qrCode': '840001',
  '/saleUnit': '770001',
  '/sellerEntity': '668012024030100100',
  '/sellerProduct': '668012024030100100',
  '/sellerShop': '200002',
  '/serviceProvider': '940001',
  '/shareContent': '540009',
  '/subAccountBalance': '70000202',
  '/systemBackground': '710002',
  '/talentAuthAudit': 'A300104',
  '/weChatAccount': '970001',
}
/**
 * The longest beginning wins. "/category/background/list" fits both "/category" and
 * "/category/background", and gets 511 rather than 310101. Characters are compared, not whole
 * segments, so "/appPageBlock" also begins with "/app", and only the sorting by length keeps it
 * from getting 100001. With no fit the key is empty, which `records` doesn't have, and 300001 is
 * used.
 */
const recordOf = (path: string) =>
  records[
    Object.keys(records)
      .filter((beginning) => path.startsWith(beginning))
      .sort((one, other) => other.length - one.length)[0] ?? ''
  ] ?? '300001'

/** What calls need, as somebody sends it who acts for their own party and means the records of others. */
function wanted(path: string, required: string[], own: string): Record<string, unknown> {
  // The order of these checks matters. "operateEntityNo" also ends in "No", so it has to be caught
  // first, or the caller would act as the record that is being tried instead of as themselves. The
  // capital E matters too: a plain "entityNo" slips past and gets the record of somebody else.
  const value = (name: string) => {
    if (/Entity(No|Type)$/.test(name)) return name.endsWith('No') ? own : '3'
    // An array suits a POST body. In a GET query it turns into its only element, so the same value
    // serves both.
    if (/List$|Params$/.test(name)) return [recordOf(path)]
    // This is broad on purpose of the test: "shopNo", "numberStr" and even "pageNo" get the
    // record's number. What doesn't look like a number of something gets "1".
    return /no(Str)?$|numbers?$/i.test(name) ? recordOf(path) : '1'
  }
  // A required name such as "a|b" stands for alternatives, and all of them are filled in. "number"
  // is sent even where it isn't required, so that a path which reads it optionally is tried on a
  // record of others as well.
  const names = ['number', ...required.flatMap((name) => name.split('|'))]
  return Object.fromEntries(names.map((name) => [name, value(name)]))
}

/** What only its owner, and who looks after them, may read. */
const SECRET = /13800000000|6222000000000001234|文三路 88 号/

/**
 * Keyed by path alone: if one path were registered for both methods, the later registration would
 * replace the earlier one here.
 */
const calls = new Map<string, { method: 'get' | 'post'; required: string[] }>()
for (const method of ['get', 'post'] as const) {
  // Taken before the spy replaces it, so that the real registration can still be called. Without
  // that call the servers would have no paths.
  const add = SampleApi.prototype[method]
  // A `function` and not an arrow, because `this` has to be the instance that registers the path.
  // The spy sits on the prototype and so catches instances made later, within
  // `createSampleServer`.
  vi.spyOn(SampleApi.prototype, method).mockImplementation(function (
    this: SampleApi,
    ...row: Parameters<SampleApi['post']>
  ) {
    calls.set(row[0], { method, required: row[1] })
    add.apply(this, row)
  })
}

/** Calls each path as somebody; tells what was answered, and which records of others have changed. */
async function tryAll(phone: string, own: string, theirs: RegExp) {
  const sample = createRecords()
  const app = createSampleServer(sample)
  const { ledger } = sample
  // The accounts and orders of money hang below `ledger`, which the walk over collections wouldn't
  // enter, so they are listed beside the others under names of their own.
  const all = Object.entries({ ...sample, accounts: ledger.accounts, funds: ledger.orders })
  // Tells the rows that aren't the caller's as lines of text. A row counts as theirs as soon as
  // its JSON mentions one of their numbers anywhere. The name in front keeps equal rows of two
  // collections apart and lets the tests leave out a whole collection.
  const others = () =>
    all.flatMap(([name, rows]) =>
      rows instanceof Collection
        ? (rows.rows as Row[]).flatMap((row) => {
            const text = JSON.stringify(row)
            return theirs.test(text) ? [] : `${name} ${text}`
          })
        : [],
    )
  const before = others()
  const answers: Record<string, { result: number; message?: string; text: string }> = {}
  // The calls run one after another on the same records, in the order of registration, so a later
  // call meets what an earlier one has changed.
  for (const [path, { method, required }] of calls) {
    const sent = wanted(path, required, own)
    // Without a phone the token is an empty string, which makes the caller a visitor. Otherwise it
    // has the form that `logins` gives to the people.
    const headers = { token: phone && `sample-${phone}`, 'content-type': 'application/json' }
    const answer =
      method === 'get'
        ? await app.request(`${path}?${new URLSearchParams(sent as Record<string, string>)}`, { headers })
        : await app.request(path, { method: 'POST', headers, body: JSON.stringify(sent) })
    const text = await answer.text()
    // An answer with an HTTP error isn't parsed. It counts as result 0 without a message, which
    // the test for visitors doesn't accept as a request to log in.
    const { result, message } = (answer.ok ? JSON.parse(text) : { result: 0 }) as (typeof answers)['']
    answers[path] = { result, message, text }
  }
  const after = new Set(others())
  // A row that was changed or removed no longer has its old text among the new ones, so both cases
  // show up. Rows that were merely added don't, since only the old ones are looked for.
  return { answers, changed: before.filter((row) => !after.has(row)) }
}

// Built only to fill `calls`. It has to come after the spies.
createSampleServer()

test('each path says whose it is, and a visitor gets no further than what is everybody’s', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // `/^$/` fits no row, because JSON text is never empty. So every row counts as one of others.
  const { answers, changed } = await tryAll('', '', /^$/)
  const isFor = (path: string) => officeOf(path).whose
  // A newly registered path without an office appears in this list and fails the test.
  // "/userNotes" is put in by hand to show that a path without an office is indeed noticed, so the
  // check can't pass for nothing.
  expect([...calls.keys(), '/userNotes'].filter((path) => !isFor(path).length)).toEqual(['/userNotes'])
  const rest = Object.entries(answers).filter(([path]) => !isFor(path).includes(EVERYBODY))
  // Comparing the filtered entries with an empty list, rather than asserting in a loop, makes a
  // failure show all offending paths at once.
  expect(rest.filter(([, { message }]) => message !== '请先登录')).toEqual([])
  expect(changed.filter((row) => !row.startsWith('shareContents'))).toEqual([])
})

// Each row has the title, the phone to log in with, the number sent as the caller's own entity,
// and a pattern for the rows that are theirs and may change.
test.each([
  ['a customer', '13300009160', '300110', /300110|400110/],
  ['the manager of another merchant', '13500006619', '800002', /300106|400106|800002|100003|200004|500002/],
])('%s neither reads nor changes what is others’', async (_, phone, own, theirs) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { answers, changed } = await tryAll(phone, own, theirs)
  const isOpen = (path: string) => officeOf(path).whose.includes(EVERYBODY)
  // Paths open to everybody are left out. For the rest, the whole text of the answer is searched,
  // so a secret is found however deeply it is nested.
  const told = Object.keys(answers).filter((path) => !isOpen(path) && SECRET.test(answers[path]!.text))
  expect(told).toEqual([])
  // Who shares something is counted.
  expect(changed.filter((row) => !row.startsWith('shareContents'))).toEqual([])
})

// Guards the tests above against passing merely because the made-up calls are malformed. Sent by
// the platform, the same calls must change more than twenty rows and bring at least one secret to
// light.
test('the same calls do change records when the platform makes them', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { answers, changed } = await tryAll('13600000000', '-1', /^$/)
  expect(changed.length).toBeGreaterThan(20)
  expect(Object.values(answers).some(({ text }) => SECRET.test(text))).toBe(true)
})

/* ---- who may what, by examples ---- */

type Reply = { result: number; ldata?: Record<string, unknown>[]; mdata?: Record<string, unknown> }
function start() {
  const sample = createRecords()
  const app = createSampleServer(sample)
  // Gives a caller for one person. With `sent` the call is a POST with a JSON body; without it
  // `body` is undefined, spreading it adds nothing, and the call is a GET.
  const as = (phone: string) => async (path: string, sent?: object) => {
    const headers = { token: `sample-${phone}`, 'content-type': 'application/json', 'app-no': '100001' }
    const body = sent && { method: 'POST', body: JSON.stringify(sent) }
    return (await (await app.request(path, { headers, ...body })).json()) as Reply
  }
  return { sample, as }
}
/**
 * Somebody acting for a party on that party itself. Spread it first where one half should differ,
 * as later fields win: `ofShop` below keeps the operating side and replaces the operated one.
 */
const acts = (number: string, type = '3') => ({
  operateEntityType: type,
  operateEntityNo: number,
  operatedEntityType: type,
  operatedEntityNo: number,
})
const [MERCHANT, PLATFORM, CUSTOMER, CLERK] = ['13900000000', '13600000000', '15000005297', '18600005528']

test('nobody approves their own money: a merchant’s is the platform’s to review, a customer’s the merchant’s', async () => {
  const { sample, as } = start()
  const { ledger } = sample
  // Sends the order's current status as the original one, so each attempt starts from the true
  // state. Gives how many changes went through, and 0 if the answer carries no count at all.
  const review = async (phone: string, number: string, changedStatus: string) => {
    const change = { number, originalStatus: ledger.orders.get(number).status, changedStatus }
    const { mdata } = await as(phone)('/payment/batchEditWithdrawal', { orderParams: [change] })
    return mdata?.successCount ?? 0
  }
  const recharge = async (operatedEntityType: string, operatedEntityNo: string) => {
    const about = { operatedEntityType, operatedEntityNo, balanceTypeCode: '1', amountStr: '1000000' }
    await as(MERCHANT)('/payment/recharge', { ...acts('800001'), ...about })
    // Relies on a new order being put at the front of the rows.
    return ledger.orders.rows[0]!.number
  }
  expect(await review(MERCHANT, await recharge('7', '300113'), '5')).toBe(0)
  const number = await recharge('3', '800001')
  const before = ledger.of('800001').amount
  // The merchant has to try first: once the platform has reviewed the order, a refusal would no
  // longer show that the merchant lacks the right.
  expect([await review(MERCHANT, number, '5'), await review(PLATFORM, number, '5')]).toEqual([0, 1])
  // `before` was read ahead of the platform's review, so this also shows that neither the review
  // nor the refused attempt has moved the balance.
  expect([await review(MERCHANT, number, '2'), ledger.of('800001').amount]).toEqual([0, before])

  // Made straight in the ledger, so that only the review is put to the test and not the request
  // for a withdrawal.
  const withdrawal = ledger.order({ type: '2', from: ledger.of('300113').number, amount: 20 })
  expect(await review(CUSTOMER, withdrawal.number, '5')).toBe(0)
  expect(await review(MERCHANT, withdrawal.number, '5')).toBe(1)
})

test('who may look after one shop finds that, and neither the others nor what is the merchant’s', async () => {
  const { sample, as } = start()
  const shops = {
    name: '花间',
    memberNos: ['400104'],
    selectedList: ['seller', 'app', '8005'],
    allSelectedList: ['200003'],
  }
  // The scheme gives member 400104 the single shop 200003. The clerk acts for the merchant 800001
  // throughout, so what they get to see depends on this scheme.
  await as(MERCHANT)('/permission/scheme/edit', { ...shops, ...acts('800001'), ownerEntityNo: '800001' })
  const ask = as(CLERK)
  const query = new URLSearchParams({ ...acts('800001'), pageNo: '1', visitType: '3' })
  expect((await ask(`/sellerShop/v2/list?${query}`)).ldata?.map(({ number }) => number)).toEqual(['200003'])
  // Covers deleting even the shop they look after, the merchant's settings, the balances of the
  // merchant and of a customer, and the login of the app.
  const refused = [
    await ask(`/sellerShop/v2/delete?${query}&number=200003`),
    await ask(`/globalSetting/list?${query}`),
    await ask(`/payment/getAccountBalance?${query}&baseType=0&entityNo=800001`),
    await ask(`/payment/getAccountBalance?${query}&baseType=0&entityNo=300001`),
    await ask('/loginConfig/edit', {
      number: '1',
      executionType: '2',
      ownerEntityType: '8',
      ownerEntityNo: '100001',
    }),
  ]
  expect(refused.map(({ result }) => result)).toEqual([0, 0, 0, 0, 0])
  // The shop can be read, but is marked as not editable for them.
  expect(await ask(`/sellerShop/v2/detail?${query}&number=200003`)).toMatchObject({
    mdata: { editFlag: false },
  })
  expect((await ask(`/sellerShop/v2/detail?${query}&number=200002`)).result).toBe(0)

  // Changes the stored scheme directly, without logging in again, so rights have to be worked out
  // from the records at each call. The new scheme is expected at the front.
  sample.schemes.rows[0]!.allSelectedList = ['8006']
  // Asks for at least one entry, whichever it is. An empty or absent list fails.
  expect((await ask(`/goodsTradeOrder/list?${query}&page=1&orderType=0`)).ldata).toContainEqual(
    expect.anything(),
  )
  expect((await ask(`/sellerShop/getCustomerList?${query}&pageSize=9`)).result).toBe(0)

  sample.schemes.rows[0]!.allSelectedList = ['8005']
  const ofShop = new URLSearchParams({
    ...acts('800001'),
    operatedEntityType: '6',
    operatedEntityNo: '200001',
  })
  // These paths already have a query, hence the "&" before the rest.
  for (const path of [
    '/sellerEntity/getSellerProductList?pageNo=1',
    '/goodsTradeOrder/list?page=1&orderType=0',
  ])
    expect((await ask(`${path}&${ofShop}`)).ldata).toContainEqual(expect.anything())
})

test('the seller enters a return for its buyer, a host reads who applies, and anybody can apply for a shop', async () => {
  const { sample, as } = start()
  const request = sample.afterSales.rows.find(({ status }) => status === '1')!
  const parcel = { number: request.number, expressNo: 'YT1', expressCompanyCode: 'YTO' }
  expect(await as(MERCHANT)('/afterSalesOrder/delivery', parcel)).toMatchObject({ result: 1 })

  const application = '/talentAuthAudit/realPersonaAuthdetail?number=A300103'
  const results = ['13800000000', CUSTOMER].map(async (phone) => (await as(phone)(application)).result)
  expect(await Promise.all(results)).toEqual([1, 0])

  const apply = (sent: object) =>
    as(CUSTOMER)('/sellerShop/v2/createOrUpdate', { ...acts('300113', '7'), status: '1', ...sent })
  // The first call creates the shop and answers with its number in `mdata.data`. The second sends
  // that number along, and so renames the same shop, which is still at the front of the rows.
  const { mdata } = await apply({ name: '宋宋的店' })
  expect(await apply({ name: '宋宋的茶店', number: mdata?.data })).toMatchObject({ result: 1 })
  expect(sample.shops.rows[0]).toMatchObject({ name: '宋宋的茶店', ownerNo: '100001' })
})

test('whoever has a shop sells there, and not in others', async () => {
  const { sample, as } = start()
  // Hands the shop to the customer directly in the records, as the test is about what having a
  // shop allows, not about getting one.
  sample.shops.get('200003').customerNo = '300113'
  const publish = async (shopNo: string) => {
    const good = {
      ...acts('800001'),
      executionType: 1,
      ownerEntityNo: '100001',
      shopNo,
      deliveryType: '1',
      sellerProductDetailList: [
        { title: '一枝梅', carouselFigureInfoList: [], detailPicInfoList: [], paramInfo: [] },
      ],
      sellerProductSkuDtoList: [{ skuStr: '', specificationParam: [], priceStr: '20', stockAmountStr: '3' }],
    }
    return (await as(CUSTOMER)('/sellerEntity/insertOrUpdateSellerProduct', good)).result
  }
  const template = { ...acts('800001'), name: '同城', costTypeConfigInfos: [], selfPickAddressNoList: [] }
  const save = async (shopNo: string) =>
    (await as(CUSTOMER)('/freightTemplate/save', { ...template, shopNo })).result
  // The two calls of each pair differ in `shopNo` alone, so 1 and 0 can only come from whose shop
  // it is.
  for (const act of [publish, save]) expect([await act('200003'), await act('200002')]).toEqual([1, 0])
})

test('each merchant has its own types of shops, and a manager of two acts for one of them', async () => {
  const { as } = start()
  const types = async (phone: string, seller: string) => {
    const { ldata = [] } = await as(phone)(`/globalSetting/list?${new URLSearchParams(acts(seller))}`)
    return ldata.map(({ name }) => name)
  }
  const save = async (seller: string) => {
    const saveList = [{ name: '山货铺', infoList: [] }]
    return (await as('13500006619')('/globalSetting/save', { ...acts(seller), saveList })).result
  }
  // The same person sends the same list for both merchants, and only 800002 takes it. The checks
  // below make sure that 800001 still has its three types and that the saved one went to 800002.
  expect([await save('800001'), await save('800002')]).toEqual([0, 1])
  expect(await types(MERCHANT, '800001')).toHaveLength(3)
  expect(await types(MERCHANT, '800002')).toEqual(['山货铺'])
  const audits = `/infoCollect/getAuditBasicInfoList?${new URLSearchParams(acts('800002'))}`
  // The call isn't refused here but answered with an empty list, unlike the types of shops, which
  // another merchant can read.
  expect((await as(MERCHANT)(audits)).ldata).toEqual([])
})

test.each([
  ['a business party', '13800000000', acts('500001', '1'), '/sellerEntity/getSellerProductList'],
  ['a business party', '13800000000', acts('500001', '1'), '/sellerProduct/categoryList'],
  ['a business party', '13800000000', acts('500001', '1'), '/sellerShop/v2/list'],
  ['a business party', '13800000000', acts('500001', '1'), '/category/list'],
  ['who looks after customers', '15800003316', acts('300105', '7'), '/accountBalance/list'],
  ['who looks after a shop', '15800003316', acts('800001'), '/app/list'],
  ['who has a provider', '15900004452', acts('800001'), '/sellerShop/getCustomerList'],
  ['a customer', CUSTOMER, acts('400113', '0'), '/saleUnit/relatedList'],
  ['a merchant', MERCHANT, {}, '/payment/getOperationRecord'],
])('%s (%s) opens what their own pages ask for: %j %s', async (_, phone, acting, path) => {
  // One query serves all rows of the table, though a given path needs just some of it. The acting
  // party comes from the table, and is empty for the merchant's last case.
  const query = {
    pageNo: '1',
    pageSize: '9',
    background: 'true',
    visitType: '3',
    conditionType: '1',
    conditionValue: '770013',
  }
  const { result, ldata } = await start().as(phone)(`${path}?${new URLSearchParams({ ...acting, ...query })}`)
  expect(result).toBe(1)
  expect(JSON.stringify(ldata)).not.toMatch(SECRET)
})

test.each([
  '/systemBackground/getSystemSettleToCollAccBill',
  '/systemBackground/sysGetSystemCostBillList',
  '/payment/getPaymentOrderRecord',
])('the platform finds what it is to settle by %s, which doesn’t say as whom', async (path) => {
  // No acting party is sent, so who is asking has to follow from the token.
  const { ldata } = await start().as(PLATFORM)(`${path}?pageNo=1&pageSize=10`)
  expect(ldata!.length).toBeGreaterThan(2)
})

test('a customer writes to the service of the app, and nobody in the name of a shop that isn’t theirs', async () => {
  const write = (operateEntityType: string, entityNo: string) =>
    start().as(CUSTOMER)('/chat/createChatRoom', { operateEntityType, entityNo, type: 2 })
  // Each attempt starts with records of its own, so the first chat can't influence the second.
  expect((await write('7', '100001')).result).toBe(1)
  expect((await write('3', '800001')).result).toBe(0)
})

test('a customer books a talent, reports what is to be repaired, and likes a post', async () => {
  // Searches the samples for a talent with something on offer instead of naming one, so the test
  // survives changed numbers as long as one such person remains.
  const { sample, as } = start()
  const { customerNo, offers } = sample.people.rows.find(
    ({ serviceStatus, offers }) => serviceStatus === '1' && offers?.length,
  )!
  const { labelNo, duration } = offers![0]!
  const when = { startTime: '2030-01-07 14:00:00', duration, quantity: duration, mobilePhone: CUSTOMER }
  const repair = { entityNo: '240001', entityType: '11', categoryNo: '640211', description: '灯不亮' }
  const like = { ownerEntityType: 8, ownerEntityNo: '100001', type: 1, relatedType: 0, relatedNo: '55010098' }
  const answers = [
    await as(CUSTOMER)('/abilityLabel/placeOrder', { ...when, labelNo, customerNo }),
    await as(CUSTOMER)('/buildingSystem/itemWorkOrder/save', repair),
    await as(CUSTOMER)('/interactiveRecord/interaction', like),
  ]
  expect(answers.map(({ result }) => result)).toEqual([1, 1, 1])
})

test('members of the club delete their own posts, and no others', async () => {
  const { sample, as } = start()
  const deleted = ({ number }: { number: string }) =>
    as(CUSTOMER)('/content/batchDeleteOrRestore', { deleteFlag: 1, numberList: [number] })
  // Keeps posts that have a customer as their author, so the refused one belongs to another member
  // and isn't simply without an author.
  const posts = sample.articles.rows.filter(({ customerNo }) => customerNo)
  const member = sample.people.rows.find(({ phone }) => phone === CUSTOMER)!
  const isOwn = ({ customerNo }: (typeof posts)[0]) => customerNo === member.customerNo
  const [own, other] = [posts.find(isOwn)!, posts.find((post) => !isOwn(post))!]
  expect([(await deleted(own)).result, (await deleted(other)).result]).toEqual([1, 0])
})

test('the platform forbids others to log in, and nobody themselves', async () => {
  const { as } = start()
  const forbid = async (userNo: string) =>
    (await as(PLATFORM)('/systemBackground/updateLoginControlFlag', { userNo, loginControlFlag: 1 })).result
  expect([await forbid('400113'), await forbid('400121')]).toEqual([1, 0])
})

test('a deleted shop sells nothing any more, and one that still owes goods or has money isn’t deleted', async () => {
  const { sample, as } = start()
  const ask = as(MERCHANT)
  const remove = async (number: string) =>
    (await ask(`/sellerShop/v2/delete?${new URLSearchParams({ ...acts('800001'), number })}`)).result
  // Besides the refusal, the shop must not have been marked as deleted on the way.
  expect([await remove('200003'), sample.shops.get('200003').deleted]).toEqual([0, undefined])

  // Moves one of the goods into shop 200002, to show below that deleting a shop takes its goods
  // along.
  const good = sample.goods.rows.find(({ ownerNo }) => ownerNo === '200001')!
  good.ownerNo = '200002'
  // This is the live account, so setting its amount is seen by the server. With 1 in it the shop
  // stays; with 0 it can go.
  const account = sample.ledger.of('200002')
  account.amount = 1
  expect(await remove('200002')).toBe(0)
  account.amount = 0
  expect([await remove('200002'), sample.goods.find(good.number)]).toEqual([1, undefined])
  // Flag 0 asks for the goods back, which is refused because their shop is gone.
  const back = { productNoList: [good.number], deleteFlag: 0, ...acts('800001') }
  expect((await ask('/sellerProduct/batchDeleteOrRestore', back)).result).toBe(0)
})

test('nobody reads a stranger’s address or payments, nor speaks for the other side of a chat', async () => {
  const { as } = start()
  const goodsInfoList = [
    { sellerProductSkuNo: '668012024030101801', quantity: 1, deliveryType: '2', selfPickAddress: '410002' },
  ]
  const chat = { chatRoomNo: '810018', entityType: '3', chatMessageBaseDtoList: [{ content: '好' }] }
  const say = async (phone: string, entityNo: string) =>
    (await as(phone)('/chat/sendChatMessage', { ...chat, entityNo })).result
  // The same three requests for both people: settling with a given address, one payment order, and
  // the payments of a bill. The host gets 1, 1 and two entries. For the customer the last must be
  // an empty list, as a missing one would give undefined instead of 0.
  const tried = async (phone: string) => [
    (await as(phone)('/goodsTradeOrder/settlement', { goodsInfoList, addressNo: '410001' })).result,
    (await as(phone)('/buildingSystem/billing/orderDetail', { number: '243001' })).result,
    (await as(phone)('/buildingSystem/billing/orderList', { billingNo: '242022', pageNo: 1 })).ldata?.length,
  ]
  expect([await tried('13800000000'), await tried(CUSTOMER)]).toEqual([
    [1, 1, 2],
    [0, 0, 0],
  ])
  // With no address given, the settlement must not fall back on that of somebody else.
  const settled = await as(CUSTOMER)('/goodsTradeOrder/settlement', { goodsInfoList })
  expect(JSON.stringify(settled)).not.toContain('小河直街 48 号')
  // The merchant may write into the room as 800001, but not as 300001.
  expect([await say(MERCHANT, '800001'), await say(MERCHANT, '300001')]).toEqual([1, 0])
})

test('who hands out demands sees to the orders, as their kind is let, and chooses materials without deleting them', async () => {
  const { sample, as } = start()
  const { phone } = sample.people.ofCustomer('300111')!
  const ask = async (path: string, sent?: object) => (await as(phone)(path, sent)).result
  const orders = `/goodsTradeOrder/list?${new URLSearchParams({ ...acts('800001'), page: '1', orderType: '0' })}`
  const about = { ...acts('800001'), numberList: ['550301'] }
  const file = { ...about, number: '550301', executionType: '2', type: 1, subType: 2, folderNo: '5503' }
  const add = { ...file, executionType: '1', fileList: [{ url: '/1.png' }] }
  // Deleting comes last because the edit before it needs material 550301. In the first round the
  // deletion is refused, so the material is still there for the second.
  const tried = async () => [
    await ask(orders),
    await ask('/materialManage/edit', add),
    await ask('/materialManage/edit', { ...file, fileList: add.fileList }),
    await ask('/materialManage/delete', about),
  ]
  expect(await tried()).toEqual([1, 1, 0, 0])
  // Adding this one entry to the stored scheme turns the two refusals into successes, while orders
  // and adding files work either way.
  sample.schemes.get('985003').allSelectedList.push('3007')
  expect(await tried()).toEqual([1, 1, 1, 1])
})
