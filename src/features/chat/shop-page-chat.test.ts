/*
 * Checks when the chat block asks for its list and whose messages it shows. `answer` stands for
 * the server and can hold an answer back, `asked` tells for whom each request was made, and `page`
 * is the page the block stands on, which tests hide, show or turn into a tab. Changes of user come
 * in the middle of open requests and open folders, where a late answer could show the wrong
 * messages.
 */
import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { tap } from '@/components/testing'
import type { Page } from '@/platform/pages'
import { useInfoStore } from '@/store/modules/info'
import { useLoggedIn } from '@/store/loggedIn'
import { standOn, startTestApp, type SentCall } from '@/testing'
import { drawBlock } from '@/features/storefront/testing'
import ShopPageChat from './shop-page-chat.vue'

type Rows = { name: string; roomFlag?: number; entityNo?: string; entityType?: string }[]

let answer: (call: SentCall) => Rows | Promise<Rows>
let calls: SentCall[]
let page: Page
const asked = () => calls.map(({ data }) => data.entityNo)
/**
 * Called again with another number, it changes the user without a logout in between.
 */
const logIn = (customerNo: string) => {
  useLoggedIn().loggedIn = true
  useInfoStore().setUserInfoForSeller({ customerNo })
}

beforeEach(() => {
  vi.useFakeTimers()
  answer = ({ data }) => [{ name: `来自${String(data.entityNo)}` }]
  calls = startTestApp({
    '/chat/getMessageList': async (call) => ({ mdata: { currentEntityType: await answer(call) } }),
  })
  page = standOn('pages/any')
})
afterEach(() => void vi.useRealTimers())

it('asks again and again, but only while the page is shown', async () => {
  logIn('7')
  await drawBlock(ShopPageChat)
  // One request at once and one about five seconds later make two.
  await vi.advanceTimersByTimeAsync(5100)
  expect(asked()).toEqual(['7', '7'])
  // The flag and the event go together, as the block may look at either.
  page.shown = false
  page.events.emit('hide', undefined)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(asked()).toHaveLength(2)
  page.shown = true
  page.events.emit('show', undefined)
  // Far less than the five seconds between requests: being shown again asks at once.
  await vi.advanceTimersByTimeAsync(100)
  expect(asked()).toHaveLength(3)
})

it("never shows another user's messages", async () => {
  useLoggedIn().loggedIn = false
  const block = await drawBlock(ShopPageChat)
  expect([asked(), block.text()]).toEqual([[], expect.stringContaining('尚未登录')])

  // Collects the open requests in order: index 0 is for user 7, index 1 for user 8.
  const late: ((rows: Rows) => void)[] = []
  answer = () => new Promise((resolve) => late.push(resolve))
  logIn('7')
  await flushPromises()
  logIn('8')
  await flushPromises()
  late[1]!([{ name: '给8的' }])
  // The older answer arrives last. It belongs to the former user and must not replace the list of
  // user 8.
  late[0]!([{ name: '给7的' }])
  await flushPromises()
  expect(block.findAll('.room').map((row) => row.get('h2').text())).toEqual(['给8的'])

  useLoggedIn().loggedIn = false
  await flushPromises()
  expect(block.text()).not.toContain('给8的')
})

it("opens a folder and comes back; another user doesn't find it open", async () => {
  answer = ({ data }) =>
    data.entityNo === 'f'
      ? [{ name: '里面' }]
      : [{ name: '客户', roomFlag: 2, entityNo: 'f', entityType: '3' }]
  logIn('7')
  const block = await drawBlock(ShopPageChat)
  await block.get('.room').trigger('click')
  await flushPromises()
  expect(block.get('.room').text()).toContain('里面')
  await tap(block, '返回')
  await flushPromises()
  // The folder's request is still open when the user changes, so the next request must be for '8'
  // and not for 'f'.
  await block.get('.room').trigger('click')
  logIn('8')
  await flushPromises()
  expect(asked().at(-1)).toBe('8')
})

it('has a way back where nothing else has, but none on a tab', async () => {
  logIn('7')
  const back = vi.spyOn($nRouter, 'back').mockResolvedValue()
  await tap(await drawBlock(ShopPageChat), '返回')
  expect(back).toHaveBeenCalledOnce()
  // A copy of the record with `tab` set, so the former record object stays as it was. The block is
  // drawn anew to see it.
  Object.assign(page, { record: { ...page.record, tab: true } })
  expect((await drawBlock(ShopPageChat)).find('[aria-label=返回]').exists()).toBe(false)
})
