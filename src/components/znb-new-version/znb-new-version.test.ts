import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { $storage, keepLists } from '@/common/storage'
import { restart } from '@/common/tools/utils'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { startTestApp, stored } from '@/testing'
import { isShown, tap } from '../testing'
import ZnbNewVersion from './znb-new-version.vue'

vi.mock('@/common/tools/utils', async (original) => ({ ...(await original<object>()), restart: vi.fn() }))

beforeEach(() => {
  startTestApp()
  vi.mocked(restart).mockClear()
})

async function offer(updateType: number | string, isValid: number | string = 1, asked = false) {
  const user = useUserInfoStore()
  user.setUpdateInfo({ updateType, isValid })
  const prompt = mount(ZnbNewVersion)
  prompt.vm.open({ asked })
  await nextTick()
  const dialog = prompt.find('.znb-modal')
  return { prompt, shown: () => dialog.exists() && isShown(dialog) }
}

it('lets an optional update wait for the rest of the run, unless the user asks for it', async () => {
  const { prompt, shown } = await offer('0')
  await tap(prompt, '暂不升级')
  expect(shown()).toBe(false)
  expect((await offer('0')).shown()).toBe(false)
  expect((await offer('0', 1, true)).shown()).toBe(true)
})

it('leaves no way around a forced one, unless the newest version there is was refused too', async () => {
  const { prompt, shown } = await offer('1')
  expect(prompt.findAll('button').map((button) => button.text())).toEqual(['立即升级'])
  await prompt.get('.van-overlay').trigger('click')
  expect(shown()).toBe(true)
  await tap(prompt, '立即升级')
  expect(restart).toHaveBeenCalledOnce()

  $storage.clearAndRestore(keepLists.logout)
  const again = await offer('1')
  expect(again.shown()).toBe(true)
  await tap(again.prompt, '暂不升级')
  expect(again.shown()).toBe(false)
})

it('restarts by itself for a silent one, keeps the session, and does so once for a version', async () => {
  $storage.set('token', 'T')
  $storage.set('pagesConfigSimple', '{}')
  expect((await offer(2)).shown()).toBe(false)
  expect(['token', 'pagesConfigSimple', 'restartingAfterWgtInstalled'].map(stored)).toEqual(['T', '', 'true'])
  await offer(2)
  expect(restart).toHaveBeenCalledOnce()
})

it.each([
  [3, 1],
  [1, '0'],
])('does nothing for type %s with validity %s', async (type, isValid) => {
  expect((await offer(type, isValid)).shown()).toBe(false)
  expect(restart).not.toHaveBeenCalled()
})
