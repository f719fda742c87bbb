import { flushPromises, mount } from '@vue/test-utils'
import type { DetachedWindowAPI } from 'happy-dom'
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { usePhone } from '@/platform/phone'
import { PAGE } from '@/platform/usePage'
import { standOn, startTestApp } from '@/testing'
import WebView from './index.vue'

/* The shown page answers without a network. */
const { happyDOM } = window as unknown as { happyDOM: DetachedWindowAPI }
happyDOM.settings.fetch.interceptor = {
  beforeAsyncRequest: ({ window }) => Promise.resolve(new window.Response('')),
}

const back = vi.spyOn($nRouter, 'back').mockResolvedValue()
const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const openMiniProgram = vi.fn(async () => {})

beforeEach(() => {
  vi.clearAllMocks()
  startTestApp()
  usePhone({ openMiniProgram })
})

function draw(query: string) {
  const page = standOn(`packageCustomer1/webview/index?${query}`)
  return mount(WebView, { attachTo: document.body, global: { provide: { [PAGE as symbol]: page } } })
}

const SHOP = 'https://shop.example/a?b=1&c=茶'

it.each([
  ['an encoded address', `url=${encodeURIComponent(SHOP)}&appNo=1`, SHOP],
  [
    'one from a link made by hand',
    'url=https://shop.example/a?b=1&c=2&appNo=1',
    'https://shop.example/a?b=1&c=2',
  ],
  ['a script', 'url=javascript:alert(1)', undefined],
  ['nothing', '', undefined],
])('shows %s, or goes back', async (_, query, shown) => {
  const view = draw(query)
  await flushPromises()
  expect(view.findAll('iframe').map((frame) => frame.attributes('src'))).toEqual(shown ? [shown] : [])
  expect(back).toHaveBeenCalledTimes(shown ? 0 : 1)
})

it('names the host of a foreign page', async () => {
  const view = draw(`url=${encodeURIComponent(SHOP)}`)
  await flushPromises()
  expect(view.get('h1').text()).toBe('shop.example')
})

const wish = { type: 'weChat', data: { weChatMiniProgramOriginalId: 'gh_1', weChatMiniProgramPath: 'p' } }

it.each([
  ['opens the mini program that the page asks for', wish, 'page', [1, 0, 1]],
  ['goes home after a payment', { type: 'alipay' }, 'page', [0, 1, 0]],
  ['leaves alone what a page says to others', { type: 'ready' }, 'page', [0, 0, 0]],
  ['hears nobody but the page', wish, 'window', [0, 0, 0]],
])('%s', async (_, data, from, expected) => {
  const view = draw(`url=${encodeURIComponent(SHOP)}`)
  const event = new MessageEvent('message', { data })
  const source = from === 'page' ? view.find('iframe').element.contentWindow : window
  dispatchEvent(Object.defineProperty(event, 'source', { value: source }))
  await flushPromises()
  expect([back, push, openMiniProgram].map((spy) => spy.mock.calls.length)).toEqual(expected)
})
