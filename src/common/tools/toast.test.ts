/*
 * Drives the real toasts and dialogs through the DOM: a question is asked, its confirm button is
 * clicked, and the promise from `$toast.confirm` tells whether the dialog stayed, succeeded or
 * gave up.
 */
import { expect, it, vi } from 'vitest'
import { outdating } from '@/common/api/refusal'
import { topPage } from '@/platform/pages'
import { reported } from '@/platform/reported'
import { standOn, startTestApp } from '@/testing'
import { $toast } from './toast'

// Vitest hoists this above the imports, so a mock set up for this module doesn't apply here.
vi.unmock('@/common/tools/toast')

/** The button of the dialog that asks so: the last one may still be fading away. */
const confirmOf = (question: string) =>
  vi.waitFor(() => {
    expect(document.querySelector('.van-dialog')?.textContent).toContain(question)
    return document.querySelector<HTMLElement>('.van-dialog__confirm')!
  })

it('asks on as long as what was confirmed fails, and tells how it ended', async () => {
  const action = vi.fn(async () => {}).mockRejectedValueOnce(reported(new Error('in use')))
  const answer = $toast.confirm('是否确认删除？', action)
  const confirm = await confirmOf('是否确认删除？')
  confirm.click()
  // The answer must still be pending after the first failure, so the timer wins the race after 100
  // ms.
  expect(await Promise.race([answer, new Promise((resolve) => setTimeout(resolve, 100, 'open'))])).toBe(
    'open',
  )
  confirm.click()
  expect(await answer).toBe(true)
  expect(action).toHaveBeenCalledTimes(2)
})

it('no longer asks for what the page shows to have happened, though no answer came', async () => {
  startTestApp()
  standOn('list')
  const page = topPage()!
  // A listener that answers true closes the dialog without a second click, and `ask` turns that
  // into false.
  page.events.on('outdated', (answers: Promise<boolean>[]) => answers.push(Promise.resolve(true)))
  const answer = $toast.confirm('是否确认停用？', () =>
    Promise.reject(outdating(reported(new Error('timeout')), page)),
  )
  ;(await confirmOf('是否确认停用？')).click()
  expect(await answer).toBe(false)
})

it('tells how it went without keeping anybody from the page', async () => {
  $toast.showNormalToast('网络异常')
  const status = await vi.waitUntil(() => document.querySelector('[role=status]'))
  expect(status.textContent).toBe('网络异常')
  expect(document.body.className).not.toContain('unclickable')
})
