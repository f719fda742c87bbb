/*
 * Sends calls to the sample server as a buyer, a shop's manager, the platform or nobody, and
 * checks the answers and the records behind them. `client` gives a function that takes a path, a
 * body and a token; its answer holds one record or its totals in `mdata`, rows in `ldata`, and 1
 * or 0 in `result`. Tests that have to prepare or inspect rows create the records first and hand
 * them to the server, so both sides work on the same objects. The first tests cover the general
 * rules of collections on small made-up rows, the later ones whole features, where each step
 * builds on the state left by the one before.
 */
import { expect, test } from 'vitest'
import { createSampleServer } from '.'
import { SampleApi, type Call } from './api'
import { Collection } from './collection'
import { newBooking, newOrder } from './data/orders'
import { teamOf } from './personas'
import { createRecords } from './records'
import { buyer, client, manager, platform } from './testing'
import { now } from './time'

/** A server with the usual calls for notes, some of them the buyer's, some the shop's. */
function notesServer() {
  const api = new SampleApi()
  // `readTime` stays empty unless a note sets it, so there are rows without a time for the filters
  // to meet.
  const note = (number: string, ownerNo: string, title: string, kind: string, createTime: string) => ({
    number,
    ownerNo,
    title,
    kind,
    createTime: `${createTime} 10:00:00`,
    readTime: '',
  })
  // Two notes belong to the buyer's customer and one to a shop, which makes it visible in the
  // numbers whose rows a list returns.
  const notes = [
    note('1', '300001', '龙井', '0', '2026-12-01'),
    { ...note('2', '300001', '红茶', '1', '2026-12-20'), readTime: '2026-12-21 08:00:00' },
    note('3', '200001', '青瓷', '0', '2026-12-21'),
  ]
  const paths = { list: '/list', detail: '/info', save: '/edit', delete: '/delete', required: ['title'] }
  const records = createRecords()
  // Here the conditions have the usual names. `kind` is 7 for a new note unless the call says
  // else, a value that none of the rows above has.
  records.owned('便签', notes).serve(api, {
    ...paths,
    same: ['kind'],
    search: { 0: 'title' },
    time: 'createTime',
    initially: { kind: '7' },
  })
  // The same notes under other parameter names: `noteType` is compared with `kind`, `name` is
  // looked for inside `title`, and each of the two times has its own start and end.
  records.owned('便签', notes).serve(api, {
    list: '/read',
    same: { kind: 'noteType' },
    contains: { title: 'name' },
    time: { createTime: ['startCreateTime', 'endCreateTime'], readTime: ['readStartTime', 'readEndTime'] },
  })
  return client(api.app)
}

// Where no token is given the buyer asks. An unknown search type finds nothing instead of being
// ignored. An end given as a date includes that day: the note of 2026-12-20 at 10:00 is still
// found. The seller gets the note of its shop, though the owner is the shop's number and not its
// own.
test.each([
  ['', ['1', '2']],
  ['pageNo=1&pageSize=1', ['1']],
  ['page=2&pageSize=1', ['2']],
  ['kind=0', ['1']],
  ['searchType=0&searchContent=红', ['2']],
  ['searchType=7&searchContent=红', []],
  ['startTime=2026-12-02&endTime=2026-12-20', ['2']],
  ['operatedEntityNo=800001', ['3'], manager],
  ['operatedEntityNo=-1', ['1', '2', '3'], platform],
])('the list for "%s"', async (query, numbers, token = buyer) => {
  const { ldata, mdata } = await notesServer()(`/list?${query}`, undefined, token)
  expect(ldata.map(({ number }) => number)).toEqual(numbers)
  // On a page of a longer list the total is larger than the rows returned, so it is compared when
  // no paging is asked for.
  if (!query.includes('page')) expect(mdata.totalCount).toBe(numbers.length)
})

// An end may be as short as a month: 2026-12 still covers the note of the 20th. An empty
// `readTime` would sort before any end, yet a note that was never read must not be found by it.
test.each([
  ['noteType=1', ['2']],
  ['name=茶', ['2']],
  ['startCreateTime=2026-12-01&endCreateTime=2026-12-01', ['1']],
  ['endCreateTime=2026-12', ['1', '2']],
  ['readEndTime=2026-12-31', ['2']],
])('a list with conditions under other names, for "%s"', async (query, numbers) => {
  expect((await notesServer()(`/read?${query}`)).ldata.map(({ number }) => number)).toEqual(numbers)
})

test('a record is added, changed and deleted by whom it belongs to', async () => {
  const ask = notesServer()
  // The manager works in the name of the shop, so the new note belongs to the shop and not to the
  // manager.
  const shop = { operatedEntityNo: '200001', operatedEntityType: '6' }
  const { mdata } = await ask('/edit', { executionType: '1', title: '香炉', ...shop }, manager)
  const change = { executionType: '2', title: '线香', number: mdata.number, ...shop }
  await ask('/edit', change, manager)
  // The missing title is reported first, although the buyer who asks here has no right to the note
  // either.
  expect(await ask('/edit', { number: mdata.number })).toMatchObject({ message: '请填写便签标题' })

  const { mdata: saved } = await ask(`/info?number=${mdata.number}`, undefined, manager)
  // `kind` was never sent, so it has the value set for new notes.
  expect(saved).toMatchObject({
    title: '线香',
    kind: '7',
    entityInfo: { entityNo: '200001', entityType: '6' },
  })
  // It tells the server what to do and is no part of the note.
  expect(saved).not.toHaveProperty('executionType')

  // One note of the buyer and one of the shop, so neither of them may delete both.
  const ofAll = { numberList: ['1', mdata.number] }
  // The last two show that a list is refused as a whole: one foreign note in it is enough. The
  // calls run one after the other, each on what the last has left.
  for (const answer of [
    await ask(`/info?number=${mdata.number}`),
    await ask('/edit', { ...change, operatedEntityNo: '' }),
    await ask('/delete', ofAll),
    await ask('/delete', ofAll, manager),
  ])
    expect(answer).toMatchObject({ result: 0, message: '你没有权限操作该便签' })

  // This succeeds for both numbers, so the refused calls before it have deleted neither.
  expect(await ask('/delete', ofAll, platform)).toMatchObject({ result: 1 })
  const left = (await ask('/list?operatedEntityNo=-1', undefined, platform)).ldata
  expect(left.map(({ number }) => number)).toEqual(['2', '3'])
  // A number that is gone is reported as missing, not as forbidden.
  expect(await ask('/delete', { number: '1' })).toMatchObject({ result: 0, message: '便签不存在' })
  // An empty token stands for somebody who isn't logged in.
  expect(await ask('/list', undefined, '')).toMatchObject({ result: 0, message: '请先登录' })
})

test.each([
  ['the application of a talent', '/talentAuthAudit/realPersonaAuthdetail?number=A300109'],
  ['an order', '/goodsTradeOrder/detail?number=80260006'],
  ['the dossier of a borrower', '/deliveryOrder/detail?number=980004'],
])('%s is shown to who looks after it, and to no other customer', async (_, path) => {
  const ask = client(createSampleServer())
  // The three calls start together, but `Promise.all` keeps their order: manager, buyer, nobody.
  const results = [manager, buyer, ''].map(async (token) => (await ask(path, undefined, token)).result)
  expect(await Promise.all(results)).toEqual([1, 0, 0])
})

test('a line of a statement is found and opened by who looks after its account, and by no other customer', async () => {
  const ask = client(createSampleServer())
  const search = '/payment/getRecordDetailList?pageNo=1&pageSize=20&searchNoType=0&searchNo=902601'
  // The number of the line comes from the manager's search, so the buyer is later refused
  // something that does exist.
  const [line] = (await ask(search, undefined, manager)).ldata
  const detail = `/payment/getRecordDetail?recordNo=${line!.number}`
  expect(await ask(detail, undefined, manager)).toMatchObject({ result: 1 })
  // A search that finds nothing allowed succeeds with no rows, while opening the line by its
  // number is refused.
  expect(await ask(search, undefined, buyer)).toMatchObject({ ldata: [] })
  expect(await ask(detail, undefined, buyer)).toMatchObject({ result: 0 })
})

test('only the server sets a state, and nothing happens twice', async () => {
  const api = new SampleApi()
  const loan = { number: '1', customerNo: '300001', price: 5, status: 0 }
  // `fixed` keeps `status` out of what a save may change; `steps` allows 0 to 1 and 1 to 2 for the
  // server's own changes.
  const loans = createRecords().owned('借款', [loan], {
    fixed: ['status'],
    steps: { status: { 0: [1], 1: [2] } },
  })
  loans.serve(api, { save: '/edit' })
  api.post(
    '/take',
    ['number'],
    loans.change(() => ({ status: 1 })),
  )
  const ask = client(api.app)
  // The save as a whole succeeds: the price is taken over and the state sent with it is passed
  // over without an error.
  expect(await ask('/edit', { ...loan, price: 6, status: 2 })).toMatchObject({ result: 1 })
  expect(loans.get('1')).toMatchObject({ price: 6, status: 0 })
  expect(await ask('/take', { number: '1' })).toMatchObject({ result: 1 })
  // The loan is in status 1 now, and from there only 2 is allowed, so a second press of the same
  // button is refused.
  expect(await ask('/take', { number: '1' })).toMatchObject({ message: '借款状态已变化，请刷新后查看' })
})

test('what stands below a deleted record goes with it', () => {
  // The third folder hangs below the second and not directly below the first, so dropping has to
  // go down more than one level.
  const folders = new Collection('文件夹', [
    { number: '1' },
    { number: '2', parentNo: '1' },
    { number: '3', parentNo: '2' },
    { number: '4' },
  ])
  folders.drop('1')
  expect(folders.rows.map(({ number }) => number)).toEqual(['4'])
})

test('buyer and manager are logged in at once and see the same chat, each from their side', async () => {
  // One server for both tokens: the calls run at once, and neither login may take the place of the
  // other.
  const ask = client(createSampleServer())
  const name = async (token: string) =>
    (await ask('/user/getInformation', undefined, token)).mdata.user.nickname
  expect(await Promise.all([name(buyer), name(manager)])).toEqual(['林小满', '周牧之'])

  const rooms = async (entityNo: string, token: string) =>
    (await ask(`/chat/getMessageList?entityType=7&entityNo=${entityNo}`, undefined, token)).mdata
      .currentEntityType
  const [hers] = await rooms('300001', buyer)
  expect(hers.name).toBe('山外小集')
  // The room is matched by its number, not by its place in the list. Each side sees the other's
  // name on it, while the last message is the same.
  expect((await rooms('800001', manager)).find((room) => room.chatRoomNo === hers.chatRoomNo)).toMatchObject({
    name: '林小满',
    latestMessageContent: hers.latestMessageContent,
  })
})

test('a good that is gone is gone from lists, pages and carts', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  // Asked before and after the good is dropped. The result stands for list, page and cart in this
  // order, with true where the good is still offered.
  const seen = async () => {
    const [list, page, cart] = await Promise.all([
      ask('/product/portal/search?pageNo=1&pageSize=100'),
      ask('/product/getPldProductDetail?productNo=668012024030100100'),
      ask('/shoppingCar/list', {}),
    ])
    // The page still answers for a good that is gone, but marks it with `delFlag`; list and cart
    // leave the row out.
    return [
      list.ldata.some(({ number }) => number === '668012024030100100'),
      !page.mdata.delFlag,
      cart.ldata[0].goodsList.some((row) => row.sellerProductNo === '668012024030100100'),
    ]
  }
  expect(await seen()).toEqual([true, true, true])
  records.goods.drop('668012024030100100')
  expect(await seen()).toEqual([false, false, false])
})

test('an order is its buyer’s and the shop’s', () => {
  const { entities, orders, people } = createRecords()
  // Asks the collection without a server. The call is made up of a token and one parameter, hence
  // the cast.
  const seenBy = (token: string, operatedEntityNo = '') =>
    orders.shownTo({ token, text: (name) => (name === 'operatedEntityNo' ? operatedEntityNo : '') } as Call)
  const hers = seenBy(buyer)
  expect(hers.length).toBeGreaterThan(6)
  // In the name of the seller the manager sees the whole of the sample's orders, the buyer's among
  // them.
  expect(seenBy(manager, '800001')).toEqual(orders.rows)
  // Without naming the seller, the manager counts as a customer and has bought nothing here yet.
  expect(seenBy(manager)).toEqual([])
  expect(entities.infoOf(hers[0]!.customerNo)).toMatchObject({
    entityName: people.byAccount('13800000000')!.nickname,
  })
})

test('teams follow the invitations, and end', () => {
  const { people } = createRecords()
  const [first] = people.rows
  // The others are counted once each and the first person not at all, which fails if the walk
  // through the invitations runs in a circle.
  expect(teamOf(people.rows, first!)).toHaveLength(people.rows.length - 1)
})

/**
 * Calls name parties in pairs of type and number. Here the three pairs are seller 800001, and a
 * test that needs another party overwrites one pair after spreading this.
 */
const acting = {
  operateEntityType: '3',
  operateEntityNo: '800001',
  operatedEntityType: '3',
  operatedEntityNo: '800001',
  ownerEntityType: '3',
  ownerEntityNo: '800001',
}

/**
 * The same two pairs for any party, without an owner, which tests add where a call needs one.
 */
const acts = (type: string, number: string) => ({
  operateEntityType: type,
  operateEntityNo: number,
  operatedEntityType: type,
  operatedEntityNo: number,
})

// The second and third rows use the same login: it is refused for a provider that isn't its own
// and accepted for its business party. That party reaches the app 100001 through its members,
// which the party in the last row doesn't.
test.each([
  ['who has a provider acts for it', '15900004452', acts('10', '940001'), 1],
  ['another customer doesn’t', '13800000000', acts('10', '940001'), 0],
  [
    'a business party acts for whom its members sell',
    '13800000000',
    { ...acts('1', '500001'), ownerEntityNo: '100001' },
    1,
  ],
  ['another business party doesn’t', '13500006619', { ...acts('1', '500002'), ownerEntityNo: '100001' }, 0],
])('%s', async (_, phone, party, result) => {
  const path = `/saleUnit/level/list?${new URLSearchParams(party)}`
  // The login is handed to `client` itself, so the call needs no token of its own.
  expect(await client(createSampleServer(), `sample-${phone}`)(path)).toMatchObject({ result })
})

test('whom the platform names as the owner of a shop finds its console, and no other shop', async () => {
  const ask = client(createSampleServer())
  const owner = 'sample-15000005297'
  // Within this test the name hides the global `console`.
  const console = new URLSearchParams({ ...acts('3', '800001'), pageNo: '1' })
  const shops = async () => {
    // A refused answer may come without rows, which counts as no shops here.
    const { ldata = [] } = await ask(`/sellerShop/v2/list?${console}`, undefined, owner)
    return ldata.map(({ number }) => number)
  }
  expect(await shops()).toEqual([])
  // The platform acts as type 2 with number -1 and puts a customer into `relatedCustomerNo`. From
  // this moment the customer is the shop's keeper, with no new login.
  const named = { ...acts('2', '-1'), number: '200003', relatedCustomerNo: '300113' }
  await ask('/sellerShop/v2/createOrUpdate', named, platform)
  expect((await ask('/sellerEntity/switchList', undefined, owner)).ldata).toMatchObject([
    { entityNo: '800001' },
  ])
  // The console belongs to the whole seller, yet its list holds just the shop they were named for.
  expect(await shops()).toEqual(['200003'])
  // Naming seller 800001 in the call doesn't help: shop 200002 of the same seller stays closed to
  // them.
  const other = { ...acts('3', '800001'), number: '200002', name: '我的' }
  expect(await ask('/sellerShop/v2/createOrUpdate', other, owner)).toMatchObject({ result: 0 })
})

test('the filter of people leaves those who are sought', async () => {
  const ask = client(createSampleServer())
  // The page size of 50 has to hold everybody, or a filtered list could name people whom the full
  // list had cut off.
  const found = async (filter: string) => {
    const { ldata } = await ask(`/product/portal/search?filterTypes=2&pageNo=1&pageSize=50&${filter}`)
    return ldata.map(({ sex, constellation }) => `${String(sex)} ${String(constellation)}`)
  }
  const all = await found('')
  const isSought = (person: string) => /^1 (金牛|处女)座$/.test(person)
  // Signs are alternatives, while sex and sign must both fit. The full list, sifted by the test's
  // own pattern, gives what is expected, in the same order.
  expect(await found('sex=1&constellationList=金牛座,处女座')).toEqual(all.filter(isSought))
  // Without this, two empty lists would be equal and the check above would prove nothing.
  expect(all.some(isSought)).toBe(true)
  // An empty `ageEnd` sets no limit, so it is the start at 80 that leaves nobody.
  expect(await found('ageStart=80&ageEnd=')).toEqual([])
})

test('a manager who looks at a customer sees the places in the team that are theirs', async () => {
  const ask = client(createSampleServer(), manager)
  // A set of whom the places belong to, since one customer may have several.
  const nodes = async (entityNo: string) => {
    const query = new URLSearchParams({ ...acts('3', '800001'), entityNo })
    return new Set((await ask(`/saleUnit/list?${query}`)).ldata.map((node) => node.adminCustomerNo))
  }
  // With no customer chosen the team has places of more than one person, so the narrower answers
  // below do come from the filter.
  expect((await nodes('')).size).toBeGreaterThan(1)
  expect(await nodes('300105')).toContain('300105')
  expect(await nodes('300105')).not.toContain('300001')
})

test('only the platform changes the older page blocks', async () => {
  const ask = client(createSampleServer())
  const remove = async (token: string) =>
    (await ask('/pageBlock/deletePageBlock', { pageBlockNo: '870001' }, token)).result
  // The platform has to be last: its call removes the block, and the two before it must be refused
  // while the block is still there.
  expect([await remove(''), await remove(buyer), await remove(platform)]).toEqual([0, 0, 1])
})

test('what a manager publishes stands in the feed of customers', async () => {
  const ask = client(createSampleServer())
  const feed = async () =>
    (await ask('/shareContent/getShareContentDetailList?categoryNo=13&pageNo=1&pageSize=10')).ldata
  // The category is the one that the feed asks for, and the number of the publisher is what gives
  // the entry its name in the feed.
  const content = {
    categoryListStr: '13',
    publishEntityNo: '5602',
    type: 1,
    name: '周末',
    remark: '茶会',
    ...acting,
  }
  const { mdata } = await ask(
    '/shareContent/insertOrUpdateShareContent',
    { executionType: 1, ...content },
    manager,
  )
  // The new entry comes first, before those that were there.
  expect((await feed())[0]).toMatchObject({ numberStr: mdata.number, publishEntityName: '阿苗的茶桌' })

  // The same content saved again under its number, now with a time far ahead: it is kept, but
  // leaves the feed until then.
  const later = {
    executionType: 2,
    number: mdata.number,
    expectPublishTimeStr: '2999-01-01 00:00:00',
    ...content,
  }
  expect(await ask('/shareContent/insertOrUpdateShareContent', later, manager)).toMatchObject({ result: 1 })
  expect((await feed()).map(({ numberStr }) => numberStr)).not.toContain(mdata.number)
})

test('the library takes several files at once, and no folder moves below itself', async () => {
  const ask = client(createSampleServer(), manager)
  const content = async (folderNo: string) =>
    (await ask(`/materialManage/fileList?folderNo=${folderNo}&pageNo=1&pageSize=100`)).ldata
  // Sent with one name and one folder in a single call; both have to arrive as materials of their
  // own.
  const fileList = [{ url: '/a.jpg' }, { url: '/b.jpg' }]
  await ask('/materialManage/edit', {
    executionType: '1',
    type: '1',
    subType: '2',
    folderNo: '5507',
    name: '茶',
    fileList,
  })
  expect((await content('5507')).map(({ url }) => url)).toEqual(expect.arrayContaining(['/a.jpg', '/b.jpg']))

  // Moves folder 5502 each time. The two refused moves come first, so the last one starts from the
  // folder's old place.
  const move = (folderNo: string) => ask('/materialManage/move', { folderNo, numberList: ['5502'] })
  expect(await move('5503')).toMatchObject({ result: 0, message: '不能移动到自身或其下级' })
  // The target is checked too: a folder that isn't the manager's can't take in one that is.
  expect(await move('5508')).toMatchObject({ result: 0, message: '你没有权限操作该素材' })
  expect(await move('5505')).toMatchObject({ result: 1 })
  expect((await content('5505')).map(({ number }) => number)).toContain('5502')
})

test('an article is written, read, filed and put into the bin', async () => {
  const ask = client(createSampleServer(), manager)
  const article = {
    executionType: '1',
    type: '0',
    title: '新茶',
    content: '<p>到了</p>',
    categoryNo: '521',
    ...acting,
  }
  // The server gives the number, and the steps after this follow the article by it.
  const { number } = (await ask('/content/edit', article)).mdata
  expect((await ask(`/content/info?number=${number}`)).mdata).toMatchObject({
    title: '新茶',
    content: '<p>到了</p>',
  })

  const listed = async (query: Record<string, string>) => {
    // What a test passes comes last and so replaces the defaults, such as `deleteFlag`.
    const all = new URLSearchParams({ pageNo: '1', pageSize: '50', deleteFlag: '0', ...acting, ...query })
    return (await ask(`/content/list?${all}`)).ldata.some((row) => row.number === number)
  }
  // The article is filed under 521, yet asking for 520 finds it: a category stands for those below
  // it as well. 510 is another branch.
  expect(await listed({ categoryNoList: '["520"]' })).toBe(true)
  expect(await listed({ categoryNoList: '["510"]' })).toBe(false)
  await ask('/content/batchDeleteOrRestore', { deleteFlag: '1', numberList: [number], ...acting })
  // In the bin the article is gone from the usual list but still found by those who ask for
  // deleted ones.
  expect(await Promise.all([listed({}), listed({ deleteFlag: '1' })])).toEqual([false, true])
})

test('the storefront shows the categories that managers save, with what was put into them', async () => {
  const ask = client(createSampleServer(), manager)
  const shown = async () =>
    (await ask('/category/portal/listChildren?categoryNo=')).ldata.map(({ name }) => name)
  // The owner is the app and not the seller, so this pair replaces the one from `acting`. A `sort`
  // of -1 brings the category to the front of the storefront.
  const category = {
    ...acting,
    ownerEntityType: '8',
    ownerEntityNo: '100001',
    name: '春天',
    sort: '-1',
    showFlag: '1',
    relationList: [
      { relatedType: '0', relatedNo: '310101' },
      { relatedType: '6', relatedNo: '530' },
    ],
  }
  const { number } = (await ask('/category/save', category)).mdata
  expect((await shown())[0]).toBe('春天')
  const search = `/product/portal/search?categoryNo=${number}&pageNo=1&pageSize=50`
  // Two relations of different types were put in, and the search by the one category has to return
  // rows of both types.
  expect(new Set((await ask(search)).ldata.map(({ type }) => type))).toEqual(new Set(['0', '1']))

  // With a number the save changes the category instead of adding another. Hidden, it disappears
  // from the storefront, and a search by its number finds nothing either.
  await ask('/category/save', { ...category, number, showFlag: '0' })
  expect(await shown()).not.toContain('春天')
  expect((await ask(search)).ldata).toEqual([])
})

test('what one side does to an order, the other can no longer undo', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  // This is the row itself and not a copy, so its status can be read again after each call.
  const order = records.orders.rows.find(({ status }) => status === '0')!
  const { sku } = records.goods.sku(order.skuNo)
  // Kept as a number, because `sku` changes along with the orders.
  const stock = sku.stock
  const cancel = { number: order.number, cancelReasonCode: '20000' }
  expect((await ask('/goodsTradeOrder/cancel', cancel)).result).toBe(1)
  // Cancelling puts the quantity back on the shelf.
  expect([order.status, sku.stock]).toEqual(['5', stock + order.quantity])
  expect((await ask('/goodsTradeOrder/cancel', cancel, manager)).result).toBe(0)
  // The refused second cancellation must not add the quantity once more.
  expect(sku.stock).toBe(stock + order.quantity)
  expect((await ask('/goodsTradeOrder/receipt', { number: order.number })).result).toBe(0)

  const { ldata } = await ask('/goodsTradeOrder/list?orderType=0&status=5&page=1', undefined, buyer)
  expect(ldata).toContainEqual(
    expect.objectContaining({ goodsTradeOrderNo: order.number, statusText: '已取消' }),
  )
})

test('goods go back, money and points too, and neither side overtakes the other', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  const order = records.orders.get('80260023')
  // Known sums for the check at the end: 36.00 paid, all of it from the balance, where `byBalance`
  // counts hundredths, and 520 points spent.
  Object.assign(order, { integralAmount: 520, payAmount: '36.00', byBalance: 3600 })
  // Type 0 is the account with money and 1 the one with points. Both are rounded to two places,
  // since sums of fractions are not exact.
  const balances = () =>
    ['0', '1'].map((type) => Math.round(records.ledger.of(order.customerNo, type).amount * 100) / 100)
  const [money, points] = balances() as [number, number]
  const seller = { sellerEntityNo: '800001' }

  const wish = { type: '1', status: '3', goodsReceiveStatus: '1', reasonCode: '20020', refundAmount: '36.00' }
  // Looked up again on each use, as there is no request until the first successful application.
  const request = () => records.afterSales.ofOrder(order.number)!
  // The number of the request is added unless the caller sends one, which the applications do,
  // because they name the order.
  const send = async (path: string, sent: object, token = buyer) =>
    (await ask(`/afterSalesOrder/${path}`, { number: request()?.number, ...sent }, token)).result

  // One hundredth more than was paid is already too much.
  expect(await send('apply', { ...wish, number: order.number, refundAmount: '36.01' })).toBe(0)
  expect(await send('apply', { ...wish, number: order.number, status: '2' })).toBe(0)
  expect(await send('apply', { ...wish, number: order.number })).toBe(1)
  // While one request is open, a second for the same order is refused.
  expect(await send('apply', { ...wish, number: order.number })).toBe(0)
  const approval = { ...seller, operation: '1' }
  // Goods are to come back, so an approval has to say to which address.
  expect(await send('audit', approval, manager)).toBe(0)
  expect(await send('audit', { ...approval, addressNo: '410101' }, manager)).toBe(1)
  const parcel = { expressNo: 'YT1', expressCompanyCode: '-1', expressCompanyName: '蓝鸟快运' }
  expect(await send('delivery', parcel)).toBe(1)
  // Once the parcel is on its way the buyer can't withdraw the request.
  expect(await send('cancel', {})).toBe(0)
  // Up to here nothing has moved: the first approval accepts the return, not yet the refund.
  expect(balances()).toEqual([money, points])
  // The second approval comes after the parcel and pays. Rejecting after that is refused.
  expect(await send('audit', approval, manager)).toBe(1)
  expect(await send('audit', { ...approval, operation: '0', rejectReasonCode: '30020' }, manager)).toBe(0)
  // The 520 points spent come back, less 36, as many as the money refunded.
  expect(balances()).toEqual([money + 36, points + 520 - 36])

  const { ldata } = await ask(`/afterSalesOrder/list?${ofShop('200001')}`, undefined, manager)
  expect(ldata[0]).toMatchObject({
    status: '4',
    expressCompanyName: '蓝鸟快运',
    returnAddress: { name: '周牧之' },
  })
})

/**
 * Seller 800001 looking at one of its shops. Both `pageNo` and `page` are given, as the lists
 * differ in which they read. The test above may use it, since tests run after the module has been
 * loaded.
 */
const ofShop = (shopNo: string) =>
  new URLSearchParams({
    ...acting,
    operatedEntityType: '6',
    operatedEntityNo: shopNo,
    pageNo: '1',
    page: '1',
  })

test('a new shop begins empty, and sells its own goods', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  const { data: shopNo } = (await ask('/sellerShop/v2/createOrUpdate', { name: '花房', ...acting }, manager))
    .mdata
  // The shop is appended with `&`, so each path has to bring its question mark, even one without
  // conditions of its own.
  const rows = async (path: string, no: string) =>
    (await ask(`${path}&${ofShop(no)}`, undefined, manager)).ldata.length
  const lists = [
    '/sellerEntity/getSellerProductList?productType=0',
    '/productOrder/getAddressList?addressType=',
    '/goodsTradeOrder/list?orderType=0&sellerEntityNo=800001',
    '/freightTemplate/list?',
  ]
  const counts = (no: string) => Promise.all(lists.map((path) => rows(path, no)))
  expect(await counts(shopNo)).toEqual([0, 0, 0, 0])
  // The same lists have rows for the first shop, so the zeros above don't come from paths that
  // find nothing at all.
  expect((await counts('200001')).every(Boolean)).toBe(true)
  const { shopInfo } = (await ask('/sellerEntity/defaultInfo?sellerEntityNo=800001', undefined, manager))
    .mdata
  // Adding a shop doesn't change which one the seller works with by default.
  expect(shopInfo.entityNo).toBe('200001')

  const good = {
    ...acting,
    executionType: 1,
    ownerEntityNo: '100001',
    shopNo,
    deliveryType: '1',
    categoryNoStr: '',
    sellerProductDetailList: [
      { title: '一枝梅', carouselFigureInfoList: [], detailPicInfoList: [], paramInfo: [] },
    ],
    sellerProductSkuDtoList: [{ skuStr: '', specificationParam: [], priceStr: '20', stockAmountStr: '3' }],
  }
  expect((await ask('/sellerEntity/insertOrUpdateSellerProduct', good, manager)).result).toBe(1)
  // A new good is put in front, so the first row is the one just made.
  const [{ skus, createTime }] = records.goods.rows as [(typeof records.goods.rows)[number]]
  // Just the day is compared, as the time has moved on since the call.
  expect(createTime.slice(0, 10)).toBe(now().slice(0, 10))
  const goodsInfoList = [{ sellerProductSkuNo: skus[0]!.number, quantity: 1 }]
  expect((await ask('/goodsTradeOrder/create', { goodsInfoList })).result).toBe(1)
  // One good and one order have come, while addresses and freight templates stay empty: the new
  // shop doesn't borrow them from the first.
  expect(await counts(shopNo)).toEqual([1, 0, 1, 0])
})

test('what is cancelled of a purchase leaves the rest to be paid', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  // Sold-out ones are skipped, since they couldn't be ordered.
  const [one, other] = records.goods.rows.flatMap(({ skus }) => skus).filter(({ stock }) => stock)
  const goodsInfoList = [one, other].map((sku) => ({ sellerProductSkuNo: sku!.number, quantity: 1 }))
  const { data: number } = (await ask('/goodsTradeOrder/create', { goodsInfoList, addressNo: '410001' }))
    .mdata
  // One purchase, two orders below it: each can be cancelled alone, but both are paid under the
  // common number.
  const [first, second] = records.orders.under(String(number))
  await ask('/goodsTradeOrder/cancel', { number: first!.number, cancelReasonCode: '20000' })
  expect(await ask('/goodsTradeOrder/pay/v2', { orderNo: number, payTypeList: ['0'] })).toMatchObject({
    result: 1,
  })
  expect([first!.status, second!.status]).toEqual(['5', '1'])
})

test('what another app pays for a purchase that was cancelled meanwhile goes to the buyer', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  const order = records.orders.rows.find(({ status }) => status === '0')!
  const account = records.ledger.of(order.customerNo)
  // The account is a live object, so its amount has to be noted before the money arrives.
  const before = account.amount
  // This way of paying leaves the money to another app, and the answer carries the address that is
  // to be called when it has arrived.
  const { mdata } = await ask('/goodsTradeOrder/pay/v2', {
    orderNo: order.userTradeOrderNo,
    payTypeList: ['3'],
  })
  await ask('/goodsTradeOrder/cancel', { number: order.number, cancelReasonCode: '20000' })
  // Plays the part of the paying app: without a login, and without the `/api` prefix, which the
  // server's own paths don't have.
  await ask((mdata.paymentParam!.notify_url as string).replace('/api', ''), {}, '')
  // Money that comes too late doesn't bring the order back; it is added to the buyer's balance
  // instead.
  expect(order).toMatchObject({ status: '5', paymentTime: '' })
  expect(account.amount - before).toBeCloseTo(Number(order.payAmount))
  const { mdata: cashier } = await ask('/goodsTradeOrder/cashier/v2', { orderNo: order.userTradeOrderNo })
  expect(cashier.payable).toBe(false)
})

test('the parts of an order cost what it cost', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  const order = records.orders.rows.find(({ status }) => status === '1')!
  // 100 can't be divided evenly by three, neither as money nor as points, so careless rounding
  // would lose or add a little.
  const whole = { payAmount: '100.00', freightAmount: '8.00', integralAmount: 100 }
  Object.assign(order, { ...whole, quantity: 3 })
  const split = (quantityList: number[]) =>
    ask('/goodsTradeOrder/split', { number: order.number, quantityList }, manager)
  const sums = () => {
    const parts = records.orders.rows.filter(
      ({ sourceGoodsTradeOrderNo }) => sourceGoodsTradeOrderNo === order.number,
    )
    // Added up in hundredths and rounded at the end, so that the sum itself brings in no error.
    const sum = (field: keyof typeof whole) =>
      Math.round(parts.reduce((all, part) => all + Number(part[field]) * 100, 0)) / 100
    return [parts.length, sum('payAmount'), sum('freightAmount'), sum('integralAmount')]
  }
  await split([1, 1, 1])
  expect(sums()).toEqual([3, 100, 8, 100])
  // Splitting again replaces the three parts by two. Had the old ones stayed, there would be five
  // and the sums would double.
  await split([2, 1])
  expect(sums()).toEqual([2, 100, 8, 100])
})

test('a booking is the buyer’s purchase: they take it back until it is accepted, then the shop decides', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  // The customer behind the manager's login buys here, and the one behind the buyer's login is the
  // talent who sells, so the two tokens change sides in this test.
  const [host, talent] = ['300102', '300001']
  const about = { what: '泡茶', when: [], amount: '100.00', phone: '' }
  // The order is paid first and then put into the wanted state by hand: 1 still waits for the
  // talent, 2 has been accepted.
  const book = (status: string) => {
    const order = records.orders.add(newBooking(host, records.people.ofCustomer(talent)!, about))
    records.trade.pay([order], 100)
    order.status = status
    return order.number
  }
  const [waits, accepted] = [book('1'), book('2')]
  const seen = async (type: string, number: string, token: string, sellerEntityNo = '') => {
    const party = {
      operateEntityType: type,
      operateEntityNo: number,
      operatedEntityNo: number,
      sellerEntityNo,
    }
    const path = `/goodsTradeOrder/list?${new URLSearchParams({ ...party, orderType: '0', page: '1' })}`
    return (await ask(path, undefined, token)).ldata.some(({ number }) => number === waits)
  }
  // Seen among the host's purchases, not among the talent's own, but among what the talent sells.
  // The shop's seller doesn't have it, and the platform does.
  expect([
    await seen('0', '400102', manager),
    await seen('0', '400001', buyer),
    await seen('7', talent, buyer, '800001'),
    await seen('3', '800001', manager, '800001'),
    await seen('2', '-1', platform),
  ]).toEqual([true, false, true, false, true])
  const shop = { operateEntityType: '3', operateEntityNo: '800001', operatedEntityNo: '800001' }
  const accept = { ...shop, sellerEntityNo: '800001', numberList: [waits], deliveryType: '1' }
  // The booking is the talent's to accept; the shop can't do it for them.
  expect((await ask('/goodsTradeOrder/delivery', accept, manager)).result).toBe(0)

  // The talent's share lies on an account of type 6, apart from their money of type 0.
  const balances = () => [records.ledger.of(host).amount, records.ledger.of(talent, '6').amount]
  const [paid, waiting] = balances() as [number, number]
  const wish = { reasonCode: '40000', goodsReceiveStatus: '0', refundAmount: '100' }
  const apply = async (number: string, token: string) =>
    (await ask('/afterSalesOrder/apply', { ...wish, number }, token)).result
  // The talent is not the buyer and can't take the purchase back. The balances in the array are
  // read after the call, as its elements are worked out in order.
  expect([await apply(waits, buyer), ...balances()]).toEqual([0, paid, waiting])
  // Nobody has accepted yet, so the 100 goes back at once, without a decision.
  expect([await apply(waits, manager), ...balances()]).toEqual([1, paid + 100, waiting - 100])
  // Here the application is taken in but moves no money; that waits for the approval below.
  expect([await apply(accepted, manager), ...balances()]).toEqual([1, paid + 100, waiting - 100])
  const { number } = records.afterSales.ofOrder(accepted)!
  expect((await ask('/afterSalesOrder/audit', { number, operation: '1' }, manager)).result).toBe(1)
  expect(balances()).toEqual([paid + 200, waiting - 200])
})

test('whom a guest of their invitation refuses can choose them again', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  const invitation = records.invitations.rows.find(
    ({ creatorNo, status }) => creatorNo === '300001' && !status,
  )!
  const { number } = invitation
  // Set directly, so that there is exactly one guest to choose.
  invitation.applicants = [{ customerNo: '300102' }]
  const choose = () => ask('/inviteAppointment/placeOrder', { number, customerNo: '300102' })
  const chosen = async () =>
    (await ask(`/inviteAppointment/detail?number=${number}&operateEntityType=7&operatedEntityType=7`)).mdata
      .selectedCount

  const orderNo = String((await choose()).mdata.data)
  // A guest counts as chosen after the payment, which is why the count is read after this.
  await ask('/goodsTradeOrder/pay/v2', { orderNo, payTypeList: ['0'] })
  expect(await chosen()).toBe(1)
  const [order] = records.orders.purchase(orderNo)
  // The manager's login belongs to the guest, who turns down the paid booking and gives back the
  // full amount.
  const refusal = {
    number: order!.number,
    sellerEntityNo: '800001',
    reasonCode: '40001',
    goodsReceiveStatus: '0',
    refundAmount: order!.payAmount,
  }
  expect((await ask('/afterSalesOrder/apply', refusal, manager)).result).toBe(1)
  expect(await chosen()).toBe(0)
  // The place is free again, and the earlier refusal doesn't bar the same guest.
  expect((await choose()).result).toBe(1)
})

test('who comes by an invitation is in the team of who has sent it, and their orders bring something', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  const { goods, orders, people, trade } = records
  const friend = people.register('13711119999')
  const bind = async (invitationCode: string, token: string) =>
    (await ask('/user/bindInvitationCode', { invitationCode }, token)).result
  expect(await bind('826601', people.logIn(friend))).toBe(1)
  expect(await bind(friend.inviteCode, buyer)).toBe(0) // teams have an end

  const { good, sku } = goods.sku(goods.sample.skus[0]!.number)
  // A round price makes the share easy to check: 5.00 of 100.00 is five in a hundred.
  const order = orders.add({ ...newOrder(good, sku.number, 1, friend.customerNo), payAmount: '100.00' })
  trade.pay([order], 0)
  // Both lists take the same type of condition, but the value is an invitation code for one and an
  // order number for the other.
  const found = async (path: string, number: string) =>
    (await ask(`${path}?pageNo=1&conditionType=3&conditionValue=${number}`)).ldata
  expect(await found('/saleUnit/list', friend.inviteCode)).toHaveLength(1)
  expect(await found('/incomeRecord/list', order.number)).toMatchObject([
    { income: { staff: { entityInviteCode: '826601' }, predictAmount: '5.00' } },
  ])
})

test('a refund for which the seller lacks the money changes nothing', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  const request = records.afterSales.get('90260009')
  const order = records.orders.get(request.goodsTradeOrderNo)
  // The seller's two accounts that could pay are emptied, so the refund can't be covered.
  for (const kind of ['0', '6']) records.ledger.of(order.ownerNo!, kind).amount = 0
  // A real copy, because the rows are live: kept by reference, they would equal themselves
  // whatever had happened.
  const before = structuredClone([request, order, records.ledger.bookings.rows])
  const audit = { number: request.number, operation: '1' }
  expect(await ask('/afterSalesOrder/audit', audit, manager)).toMatchObject({ message: '余额不足' })
  expect([request, order, records.ledger.bookings.rows]).toEqual(before)
})

test('who has spent the points of a purchase gets less back, and can’t ask for the rest again', async () => {
  const records = createRecords()
  const ask = client(createSampleServer(records))
  // The customer has fewer than 20 points, so those that came with the purchase can't be taken
  // back in full.
  const request = records.afterSales.rows.find(
    ({ status, customerNo }) => status === '0' && records.ledger.of(customerNo, '1').amount < 20,
  )!
  const asked = Number(request.refundAmount)
  const account = records.ledger.of(request.customerNo)
  const before = account.amount
  // The whole amount asked for is marked as paid from the balance, in hundredths, so the refund
  // shows up on that account.
  records.orders.get(request.goodsTradeOrderNo).byBalance = Math.round(asked * 100)
  const audit = { number: request.number, operation: '1', vipAmountRefundMethod: '2' }
  expect((await ask('/afterSalesOrder/audit', audit, manager)).result).toBe(1)
  // The points that are missing are made up for with money, so less is paid out than was asked,
  // and the request tells the lower sum.
  expect(Number(request.refundAmount)).toBeLessThan(asked)
  expect(account.amount - before).toBeCloseTo(Number(request.refundAmount))
  // The difference isn't still owed: nothing more can be asked for this order.
  expect(records.afterSales.refundable(records.orders.get(request.goodsTradeOrderNo))).toBe(0)
})

// The same transfer is looked for by its number each time: the platform and a member of the
// business party find it, somebody who acts as a seller doesn't.
test.each([
  ['13600000000', '2', 1],
  ['13800000000', '1', 1],
  ['13900000000', '3', 0],
])('%s, acting as "%s", reviews %i of a business party’s transfers', async (phone, type, count) => {
  const query = new URLSearchParams({
    operateEntityType: type,
    originalStatus: '6',
    pageSize: '1',
    numberListStr: '903601',
  })
  const ask = client(createSampleServer())
  const { ldata } = await ask(`/payment/getEditTransferList?${query}`, undefined, `sample-${phone}`)
  expect(ldata).toHaveLength(count)
})

test('what a business party registers for a seller is in the lists of both, and nobody else’s', async () => {
  const ask = client(createSampleServer())
  const party = { operateEntityType: '1', operateEntityNo: '500001' }
  // The business party names the seller by an invitation code, not by its number; the checks below
  // show that 8002 leads to seller 800002.
  const account = { ...party, name: '山里的铺子', inviteCode: '8002', publicAccountType: '0' }
  expect(await ask('/weChatAccount/insertPublicAccount', account)).toMatchObject({ result: 1 })
  const names = async (operateEntityType: string, operateEntityNo: string, token: string) => {
    const query = { operateEntityType, operateEntityNo, publicAccountSystemType: '0', pageNo: '1' }
    const path = `/weChatAccount/getPublicAccountManageList?${new URLSearchParams(query)}`
    return (await ask(path, undefined, token)).ldata.map(({ name }) => name)
  }
  // The list holds this account and nothing else, so the party had none before.
  expect(await names('1', '500001', buyer)).toEqual(['山里的铺子'])
  expect(await names('3', '800002', manager)).toEqual(['山里的铺子'])
  // The manager may ask for this seller too, so the account is absent because it isn't the
  // seller's and not because the call was refused.
  expect(await names('3', '800001', manager)).not.toContain('山里的铺子')
})

test('a business card that a merchant makes for a customer is in the lists of both', async () => {
  const ask = client(createSampleServer())
  const merchant = { operateEntityType: '3', operateEntityNo: '800001' }
  // The card belongs to the customer although the merchant sends it, so the owner is given apart
  // from the party that acts.
  const owner = { ownerEntityType: '7', ownerEntityNo: '300001' }
  const card = { ...merchant, ...owner, name: '小满', mobilePhone: '13800000000', address: '龙井路' }
  expect(await ask('/businessCard/edit', card, manager)).toMatchObject({ result: 1 })
  const names = async (query: Record<string, string>, token: string) =>
    (
      await ask(`/businessCard/list?${new URLSearchParams({ ...query, pageNo: '1' })}`, undefined, token)
    ).ldata.map(({ name }) => name)
  // The merchant looks through its app, and the card is there even though its owner is a customer.
  const ofApp = { ...merchant, operatedEntityType: '8', operatedEntityNo: '100001' }
  expect(await names(ofApp, manager)).toContain('小满')
  expect(await names({ operateEntityType: '7', operateEntityNo: '300001' }, buyer)).toContain('小满')
})
