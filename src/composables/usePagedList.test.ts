import { mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { ref } from 'vue'
import { standOn, startTestApp } from '@/testing'
import { usePagedList, type PagedListOptions } from './usePagedList'
beforeEach(() => void startTestApp())

type Query = Record<string, unknown>

/** A list of two rows a page, and a server that answers when told to. */
function slowList<Row = number>(
  conditions: () => object = () => ({}),
  options: PagedListOptions<Row, object> = {},
) {
  const waiting: ((rows: Row[] | Error) => void)[] = []
  const asked: Query[] = []
  const load = (query: Query) => {
    asked.push(query)
    return new Promise<{ ldata: Row[] }>((resolve, reject) =>
      waiting.push((rows) => (rows instanceof Error ? reject(rows) : resolve({ ldata: rows }))),
    )
  }
  const answer = async (rows: Row[] | Error, at = 0) => {
    waiting.splice(at, 1)[0]!(rows)
    await new Promise((resolve) => setTimeout(resolve))
  }
  const page = standOn('list')
  let list!: ReturnType<typeof usePagedList<Row>>
  mount({
    setup: () => void (list = usePagedList(load, conditions, { size: 2, ...options })),
    template: '<br>',
  })
  return { page, list, asked, answer, pages: () => asked.map(({ pageNo }) => pageNo) }
}

const shown = ({ rows, status }: { rows: number[]; status: string }) => [...rows, status]

it('appends pages until a short one, and asks for nothing twice', async () => {
  const { list, answer, pages } = slowList()
  void list.loadMore()
  await answer([1, 2])
  void list.loadMore()
  void list.loadMore()
  await answer([3])
  await list.loadMore()
  expect(pages()).toEqual([1, 2])
  expect(shown(list)).toEqual([1, 2, 3, 'noMore'])
})

it('drops the answer of a load that a newer one has replaced', async () => {
  const { list, answer } = slowList()
  void list.reload()
  await answer([3, 4], 1)
  await answer([1, 2], 0)
  expect(shown(list)).toEqual([3, 4, 'more'])
})

it('asks for the same again after a failure', async () => {
  const { list, answer, pages } = slowList()
  await answer([1, 2])
  list.loadMore().catch(() => {})
  await answer(new Error())
  expect([...shown(list), list.failed]).toEqual([1, 2, 'more', true])
  void list.loadMore()
  expect(list.failed).toBe(false)
  expect(pages()).toEqual([1, 2, 2])
})

it('searches with what was typed when the search began, and lets the rows of the last one go', async () => {
  const text = ref('a')
  const { list, asked, answer } = slowList(() => ({ text: text.value }))
  await answer([1, 2])
  text.value = 'b'
  void list.loadMore()
  await answer([3, 4])
  expect(asked.map((query) => query.text)).toEqual(['a', 'a'])
  void list.reload()
  expect(shown(list)).toEqual(['loading'])
  await answer([5])
  expect(asked[2]).toEqual({ text: 'b', pageNo: 1, pageSize: 2 })
  expect(shown(list)).toEqual([5, 'noMore'])
})

it('brings all that is shown up to date in its place when the user comes back', async () => {
  const { page, list, answer, pages } = slowList()
  page.events.emit('show')
  await answer([1, 2])
  void list.loadMore()
  await answer([3, 4])
  page.events.emit('hide')
  page.events.emit('show')
  void list.loadMore()
  await answer([1, 3])
  expect(shown(list)).toEqual([1, 2, 3, 4, 'more'])
  await answer([5, 6])
  expect(shown(list)).toEqual([1, 3, 5, 6, 'loading'])
  await answer([])
  expect(shown(list)).toEqual([1, 3, 5, 6, 'noMore'])
  expect(pages()).toEqual([1, 2, 1, 2, 3])
})

it('shows nothing twice when rows have gone and the server repeats its last page', async () => {
  const { list, answer } = slowList()
  await answer([1, 2])
  void list.loadMore()
  await answer([3])
  void list.reload()
  await answer([1])
  await answer([1])
  expect(shown(list)).toEqual([1, 'noMore'])
})

it('shows once what comes twice because something was added above it', async () => {
  const { list, answer } = slowList<{ number?: string; text: string }>()
  const nameless = { text: '无' }
  await answer([{ number: '2', text: '待付款' }, nameless])
  void list.loadMore()
  await answer([{ number: '2', text: '已付款' }, { ...nameless }])
  void list.loadMore()
  await answer([{ number: '1', text: '已付款' }])
  expect(list.rows).toEqual([{ number: '2', text: '已付款' }, nameless, { number: '1', text: '已付款' }])
})

it('can be left alone on return', async () => {
  const { page, answer, pages } = slowList(undefined, { onReturn: 'keep' })
  await answer([1, 2])
  page.events.emit('hide')
  page.events.emit('show')
  expect(pages()).toEqual([1])
})

it('brings a long list up to date a few pages at a time', async () => {
  const { list, answer, pages } = slowList()
  await answer([1, 1])
  for (let number = 2; number <= 8; number++) {
    void list.loadMore()
    await answer([number, number])
  }
  void list.reload()
  expect(pages().slice(8)).toEqual([1, 2, 3, 4, 5, 6])
  for (let number = 1; number <= 6; number++) await answer([number, 0])
  expect(pages().slice(14)).toEqual([7, 8])
  await answer([7, 0])
  await answer([8, 0])
  expect(list.rows.filter((row) => row)).toEqual([1, 2, 3, 4, 5, 6, 7, 8])
})
