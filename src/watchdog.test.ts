import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $storage } from '@/common/storage'
import { restartApp } from '@/platform/app'
import { startWatched } from './watchdog'

vi.mock('@/platform/app', () => ({ restartApp: vi.fn() }))

beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(restartApp).mockClear()
  vi.stubGlobal('reportError', vi.fn())
  localStorage.clear()
  sessionStorage.clear()
})
afterEach(() => vi.useRealTimers())

const fail = () => {
  throw new Error('no start')
}

it('restarts a failed app after 10 s, a few times, and says so', () => {
  for (let start = 0; start < 5; start++) {
    startWatched(fail)
    vi.advanceTimersByTime(10_000)
  }
  expect(restartApp).toHaveBeenCalledTimes(3)
  expect($storage.get('mainCatch')).toMatch(/^\d+Error: no start$/)

  expect(reportError).toHaveBeenCalledTimes(5)
})

it.each([
  ['true', 1],
  ['false', 0],
])('after an update whose first page is still missing (%s), restarts %i times', (missing, times) => {
  $storage.set('restartingAfterWgtInstalled', missing)
  startWatched(() => {})
  vi.advanceTimersByTime(9_999)
  expect(restartApp).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(restartApp).toHaveBeenCalledTimes(times)
})
