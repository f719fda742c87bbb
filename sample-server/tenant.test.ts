/*
 * Calls the sample server over HTTP and compares its answers with the records it works on. Cases
 * that need a server build their own with `start`, so what one changes doesn't reach another. They
 * often alter a record directly, send a request, then look at the answer or at the records again.
 * Order matters in the longer cases: clocks are replaced before anything is scheduled, and earlier
 * values are read before the request that changes them.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
import { createSampleServer } from '.'
import { newBooking } from './data/orders'
import { pageOf } from './deeds'
import { createRecords } from './records'
import { daysAgo, now } from './time'

/**
 * Each field passes for an object, a list and a string at once, so tests can walk through any JSON
 * answer without casts. The compiler therefore doesn't notice a misspelled name.
 */
interface Fields {
  [name: string]: Fields & Fields[] & string
}

const [BUYER, MANAGER, PLATFORM] = ['13800000000', '13900000000', '13600000000']

function start() {
  const records = createRecords()
  const app = createSampleServer(records)
  const ask = async (path: string, sent: object, phone = BUYER, isRead = false) => {
    // A read puts everything into the address, where numbers become text, and has no body; the
    // method below follows from that.
    const [address, body] = isRead
      ? [`${path}?${new URLSearchParams({ ...sent })}`]
      : [path, JSON.stringify(sent)]
    // A phone number becomes a sample token, while anything with a hyphen is sent as it is. The
    // test of a new user relies on this to pass the token it got from `logIn`.
    const headers = {
      token: phone.includes('-') ? phone : `sample-${phone}`,
      'content-type': 'application/json',
      referer: 'https://demo.example/mweb/',
    }
    const answer = await app.request(address, { headers, body, method: body ? 'POST' : 'GET' })
    return (await answer.json()) as { result: number; message?: string; mdata: Fields; ldata: Fields[] }
  }
  // The same records the server holds, so a change made here shows in the next answer.
  return {
    records,
    send: ask,
    read: (path: string, query: object, phone?: string) => ask(path, query, phone, true),
  }
}
/**
 * The operator stays the same; only the entity acted on differs. Spread it first where a test
 * needs to override a field.
 */
const actingFor = (operatedEntityType: string, operatedEntityNo: string) => ({
  operateEntityType: '3',
  operateEntityNo: '800001',
  operatedEntityType,
  operatedEntityNo,
  pageNo: '1',
  pageSize: '50',
})

it.each([
  ['a shop with categories', '200001'],
  ['a shop without any', '200003'],
  ['a shop that sells nothing yet', '200002'],
])('%s shows all that it sells, and nothing else', async (_, shopNo) => {
  const { records, read } = start()
  const { mdata, ldata } = await read('/category/portal/listChildren', {
    categoryNo: '',
    categoryEntityNo: shopNo,
  })
  // The page is large enough for all goods of a shop; a smaller one would cut the list and fail
  // the comparison.
  const shown = async (categoryNo: string) =>
    (await read('/product/portal/search', { categoryNo, pageNo: 1, pageSize: 500 })).ldata.map(
      ({ productNo }) => productNo,
    )
  const own = records.goods.rows.filter(({ ownerNo }) => ownerNo === shopNo).map(({ number }) => number)
  // The order counts too: the search has to keep that of the records. For a shop without goods
  // both lists must be empty.
  expect(await shown(mdata.parent.number)).toEqual(own)
  // Each category may show a part of the goods, or none, but nothing from elsewhere.
  for (const { number } of ldata) expect(own).toEqual(expect.arrayContaining(await shown(number)))
})

it('limits a category to the types of things that a page wants', async () => {
  const { records, read } = start()
  // Gives type 0 to 310101 and type 6 to 530, so that the category holds things of both kinds.
  const relations = ['310101', '530'].map((relatedNo, index) => ({
    relatedType: index ? '6' : '0',
    relatedNo,
  }))
  Object.assign(records.shopCategories.get('310200'), { relations })
  const types = async (filterTypes: string) => {
    const query = { categoryNo: '310200', filterTypes, pageNo: 1, pageSize: 500 }
    return [...new Set((await read('/product/portal/search', query)).ldata.map(({ type }) => type))]
  }
  // An empty filter limits nothing. The set keeps the order of first appearance, so type 0 has to
  // come first in the answer.
  expect([await types(''), await types('0'), await types('1')]).toEqual([['0', '1'], ['0'], ['1']])
})

it.each([
  ['/sellerProduct/categoryList', {}],
  ['/category/list', { type: '1', searchType: '1' }],
])('a shop files its things under the categories of its app: %s', async (path, query) => {
  const { records, read } = start()
  // A category of a second app, added to both collections because the two paths are tested alike.
  // Without it, the last two expectations couldn't be met.
  const other = { ownerNo: '100002', name: '企业礼品', picture: '' }
  records.categories.add(other)
  records.contentCategories.add(other)
  const owners = async (searchContent: string, type: string, number: string) =>
    (await read(path, { ...actingFor(type, number), ...query, searchContent }, MANAGER)).ldata.map(
      ({ entityNo }) => entityNo,
    )
  // A shop leads to its app, 100001, and an app to itself. The seller 800001 leads to both apps;
  // their order is left open by sorting.
  expect(await owners('200001', '6', '200001')).toEqual(['100001'])
  expect(await owners('100002', '3', '800001')).toEqual(['100002'])
  expect((await owners('800001', '3', '800001')).sort()).toEqual(['100001', '100002'])
})

it('names whose a shop is in its orders', async () => {
  const { records, read } = start()
  // Without a talent the seller is the shop itself, so `ownerNo` can be looked up among the shops.
  const order = records.orders.rows.find(({ talentNo }) => !talentNo)!
  records.shops.get(order.ownerNo!).customerNo = '300104'
  const { ldata } = await read(
    '/goodsTradeOrder/list',
    { ...actingFor('6', order.ownerNo!), page: 1, orderType: 0, number: order.number },
    MANAGER,
  )
  expect(ldata[0]!.shopkeeperName).toBe(records.people.ofCustomer('300104')!.nickname)
})

it.each([
  ['/customer/recommendInvitation', {}],
  ['/product/share', { allianceType: '0', itemId: '683920175542' }],
  ['/product/getPromoteUrl', { allianceType: '2', itemId: '100038004786' }],
  ['/product/getTakeOutSharePicDetail', {}],
  ['/product/getProductShareMsg', { allianceType: '2', productUrl: 'https://item.example/100038004786' }],
  ['/inviteAppointment/createUrl', { inviteAppointmentNo: '740002' }],
  ['/terminal/previewList', { ...actingFor('8', '100001'), bizType: '2', cardNo: '730002' }, MANAGER],
])(
  'what %s gives to pass on opens the app where it runs, and names who sends it',
  async (path, query, phone = BUYER) => {
    const { records, read } = start()
    const answer = JSON.stringify(await read(path, query, phone))
    // Searches the whole answer as text, wherever a link stands in it. A match ends at a quote, a
    // backslash or a space, so links inside escaped JSON are cut off correctly.
    const links = [...answer.matchAll(/https?:\/\/[^"\\\s]+\/mweb\/[^"\\\s]*/g)].map(
      ([link]) => new URL(link),
    )
    // Without this, an answer that has no links would pass, as the loop below would check nothing.
    expect(links.length).toBeGreaterThan(0)
    for (const { searchParams } of links)
      expect(searchParams.get('sourceInviteCode')).toBe(records.people.byAccount(phone)!.inviteCode)
    expect(answer).not.toContain('m.shanwai.example')
  },
)

it('a talent hears that a booking is cancelled, and who has been paid back isn’t chosen any more', async () => {
  const { records, send, read } = start()
  const [host, guest] = ['300001', '300102']
  const invitation = records.invitations.rows.find(({ creatorNo }) => creatorNo === host)!
  // `pay` books the seller's waiting income and notes what came from the balance, and a refund
  // counts on both. It leaves the status alone, so that is set afterwards.
  const book = (status: string) => {
    const about = { what: '泡茶', when: [], amount: '100.00', phone: '' }
    const order = records.orders.add(newBooking(host, records.people.ofCustomer(guest)!, about))
    records.trade.pay([order], 100)
    Object.assign(order, { status, paymentTime: now() })
    return order
  }
  const wish = { reasonCode: '40000', goodsReceiveStatus: '0', refundAmount: '100' }
  const lastWords = () => records.chats.between(host, guest).messages.at(-1)
  const chosen = async () =>
    (
      await read('/inviteAppointment/detail', {
        number: invitation.number,
        operateEntityType: 7,
        operatedEntityType: 7,
      })
    ).mdata.selectedCount

  const before = lastWords()
  expect((await send('/afterSalesOrder/apply', { ...wish, number: book('1').number })).result).toBe(1)
  expect(lastWords()).not.toEqual(before)
  expect(lastWords()!.from).toBe(host)

  // This order takes two steps: the request, then the manager's audit. With one applicant the
  // count goes from 1 to 0 once the audit is through.
  const accepted = book('2')
  invitation.applicants = [{ customerNo: guest, orderNo: accepted.number }]
  expect(await chosen()).toBe(1)
  await send('/afterSalesOrder/apply', { ...wish, number: accepted.number })
  const { number } = records.afterSales.ofOrder(accepted.number)!
  expect((await send('/afterSalesOrder/audit', { number, operation: '1' }, MANAGER)).result).toBe(1)
  expect(await chosen()).toBe(0)
})

it('sends a message when its time has come, unless it has been stopped', async () => {
  const { records, send } = start()
  // Must come before the tasks are saved, or their timers would run on the real clock. Only these
  // two are replaced, so that the requests awaited below can still finish.
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] })
  onTestFinished(() => void vi.useRealTimers())
  const task = {
    ...actingFor('8', '100001'),
    ownerEntityNo: '100001',
    name: '到货',
    sceneType: 0,
    type: 0,
    startTime: daysAgo(-40, '10:00'),
    receivers: [{ type: 0, receiverList: ['826601'] }],
  }
  const save = async (content: string) =>
    (await send('/pushTask/save', { ...task, content }, MANAGER)).mdata.number
  const heard = () => records.chats.between('800001', '300001').messages.map(({ content }) => content)
  await save('桂花糕到了')
  const stopped = await save('不发了')
  await send('/pushTask/updateExecutionStatus', { ...task, number: stopped, status: 3 }, MANAGER)
  vi.advanceTimersByTime(38 * 86_400_000)
  expect(heard()).not.toContain('桂花糕到了')
  // Now 41 days have passed, so ten o'clock on the fortieth day is over whatever time the test
  // began. The timers run synchronously, so the message has to be there without waiting.
  vi.advanceTimersByTime(3 * 86_400_000)
  expect(heard()).toContain('桂花糕到了')
  expect(heard()).not.toContain('不发了')
})

it('a new user can’t leave out what the app requires, and isn’t asked for what it doesn’t want', async () => {
  const { records, send, read } = start()
  const token = records.people.logIn(records.people.register(''))
  // The position in the list is the type of the step: `require(0, 2)` gives type 0 the necessity 0
  // and type 1 the necessity 2, as `asked` reads them back.
  const require = (...steps: number[]) =>
    send(
      '/loginConfig/edit',
      {
        number: '1',
        executionType: '2',
        ownerEntityType: '8',
        ownerEntityNo: '100001',
        supportPlatformConfig: { defaultPlatformType: '2', supportPlatformTypes: ['2'] },
        bindDataConfigList: steps.map((necessity) => ({ necessity })),
      },
      MANAGER,
    )
  const asked = async (type: number) =>
    (await read('/loginConfig/bindDataConfig', { type }, token)).mdata.bindType
  await require(0, 2)
  expect([await asked(0), await asked(1)]).toEqual([0, 2])
  // With necessity 0 for the first step, neither finishing without it nor saving it empty is
  // accepted.
  expect((await send('/user/completeBindPhoneForRegister', {}, token)).result).toBe(0)
  expect((await send('/bindDataConfig/save', { type: 0, customerInfo: {} }, token)).result).toBe(0)
  // The other way round: the first step no longer holds up the registration, but an empty
  // invitation code is now refused.
  await require(1, 0)
  expect((await send('/user/completeBindPhoneForRegister', {}, token)).result).toBe(1)
  expect((await send('/user/bindInvitationCode', { invitationCode: '' }, token)).result).toBe(0)
  expect((await send('/user/bindInvitationCode', { invitationCode: '826601' }, token)).result).toBe(1)
})

it('a review is in the log, with its reason, who made it and when', async () => {
  const { records, send, read } = start()
  // The status is copied out here, before the request changes it, because the request has to name
  // the original one.
  const { number, status: originalStatus } = records.ledger.orders.get('901601')
  const orderParams = [{ number, originalStatus, changedStatus: '7', reason: '资料不全' }]
  const began = now()
  await send('/payment/batchEditAccountBalanceRecharge', { orderParams }, PLATFORM)
  const logOf = async (searchNumber: string) => {
    const query = { pageNo: 1, pageSize: 5, searchNumberType: 0, searchNumber, operateType: 1 }
    return (await read('/payment/getOperationRecord', query, PLATFORM)).ldata
  }
  const ldata = await logOf(number)
  // Exactly one entry must be found; a second one for the same change would fail.
  expect(ldata).toEqual([
    expect.objectContaining({ remark: '资料不全', propertyAfterChange: '状态：审核驳回' }),
  ])
  expect(ldata[0]!.operatorInviteCode).toBe(records.people.byAccount(PLATFORM)!.inviteCode)
  // Times are written from year to second, so comparing them as text gives their order. Equal is
  // allowed, since both may fall within the same second.
  expect(ldata[0]!.createTimeStr >= began).toBe(true)

  await send('/distribution/settlement', { billNoList: ['920001'] }, PLATFORM)
  expect(await logOf('920001')).toMatchObject([{ propertyAfterChange: '状态：已结算' }])
})

it('finds people by what they can do', async () => {
  const { records, read } = start()
  const labelNo = records.tags.rows.find(({ name }) => name === '摄影')!.number
  const query = { filterTypes: 2, abilityLabelNoList: labelNo, pageNo: 1, pageSize: 50 }
  const found = (await read('/product/portal/search', query)).ldata.map(({ customerNo }) => customerNo)
  // Everyone found must offer the ability, but not everyone who offers it has to be found. The
  // length check keeps an empty result from passing.
  const able = records.people.rows.filter(({ offers }) => offers?.some((offer) => offer.labelNo === labelNo))
  expect(found.length).toBeGreaterThan(0)
  expect(able.map(({ customerNo }) => customerNo)).toEqual(expect.arrayContaining(found))
})

// A page title goes before the name of the account, which is used only where there is no title, as
// in the first row.
it.each([
  ['0', { accountName: '山外小集' }, '山外小集'],
  ['0', { accountName: '山外小集', pageTitle: '关注我们' }, '关注我们'],
  ['7', { weChatMiniProgramName: '茶席', pageTitle: '来坐坐' }, '来坐坐'],
])('the page of a scanned code of type %s with %o is called %s', (targetType, deed, title) => {
  expect(pageOf({ targetType, ...deed }, 0, new URLSearchParams()).title).toBe(title)
})
