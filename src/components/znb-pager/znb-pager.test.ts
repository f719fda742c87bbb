import { tap } from '../testing'
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { $toast } from '@/common/tools/toast'
import { useNumberedList } from '@/composables/useNumberedList'
import { standOn } from '@/testing'
import ZnbPager from './znb-pager.vue'

beforeEach(() => void vi.mocked($toast).mockClear())

const listOf = (page: number, total: number) => {
  const show = vi.fn(async () => {})
  return { rows: [1], page, size: 10, total, status: 'noMore' as const, failed: false, show, loadMore: show }
}
const numbers = (pager: ReturnType<typeof mount>) =>
  pager
    .findAll('.number')
    .map((button) => (button.attributes('aria-current') ? `[${button.text()}]` : button.text()))

it.each([
  { pages: 0, page: 1, shown: '[1]' },
  { pages: 4, page: 4, shown: '1 2 3 [4]' },
  { pages: 7, page: 3, shown: '1 2 [3] 4 5' },
  { pages: 7, page: 5, shown: '3 4 [5] 6 7' },
  { pages: 10, page: 6, shown: '4 5 [6] 7 8' },
  { pages: 10, page: 10, shown: '6 7 8 9 [10]' },
  { pages: 3, page: 9, shown: '1 2 3' },
])('shows $shown on page $page of $pages', ({ pages, page, shown }) => {
  expect(numbers(mount(ZnbPager, { props: { list: listOf(page, pages * 10) } })).join(' ')).toBe(shown)
})

it.each([
  { typed: '', toast: true },
  { typed: '0', toast: true },
  { typed: '8', toast: true },
  { typed: '1.5', toast: true },
  { typed: '2' },
  { typed: '7', page: 7 },
])('jumps from page 2 of 7 to "$typed"', async ({ typed, toast = false, page }) => {
  const list = listOf(2, 61)
  const pager = mount(ZnbPager, { props: { list } })
  await pager.get('input').setValue(typed)
  await pager.get('form').trigger('submit')
  expect($toast).toHaveBeenCalledTimes(toast ? 1 : 0)
  expect(list.show.mock.calls.flat()).toEqual(page ? [page] : [])
})

it('turns the pages of a list, and a new search loads once', async () => {
  const load = vi.fn(async ({ pageNo }: Record<string, unknown>) => ({ ldata: [pageNo], total: 61 }))
  const text = ref('')
  const list = useNumberedList(load, () => ({ text: text.value }), {
    total: ({ total }) => total,
    auto: false,
  })
  const screen = document.createElement('div')
  standOn('/list').element = screen
  const pager = mount(ZnbPager, { props: { list } })
  await list.reload()
  await tap(pager, '3')
  screen.scrollTop = 900
  await tap(pager, '下一页')
  await flushPromises()
  expect(screen.scrollTop).toBe(0)
  expect([list.rows, numbers(pager).join(' ')]).toEqual([[4], '2 3 [4] 5 6'])
  text.value = 'a'
  await list.reload()
  await flushPromises()
  expect(load.mock.calls.map(([{ pageNo }]) => pageNo)).toEqual([1, 3, 4, 1])
  expect(numbers(pager).join(' ')).toBe('[1] 2 3 4 5')
})
