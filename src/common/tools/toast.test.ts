import { expect, it, vi } from 'vitest'
import { reported } from '@/platform/reported'
import { $toast } from './toast'

vi.unmock('@/common/tools/toast')

it('asks on as long as what was confirmed fails, and tells how it ended', async () => {
  const action = vi.fn(async () => {}).mockRejectedValueOnce(reported(new Error('in use')))
  const answer = $toast.confirm('是否确认删除？', action)
  const button = await vi.waitFor(
    () =>
      document.querySelector<HTMLElement>('.van-dialog__confirm') ?? Promise.reject(new Error('no dialog')),
  )
  button.click()
  expect(await Promise.race([answer, new Promise((resolve) => setTimeout(resolve, 100, 'open'))])).toBe(
    'open',
  )
  button.click()
  expect(await answer).toBe(true)
  expect(action).toHaveBeenCalledTimes(2)
})
