import { mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { appEvents } from '@/platform/events'
import { stack } from '@/platform/pages'
import { PAGE } from '@/platform/usePage'
import { standOn, startTestApp, type SentCall } from '@/testing'
import ZnbSessionReportInteract from './znb-session-report-interact.vue'

let calls: SentCall[]
beforeEach(() => {
  vi.useFakeTimers()
  calls = startTestApp({ '/session/reportInteract': {} })
})
afterEach(() => vi.useRealTimers())

const drawOn = (url: string) =>
  mount(ZnbSessionReportInteract, { global: { provide: { [PAGE as symbol]: standOn(url) } } })

it('reports once a minute for all pages, and at first on a new one', async () => {
  const below = drawOn('a')
  await below.trigger('click')
  vi.advanceTimersByTime(10_000)
  const above = drawOn('b')
  await above.trigger('touchstart')
  await below.trigger('click') // covered
  expect(calls).toHaveLength(2)

  stack.pop()
  vi.advanceTimersByTime(60_000)
  appEvents.emit('pageOnShow', { type: 'pageOnShow' })
  expect(calls).toHaveLength(2)
  vi.advanceTimersByTime(1)
  appEvents.emit('pageOnShow', { type: 'pageOnShow' })
  expect(calls).toHaveLength(3)
})

it('says nothing any more when its page is gone', () => {
  drawOn('a').unmount()
  appEvents.emit('pageOnShow', { type: 'pageOnShow' })
  dispatchEvent(new Event('resize'))
  expect(calls).toHaveLength(0)
})
