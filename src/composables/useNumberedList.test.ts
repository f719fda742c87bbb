import { expect, it } from 'vitest'
import { ref } from 'vue'
import { useNumberedList } from './useNumberedList'

/** Ten a page. */
function listOf(rows: number[]) {
  const server = { rows, down: false }
  const list = useNumberedList(
    async (query) => {
      if (server.down) throw new Error('down')
      return {
        ldata: server.rows.slice((Number(query.pageNo) - 1) * 10, Number(query.pageNo) * 10),
        mdata: { total: `${server.rows.length}` },
      }
    },
    {},
    { auto: false },
  )
  return { server, list }
}
const upTo = (count: number) => Array.from({ length: count }, (_, index) => index + 1)

it('stays on the page that is shown when another one fails', async () => {
  const { server, list } = listOf(upTo(25))
  await list.show(2)
  server.down = true
  await expect(list.show(3)).rejects.toThrow()
  expect([list.page, list.rows[0], list.loading]).toEqual([2, 11, false])
})

it('shows the last page that is left when rows have gone', async () => {
  const { server, list } = listOf(upTo(21))
  await list.show(3)
  server.rows = upTo(10)
  await list.show(list.page)
  expect([list.page, list.rows.length, list.loading]).toEqual([1, 10, false])
  server.rows = []
  await list.show(list.page)
  expect([list.page, list.rows, list.total]).toEqual([1, [], 0])
})

it('starts at the first page again when more rows are to stand on one', async () => {
  const asked: unknown[] = []
  const size = ref(10)
  const list = useNumberedList(
    async ({ pageNo, pageSize }) => {
      asked.push([pageNo, pageSize])
      return { ldata: [1], mdata: { total: 60 } }
    },
    {},
    { auto: false, size },
  )
  await list.show(3)
  size.value = 50
  await list.reload()
  expect(asked).toEqual([
    [3, 10],
    [1, 50],
  ])
  expect([list.page, list.size]).toEqual([1, 50])
})
