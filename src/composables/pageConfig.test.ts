import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { stack } from '@/platform/pages'
import { standOn, startTestApp } from '@/testing'
import { useUtilsStore } from '@/store/modules/utils'
import { useInfoStore } from '@/store/modules/info'
import { loadPageConfig, pointRequestsAt } from './pageConfig'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('serves a configuration from the cache while it is young enough', async () => {
  const calls = startTestApp({ '/page/config': { mdata: { type: '1', pageNo: '7' } } })
  useInfoStore().setAppNo('1')
  const page = standOn('/a')
  await loadPageConfig(page, { pageType: '1' })
  vi.advanceTimersByTime(5000)
  await loadPageConfig(page, { pageType: '1', cacheExpireTime: 10_000 })
  expect(calls).toHaveLength(1)
  await loadPageConfig(page, { pageType: '1' })
  expect(calls).toHaveLength(2)
})

it('points requests at the page that is on top again', async () => {
  startTestApp({ '/page/config': { mdata: { type: '1', pageNo: '7' } } })
  const below = standOn('/a')
  await loadPageConfig(below, { pageType: '1' })
  pointRequestsAt(standOn('/b?pageNo=9'))
  expect(useUtilsStore().currentPageConfig!.mdata.pageNo).toBe('9')
  pointRequestsAt(below)
  expect(useUtilsStore().currentPageConfig!.mdata.pageNo).toBe('7')
})

it.each([
  [1, '1', 0],
  [0, '1', 1],
  [0, '', 0],
])(
  'with login state %i and needLoginFlag %j, a configured page sends %i users to log in',
  async (state, flag, sent) => {
    startTestApp({
      '/page/config': { mdata: { type: '1', otherConfig: JSON.stringify({ needLoginFlag: flag }) } },
      '/getLoginStatus': { mdata: { loginStatus: state } },
      '/user/getSellerShopUserInfo': {},
      '/businessEntity/getBusinessBalance': {},
      '/sellerEntity/switchList': {},
      '/user/getInformation': {},
    })
    push.mockClear()
    const loading = loadPageConfig(standOn('/a'), { pageType: '1' })
    if (sent) await expect(loading).rejects.toThrow('login needed')
    else expect((await loading).mdata?.type).toBe('1')
    expect(push.mock.calls).toEqual(sent ? [['packageCustomer1/login/index', null, 4, undefined]] : [])
  },
)

it('sends nobody to log in from a page that the user has left', async () => {
  startTestApp({
    '/page/config': { mdata: { otherConfig: '{"needLoginFlag":"1"}' } },
    '/getLoginStatus': { mdata: { loginStatus: 0 } },
  })
  push.mockClear()
  const page = standOn('/a')
  const loading = loadPageConfig(page, { pageType: '1' })
  standOn('/b')
  await vi.runAllTimersAsync()
  expect(push).not.toHaveBeenCalled()

  stack.pop()
  page.events.emit('show')
  await expect(loading).rejects.toThrow('login needed')
  expect(push).toHaveBeenCalledOnce()
})
