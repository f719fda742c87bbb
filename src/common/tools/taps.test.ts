/*
 * Clicks each of four elements twice, with `detail` 1 and then 2, and counts the clicks that get
 * past the guard's capture listener on the document.
 */
import { expect, it, vi } from 'vitest'
import { guardTaps } from './taps'

it('lets a double tap delete one entry, leave open what it has opened, and count twice elsewhere', () => {
  guardTaps()
  document.body.innerHTML =
    '<button><i></i>删除</button><button aria-label="移除龙井">×</button><button>增加</button><div class="van-overlay"></div>'
  const taps = [...document.querySelectorAll('body > *')].map((button) => {
    const tapped = vi.fn()
    button.addEventListener('click', tapped)
    for (const detail of [1, 2])
      (button.firstElementChild ?? button).dispatchEvent(new MouseEvent('click', { detail, bubbles: true }))
    return tapped.mock.calls.length
  })
  // Just 增加 hears both; the overlay loses its second click by class, not by name.
  expect(taps).toEqual([1, 1, 2, 1])
})
