import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { back, stack, topPage, type Page, type Kept } from '@/platform/pages'
import { PAGE } from '@/platform/usePage'
import { standOn, startTestApp } from '@/testing'
import { usePick, usePicker } from './pick'

const taken = vi.fn()
function setUp<Result>(page: Page, setup: () => Result): Result {
  let result: Result
  const component = {
    setup() {
      result = setup()
      return () => null
    },
  }
  mount(component, { global: { provide: { [PAGE as symbol]: page } } })
  return result!
}

let opener: Page
let pickShop: ReturnType<typeof usePick<string, number>>
beforeEach(() => {
  taken.mockReset()
  startTestApp()
  opener = standOn('opener')
  pickShop = setUp(opener, () => usePick<string, number>('shop', taken))
})

it('hands a choice to the opener, who is on screen again by then', async () => {
  taken.mockImplementation(() => expect(topPage()).toBe(opener))
  await pickShop('choose', {}, 3)
  const picker = setUp(topPage()!, () => usePicker<string>())
  expect(picker.isPicking()).toBe(true)
  await picker.handBack('shop')
  expect(taken).toHaveBeenCalledExactlyOnceWith('shop', 3)
})

it('hands over nothing when the user just goes back', async () => {
  await pickShop('choose')
  await back()
  expect([taken.mock.calls, stack.length]).toEqual([[], 1])
})

it('finds the choice after a reload, which leaves only what pages keep', async () => {
  await pickShop('choose', {}, 3)
  const kept = stack.map((page) => JSON.parse(JSON.stringify(page.kept)) as Kept)
  stack.length = 0
  for (const [index, route] of ['opener', 'choose'].entries()) standOn(route).kept = kept[index]!
  await setUp(topPage()!, () => usePicker<string>()).handBack('shop')
  expect(taken).not.toHaveBeenCalled()
  setUp(topPage()!, () => usePick<string, number>('shop', taken))
  expect(taken).toHaveBeenCalledExactlyOnceWith('shop', 3)
})
