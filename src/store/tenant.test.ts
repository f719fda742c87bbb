import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { get } from '@/common/api/base'
import { $storage } from '@/common/storage'
import { startTestApp } from '@/testing'
import { resolveTenant, setAppNoWithLocker } from './tenant'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

const ask = () => setAppNoWithLocker({ forceCloudCheck: true })

it('shares a resolution while it is pending and for 3 s after', async () => {
  const calls = startTestApp({ '/terminal/config': { mdata: { finalAppNo: '1' } } })
  await Promise.all([resolveTenant({ forceCloudCheck: true }), ask(), ask()])
  vi.advanceTimersByTime(2999)
  await ask()
  expect(calls).toHaveLength(1)
  vi.advanceTimersByTime(1)
  await ask()
  expect(calls).toHaveLength(2)
})

it('asks again at once when there was no network, once for all who wait', async () => {
  const calls = startTestApp()
  await Promise.all([ask(), ask(), ask()])
  expect(calls).toHaveLength(2)
})

it('follows a link to another tenant while the last resolution is still held', async () => {
  const calls = startTestApp({
    '/terminal/config': { mdata: { finalAppNo: '1', enableSwitchAppByQueryParam: '1' } },
    '/app/info': { mdata: { name: 'B' } },
  })
  await resolveTenant({ forceCloudCheck: true })
  expect($storage.get('appNo')).toBe('1')

  void setAppNoWithLocker({ queryAppNo: '2' })
  void get('/app/info')
  void setAppNoWithLocker({ queryAppNo: '2' })
  await flushPromises()
  expect(calls.map(({ path, headers }) => [path, headers['App-No']])).toEqual([
    ['/terminal/config', ''],
    ['/terminal/config', '1'],
    ['/app/info', '1'],
    ['/app/info', '2'],
  ])
})
