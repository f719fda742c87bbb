/*
 * Calls the page handlers directly, without mounting anything, and checks what they leave in the
 * stores and on the page. The tests cover the gesture that opens the environment page, whom a
 * reloaded page acts for, and a tenant that is learned late.
 */
import { flushPromises } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { operatorOf } from '@/store/acting'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { isOutdated } from '@/store/owner'
import { useInfoStore } from '@/store/modules/info'
import { standOn, startTestApp } from '@/testing'
import { askForMissing, pageLoads, tabTapped } from './everyPage'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
afterEach(() => void vi.useRealTimers())

it('opens the environment page after twenty taps within ten seconds, not after slower ones', () => {
  vi.useFakeTimers()
  startTestApp()
  const tap = (times: number) => Array.from({ length: times }).forEach(tabTapped)
  tap(19)
  // One millisecond past the limit, so the next tap starts a new count at 1. The second run then
  // reaches 20 with the single tap at the end.
  vi.advanceTimersByTime(10_001)
  tap(19)
  expect(push).not.toHaveBeenCalled()
  tap(1)
  expect(push).toHaveBeenCalledExactlyOnceWith('/packageCustomer1/mine-info/environment')
})

it('lets a page that was reloaded act for whom it was opened for, from its first request on', () => {
  startTestApp()
  const page = standOn('/packageManager1/orders')
  page.kept.acting = { entity: { operateEntityNo: 'ours' }, view: party.seller }
  // The shared store names another entity than the page kept; the page's own must win.
  useOperateEntityStore().setOperateEntityInfo({ operateEntityNo: 'of another tab' })
  pageLoads(page)
  expect(operatorOf().operator().operateEntityNo).toBe('ours')
})

it('keeps a page whose tenant was only known after another try, until there is another tenant', async () => {
  let online = false
  startTestApp({
    '/terminal/config': () =>
      online ? { mdata: { finalAppNo: '1' } } : Promise.reject(new TypeError('offline')),
  })
  const page = standOn('/shopPages/home/first')
  pageLoads(page)
  await flushPromises()
  online = true
  askForMissing()
  await flushPromises()
  // Learning the first tenant late must not make the page outdated, while the change from 1 to 2
  // below must.
  expect([useInfoStore().appNo, isOutdated(page)]).toEqual(['1', false])
  useInfoStore().setAppNo('2')
  expect(isOutdated(page)).toBe(true)
})
