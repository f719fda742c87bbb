import { isShown, tap } from '../testing'
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import ZnbModal from './znb-modal.vue'

async function openModal(props: object) {
  const modal = mount(ZnbModal, { props, global: { config: { errorHandler: () => {} } } })
  modal.vm.open()
  await modal.vm.$nextTick()
  return { modal, isOpen: () => isShown(modal.get('.znb-modal')) }
}

it.each([true, false])('closes by its icon, and by a tap beside it if maskClick is %s', async (maskClick) => {
  const { modal, isOpen } = await openModal({ maskClick })
  await modal.get('.van-overlay').trigger('click')
  expect(isOpen()).toBe(!maskClick)
  if (!maskClick) await tap(modal, '关闭')
  expect(isOpen()).toBe(false)
  expect(modal.emitted('close')).toHaveLength(1)
})

it('closes when nobody knows whether it has happened', async () => {
  const { modal, isOpen } = await openModal({
    confirm: () => Promise.reject(Object.assign(new Error(), { code: -1, lost: true })),
  })
  await modal.get('.znb-modal__confirm').trigger('click')
  await vi.waitFor(() => expect(isOpen()).toBe(false))
})

it('stays open until what it confirms has succeeded, and starts it once', async () => {
  const confirm = vi
    .fn()
    .mockRejectedValueOnce(new Error())
    .mockResolvedValueOnce(false)
    .mockImplementation(() => new Promise((resolve) => setTimeout(resolve)))
  const { modal, isOpen } = await openModal({ confirm })
  const button = modal.get('.znb-modal__confirm')
  for (const calls of [1, 2]) {
    await button.trigger('click')
    await vi.waitFor(() => expect(button.attributes('disabled')).toBeUndefined())
    expect([confirm.mock.calls.length, isOpen()]).toEqual([calls, true])
  }
  await button.trigger('click')
  await button.trigger('click')
  await modal.get('.van-overlay').trigger('click')
  expect(isOpen()).toBe(true)
  await vi.waitFor(() => expect(isOpen()).toBe(false))
  expect(confirm).toHaveBeenCalledTimes(3)
})
