/*
 * Follows goods of outside platforms from search and shop pages through the detail page to shared
 * words and posters. Pages are mounted on canned replies at a given address, and the tests compare
 * the requests sent, the text shown, the navigation and the copied words. Navigation is mocked, so
 * a page stays mounted after it has asked for another one. The poster tests need no page: they
 * call the drawing functions and read the texts from the result.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { settings } from '@/common/settings'
import { $nRouter } from '@/common/tools/router'
import type { Poster } from '@/common/poster'
import { tap } from '@/components/testing'
import { usePhone } from '@/platform/phone'
import { standOn, startTestApp, stored, type SentCall } from '@/testing'
import GoodsDetail from '@/pages/packageCustomer2/shopping/goods-detail.vue'
import SearchEntry from '@/pages/packageCustomer2/shopping/index.vue'
import SearchResult from '@/pages/packageCustomer2/shopping/result.vue'
import Shop from '@/pages/packageCustomer2/shopping/shop.vue'
import { goodsPoster } from './posters/goodsPoster'
import { takeOutPoster } from './posters/takeOutPoster'
import GoodsWords from './share/GoodsWords.vue'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
/**
 * Gives the data of the requests to one path in the order sent, so comparing whole lists also
 * shows that no request was made in excess.
 */
const sent = (calls: SentCall[], path: string) =>
  calls.filter((call) => call.path === path).map(({ data }) => data)

it('searches the platforms of its block, and keeps each word once', async () => {
  startTestApp({ '/product/portal/guessYouLike': { ldata: [] } })
  standOn('packageCustomer2/shopping/index?shopImgSearch=true&defaultPlatform=3&platformTypesList=[1,3,4]')
  const page = mount(SearchEntry)
  // The repeated 茶 moves to the end of the list instead of appearing twice. The bare % and the
  // trailing space check that words are stored exactly as typed.
  for (const word of ['茶', '100%棉 ', '茶']) {
    await page.find('input').setValue(word)
    await tap(page, '搜索')
  }
  expect(JSON.parse(stored('label-list') as string)).toEqual(['100%棉 ', '茶'])
  // The block names its default platform 3, but the result page receives alliance type 2: the two
  // numberings differ. The image search list has yet another one, in which 京东 is 2 and 拼多多 is 3.
  expect(push.mock.lastCall).toEqual([
    '/packageCustomer2/shopping/result',
    {
      value: '茶',
      platformTypes: '1,3,4',
      shopImgSearchList: ['平台内', '京东', '拼多多'].map((label, at) => ({ value: '823'[at], label })),
      allianceType: '2',
    },
  ])
  await tap(page, '清空最近搜索')
  expect(page.text()).not.toContain('100%棉')
  expect(stored('label-list')).toBe('')
})

it('searches again for another order, and only then', async () => {
  const calls = startTestApp({ '/product/portal/search': { ldata: [] } })
  standOn('packageCustomer2/shopping/result?value=50%25&platformTypes=1,3&allianceType=2')
  const page = mount(SearchResult)
  await flushPromises()
  // Five taps and the first load give five searches, since the second tap on 销量 changes nothing.
  // The second tap on 价格 does search: it turns sortType from 0 to 1.
  for (const sort of ['销量', '销量', '价格', '价格', '综合']) await tap(page, sort)
  const searches = sent(calls, '/product/portal/search')
  expect(searches[0]).toMatchObject({ keyword: '50%', supportedAllianceTypes: '1,3', allianceType: '2' })
  expect(searches.map(({ sortStrategy, sortType }) => `${String(sortStrategy)}${String(sortType)}`)).toEqual([
    '01',
    '10',
    '20',
    '21',
    '00',
  ])
})

/**
 * The amounts fit together: 169 less the coupon of 20 is 149, and less the rebate of 4.5 is 144.5.
 * The saving shown as 24.50 is coupon plus rebate.
 */
const goods = {
  allianceType: 2,
  itemId: '7',
  title: '加湿器',
  originalPrice: '169',
  couponAmount: '20',
  discountPrice: '144.5',
  discountPriceNoRebate: '149',
  redEnvelope: '4.5',
  smallImages: ['/a.png'],
}

// With the commission told, the price is 144.5 and the rebate is named; otherwise it is 149 and
// only the coupon appears. The last row has neither rebate nor coupon, so the button says 立即购买.
it.each([
  { tells: true, change: {}, has: ['￥144.5', '到手约省￥24.50', '约返￥4.5+优惠券￥20'], hasNot: [] },
  { tells: false, change: {}, has: ['￥149.00', '隐藏优惠券￥20'], hasNot: ['约返', '到手约省'] },
  { tells: true, change: { redEnvelope: '', couponAmount: 0 }, has: ['无', '立即购买'], hasNot: ['约返'] },
])('tells of goods what the tenant wants told: $tells $change', async ({ tells, change, has, hasNot }) => {
  startTestApp({
    '/product/detail': { mdata: { ...goods, ...change } },
    '/page/config': { mdata: { otherConfig: JSON.stringify({ showCommissionAmount: tells }) } },
  })
  standOn('packageCustomer2/shopping/goods-detail?allianceType=2&itemId=7')
  const page = mount(GoodsDetail)
  await flushPromises()
  const text = page.text().replace(/\s/g, '')
  for (const words of has) expect(text).toContain(words)
  for (const words of hasNot) expect(text).not.toContain(words)
})

it('shows goods together with what the tenant wants told, or offers another try', async () => {
  // The goods load while the configuration fails, and the page must show neither price: without
  // the configuration it can't know which one the tenant wants told.
  let config: object | Response = new Response('', { status: 502 })
  startTestApp({ '/product/detail': { mdata: goods }, '/page/config': () => config })
  standOn('packageCustomer2/shopping/goods-detail?allianceType=2&itemId=7')
  const page = mount(GoodsDetail)
  await flushPromises()
  expect(page.text()).toBe('加载失败，点击重试')
  config = { mdata: { otherConfig: '{"showCommissionAmount":true}' } }
  await tap(page, '加载失败，点击重试')
  await flushPromises()
  expect(page.text()).toContain('到手约省')

  // An answer that refuses differs from a request that failed: the tenant has no configuration,
  // and the goods are shown all the same.
  config = { result: 0, message: '没有配置' }
  const unset = mount(GoodsDetail)
  await flushPromises()
  expect(unset.text()).toContain('领券购买')
})

it('keeps to the chosen kind of goods on later pages', async () => {
  // Ten rows make the list go on to a second page when the bottom is reached.
  const full = Array.from({ length: 10 }, (_, index) => ({ itemId: `${index}` }))
  const calls = startTestApp({
    '/allianceType/getClassification': { ldata: ['茶', '米'] },
    '/product/getAllProductList': { ldata: full },
  })
  const here = standOn('packageCustomer2/shopping/shop?allianceType=0')
  const page = mount(Shop)
  await flushPromises()
  await page.findAll('.van-tab')[1]!.trigger('click')
  await flushPromises()
  here.events.emit('reachBottom')
  await flushPromises()
  const asked = sent(calls, '/product/getAllProductList')
  // The first kind is loaded without a tap. Another kind starts again at page 1, and page 2 must
  // still name 米, not the first kind.
  expect(asked.map(({ classification, pageNo }) => `${String(classification)}${String(pageNo)}`)).toEqual([
    '茶1',
    '米1',
    '米2',
  ])
})

// The kinds are asked for again on pulling down, not just when the page opens; otherwise one
// failure would leave the shop without tabs.
it('has its kinds of goods again after a request that failed', async () => {
  let fails = true
  startTestApp({
    '/allianceType/getClassification': () =>
      fails ? new Response('', { status: 500 }) : { ldata: ['茶', '米'] },
    '/product/getAllProductList': { ldata: [{ itemId: '7' }] },
  })
  const here = standOn('packageCustomer2/shopping/shop?allianceType=0')
  const page = mount(Shop)
  await flushPromises()
  expect(page.findAll('.van-tab')).toHaveLength(0)
  fails = false
  here.events.emit('pullDownRefresh', [])
  await flushPromises()
  expect(page.findAll('.van-tab')).toHaveLength(2)
})

it('goes on to another platform by its icon, with the kinds that are sold there', async () => {
  settings.applicationsPath = '/applications'
  const calls = startTestApp({
    '/applications': {
      ldata: [
        { showType: '1', label: '淘宝', thirdPlatform: 0, allianceType: 3 },
        { showType: 1, label: '外卖', skipType: 2, thirdPlatform: '', allianceType: 5 },
        { showType: 0, label: '旧的' },
      ],
    },
    '/allianceType/getClassification': ({ data }) => ({
      ldata: data.allianceType === '2' ? ['电器'] : ['茶'],
    }),
    '/product/getAllProductList': { ldata: [{ itemId: '7' }] },
  })
  standOn('packageCustomer2/shopping/shop?allianceType=2')
  const page = mount(Shop)
  await flushPromises()
  expect(page.text()).not.toContain('旧的')
  await tap(page, '外卖')
  // 外卖 has no thirdPlatform and opens a shop page of its own, with its allianceType 5.
  const handOver = { url: undefined, name: '外卖', allianceType: '5' }
  expect(push).toHaveBeenLastCalledWith('/packageCustomer2/shopping/shop', handOver)
  // 淘宝 changes the platform within the same page. The type used is its thirdPlatform 0, not its
  // allianceType 3, and 0 must not be taken for a missing value.
  await tap(page, '淘宝')
  await flushPromises()
  // Exactly two lists are requested, one for each platform shown here. Each names a kind from its
  // own platform, so 电器 must not be carried over to type 0.
  expect(sent(calls, '/product/getAllProductList')).toMatchObject([
    { allianceType: '2', classification: '电器' },
    { allianceType: '0', classification: '茶' },
  ])
  await page.get('article').trigger('click')
  expect(push).toHaveBeenLastCalledWith(expect.any(String), { allianceType: '0', itemId: '7' })
})

// The reply has a password and no link, so the password itself is what gets copied.
it('gives the words by which Taobao finds goods that have no link', async () => {
  const copied = vi.fn(async () => {})
  usePhone({ copy: copied })
  startTestApp({
    '/product/detail': { mdata: { ...goods, allianceType: 0 } },
    '/product/getPromoteUrl': { mdata: { tbPassword: '￥Xk3d￥' } },
    '/getLoginStatus': { mdata: { loginStatus: 0 } },
    '/record/recordUserOperation': {},
    '/page/config': {},
  })
  standOn('packageCustomer2/shopping/goods-detail?allianceType=0&itemId=7')
  const page = mount(GoodsDetail)
  await flushPromises()
  await tap(page, '立即领券')
  await flushPromises()
  expect(page.text()).toContain('淘口令复制成功')
  expect(copied).toHaveBeenLastCalledWith('￥Xk3d￥')
})

it('shares the words as they have been edited, with what was chosen, in order', async () => {
  const copied = vi.fn(async () => {})
  usePhone({ copy: copied })
  // The symbol is a number here and still has to end up as text before the words.
  const message = { titlePreSymbol: 9, commonShowWords: '茶', shareMsg: '链接', recommendationReason: '香' }
  const calls = startTestApp({
    '/product/getProductShareMsg': { mdata: message },
    '/record/recordUserOperation': {},
    '/getLoginStatus': { mdata: { loginStatus: 0 } },
  })
  standOn('share')
  const page = mount(GoodsWords, { props: { productUrl: 'https://a/?b=c', allianceType: '2' } })
  await flushPromises()
  // The link is chosen from the start, the reason is not. This tap adds the reason, and the later
  // taps on both take them away again.
  await tap(page, '推荐理由')
  await page.find('textarea').setValue('9好茶')
  await tap(page, '复制')
  await tap(page, '推荐理由')
  await tap(page, '下单链接')
  await tap(page, '复制')
  // The order is words, reason, link, one per line, whatever the order of the taps. The edited
  // words stay for the second copy, when nothing else is chosen.
  expect(copied.mock.calls).toEqual([['9好茶\n香\n链接'], ['9好茶']])
  expect(sent(calls, '/product/getProductShareMsg')).toMatchObject([{ productUrl: 'https://a/?b=c' }])
})

/**
 * Takes the texts out of a poster in drawing order; other elements contribute nothing.
 */
const textsOf = ({ elements }: Poster) => elements.flatMap((one) => (one.type === 'text' ? one.text : []))
const sharer = { name: '林小满' }

// Recommending the app shows the price with rebate, 144.5, and a saving of 24.50. Without it the
// picture keeps to 149 and the coupon of 20, and must not mention a rebate.
it.each([
  [true, ['Pellorand-省钱又赚钱', 'Pellorand到手价约', '144.5', '￥24.50', '下单约返']],
  [false, ['京东-隐藏优惠券', '券后到手价', '149', '￥20']],
])('draws goods with what friends can have of them: with the app recommended %s', (recommends, texts) => {
  const drawn = textsOf(goodsPoster({ goods, sharer, link: 'https://a/', recommends }))
  expect(drawn).toEqual(expect.arrayContaining(texts))
  expect(drawn.includes('下单约返')).toBe(recommends)
})

it('writes four amounts at most on a take-out picture, and none where there is none', () => {
  // The list is cut to four before the blank third entry is skipped, which leaves 1, 2 and 4.
  // Skipping first would let the 5 in.
  const envelopes = ['1', '2', '', '4', '5'].map((amountStr) => ({ amountStr, remarks: `r${amountStr}` }))
  const picture = { title: '美团', url: '/a.png', envelopes }
  const drawn = textsOf(takeOutPoster({ share: {}, picture, sharer, link: 'https://a/', recommends: false }))
  expect(drawn.filter((text) => /^\d$/.test(text))).toEqual(['1', '2', '4'])
  // One sign for each amount drawn, so the blank entry leaves no lone ¥ behind.
  expect(drawn.filter((text) => text === '¥')).toHaveLength(3)
})
