/*
 * Follows the answers to a permission question through several dialogs, to see which are
 * remembered.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { nextTick } from 'vue'
import { startTestApp } from '@/testing'
import { createPinia, setActivePinia } from 'pinia'
import { isShown, tap } from '../testing'
import ZnbAppPermissions from './znb-app-permissions.vue'

beforeEach(() => void startTestApp())

async function ask(usage: string, tips?: string) {
  const dialog = mount(ZnbAppPermissions)
  // Handed back inside an object and not awaited, since it settles only once the dialog is
  // answered.
  const answer = dialog.vm.open('camera', usage, tips)
  await nextTick()
  return { dialog, answer }
}

it('asks again after a refusal, and never after an agreement, also when the app has been restarted', async () => {
  const first = await ask('scan')
  expect(first.dialog.text()).toContain('扫码操作')
  await tap(first.dialog, '取消')
  expect(await first.answer).toBe(false)

  const second = await ask('scan', '为了加好友')
  expect(second.dialog.text()).toContain('为了加好友')
  await tap(second.dialog, '确定')
  expect(await second.answer).toBe(true)

  // A new Pinia drops the state in memory, as a restart would, so the agreement has to come from
  // storage.
  setActivePinia(createPinia())
  const third = await ask('scan')
  expect([await third.answer, third.dialog.find('.znb-modal').exists()]).toEqual([true, false])
  // An agreement counts for its usage alone: upload asks again, though the permission is the same
  // camera.
  expect(isShown((await ask('upload')).dialog.get('.znb-modal'))).toBe(true)
})
