import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { restart } from '@/common/tools/utils'
import type { Page } from '@/platform/pages'
import { standOn, startTestApp } from '@/testing'
import { $iosWhiteScreen } from './iosWhiteScreen'

vi.mock('@/common/tools/utils', async (original) => ({ ...(await original<object>()), restart: vi.fn() }))

let page: Page
const marked = document.createElement('div')
marked.className = 'ios-white-screen'

function show(height: number) {
  vi.spyOn(marked, 'getBoundingClientRect').mockReturnValue(new DOMRect(0, 0, 375, height))
  $iosWhiteScreen.reloadCurrentPage(page)
}

beforeEach(() => {
  vi.useFakeTimers()
  vi.mocked(restart).mockClear()
  startTestApp()
})
afterEach(() => vi.useRealTimers())

it('starts anew when a page comes back blank and stays so, at most once in three seconds', () => {
  page = standOn('home')
  page.element = document.createElement('div')
  page.element.append(marked)
  show(0)
  vi.advanceTimersByTime(4000)
  show(600)
  vi.advanceTimersByTime(1000)
  show(0)
  vi.advanceTimersByTime(999)
  expect(restart).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(restart).toHaveBeenCalledOnce()
  show(0)
  vi.advanceTimersByTime(1000)
  expect(restart).toHaveBeenCalledOnce()
})
