import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { usePhone } from '@/platform/phone'
import { startTestApp } from '@/testing'
import { openPlatform, platformsOf } from './allianceBuying'

/** Where the customer has ended up. */
const opened = vi.fn()

function phoneWith(...apps: string[]): void {
  usePhone({
    isInstalled: async (app) => apps.includes(app),
    openUrl: async (url) => opened(url),
    openMiniProgram: async ({ id, path }) => opened(`${id} ${path}`),
  })
}

beforeEach(() => {
  startTestApp()
  vi.spyOn($nRouter, 'push').mockImplementation(async (route, query) => opened(`page ${query?.url ?? route}`))
  opened.mockClear()
})

const JD_LINK =
  'openApp.jdMobile://virtual?params=%7B%22category%22:%22jump%22,%22des%22:%22getCoupon%22,%22url%22:%22a/b?c=1%22%7D'
const links = {
  url: 'https://a/b?c=1',
  weAppOriginalId: 'gh_1',
  weChatMiniProgramUrl: 'index',
  h5PageUrl: 'https://h5/',
}

it.each([
  ['Taobao', 0, ['taobao', 'weChat'], 'taobao://a/b?c=1'],
  ['Tmall', '1', ['taobao'], 'taobao://a/b?c=1'],
  ['JD', 2, ['jd', 'weChat'], JD_LINK],
  ['JD', 2, ['weChat', 'taobao'], 'gh_1 index'],
  ['JD', '2', [], 'page https://h5/'],
  ['Pinduoduo', 3, ['pinduoduo'], 'pinduoduo://com.xunmeng.pinduoduo/https://a/b?c=1'],
  ['Meituan', 5, ['meituan'], 'https://a/b?c=1'],
  ['Meituan', 5, [], 'https://h5/'],
  ['Ele.me', 6, ['taobao'], 'taobao://a/b?c=1'],
])('%s (%s) opens with %j as %s', async (_, code, apps, address) => {
  phoneWith(...apps)
  expect(await openPlatform(code, links)).toBe(true)
  expect(opened.mock.calls).toEqual([[address]])
})

it.each([{}, { url: 'javascript:alert(1)' }, { h5PageUrl: 'javascript:alert(1)' }, { url: 'other://app' }])(
  'opens nothing for %j, and says so',
  async (bad) => {
    phoneWith('meituan', 'weChat')
    expect(await openPlatform(5, bad)).toBe(false)
    expect(opened).not.toHaveBeenCalled()
    expect($toast).toHaveBeenCalled()
  },
)

it('offers the platforms of a block once and in order', () => {
  const { codes, tabs, first } = platformsOf({ defaultPlatformType: 3, platformTypes: ['4', 2, 3] })
  expect([codes, tabs.map(({ label }) => label), first]).toEqual([[2, 3, 4], ['淘宝', '京东', '拼多多'], '2'])
})
