/*
 * Mounts the prompt by itself on a test page and checks the two things that buying.ts relies on:
 * what open resolves with, and whether the prompt survives a return to the page.
 */
import { isShown, tap } from '../testing'
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { standOn, startTestApp } from '@/testing'
import ZnbBuyAndShare from './znb-buy-and-share.vue'

function start() {
  startTestApp()
  const page = standOn('/some/page')
  const prompt = mount(ZnbBuyAndShare)
  return { page, prompt, isOpen: () => isShown(prompt.get('.znb-modal')) }
}

it.each([
  ['继续购买', 'buy'],
  ['分享赚钱', 'share'],
  ['关闭', undefined],
])('answers the warning with %s', async (button, choice) => {
  const { prompt, isOpen } = start()
  // Not awaited yet, because the promise settles only once a button is tapped.
  const answer = prompt.vm.open('comparison')
  await prompt.vm.$nextTick()
  await tap(prompt, button)
  expect(await answer).toBe(choice)
  expect(isOpen()).toBe(false)
})

// The warning has to stay, since buyGoods is still waiting for its answer; the request to log in
// goes away with the page's show event.
it.each([
  ['login', false],
  ['comparison', true],
] as const)('when the customer comes back to the page, %s is still open: %s', async (kind, open) => {
  const { page, prompt, isOpen } = start()
  void prompt.vm.open(kind)
  await prompt.vm.$nextTick()
  page.events.emit('show')
  await prompt.vm.$nextTick()
  expect(isOpen()).toBe(open)
})
