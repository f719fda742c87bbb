/*
 * Checks where `skip` leads for a target: which route opens, with which query, and for whom and in
 * which role the opened page acts. The stores are filled anew before each test with parties that
 * have a letter each, and actedAs writes the acting pair as a short string, so that one table can
 * cover many types. Further tests deal with time, such as a user who leaves or taps twice while
 * answers are awaited, and with targets that open nothing, leave the app or share something.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { operatorOf, themselves } from '@/store/acting'
import { topPage } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { useAppManageStore } from '@/store/modules/appManage'
import { useInfoStore } from '@/store/modules/info'
import { actAs, standOn, startTestApp } from '@/testing'
import type { Target } from './target'
import { goGoodsDetail, skip } from './skip'

/** For whom the page on screen acts. */
const { operator } = operatorOf()

/**
 * Hoisted, because vi.mock is moved above the imports and its factory needs this object. Tests
 * change the field, not the object.
 */
const page = vi.hoisted(() => ({ needsLogin: false }))
vi.mock(import('@/platform/pages'), async (original) => {
  const pages = await original()
  return {
    ...pages,
    // Keeps the real record of a route and replaces its needsLogin only, read at each call, so a
    // test can demand a login for whatever it opens.
    recordOf: async (route) => ({ ...(await pages.recordOf(route))!, needsLogin: page.needsLogin }),
  }
})

const push = vi.spyOn($nRouter, 'push')
const phone = {
  openUrl: vi.fn(async () => {}),
  call: vi.fn(async () => {}),
  weChatShare: vi.fn(async () => {}),
}
/**
 * The server's answer about the talent's verification; while it is undefined the request fails as
 * if the network were down.
 */
let audit: object | undefined

/** "u0" is user u; "s3>a8" is seller s at work on app a. */
const actedAs = () => {
  // Number and type are joined without a mark between them: "778" is app 77 of type 8.
  const entity = operator()
  const operating = `${entity.operateEntityNo}${entity.operateEntityType}`
  const operated = `${entity.operatedEntityNo}${entity.operatedEntityType}`
  return operating === operated ? operating : `${operating}>${operated}`
}

beforeEach(() => {
  // Clears the recorded calls but leaves the implementations, so the phone's functions go on
  // resolving.
  vi.clearAllMocks()
  audit = undefined
  page.needsLogin = false
  startTestApp({ '/talentAuthAudit/realPersonaAuthdetail': () => audit ?? Response.error() })
  usePhone(phone)
  const info = useInfoStore()
  // The letters tell the parties apart in actedAs: u the user, c the same person as a customer, s
  // the seller, d the seller's default app, b the business, a and p the selected app and shop.
  info.setUserInfoForSeller({ number: 'u', customerNo: 'c' })
  info.setSellerUserInfo({
    entityNo: 's',
    entityType: '3',
    name: '山外',
    defaultAppInfo: { entityNo: 'd', entityType: '8' },
  } as object)
  info.setBusinessInfo({ entityNo: 'b' })
  useAppManageStore().setSelectAppInfoFunc({ entityNo: 'a', entityName: '' })
  useAppManageStore().setSelectShopInfoFunc({ entityNo: 'p', entityName: '' })
  // Nobody real: both sides are "before" with an empty type, so actedAs gives "before" for as long
  // as a skip leaves the operator alone.
  actAs({
    entity: {
      operateEntityNo: 'before',
      operateEntityType: '',
      operatedEntityNo: 'before',
      operatedEntityType: '',
    },
  })
  standOn('shopPages/home/first')
})

/**
 * What many pages get in their query besides their own parameters: the user, as type 0.
 */
const base = { entityType: '0', entityNo: 'u' }
/**
 * `more` comes last and may replace a field, as type 87 does: it passes 89 as its handleTypeView.
 */
const work = (code: number, more: object = {}) => ({
  ...base,
  targetType: code,
  handleTypeView: code,
  ...more,
})
/**
 * Somebody who acts for themselves: both sides of the pair are the same.
 */
const own = (no: string, type: string) => ({
  operateEntityNo: no,
  operateEntityType: type,
  operatedEntityNo: no,
  operatedEntityType: type,
})
const seller = { entityNo: 's', entityType: '3', ...own('s', '3') }
/**
 * A target that brings its own pair, x at work on y. The page has to act for these and not for the
 * seller in the store.
 */
const pairOfTarget = { ...own('x', '7'), operatedEntityNo: 'y' }

/** Type, what the target says besides, route, query, who acts, in which role. */
type Row = [number, object, string, object, string?, number?]
/**
 * Without the fifth entry a row expects the operator to stay "before", without the sixth the role
 * 0. Type 23 is there twice: an appNo in the target makes the seller act on that app, "s3>778" in
 * place of "s3". For type 44 the same appNo changes nothing.
 */
const rows: Row[] = [
  [
    0,
    { pageConfigType: 0, pageNo: '9', param: '{"a":1}' },
    'packageCustomer1/home/user-defined',
    { ...base, pageNo: '9', param: '{"a":1}' },
  ],
  [1, { shopCategoryNo: '31' }, '/packageCustomer1/home/appoint-category', { categoryNo: '31' }],
  [
    2,
    { productNo: 'g', skuNo: 'k' },
    '/packageCustomer1/goods/pldProductDetail',
    { productNo: 'g', skuNo: 'k' },
  ],
  [4, { url: 'https://a.cn/?b=1&c=2' }, '/packageCustomer1/webview/index', { url: 'https://a.cn/?b=1&c=2' }],
  [10, { status: '1' }, '/packageCustomer2/order-manage/index', { status: '1' }, 'u0', 3],
  [12, {}, '/packageCustomer1/chat/list', base],
  [15, {}, '/packageCustomer2/sale/earnings-record/list', { isUserType: true }, 'u0', 3],
  [
    17,
    { param: 'p' },
    '/packageCustomer2/sale/organizational-structure/index',
    { isUserType: true, param: 'p' },
    'u0',
    3,
  ],
  [21, {}, '/packageManager1/business/index', base, 'b1', 1],
  [22, {}, '/packageManager1/system/index', base, '-12', 2],
  [23, {}, '/packageManager1/goods/index', seller, 's3', 3],
  [23, { appNo: '77' }, '/packageManager1/goods/index', seller, 's3>778', 3],
  [35, {}, '/packageManager1/qrcode/qrcode-detail', { ...seller, executionType: 1, type: 0 }, 's3', 3],
  [36, {}, '/packageManager1/qrcode/qrcode-detail', { ...seller, executionType: 1, type: 1 }, 's3', 3],
  [44, { appNo: '77' }, '/packageManager1/app-manage/index', seller, 's3', 3],
  [72, pairOfTarget, '/packageManager1/order-manage/index', {}, 'x7>y7', 3],
  [
    73,
    {},
    '/packageCustomer1/name-card/list',
    { ...own('s', '3'), operatedEntityNo: 'd', operatedEntityType: '8' },
    's3>d8',
  ],
  [75, {}, '/packageCustomer1/name-card/list', { ...own('c', '7'), type: 'user' }, 'c7'],
  [76, {}, '/packageManager1/content/content', {}, 's3'],
  [77, {}, '/packageManager1/content/content', base],
  [80, { contentNo: '5' }, '/packageCustomer1/article/article-info', { number: '5' }],
  [83, {}, '/packageManager1/serve-manage/index', base, 's3'],
  [87, {}, '/packageManager1/demand/add/add-pawn', work(87, { type: 1, handleTypeView: 89 }), 'c7'],
  [91, {}, '/packageManager1/demand/list/need-list', work(91), 'a8'],
  [93, {}, '/packageManager1/demand/list/task-list', work(93), 'c7'],
  [94, {}, '/packageManager1/demand/list/task-list', work(94), 'p6'],
  [97, {}, '/packageManager1/demand/list/delivery-list', work(97), 's3'],
  [99, {}, '/packageManager1/demand/list/delivery-list', work(99), 'c7'],
  [
    103,
    {},
    '/packageManager1/demand-management/index',
    { operateEntityInfo: own('a', '8'), type: '1' },
    'a8',
  ],
  [109, {}, '/packageManager1/demand/list/category-list', work(109), 'p6'],
  [117, {}, '/packageCustomer1/audit/index', seller, 's3', 3],
  [222, {}, '/packageManager1/push/list', seller, 's3', 3],
  [223, {}, '/packageCustomer3/building/matter-category/list', base, 's3>d8'],
  [226, {}, '/packageCustomer1/bill/list', { ...base, param: { billingType: 3 } }],
  [231, {}, '/packageCustomer3/building/energyAnalysis/index', { billingType: 4 }],
]

it.each(rows)('type %i with %o opens %s', async (type, more, route, query, acting = 'before', view = 0) => {
  // Frozen, so that a skip which writes to its target throws: targets belong to the page's
  // configuration and may be tapped again. The type is a string here and a number in the tests
  // below, as both occur.
  const target = Object.freeze({ targetType: String(type), ...more }) as Target
  await skip(target)
  // The whole list of routes is compared, so a second push would fail as well.
  expect(push.mock.calls.map(([opened]) => opened)).toEqual([route])
  // Only the named fields have to match; a row with {} leaves the query open.
  expect(push.mock.lastCall![1]).toMatchObject(query)
  expect(actedAs()).toBe(acting)
  expect(Number(operatorOf().role())).toBe(view)
})

it('keeps to the parameters that a page asks for', async () => {
  // toEqual in place of toMatchObject: here a pageNo that slipped into the query has to fail.
  await skip({ targetType: 1, shopCategoryNo: '31', pageNo: '9' })
  expect(push.mock.lastCall![1]).toEqual({ categoryNo: '31' })
  await skip({ targetType: 25 })
  expect(push.mock.lastCall![1]).toEqual(seller)
})

it('opens nothing for nobody: while it can’t be known who the user is, it stays where it is', async () => {
  // The new app answers that the user is logged in, but has no answer prepared about who that is.
  startTestApp({ '/getLoginStatus': { mdata: { loginStatus: 1 } } })
  standOn('shopPages/home/first')
  page.needsLogin = true
  // Needs the login that the line above has switched on. The skip has to fail instead of opening
  // the page with an unknown operator.
  await expect(skip({ targetType: 89 })).rejects.toBeTruthy()
  expect(push).not.toHaveBeenCalled()
})

it('opens nothing once the user has gone elsewhere', async () => {
  audit = { result: 1, mdata: { status: 1 } }
  // Not awaited yet: the page changes while the answer about the verification is still on its way.
  // Awaiting here would let the push happen first and prove nothing.
  const skipping = skip({ targetType: 111 })
  standOn('elsewhere')
  await skipping
  expect(push).not.toHaveBeenCalled()
})

it('opens the later one of two that are tapped, though more has to be known for it', async () => {
  // Called anew for each request, so that the answer can be exchanged halfway through the test.
  let sellers = async () => ({ ldata: [] as object[] })
  startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/sellerEntity/switchList': () => sellers(),
    '/sellerEntity/defaultInfo': {},
    '/user/getSellerShopUserInfo': { mdata: { number: '4' } },
  })
  page.needsLogin = true
  // Loads both parties first, with a list of sellers that is still empty. The skip to the chat
  // list can then go ahead, while the console has to ask for the sellers again.
  await Promise.all([useInfoStore().sellerKnown(), useInfoStore().customerKnown()])
  const earlier = skip({ targetType: 12 }).catch(() => {})
  // Holds back the new list until the earlier skip is over, so the later one is sure to finish
  // last. The catch on `earlier` matters here: a rejected one would otherwise fail this answer
  // too.
  sellers = () => earlier.then(() => ({ ldata: [{ entityNo: 'new' }] }))
  await skip({ targetType: 77 })
  // The earlier skip must not cancel the later one, nor leave its own operator behind.
  expect(actedAs()).toBe('new3')
})

it('opens consoles for the seller where nobody has been chosen yet, and customers’ pages for the user', async () => {
  // An empty pair, other than the "before" that beforeEach has set: now a skip has to choose
  // somebody.
  actAs({ entity: {} })
  await skip({ targetType: 77 })
  expect(actedAs()).toBe('s3')
  // Puts the page on screen back to acting for the user, after the console has left it with the
  // seller.
  topPage()!.kept.acting = themselves
  await skip({ targetType: 12 })
  // In the table above the same type leaves "before" alone; here it ends as user u at work on
  // customer c.
  expect(actedAs()).toBe('u0>c7')
})

it('opens a console for a seller whom the user has got since the app looked', async () => {
  // One array for the whole test: the handler returns it each time, so the push below changes the
  // next answer without a new app.
  const sellers: object[] = []
  startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/sellerEntity/switchList': () => ({ ldata: sellers }),
    '/sellerEntity/defaultInfo': {},
    '/user/getSellerShopUserInfo': { mdata: { number: '4' } },
  })
  page.needsLogin = true
  // Makes the app look once and find no seller. What it remembers from this must not be the last
  // word for the skip.
  await useInfoStore().sellerKnown()
  sellers.push({ entityNo: 'new' })
  await skip({ targetType: 77 })
  // The answer has only an entityNo; the type 3 is added by the app.
  expect(actedAs()).toBe('new3')
})

// An answer with result 0 is an answer too: there is no application yet, so the talent is led to
// make one, just as with status 1.
it.each([
  [{ result: 1, mdata: { status: 1 } }, 'master-auth'],
  [{ result: 1, mdata: { status: 2 } }, 'user-detail'],
  [{ result: 0, message: '申请不存在' }, 'master-auth'],
])('leads talents by the state of their verification: %o', async (answer, page) => {
  audit = answer
  await skip({ targetType: 111 })
  expect(push.mock.lastCall![0]).toBe(`/packageCustomer1/audit/${page}`)
})

it('asks no talent for a new application only because the state of theirs did not come', async () => {
  // `audit` is still undefined, so the request itself fails. Unlike the refusal with result 0
  // above, that says nothing about an application, and the failure has to reach the caller.
  await expect(skip({ targetType: 111 })).rejects.toBeTruthy()
  expect(push).not.toHaveBeenCalled()
})

// The third entry is the toast. Cases without one have to stay silent as well: nothing was
// promised there, so there is nothing to explain.
it.each<[string, Target, string?]>([
  ['an unknown type', { targetType: '3' }, '该功能暂未开放'],
  ['a page type without a page', { targetType: 0, pageConfigType: '6' }, '该功能暂未开放'],
  ['an address that runs something', { targetType: 4, url: 'javascript:alert(1)' }, '链接地址不正确'],
  ['an address of another app', { targetType: 5, url: 'tel:110' }, '链接地址不正确'],
  ['nobody to call', { targetType: 81 }, '尚未设置联系方式'],
  ['a poster of nothing', { targetType: 220 }, '没有可分享的内容'],
  ['nothing to send', { targetType: 212 }, '没有可分享的内容'],
  ['the empty target', { targetType: 205 }],
  ['a picture that never had a target', { targetType: '', imgUrl: 'a.png' }],
  ['a link that has lost its target', { text: '更多' }],
])('opens nothing for %s', async (_, target, said) => {
  await skip(target)
  expect(push).not.toHaveBeenCalled()
  expect(phone.openUrl).not.toHaveBeenCalled()
  // Compares all toasts, so with `said` left out even a single one fails.
  expect(vi.mocked($toast).mock.calls.map(([text]) => text)).toEqual(said ? [said] : [])
})

it('leaves the app for the browser and for a call', async () => {
  await skip({ targetType: 5, url: 'https://a.cn' })
  expect(phone.openUrl).toHaveBeenCalledExactlyOnceWith('https://a.cn')
  await skip({ targetType: 81, phoneNumber: '10086' })
  expect(phone.call).toHaveBeenCalledExactlyOnceWith('10086')
})

// Fields of the target's param go before the page's own, and the page fills the gaps: type 218
// takes its address from the param and its title from the page, type 215 the id from the one and
// the path from the other.
it.each<[number, object, object]>([
  [212, { text: 't' }, { scene: 'chat', type: 'text', summary: 't' }],
  [216, {}, { scene: 'moments', type: 'text', summary: 'own text' }],
  [213, {}, { scene: 'chat', type: 'picture', title: 'own', imageUrl: 'own.png' }],
  [218, { url: 'https://a.cn' }, { scene: 'moments', type: 'page', title: 'own', href: 'https://a.cn' }],
  [215, { appid: 'gh' }, { scene: 'chat', type: 'miniProgram', miniProgram: { id: 'gh', path: 'own/path' } }],
])('type %i sends %o, or what the page has to share', async (targetType, param, sent) => {
  const shareInfo = { title: 'own', writing: 'own text', savePhoto: 'own.png', path: 'own/path' }
  // The param goes in as JSON text, the form in which a target has it.
  await skip({ targetType, param: JSON.stringify(param) }, { shareInfo })
  expect(phone.weChatShare).toHaveBeenCalledOnce()
  // lastCall is the list of arguments, hence the array around the one that is expected.
  expect(phone.weChatShare.mock.lastCall).toMatchObject([sent])
})

// Nothing is awaited, so goGoodsDetail has to push at once. Each platform has its own name for the
// number: 8 wants a productNo and falls back on itemId, 3 wants an itemId and takes an
// externalProductNo for it.
it('opens goods on the page of their platform', () => {
  goGoodsDetail({ allianceType: '8', productNo: 'g' })
  goGoodsDetail({ allianceType: 8, itemId: 'h' })
  goGoodsDetail({ allianceType: 3, externalProductNo: 'e' })
  goGoodsDetail({ allianceType: 3, itemId: 'f' })
  expect(push.mock.calls.map(([route, query]) => [route, query])).toEqual([
    ['packageCustomer1/goods/pldProductDetail', { productNo: 'g' }],
    ['packageCustomer1/goods/pldProductDetail', { productNo: 'h' }],
    ['packageCustomer2/shopping/goods-detail', { allianceType: 3, itemId: 'e' }],
    ['packageCustomer2/shopping/goods-detail', { allianceType: 3, itemId: 'f' }],
  ])
})
