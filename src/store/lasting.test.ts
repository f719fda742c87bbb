/*
 * Checks through `postJson` what users are told about a call that must not be sent twice: when no
 * answer comes, and when one comes after they have left the page. Each test gives the app canned
 * replies, builds the stack of pages by hand, sends, and then reads the dialog or toast from the
 * document and the pages from the stack.
 */
import { party } from '@/common/tables'
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { postJson } from '@/common/api/base'
import { $toast } from '@/common/tools/toast'
import { back, open, stack, topPage } from '@/platform/pages'
import { standOn, startTestApp } from '@/testing'

// The tests look for the dialog and the toast in the document, so the real module has to draw
// them.
vi.unmock('@/common/tools/toast')

const DELIVERY = '/goodsTradeOrder/delivery'
const dialog = () => document.querySelector<HTMLElement>('.van-dialog')
const press = (button: string) => dialog()!.querySelector<HTMLElement>(`.van-dialog__${button}`)!.click()
const toasts = vi.spyOn($toast, 'clear')

/**
 * The list acts for 8 and the sending page for 6, so a test can tell whose `acting` the opened
 * page received.
 */
const seller = { entity: { operateEntityNo: '8' }, view: party.seller }
/** Stands on the page that sends, above the list from which it was opened. */
function stand(reply: object | (() => object | Promise<object>)) {
  startTestApp({ [DELIVERY]: reply })
  const list = standOn('packageManager1/order-manage/index?status=1')
  list.title = '订单'
  list.kept.acting = seller
  standOn('deliver').kept.acting = { entity: { operateEntityNo: '6' }, view: party.seller }
}

beforeEach(() => void toasts.mockClear())

it('says where to look when no answer comes, and opens it for whom it was open', async () => {
  stand(() => new Response('', { status: 504 }))
  // An empty 504 counts as unanswered, not as a refusal: `follow` marks the error as `lost` and
  // still rejects.
  await expect(postJson(DELIVERY)).rejects.toMatchObject({ code: -1, lost: true })
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('请先查看“订单”'))
  // The place to look was fixed when the call went out, so moving on before the button is pressed
  // changes neither the route nor for whom it opens.
  await open('navigate', '/elsewhere')
  press('confirm')
  await vi.waitFor(() => expect(topPage()?.route).toBe('packageManager1/order-manage/index'))
  expect(topPage()).toMatchObject({ query: { status: '1' }, kept: { acting: seller } })
})

// The sender's own route ends with `order-manage/index`, so the search for a place finds the
// sender itself. The dialog then has a single button, and pressing it opens nothing.
it('sends nobody to the page on which they are', async () => {
  startTestApp({ '/goodsTradeOrder/receipt': () => new Response('', { status: 504 }) })
  standOn('packageCustomer2/order-manage/index')
  await expect(postJson('/goodsTradeOrder/receipt')).rejects.toMatchObject({ lost: true })
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('请先核对'))
  expect(dialog()!.textContent).not.toContain('去查看')
  press('confirm')
  await flushPromises()
  expect(stack).toHaveLength(1)
})

it.each([
  ['it is done', { result: 1 }, '发货成功'],
  ['it is refused', { result: 0, message: '订单已取消' }, '发货失败：订单已取消'],
])('tells whoever has left that %s, and shows the page anew', async (_, answer, text) => {
  // Does nothing until the request reaches the fake server, which puts its `resolve` here. The
  // flush before `back()` lets the call get that far while its page is still open.
  let reply = (_: object) => {}
  stand(() => new Promise<object>((resolve) => (reply = resolve)))
  const sent = postJson(DELIVERY).catch(() => {})
  await flushPromises()
  await back()
  expect(stack).toHaveLength(1)
  // Listens only after going back, so that a `show` caused by the return itself isn't counted.
  const shown = vi.fn()
  topPage()!.events.on('show', shown)
  reply(answer)
  await sent
  await vi.waitFor(() => expect(document.querySelector('.van-toast')?.textContent).toContain(text))
  expect(shown).toHaveBeenCalledOnce()
})
