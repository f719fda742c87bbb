import { reactive } from 'vue'
import { expect, it, vi } from 'vitest'
import { writeHistory } from './history'

it('remembers what a page was handed, also from a record on screen', () => {
  // Browsers copy it, and refuse what they can't copy.
  const push = vi.spyOn(history, 'pushState').mockImplementation((state) => void structuredClone(state))
  writeHistory('push', [{ url: '/edit', kept: reactive({ payee: { name: '林小满' } }) }])
  expect(push.mock.lastCall?.[0]).toMatchObject({
    pages: [{ url: '/edit', kept: { payee: { name: '林小满' } } }],
  })
})
