/*
 * Checks the order list, from the query it is opened with to the request it sends, and what can be
 * done with an order: filtering, reading its amounts, buying again and opening its goods. A
 * separate test covers the page for a lost order. The helper open sets answers, role and route
 * before it mounts the list, and returns the page with a reader of the list requests sent so far.
 * Buying is mocked, so a purchase shows as a call and a change of page as the route of the top
 * page.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { party, type Role } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import { buyGoods } from '@/components/znb-buy-and-share/buying'
import OrderRetrieve from '@/pages/packageCustomer9/order/order-retrieve.vue'
import OrderView from '@/pages/packageCustomer9/order/order-view.vue'
import { topPage } from '@/platform/pages'
import { actAs, standOn, startTestApp } from '@/testing'
import { rangeOf } from './allianceOrder'
beforeEach(() => vi.restoreAllMocks())
// Vitest hoists this above the imports, so the page gets the mocked functions too.
vi.mock('@/components/znb-buy-and-share/buying', () => ({ buyGoods: vi.fn(), shareGoods: vi.fn() }))

/**
 * The answers are spread last, so a test can add paths or replace the two given here.
 */
async function open(query = '', view: Role = party.user, orders: object[] = [], answers: object = {}) {
  const calls = startTestApp({
    '/productOrder/getAllianceList': { ldata: [{ code: 2, label: '京东' }] },
    '/productOrder/getProductOrderQueryList': { ldata: orders },
    ...answers,
  })
  actAs({ view })
  standOn(`/orders?${query}`)
  const page = mount(OrderView)
  await flushPromises()
  const asked = () => calls.filter(({ path }) => path.endsWith('QueryList')).map(({ data }) => data)
  return { page, asked }
}

// The second case has a month of one digit and a day that is ignored; as 2024 is a leap year, it
// ends on the 29th. Without a month both ends are empty strings.
it.each([
  ['2023-12', '2023-12-01 00:00:00', '2023-12-31 23:59:59'],
  ['2024-2-1', '2024-02-01 00:00:00', '2024-02-29 23:59:59'],
  [undefined, '', ''],
])('a month "%s" lasts from its first to its last second', (month, startTimeStr, endTimeStr) => {
  expect(rangeOf(month)).toEqual({ startTimeStr, endTimeStr })
})

// Without a query the platform is '2', the code of the one platform answered. A '0' in the query
// has to survive as a choice of its own, and an invite code becomes the `searchNo`.
it.each([
  ['', { allianceType: '2', type: '0', status: '3', visitType: '0' }],
  ['selectAlliance=0', { allianceType: '0' }],
  [
    'searchNoType=1&inviteCode=826601&dateStr=2024-02',
    { searchNoType: '1', searchNo: '826601', startTimeStr: '2024-02-01 00:00:00' },
  ],
])('asks once for what it was opened for: "%s"', async (query, expected) => {
  const { asked } = await open(query)
  // The list has one entry, so taking over the filters from the query must not cause a second
  // request.
  expect(asked()).toEqual([expect.objectContaining(expected)])
})

it('asks for the platform that was chosen in the filter, and shows it as chosen', async () => {
  const { page, asked } = await open()
  await tap(page, '筛选')
  await flushPromises()
  await tap(page, '美团')
  await tap(page, '确认')
  await flushPromises()
  // '2' was asked on opening and '5' after the confirmation; ticking a platform in the filter
  // sends nothing yet. The answered list holds 京东 alone, so 美团 does not depend on it.
  expect(asked().map(({ allianceType }) => allianceType)).toEqual(['2', '5'])
  expect(page.get('[role=tab][aria-selected=true]').text()).toBe('美团')
})

it('tells each role what it may know, in the amounts of the bill', async () => {
  const order = {
    noStr: '1',
    selfPurchase: true,
    inviteUser: '邀请的人',
    businessEntityName: '山外推广',
    bizPredictFee: '预估5',
    userPredictFee: '预估3',
  }
  const shown = async (query: string, view: Role) => (await open(query, view, [order])).page.text()
  // The two awaits run one after the other, so the first page is read before the second test app
  // is started.
  const [user, system] = [await shown('billType=3', party.user), await shown('billType=0', party.system)]
  expect(user).toContain('预估3')
  expect(user).not.toMatch(/邀请的人|山外推广|查看详情/)
  // `[^]*` also runs across line breaks, so this checks the order of the texts as well as their
  // presence.
  expect(system).toMatch(/邀请的人[^]*山外推广[^]*预估5[^]*查看详情/)
})

// Goods on sale are bought with the `itemParam` of the fresh product answer, take-out with the
// order alone. Goods marked invalid are not bought; the user lands on their detail page instead.
it.each([
  ['goods on sale', { allianceType: 2, itemId: '7' }, { itemId: '7', itemParam: 'x' }, { itemParam: 'x' }],
  ['take-out', { allianceType: 5 }, undefined, { allianceType: 5 }],
  ['goods that are gone', { allianceType: 2, itemId: '7' }, { invalidProductFlag: 1 }, undefined],
])('buys %s again', async (_, order, goods, bought) => {
  // The cases share one mock, so calls left from the case before would spoil the count.
  vi.mocked(buyGoods).mockReset()
  const { page } = await open('', party.user, [{ noStr: '1', showPurchaseCollectingFlag: 1, ...order }], {
    '/product/getAllProductDetail': { mdata: goods },
  })
  await tap(page, '领券购买')
  await flushPromises()
  if (bought) expect(buyGoods).toHaveBeenCalledExactlyOnceWith(expect.objectContaining(bought))
  else expect(buyGoods).not.toHaveBeenCalled()
  expect(topPage()!.route).toBe(bought ? 'orders' : 'packageCustomer2/shopping/goods-detail')
})

it('opens no goods over a page that the user has gone to meanwhile', async () => {
  // Takes the resolver of the held request, so the test decides when the goods arrive: here after
  // the user has moved on.
  let answer = (_: object) => {}
  const { page } = await open('', party.user, [{ noStr: '1', title: '茶', allianceType: 2, itemId: '7' }], {
    '/product/getAllProductDetail': () => new Promise<object>((resolve) => (answer = resolve)),
  })
  await page.get('article').trigger('click')
  standOn('/elsewhere')
  answer({ mdata: { itemId: '7' } })
  await flushPromises()
  expect(topPage()!.route).toBe('elsewhere')
})

it('leads to the service with the number of a lost order, without claiming to have found it', async () => {
  startTestApp()
  standOn('/retrieve')
  const ask = vi.spyOn($toast, 'ask').mockResolvedValue(true)
  const page = mount(OrderRetrieve)
  // Letters are refused before the user is asked anything; the digits that follow lead to the
  // confirmation page with the number in its query.
  await page.get('input').setValue('abc')
  await page.get('form').trigger('submit')
  expect(ask).not.toHaveBeenCalled()
  await page.get('input').setValue('39300')
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(topPage()).toMatchObject({
    route: 'packageCustomer9/order/order-retrieve-confirm',
    query: { orderNo: '39300' },
  })
})
