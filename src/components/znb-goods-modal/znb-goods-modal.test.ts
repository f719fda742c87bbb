import { isShown, tap } from '../testing'
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { usePhone } from '@/platform/phone'
import type { BlockPlatforms } from '@/actions/allianceBuying'
import { useCopyStore } from '@/store/modules/copy'
import { standOn, startTestApp } from '@/testing'
import CopyConsent from './copy-consent.vue'
import { useCopiedGoods } from './useCopiedGoods'
import ZnbGoodsModal from './znb-goods-modal.vue'

const overlay = vi.hoisted(() => vi.fn())
vi.mock('@/platform/overlay', () => ({ overlay }))
const ask = vi.spyOn($toast, 'ask')
const goods = { allianceType: 2, title: '加湿器', discountPrice: 149 }

interface Scene {
  clipboard?: string
  answer?: object
  agrees?: boolean
  platformConfig?: BlockPlatforms
}

function start({ clipboard = '加湿器', answer = {}, agrees = true, platformConfig }: Scene = {}) {
  const calls = startTestApp({ '/product/popup': () => ({ mdata: { popupFlag: 1, ...answer } }) })
  ask.mockReset().mockResolvedValue(agrees)
  usePhone({ readClipboard: () => Promise.resolve(clipboard) })
  standOn('/some/page')
  const popup = mount(ZnbGoodsModal, { props: { info: platformConfig && { platformConfig } } })
  overlay.mockReset().mockResolvedValue(popup.vm)
  let listen = (_returned?: boolean) => Promise.resolve()
  mount({ setup: () => void (listen = useCopiedGoods()), render: () => null })
  const isOpen = () => popup.find('.znb-modal').exists() && isShown(popup.get('.znb-modal'))
  return { popup, calls, isOpen, listen }
}

it('tells the server what was copied once the user has agreed, and only what is new', async () => {
  const { calls, listen } = start()
  await Promise.all([listen(), listen()])
  await listen()
  expect(calls.map(({ data }) => data.content)).toEqual(['加湿器'])
  usePhone({ readClipboard: () => Promise.resolve('咖啡壶') })
  await listen()
  expect(calls).toHaveLength(2)
  expect(ask).toHaveBeenCalledOnce()
})

it('keeps to itself what the user does not want to tell, and asks no second time', async () => {
  const { calls, listen } = start({ agrees: false })
  await listen()
  await listen()
  expect(calls).toEqual([])
  expect(ask).toHaveBeenCalledOnce()
})

it('asks before it reads where the browser wants a tap, but only those who come back', async () => {
  const { calls, listen } = start()
  const readClipboard = vi.fn<() => Promise<string | undefined>>().mockResolvedValue('加湿器')
  usePhone({ readClipboard: readClipboard.mockResolvedValueOnce(undefined).mockResolvedValueOnce(undefined) })
  await listen()
  expect(ask).not.toHaveBeenCalled()
  await listen(true)
  expect(ask).toHaveBeenCalledOnce()
  expect(calls.map(({ data }) => data.content)).toEqual(['加湿器'])
})

it('lets the user think better of it in the settings', async () => {
  const { calls, listen } = start({ agrees: false })
  const row = mount(CopyConsent)
  expect(row.find('[role=switch]').exists()).toBe(false)
  await listen()
  await row.get('[role=switch]').trigger('click')
  await listen()
  expect(calls).toHaveLength(1)
})

it.each([
  ['nothing was copied', ' '],
  ['the app itself copied', '自己复制的'],
])('does not even fetch the popup when %s', async (_, clipboard) => {
  const { calls, listen } = start({ clipboard })
  useCopyStore().setCopyContent('自己复制的')
  await listen()
  expect(overlay).not.toHaveBeenCalled()
  expect(calls).toEqual([])
})

it.each([
  ['goods', { successFlag: 1, productDto: goods }, '领券购买'],
  ['a search', { successFlag: 0, productDto: goods }, '立即搜索'],
  ['the way to Pinduoduo', { bindPddPidStatus: '0' }, '去授权'],
  ['nothing', { popupFlag: 0 }, undefined],
])('offers %s', async (_, answer, button) => {
  const { popup, isOpen, listen } = start({ answer })
  await listen()
  expect(isOpen()).toBe(!!button)
  if (button) expect(popup.text()).toContain(button)
})

it('offers no search for an invitation to the app', async () => {
  const { isOpen, listen } = start({ clipboard: '送你好礼：https://m.example/?sourceInviteCode=8' })
  await listen()
  expect(isOpen()).toBe(false)
})

it('looks again at a text that had to wait for Pinduoduo', async () => {
  const answer = { bindPddPidStatus: 0 }
  const { popup, calls, listen } = start({ answer })
  await listen()
  Object.assign(answer, { bindPddPidStatus: 1, successFlag: 1, productDto: goods })
  await listen()
  expect(popup.text()).toContain('领券购买')
  await listen()
  expect(calls).toHaveLength(2)
})

it('does not come back with the way to Pinduoduo once it was closed', async () => {
  const { popup, calls, listen } = start({ answer: { bindPddPidStatus: 0 } })
  await listen()
  await tap(popup, '关闭')
  await listen()
  expect(calls).toHaveLength(1)
})

it.each([
  ['the platforms of its block', { defaultPlatformType: 4, platformTypes: [2] }, '3', '2,4'],
  ['Taobao without a block', undefined, 0, undefined],
])('searches %s', async (_, platformConfig, allianceType, platformTypes) => {
  const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
  const { popup, isOpen, listen } = start({ platformConfig })
  await listen()
  await tap(popup, '立即搜索')
  expect(push.mock.lastCall![1]).toMatchObject({ value: '加湿器', allianceType })
  expect(push.mock.lastCall![1]!.platformTypes).toBe(platformTypes)
  expect(isOpen()).toBe(false)
})
