/*
 * Drives the mounted page through loads whose answers the tests hold back, so that each test
 * decides when and in which order the server replies. Page config requests queue up in `asked`;
 * opening or pulling the page causes them, and `answer` resolves one by its index and waits until
 * the drawing has settled. The tests then read the drawn lines, the title and the bars. `asked`,
 * `calls` and `opened` are shared and set afresh around each test.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { markRaw } from 'vue'
import { tap } from '@/components/testing'
import { hideTabBar, tabBar } from '@/platform/tabBar'
import { bringUpToDate, type Page } from '@/platform/pages'
import { cachePageConfigs } from '@/store/pagesConfig'
import { useInfoStore } from '@/store/modules/info'
import { standOn, startTestApp, type SentCall } from '@/testing'
import TabbarPage from './TabbarPage.vue'

vi.mock('@/store/tenant', () => ({ setAppNoWithLocker: async () => {} }))

/** The questions for the page, each with a way to answer it. */
let asked: { call: SentCall; answer: (reply: object | Response) => void }[]
let calls: SentCall[]

const config = (text: string, more: object = {}) => ({
  type: '0',
  title: `title ${text}`,
  headerConfig: { whetherFixedHeader: 1 },
  bodyConfigs: [{ templateType: '32', text }],
  ...more,
})
/**
 * `at` counts the page's questions from 0 in the order they were sent; an index not asked for yet
 * throws. A `Response` goes through unwrapped, so `Response.error()` plays a failed request.
 */
const answer = async (at: number, reply: object | Response) => {
  asked[at]!.answer(reply instanceof Response ? reply : { mdata: reply })
  await settle()
}
/**
 * Blocks may come by dynamic import, and what they do once mounted needs a second flush after the
 * imports have resolved.
 */
const settle = async () => {
  await flushPromises()
  await vi.dynamicImportSettled()
  await flushPromises()
}

let opened: VueWrapper[] = []
async function openPage(url = 'packageCustomer1/home/user-defined?pageNo=9') {
  const page = standOn(url)
  page.component = markRaw({ pageType: '0' })
  // The empty handler swallows errors that reach Vue, so a load that fails on purpose does not
  // fail the test.
  const wrapper = mount(TabbarPage, { global: { config: { errorHandler: () => {} } } })
  opened.push(wrapper)
  await settle()
  return { page, wrapper, lines: () => wrapper.findAll('li').map((line) => line.text()) }
}
const pull = (page: Page) => {
  const answers: Promise<unknown>[] = []
  page.events.emit('pullDownRefresh', answers)
  // Not awaited, because the load cannot end before the test answers it. `allSettled` also takes
  // up rejections, which would otherwise count as unhandled.
  void Promise.allSettled(answers)
  return settle()
}

beforeEach(() => {
  asked = []
  calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getSellerShopUserInfo': { mdata: { customerNo: '3' } },
    '/page/config': (call) => new Promise((resolve) => asked.push({ call, answer: resolve })),
  })
  useInfoStore().setAppNo('7')
  hideTabBar()
})
afterEach(() => {
  opened.forEach((wrapper) => wrapper.unmount())
  opened = []
  vi.useRealTimers()
})

it('draws what the server says about this page', async () => {
  const { page, wrapper, lines } = await openPage(
    'packageCustomer1/home/user-defined?pageNo=9&customerName=Ann',
  )
  expect(asked[0]!.call.data).toMatchObject({ pageNo: '9', type: '0' })
  // The placeholder is filled from the page's own address, where `customerName=Ann` makes the
  // title 'Ann'.
  await answer(0, config('hello', { title: '${query.customerName}' }))
  expect(lines()).toEqual(['hello'])
  expect([page.title, wrapper.find('h1').text()]).toEqual(['Ann', 'Ann'])
  await pull(page)
  await answer(1, { title: 'bare', bodyConfigs: null, popupConfigs: null })
  expect([lines(), wrapper.find('h1').exists()]).toEqual([[], false])
})

it('keeps the answer to the last question when loads cross', async () => {
  const { page, lines } = await openPage()
  await pull(page)
  // Question 1 is the later one and is answered first, so the answer to question 0 arrives stale
  // and must be dropped.
  await answer(1, config('new'))
  await answer(0, config('old'))
  expect(lines()).toEqual(['new'])
})

it('keeps an earlier answer when a later load fails', async () => {
  const { page, lines } = await openPage()
  await pull(page)
  await answer(1, Response.error())
  // The failure of question 1 must not make the older question 0 stale: its answer is still the
  // best there is.
  await answer(0, config('first'))
  expect(lines()).toEqual(['first'])
  await pull(page)
  await answer(2, Response.error())
  expect(lines()).toEqual(['first'])
})

it('offers another try, and a way back, when the page does not come', async () => {
  const { page, wrapper, lines } = await openPage('packageCustomer1/home/user-defined?pageNo=9')
  expect(wrapper.find('[aria-label="返回"]').exists()).toBe(true)
  await answer(0, Response.error())
  expect(page.bars).toBe(0)
  await tap(wrapper, '重新加载')
  await answer(1, config('at last'))
  expect(lines()).toEqual(['at last'])
  expect(page.bars).toBe(1) // its own
})

it('does not wait for a page that has come along with another answer, nor draw it twice', async () => {
  const sent = config('known', { pageNo: '9' })
  // The cache is filled for shop '7', which `beforeEach` sets, and page '9', which `openPage` asks
  // for by default. The clone shares no object with the later answer, so only equal content can
  // keep the drawn element.
  cachePageConfigs('7', [structuredClone(sent)])
  const { wrapper, lines } = await openPage()
  expect(lines()).toEqual(['known'])
  const drawn = wrapper.find('li').element
  await answer(0, sent)
  expect(wrapper.find('li').element).toBe(drawn)
})

it('stands there as it was last time until it has come again', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const search = { templateType: '11', fixedFlag: 1, searchContent: 'tea' }
  const first = await openPage()
  const looks = {
    backgroundType: '1',
    backgroundColorCss: 'rgb(1, 2, 3)',
    toolConfig: { buttons: [{ text: 'home', pageConfigType: '1' }] },
    bodyConfigs: [search, { templateType: '32', text: 'body' }, { ...search, searchContent: 'second' }],
  }
  await answer(0, config('', looks))
  vi.advanceTimersByTime(2000)
  first.page.events.emit('hide')
  // Hidden by hand, so that the last check proves that the second visit itself brings the bar
  // back.
  hideTabBar()

  // The question of this second visit stays unanswered, so whatever is found below was kept from
  // the first.
  const { wrapper, lines } = await openPage()
  expect(wrapper.find('h1').text()).toBe('title')
  expect(wrapper.html()).toContain('rgb(1, 2, 3)')
  expect(wrapper.text()).toContain('tea')
  expect(wrapper.findAll('.shape')).toHaveLength(1)
  expect(lines()).toEqual([])
  expect(tabBar.hidden).toBe(false)
})

it('is up to date after something was sent: what its blocks show is asked for once, and only what has changed is drawn anew', async () => {
  const block = (text: string) => ({ templateType: '32', text })
  const lists = ['25', '60', '63'].map((templateType) => ({ templateType }))
  const { page, wrapper, lines } = await openPage()
  const body = (balance: string) => {
    // Only the `sign` in the address differs between the two answers, and that alone must not draw
    // the label block anew.
    const imgUrl = `https://files.example/tea.png?sign=${balance}`
    return { bodyConfigs: [{ ...block('余额'), imgUrl }, block(balance), ...lists] }
  }
  await answer(0, body('¥188'))
  const label = wrapper.find('li').element
  const before = calls.length
  // Awaiting here would hang, since the update waits for question 1, which is answered two lines
  // below.
  const updated = bringUpToDate(page)
  await settle()
  await answer(1, body('¥0'))
  expect(await updated).toBe(true)
  expect([lines().slice(0, 2), wrapper.find('li').element === label]).toEqual([['余额', '¥0'], true])
  const paths = calls.slice(before).map(({ path }) => path)
  // Sorted because the order of the requests does not matter; a path asked for twice would stand
  // here twice and fail.
  expect(paths.sort()).toEqual([
    '/inviteAppointment/list',
    '/page/config',
    '/product/portal/search',
    '/shoppingCar/list',
  ])
})
