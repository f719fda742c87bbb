import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { appEvents } from '@/platform/events'
import { PhoneError, usePhone } from '@/platform/phone'
import { startTestApp } from '@/testing'
import { shareToWeChat } from './weChatShare'

const said = () => vi.mocked($toast).mock.calls.map(([toast]) => (toast as { title?: string }).title ?? toast)
const weChatShare = vi.fn()

beforeEach(() => {
  vi.clearAllMocks()
  weChatShare.mockResolvedValue(undefined)
  usePhone({ weChatShare, isInstalled: async () => true })
})

it('hands over what there is, and counts the share', async () => {
  const calls = startTestApp({ '/record/recordUserOperation': {} })
  const page = { type: 0, href: 'https://a/b', title: '', imageUrl: undefined } as const
  expect(await shareToWeChat('moments', page, { record: { itemId: '9' } })).toBe('shared')
  expect(weChatShare.mock.lastCall).toEqual([{ scene: 'moments', type: 'page', href: 'https://a/b' }])
  expect(calls[0]!.data).toMatchObject({ externalItemId: '9', recordType: '5', superRecordType: '0' })
  expect(said()).toEqual(['已分享'])
})

it('neither shares nor counts where the browser knows no way to WeChat', async () => {
  const calls = startTestApp()
  usePhone({ isInstalled: async () => false })
  expect(await shareToWeChat('chat', { type: 2, imageUrl: 'a.png' }, { record: {} })).toBe('missing')
  expect([weChatShare.mock.calls, calls, said()]).toEqual([
    [],
    [],
    ['当前浏览器不支持分享，请保存图片后发送'],
  ])
})

it.each([
  ['failed', ['分享失败']],
  ['cancelled', []],
] as const)('a share that has %s says %j', async (reason, words) => {
  startTestApp()
  weChatShare.mockRejectedValue(new PhoneError(reason, ''))
  expect(await shareToWeChat('chat', {})).toBe('failed')
  expect(said()).toEqual(words)
})

it('uncovers the page when the user is back before WeChat answers, and then leaves other toasts alone', async () => {
  startTestApp()
  let answer = () => {}
  weChatShare.mockReturnValue(new Promise<void>((resolve) => (answer = resolve)))
  const sharing = shareToWeChat('chat', {}, { indicator: true })
  await vi.waitFor(() => expect(weChatShare).toHaveBeenCalled())
  expect($toast.clear).not.toHaveBeenCalled()
  appEvents.emit('app-show')
  expect($toast.clear).toHaveBeenCalledOnce()
  answer()
  await sharing
  appEvents.emit('app-show')
  expect($toast.clear).toHaveBeenCalledOnce()
})
