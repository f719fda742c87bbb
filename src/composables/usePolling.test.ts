import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { topPage } from '@/platform/pages'
import { reported } from '@/platform/reported'
import { PAGE } from '@/platform/usePage'
import { standOn, startTestApp } from '@/testing'
import { useCountdown, usePolling } from './usePolling'

/** What a component on the page on top would get. */
function use<Result>(composable: () => Result): Result {
  let result: Result
  const setup = () => {
    result = composable()
    return () => null
  }
  mount({ setup }, { global: { provide: { [PAGE as symbol]: topPage() } } })
  return result!
}

beforeEach(() => {
  vi.useFakeTimers()
  startTestApp()
})
afterEach(() => vi.useRealTimers())

it('asks at once and after each pause, also after a failure, but only while the page is shown', async () => {
  const page = standOn('a')
  const task = vi
    .fn<(current: () => boolean) => Promise<void>>()
    .mockRejectedValueOnce(reported(new Error('offline')))
  const polling = use(() => usePolling(task, 2000))
  polling.start()
  await vi.advanceTimersByTimeAsync(4000)
  expect(task).toHaveBeenCalledTimes(3)

  page.events.emit('hide')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(task).toHaveBeenCalledTimes(3)
  page.events.emit('show')
  expect(task).toHaveBeenCalledTimes(4)

  polling.stop()
  page.events.emit('show')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(task).toHaveBeenCalledTimes(4)
})

it('tells a task whose question is outdated', async () => {
  standOn('a')
  const counts: boolean[] = []
  const task = async (current: () => boolean) => {
    await new Promise((resolve) => setTimeout(resolve, 500))
    counts.push(current())
  }
  const polling = use(() => usePolling(task, 2000))
  polling.start()
  polling.start()
  await vi.advanceTimersByTimeAsync(500)
  expect(counts).toEqual([false, true])
  polling.stop()
})

it('counts down by the clock, whatever the timers do', () => {
  const { left, start } = use(useCountdown)
  start(59)
  expect(left.value).toBe(59)
  vi.setSystemTime(Date.now() + 30_000) // the phone slept
  vi.advanceTimersByTime(250)
  expect(left.value).toBe(29)
  vi.advanceTimersByTime(30_000)
  expect(left.value).toBe(0)
})
