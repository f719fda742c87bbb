/*
 * Runs switching of accounts against canned server replies and checks what is sent, stored and
 * shown. Most tests go through load, which stores a token and a seller before it loads the linked
 * accounts. Navigation and restart are replaced by mocks, so a test can look at the storage after
 * the step that would otherwise leave the page.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $storage } from '@/common/storage'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { restart } from '@/common/tools/utils'
import { inPage } from '@/components/testing'
import ChangeUser from '@/pages/packageCustomer1/mine-info/change-user.vue'
import { actAs, standOn, startTestApp, stored } from '@/testing'
import { switchAs } from './agent'
import { useLinkedUsers, type LinkedGroup } from './useLinkedUsers'

// Replaces restart alone and keeps the real rest of the module, which other code in the test still
// uses.
vi.mock('@/common/tools/utils', async (original) => ({ ...(await original<object>()), restart: vi.fn() }))
const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]

const groups = (): LinkedGroup[] => [
  {
    maxRegisterNum: 2,
    registerNum: 2,
    userList: [
      { userNo: '1', defaultLoginFlag: true, switchUserFlag: false },
      { userNo: '2', defaultLoginFlag: false, switchUserFlag: true },
    ],
  },
  { maxRegisterNum: 9, registerNum: 0 },
]

/**
 * Replies given by a test override the defaults by path, because they are spread last.
 */
async function load(replies: Parameters<typeof startTestApp>[0] = {}) {
  const calls = startTestApp({
    '/user/getEncodeCodeForNewRegister': { mdata: { encodeCode: 'code', encodeOpenId: 'id' } },
    '/user/getSwitchUserList': () => ({ ldata: groups() }),
    ...replies,
  })
  $storage.set('token', 'mine')
  $storage.setRecord('sellerUser', { entityNo: '8' })
  standOn('accounts')
  const linked = inPage(useLinkedUsers)
  await linked.load()
  return { linked, calls, sent: (path: string) => calls.filter((call) => call.path === path) }
}

// Clears recorded calls but keeps the mocked push in place, so counts and last calls belong to one
// test.
beforeEach(() => {
  vi.clearAllMocks()
})

// 2 of 2 accounts are taken in the first group, so none may be added, although the second group
// would allow 9.
it('takes the quota of the first group for all', async () => {
  const { linked, sent } = await load()
  expect([linked.groups.length, linked.quota, linked.canRegister]).toEqual([2, 2, false])
  expect(sent('/user/getSwitchUserList')[0]?.data.userNo).toBe('')
})

// Three accounts exist under a quota of 1, and the field must still show 1, not 3.
it('leaves a quota below the number of accounts as the server has it', async () => {
  await load({ '/user/getSwitchUserList': { ldata: [{ maxRegisterNum: 1, registerNum: 3 }] } })
  actAs({ view: party.system })
  standOn('/packageCustomer1/mine-info/change-user')
  const page = mount(ChangeUser)
  await flushPromises()
  expect(page.get<HTMLInputElement>('.van-stepper__input').element.value).toBe('1')
})

// The second call meets the first one still running, so it gets a toast and sends nothing. After
// the refusal the reloaded list has the old default, and the stored seller stays.
it('shows the default account as the server has it, also after a refusal', async () => {
  const { linked, sent } = await load({
    '/user/updateSwitchDefaultUser': { mdata: { successFlag: false }, message: '不允许' },
  })
  const second = linked.groups[0]!.userList![1]!
  await Promise.all([linked.makeDefault(second), linked.makeDefault(second)])
  expect(sent('/user/updateSwitchDefaultUser')).toHaveLength(1)
  expect($toast).toHaveBeenCalledWith('正在切换中...')
  expect(lastToast()).toBe('不允许')
  expect(linked.groups[0]!.userList!.map((user) => user.defaultLoginFlag)).toEqual([true, false])
  expect(stored('sellerUser')).not.toBe('')
})

it('ends the session with its own token before another account logs in', async () => {
  const { linked, sent } = await load({ '/logout': {} })
  linked.switchTo({ userNo: '2' })
  await flushPromises()
  // The logout request must carry the token although the session is cleared right after it starts.
  expect(sent('/logout')[0]?.headers.Token).toBe('mine')
  expect([stored('token'), stored('sellerUser')]).toEqual(['', ''])
  const handed = { linked: { userNo: '2' } }
  expect(push.mock.calls).toEqual([['packageCustomer1/login/index', null, undefined, handed]])
})

it('asks for a login that is no longer valid', async () => {
  const { sent } = await load({ '/user/getEncodeCodeForNewRegister': { mdata: { loginFlag: true } } })
  expect(sent('/user/getSwitchUserList')).toEqual([])
  expect(stored('token')).toBe('')
  expect(push.mock.lastCall?.[0]).toBe('packageCustomer1/login/index')
})

it('continues as another user only with a token for them', async () => {
  // The reply reads this variable at each request, so assigning it later changes the next answer.
  let mdata = {}
  startTestApp({ '/help/getAgencyToken': () => ({ mdata }) })
  $storage.set('token', 'agent')
  $storage.set('userView', '2')
  await switchAs({ agentUserNo: '1', targetUserNo: '2' })
  expect([stored('token'), stored('userView')]).toEqual(['agent', '2'])
  expect(restart).not.toHaveBeenCalled()
  expect(lastToast()).toBe('切换失败，请重试')

  mdata = { token: 'target' }
  // Not awaited: after a success switchAs never settles, and awaiting it would hang the test.
  void switchAs({ agentUserNo: '1', targetUserNo: '2' })
  await flushPromises()
  expect([stored('token'), stored('userView')]).toEqual(['target', ''])
  expect(restart).toHaveBeenCalledOnce()
})
