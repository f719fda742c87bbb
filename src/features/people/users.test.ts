import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { party, type Role } from '@/common/tables'
import { tap } from '@/components/testing'
import UserList from '@/pages/packageManager1/user-list/index.vue'
import { topPage } from '@/platform/pages'
import { actAs, standOn, startTestApp } from '@/testing'

const user = {
  userNo: '7',
  nickName: '小满',
  mobilePhone: '13812345678',
  preSetRole: 0,
  inviteCode: '8266',
  beInvitedCode: '8201',
  inviteUser: '阿青',
  registerTime: '2026-01-02 09:00:00',
  registerOperationRecordNo: '99',
  joinTime: '2026-01-03 09:00:00',
}

async function openList(view: Role, query = '') {
  const calls = startTestApp({
    '/systemBackground/getBusinessEntityUserList': { ldata: [user], mdata: { totalNum: 1 } },
    '/systemBackground/getBusinessEntityList': { ldata: [{ number: '5', name: '山外推广' }] },
  })
  actAs({ view })
  standOn(`/packageManager1/user-list/index${query}`)
  const page = mount(UserList)
  await flushPromises()
  const asked = () => calls.filter(({ path }) => path.endsWith('UserList')).at(-1)!.data
  return { page, asked }
}

it.each([
  [party.system, ['13812345678', '邀请用户', '加入时间', '金牌队长'], ['****']],
  [party.seller, ['138****5678', '邀请用户', '加入时间', '金牌队长'], ['13812345678']],
  [party.business, ['138****5678', '预设', '共1人'], ['13812345678', '邀请用户', '加入时间', '金牌队长']],
])('shows in role %s what that role may see', async (view, shown, hidden) => {
  const { page } = await openList(view)
  for (const text of shown) expect(page.text()).toContain(text)
  for (const text of hidden) expect(page.text()).not.toContain(text)
})

it('keeps the filter when the level changes, and forgets both on a reset', async () => {
  const { page, asked } = await openList(party.system, '?businessEntityNo=5')
  expect(asked()).toMatchObject({ businessEntityNo: '5', roleType: '', operateEntityType: '2' })
  await tap(page, '筛选')
  await flushPromises()
  expect(page.get('.znb-side-panel').text()).toContain('山外推广')
  await page.get('.znb-side-panel input').setValue('8266')
  await tap(page, '确认')
  await page.findAll('[role=tab]')[2]!.trigger('click')
  await flushPromises()
  expect(asked()).toMatchObject({ businessEntityNo: '5', roleType: '1', inviteCode: '8266', pageNo: '1' })
  await tap(page, '筛选')
  await tap(page, '重置')
  await tap(page, '确认')
  await flushPromises()
  expect(asked()).toMatchObject({ businessEntityNo: '', roleType: '', inviteCode: '' })
})

it('opens the user, and from the time of registration what happened then', async () => {
  const { page } = await openList(party.system)
  await tap(page, user.registerTime)
  await flushPromises()
  expect(topPage()).toMatchObject({
    route: 'packageManager1/operation-log/index',
    query: { selectLevel: '1' },
  })
  expect(JSON.parse(topPage()!.query.filterInfo!)).toEqual({ searchNumberType: '1', searchNumber: '99' })
  await page.get('article').trigger('click')
  await flushPromises()
  expect(topPage()).toMatchObject({ route: 'packageManager1/user-list/detail', query: { userNo: '7' } })
})
