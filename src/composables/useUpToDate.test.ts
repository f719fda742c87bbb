/*
 * Leaves a page that holds a chosen record and comes back to it, once for each kind of server
 * answer, and compares what `take` was given.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { getRecord } from '@/common/api/base'
import { standOn, startTestApp } from '@/testing'
import { useUpToDate } from './useUpToDate'

/**
 * The answers add a field `more`. It alone is no change, since only the fields held here are
 * compared.
 */
const held = { number: '1', name: '旧' }
it.each([
  [
    'was changed elsewhere',
    { mdata: { number: '1', name: '新', more: 1 } },
    [{ number: '1', name: '新', more: 1 }],
  ],
  ['is as it was', { mdata: { ...held, more: 1 } }, []],
  ['is gone', { result: 0, message: '地址不存在' }, [{}]],
  ['answers empty', { mdata: null }, [{}]],
  ['can not be asked for', () => Promise.reject(new TypeError()), []],
])('what was chosen %s', async (_, reply, taken) => {
  startTestApp({ '/detail': reply })
  const page = standOn('/editor')
  const take = vi.fn()
  const load = (number: string) => getRecord<typeof held>('/detail', { number }, { background: true })
  mount({ setup: () => (useUpToDate(() => held, load, take), () => null) })
  page.events.emit('hide')
  page.events.emit('show')
  await flushPromises()
  // Flattened over all calls: `[]` means `take` wasn't called, `[{}]` that it got one empty
  // record.
  expect(take.mock.calls.flat()).toEqual(taken)
})
