import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { appEvents } from '@/platform/events'
import { stack } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { standOn, startTestApp } from '@/testing'
import { useCopiedGoods } from './useCopiedGoods'

it('looks at the clipboard whenever the user comes back to the page, and only there', async () => {
  vi.useFakeTimers()
  startTestApp()
  const readClipboard = vi.fn<() => Promise<string>>().mockResolvedValue('')
  usePhone({ readClipboard })
  standOn('/some/page')
  const page = mount({ setup: () => void useCopiedGoods(), render: () => null })
  async function comeBack() {
    appEvents.emit('app-show')
    await vi.runAllTimersAsync()
    return readClipboard.mock.calls.length
  }
  expect(await comeBack()).toBe(1)
  standOn('/another/page')
  expect(await comeBack()).toBe(1)
  stack.pop()
  expect(await comeBack()).toBe(2)
  page.unmount()
  expect(await comeBack()).toBe(2)
})
