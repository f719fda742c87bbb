import { tap } from '../testing'
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { usePhone } from '@/platform/phone'
import { startTestApp } from '@/testing'
import ZnbShare from './znb-share.vue'

const weChatShare = vi.fn()
const copied = vi.fn(async () => {})

beforeEach(() => {
  vi.resetAllMocks()
  usePhone({ weChatShare, copy: copied, isInstalled: async () => true })
})

it('tells the opener whether WeChat has taken it, and starts anew each time', async () => {
  startTestApp()
  const sheet = mount(ZnbShare)
  const first = sheet.vm.open({ type: 1, summary: '一' })
  const second = sheet.vm.open({ type: 2, imageUrl: 'blob:1' })
  expect(await first).toBe(false)
  weChatShare.mockRejectedValueOnce(new Error())
  await tap(sheet, '朋友圈')
  await tap(sheet, '微信好友')
  expect(await second).toBe(true)
  expect(weChatShare.mock.calls).toEqual([
    [{ scene: 'moments', type: 'picture', imageUrl: 'blob:1' }],
    [{ scene: 'chat', type: 'picture', imageUrl: 'blob:1' }],
  ])
})

it.each([
  [{ href: 'https://a/b', title: '茶' }, undefined, '茶\nhttps://a/b'],
  [{ type: 1, summary: '茶' } as const, { copyText: '好茶' }, '好茶'],
])('offers to copy the text of %j', async (config, options, text) => {
  const calls = startTestApp({ '/record/recordUserOperation': {} })
  const sheet = mount(ZnbShare)
  void sheet.vm.open(config, options)
  await sheet.vm.$nextTick()
  await tap(sheet, '复制文案')
  expect(copied).toHaveBeenCalledWith(text)
  expect(calls[0]!.data).toMatchObject({ recordType: '2' })
})

it.each([
  ['/b.png', 2, '保存成功'],
  ['/gone.png', 1, '部分素材保存失败'],
])('saves what can be loaded, and tells what is missing: with %s %i', async (second, saved, words) => {
  startTestApp({ '/a.png': new Response('a'), '/b.png': new Response('b') })
  const saveFiles = vi.fn(async (_files: File[]) => {})
  usePhone({ saveFiles })
  const sheet = mount(ZnbShare)
  void sheet.vm.open({ type: 2, imageUrl: '/a.png' }, { pictures: ['/a.png', second] })
  await sheet.vm.$nextTick()
  await tap(sheet, '保存图片')
  await vi.waitFor(() => expect($toast).toHaveBeenCalledWith(words))
  expect(saveFiles.mock.lastCall![0]).toHaveLength(saved)
})
