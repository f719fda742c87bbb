/*
 * Mounts the editor of an ordinary code and works it like a user: switching the kind, typing,
 * leaving the field, scanning. Results are read from emitted events, from the picture's address,
 * or from the content object itself, into which the editor writes directly.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { $toast } from '@/common/tools/toast'
import { usePhone } from '@/platform/phone'
import { useLoggedIn } from '@/store/loggedIn'
import { startTestApp } from '@/testing'
import { tap } from '../testing'
import { emptyContent, type QrContent } from './content'
import OrdinaryQrcode from './ordinary-qrcode.vue'

beforeEach(() => {
  startTestApp()
  useLoggedIn().loggedIn = true
})

const edit = (content: QrContent, code?: object) =>
  mount(OrdinaryQrcode, {
    props: { modelValue: content, code },
    global: { config: { errorHandler: () => {} } },
  })

it('keeps the content of a code that cannot become a flexible one', async () => {
  const content = { ...emptyContent('1'), phone: '110' }
  const editor = edit(content, { numberStr: 'A1' })
  await tap(editor, '微信活码')
  expect($toast).toHaveBeenCalledWith('不能修改普通码为灵活码')
  // With a code passed in, the tap may only show the message; without one, below, it emits the
  // flexible type '22'.
  expect([editor.emitted('flexible'), editor.emitted('update:modelValue')]).toEqual([undefined, undefined])

  const fresh = edit(content)
  await tap(fresh, '微信活码')
  expect(fresh.emitted('flexible')).toEqual([['22']])
})

it('asks the server for a picture of the text, some time after it was typed', async () => {
  // Has to come before the typing, so that the delay runs on the fake clock.
  vi.useFakeTimers()
  const editor = edit(reactive(emptyContent('0')))
  await editor.get('textarea').setValue('茶 & 水')
  expect(editor.find('img').exists()).toBe(false)
  await vi.advanceTimersByTimeAsync(500)
  // The & of the text must arrive as %26, or it would end the content parameter early.
  expect(editor.get('img').attributes('src')).toMatch(
    /\/qrCode\/image\/create\?content=%E8%8C%B6%20%26%20%E6%B0%B4$/,
  )
  vi.useRealTimers()
})

it('keeps no blanks around what is typed', async () => {
  const content = reactive(emptyContent('3'))
  const address = edit(content).get('textarea')
  await address.setValue(' https://a.example/\n')
  await address.trigger('blur')
  expect(content.text).toBe('https://a.example/')
})

it('takes over what is scanned', async () => {
  const content = emptyContent('5')
  usePhone({ scanCode: async () => 'a@b.cn' })
  await tap(edit(content), '扫码填写')
  await vi.waitFor(() => expect(content.email).toBe('a@b.cn'))
})
