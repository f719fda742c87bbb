/*
 * Opens the chooser of terminals against a stubbed list and checks what confirming a choice does.
 * The type of the terminal decides the way: a route inside the app, a WeChat mini program, or a
 * copied web address with apps to open it in. Router, phone services and toast are mocks, so the
 * tests read their calls, besides the stored tenant and whether the panel is still open.
 */
import { isShown, tap } from '../testing'
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $storage } from '@/common/storage'
import { $nRouter, Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { device } from '@/platform/app'
import { usePhone } from '@/platform/phone'
import { actAs, standOn, startTestApp, stored, type SentCall } from '@/testing'
import SelectShare from './select-share.vue'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]

/**
 * Types come both as numbers and as strings, and so does the switch flag, as 0 and '1' show. Two
 * terminals share the name 小集, so the tests pick by the label, which puts the platform in front.
 */
const clientList = [
  { number: '1', type: 0, name: '详情', url: '/packageCustomer1/home/shop?appNo=5' },
  {
    number: '2',
    type: '1',
    name: '首页',
    url: '/shopPages/home/third?appNo=5&a=b',
    enableSwitchAppByQueryParam: 1,
  },
  { number: '3', type: '2', name: '官网', url: 'https://m.example/?a=1&b=2' },
  { number: '4', type: '3', name: '小集', url: 'pages/home', originalId: 'gh_1' },
  { number: '5', type: '4', name: '小集' },
  { number: '6', type: '1', name: '无应用', url: '/shopPages/home/first', enableSwitchAppByQueryParam: '1' },
]
const services = { copy: vi.fn(), openMiniProgram: vi.fn(), openUrl: vi.fn() }
let calls: SentCall[]

beforeEach(() => {
  // Clears the recorded calls but keeps the implementations, so `push`, stubbed once above, still
  // resolves.
  vi.clearAllMocks()
  calls = startTestApp({
    '/terminal/previewList': {
      ldata: [
        { number: 'g', name: '山外', clientList },
        { number: 'e', name: '空', clientList: [] },
      ],
    },
  })
  for (const service of Object.values(services)) service.mockResolvedValue(undefined)
  usePhone(services)
  $storage.set('appNo', '1')
})

/**
 * Without a name it confirms with nothing chosen, which leads to the toast 请选择. `isOpen` looks at
 * the panel when called, not when the choice was made.
 */
async function choose(name?: string) {
  const chooser = mount(SelectShare, { props: { kind: 'app' } })
  await chooser.vm.open({})
  if (name) await tap(chooser, name)
  await tap(chooser, '确认')
  await flushPromises()
  return { chooser, isOpen: () => isShown(chooser.get('.znb-side-panel')) }
}

it.each([
  { kind: 'app' as const, query: { operatedEntityNo: '9', operatedEntityType: '8' }, bizType: '0' },
  { kind: 'shop' as const, query: { operatedEntityNo: '9', bizType: 7 }, bizType: '1' },
  { kind: 'card' as const, query: { operatedEntityNo: '9', cardNo: '9' }, bizType: '2' },
  { kind: 'article' as const, query: { articleNo: '9' }, bizType: '3' },
])('asks where to look at: $kind', async ({ kind, query, bizType }) => {
  standOn('page')
  actAs({ entity: { operateEntityNo: '5', operatedEntityNo: '6' } })
  const chooser = mount(SelectShare, { props: { kind } })
  await chooser.vm.open(query)
  // The query is laid over the acting entity: '9' replaces '6' as the operated one, except for the
  // article, whose query names none. The kind has the last word on bizType, so the shop's own 7
  // becomes '1'.
  expect(calls[0]!.data).toMatchObject({ operateEntityNo: '5', operatedEntityNo: '6', ...query, bizType })
})

it('offers terminals, not their groups', async () => {
  const { chooser } = await choose()
  expect(lastToast()).toBe('请选择')
  expect(chooser.findAll('[role=radio]').map((radio) => radio.attributes('aria-label'))).toEqual([
    '安卓:详情',
    '苹果:首页',
    '网页网站:官网',
    '微信小程序:小集',
    '支付宝小程序:小集',
    '苹果:无应用',
  ])
})

// The tenant changes only when the flag is set and the address names one. 详情 has appNo=5 but no
// flag, 无应用 has the flag but no appNo, so both stay with '1'; 首页 has both and gets '5'. Type 0
// navigates, type '1' relaunches.
it.each([
  { name: '安卓:详情', url: clientList[0]!.url, mode: Mode.navigate, appNo: '1' },
  { name: '苹果:首页', url: clientList[1]!.url, mode: Mode.relaunch, appNo: '5' },
  { name: '苹果:无应用', url: clientList[5]!.url, mode: Mode.relaunch, appNo: '1' },
])('opens $name in the app, as tenant $appNo', async ({ name, url, mode, appNo }) => {
  const { isOpen } = await choose(name)
  expect(push).toHaveBeenCalledWith(url, null, mode)
  expect([stored('appNo'), isOpen()]).toEqual([appNo, false])
})

it('opens mini programs of WeChat, and no others', async () => {
  await choose('微信小程序:小集')
  expect(services.openMiniProgram).toHaveBeenCalledWith(
    expect.objectContaining({ id: 'gh_1', path: 'pages/home' }),
  )
  // A refused choice leaves the panel open, so that another terminal can be picked.
  const { isOpen } = await choose('支付宝小程序:小集')
  expect([lastToast(), isOpen()]).toEqual(['暂不支持', true])
})

it.each(['android', 'ios'] as const)(
  'copies a web address and offers apps for it on %s',
  async (platform) => {
    device.platform = platform
    const { chooser } = await choose('网页网站:官网')
    expect(services.copy).toHaveBeenCalledWith('https://m.example/?a=1&b=2')
    await tap(chooser, '浏览器打开')
    expect(services.openUrl).toHaveBeenLastCalledWith('https://m.example/?a=1&b=2')
    // iOS ends here, as it has no such button; the rest runs on Android only.
    if (platform === 'ios') return expect(chooser.text()).not.toContain('支付宝打开')
    await tap(chooser, '支付宝打开')
    expect(services.openUrl).toHaveBeenLastCalledWith(
      'alipays://platformapi/startapp?appId=20000067&url=https://m.example/?a=1&b=2',
    )
  },
)

it("looks at a tester's address in place of every other", async () => {
  // The answer holds a terminal with no group around it, and it can be chosen all the same.
  calls = startTestApp({ '/terminal/previewList': { ldata: [clientList[0]] } })
  $storage.set('terminalPreviewUrl', 'https://test.example')
  await choose('安卓:详情')
  expect($toast).toHaveBeenCalledWith('terminalPreviewUrl:https://test.example', 3000)
  expect(push).toHaveBeenCalledWith('https://test.example', null, Mode.navigate)
})
