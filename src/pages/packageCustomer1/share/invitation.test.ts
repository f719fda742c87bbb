import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { usePoster } from '@/composables/usePoster'
import { standOn, startTestApp } from '@/testing'
import Invitation from './invitation.vue'

vi.mock('@/composables/usePoster', () => ({ usePoster: vi.fn(() => ({ url: '', failed: false })) }))

it('never waits for a poster that nobody draws', async () => {
  const user = { inviteCode: '' }
  const answers: object[] = [{ result: 0 }, { mdata: {} }, { mdata: { url: 'https://a.cn/i' } }]
  startTestApp({
    '/customer/recommendInvitation': () => answers.shift() ?? {},
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/user/getInformation': () => ({ mdata: { user } }),
  })
  standOn('/packageCustomer1/share/invitation')
  const page = mount(Invitation, { global: { config: { errorHandler: () => {} } } })
  await flushPromises()
  expect(page.text()).not.toContain('生成中')
  await tap(page, '加载失败，点击重试')
  await flushPromises()
  expect(page.text()).toContain('暂时没有邀请海报')

  user.inviteCode = 'C1'
  const again = mount(Invitation)
  await flushPromises()
  expect(again.findAll('.poster')).toHaveLength(3)
  expect(vi.mocked(usePoster).mock.lastCall![0]()?.elements).toContainEqual(
    expect.objectContaining({ text: 'C1' }),
  )
})
