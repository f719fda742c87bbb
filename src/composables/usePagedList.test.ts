import { expect, it } from 'vitest'
import { usePagedList } from './usePagedList'

/** A server that answers when told to. */
function slowServer() {
  const waiting: ((rows: number[] | Error) => void)[] = []
  const asked: number[] = []
  const load = ({ pageNo }: Record<string, number>) => {
    asked.push(pageNo!)
    return new Promise<{ ldata: number[] }>((resolve, reject) =>
      waiting.push((rows) => (rows instanceof Error ? reject(rows) : resolve({ ldata: rows }))),
    )
  }
  const answer = async (rows: number[] | Error, at = 0) => {
    waiting.splice(at, 1)[0]!(rows)
    await new Promise((resolve) => setTimeout(resolve))
  }
  return { load, asked, answer }
}

it('appends pages until a short one, and asks for nothing twice', async () => {
  const { load, asked, answer } = slowServer()
  const list = usePagedList(load, { size: 2, auto: false })
  void list.loadMore()
  void list.loadMore()
  await answer([1, 2])
  void list.loadMore()
  await answer([3])
  await list.loadMore()
  expect(asked).toEqual([1, 2])
  expect([list.rows, list.status]).toEqual([[1, 2, 3], 'noMore'])
})

it('drops the answer of a load that a newer one has replaced', async () => {
  const { load, answer } = slowServer()
  const list = usePagedList(load, { size: 2, auto: false })
  void list.loadMore()
  void list.reload()
  await answer([3, 4], 1)
  await answer([1, 2], 0)
  expect([list.rows, list.status]).toEqual([[3, 4], 'more'])
})

it('asks for the same page again after a failure', async () => {
  const { load, asked, answer } = slowServer()
  const list = usePagedList(load, { size: 1, auto: false })
  void list.loadMore()
  await answer([1])
  list.loadMore().catch(() => {})
  await answer(new Error())
  expect([list.rows, list.status, list.failed]).toEqual([[1], 'more', true])
  void list.loadMore()
  expect(list.failed).toBe(false)
  expect(asked).toEqual([1, 2, 2])
})
