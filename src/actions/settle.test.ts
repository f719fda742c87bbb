import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { postJson } from '@/common/api/base'
import { $toast } from '@/common/tools/toast'
import { startTestApp } from '@/testing'
import { settle } from './settle'

const dialog = () => document.querySelector<HTMLElement>('.van-dialog')
const press = (button: string) => dialog()!.querySelector<HTMLElement>(`.van-dialog__${button}`)!.click()

it('says where to look when no answer comes, in place of the question that was asked before', async () => {
  startTestApp({ '/transfer': () => new Response('', { status: 504 }) })
  const look = vi.fn()
  const answer = $toast.confirm('是否确认转账？', () => settle(postJson('/transfer'), '资金订单', look))
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('是否确认转账？'))
  press('confirm')
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('请先查看“资金订单”'))
  expect(await answer).toBe(false)
  await flushPromises()
  press('confirm')
  await vi.waitFor(() => expect(look).toHaveBeenCalledOnce())
})

it('leaves a refusal as it is', async () => {
  startTestApp({ '/transfer': { result: 0, message: '余额不足' } })
  const ask = vi.spyOn($toast, 'ask')
  await expect(settle(postJson('/transfer'), '资金订单', () => {})).rejects.toMatchObject({
    message: '余额不足',
  })
  expect(ask).not.toHaveBeenCalled()
})
