import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { PhoneError, usePhone } from '@/platform/phone'
import { startTestApp } from '@/testing'
import { useEnvStore } from './env'
import { useUtilsStore } from './utils'

vi.mock('@/common/tools/toast', () => ({ $toast: vi.fn() }))
const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const phone = {
  savePicture: vi.fn(async () => {}),
  openMiniProgram: vi.fn(async () => {}),
  copy: vi.fn(async () => {}),
}

beforeEach(() => {
  vi.clearAllMocks()
  startTestApp()
  usePhone(phone)
})

const file = new Blob(['x'])

it.each([
  [{}, '请选择需要下载的图片', 0],
  [{ imageList: ['a', 'b'] }, '暂不支持批量下载', 0],
  [{ imageList: { url: file }, imageKey: 'url' }, '保存成功', 1],
  [{ imageList: 'https://f.cn/gone.png' }, '下载失败', 0],
])('saves one picture and says how it went: %j, %s', async (options, text, saved) => {
  await useUtilsStore()
    .saveImage(options)
    .catch(() => {})
  expect($toast).toHaveBeenCalledExactlyOnceWith(text)
  expect(phone.savePicture).toHaveBeenCalledTimes(saved)
})

it.each([
  ['refused', ['请开启相机权限']],
  ['cancelled', []],
] as const)('a scan that is %s says %j', async (reason, texts) => {
  usePhone({ scanCode: () => Promise.reject(new PhoneError(reason, '请开启相机权限')) })
  await expect(useUtilsStore().getScanInfo()).rejects.toMatchObject({ reason })
  expect(vi.mocked($toast).mock.calls.flat()).toEqual(texts)
})

it('opens a conversation, and is free again also after a refusal', async () => {
  const calls = startTestApp({ '/chat/createChatRoom': { mdata: { chatRoomNo: 'r1' } } })
  const utils = useUtilsStore()
  const opening = utils.createChatRoom({ needParams: { type: '2', entityNo: '100' }, entityNo: '7' })
  expect(utils.flags.isCreateChatLoadingFlag).toBe(true)
  await opening
  expect(calls[0]!.data).toMatchObject({ operateEntityType: '0', type: '2', entityNo: '100' })
  const query = { chatRoomNo: 'r1', entityType: '0', entityNo: '7' }
  expect(push).toHaveBeenCalledExactlyOnceWith('/packageCustomer1/chat/content', query)

  startTestApp({ '/chat/createChatRoom': { result: 0 } })
  await useUtilsStore().createChatRoom()
  expect(useUtilsStore().flags.isCreateChatLoadingFlag).toBe(false)
  expect(push).toHaveBeenCalledOnce()
})

it.each([
  [undefined, 'trial', 2],
  ['develop', 'release', 1],
  ['release', 'trial', 0],
] as const)(
  'opens a mini program of version %s in the environment %s as type %i',
  async (version, env, type) => {
    useEnvStore().setEnvVersion(env)
    await useUtilsStore().openWechatMiniProgram({ appId: 'gh_1', envVersion: version })
    expect(phone.openMiniProgram).toHaveBeenCalledExactlyOnceWith({ id: 'gh_1', path: '', type })
  },
)

it.each([
  ['text', 'text', '复制成功'],
  [0, '', '复制成功'],
  [{ data: 'text', toast: '链接已复制' }, 'text', '链接已复制'],
])('copies %j', async (what, text, toast) => {
  await useUtilsStore().copy(what)
  expect(phone.copy).toHaveBeenCalledExactlyOnceWith(text)
  expect($toast).toHaveBeenCalledExactlyOnceWith(toast)
})
