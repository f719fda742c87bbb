import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import PresetLevel from '@/pages/packageManager9/preset-level/preset-level.vue'
import SystemAmount from '@/pages/packageManager9/preset-level/system-preset-amount.vue'
import Team from '@/pages/packageManager9/team/index.vue'
import { topPage } from '@/platform/pages'
import { actAs, standOn, startTestApp } from '@/testing'
afterEach(() => {
  vi.useRealTimers()
  vi.clearAllMocks()
})

it('hides the phones of a team from everybody, and its business party from all but the system', async () => {
  const member = {
    userNo: '7',
    mobilePhone: '13812345678',
    bizInviteCode: 'B1',
    businessEntityName: '山外推广',
  }
  const calls = startTestApp({
    '/user/newTeamManagement': { ldata: [member], mdata: { totalNum: 1 } },
    '/user/getTeamRelationTypeList': { ldata: [{ teamRelationType: 2, teamRelationComment: '间接邀请' }] },
  })
  standOn('/team?userNo=5')
  const page = mount(Team)
  for (const [view, shown] of [
    [party.system, true],
    [party.business, false],
  ] as const) {
    actAs({ view })
    await flushPromises()
    expect(page.text()).toContain('138****5678')
    expect(page.text().includes('山外推广')).toBe(shown)
  }
  expect(calls.find(({ path }) => path.endsWith('Management'))!.data).toMatchObject({ userNo: '5' })
})

async function openLevel(query: string, user: object = {}) {
  const calls = startTestApp({
    '/preSetDistRole/showUserPreSetDistRoleMsg': {
      mdata: {
        userPreSetDistRoleMsgDto: {
          choiceRoleMap: [
            { key: 1, value: '高级队长' },
            { key: 2, value: '金牌队长' },
          ],
          nickName: '小满',
          preSetDistRole: '金牌队长',
          ...user,
        },
      },
    },
    '/preSetDistRole/showPreSetDistRoleAmount': {
      mdata: { bizPreSetRoleAmountDto: { goldenTutorRemainNumStr: '61' } },
    },
    '/preSetDistRole/showPreSetSeniorCaptRoleAmount': {
      mdata: { preSetSeniorCaptRoleAmountDto: { remainNumStr: '62' } },
    },
    '/preSetDistRole/updateUserPreSetDistRole': {},
  })
  standOn('/user')
  standOn(`/level${query}`)
  const page = mount(PresetLevel)
  await flushPromises()
  return { page, saved: () => calls.filter(({ path }) => path.includes('/update')).map(({ data }) => data) }
}

it.each([
  ['?userNo=5&type=0', '62'],
  ['?userNo=5&type=1', '61'],
  ['?userNo=5', '61'],
])('shows how many levels are left: %s', async (query, left) => {
  expect((await openLevel(query)).page.get('details').text()).toContain(left)
})

it.each(['暂未设置', '', undefined])(
  'sets a level without a date once, where it was %o',
  async (expireTimeStr) => {
    vi.useFakeTimers({ toFake: ['setTimeout'] })
    const { page, saved } = await openLevel('?userNo=5&type=1', { expireTimeStr })
    await page.get('form').trigger('submit')
    await flushPromises()
    await page.get('form').trigger('submit')
    await flushPromises()
    expect($toast.ask).toHaveBeenCalledWith('是否将小满的级别预设为金牌队长？', undefined)
    expect(saved()).toMatchObject([{ userNo: '5', preSetDistRole: '2', expireTimeStr: '暂未设置' }])
    await vi.advanceTimersByTimeAsync(3000)
    await flushPromises()
    expect(topPage()!.route).toBe('user')
  },
)

it('takes the date away with the level that it was for', async () => {
  const { page, saved } = await openLevel('?userNo=5&type=1', { expireTimeStr: '2027-01-31' })
  page.getComponent({ name: 'znb-wheel' }).vm.$emit('confirm', '1')
  await page.get('form').trigger('submit')
  await flushPromises()
  expect($toast.ask).not.toHaveBeenCalled() // whoever has chosen it knows
  expect(saved()).toMatchObject([{ preSetDistRole: '1', expireTimeStr: '暂未设置' }])
})

it('counts what a business party has used', async () => {
  const calls = startTestApp({
    '/systemBackground/getBusinessEntityInfo': { mdata: { number: '9', name: '山外推广' } },
    '/preSetDistRole/showPreSetDistRoleAmount': {
      mdata: {
        bizPreSetRoleAmountDto: {
          goldenTutorTotalNumStr: '10',
          goldenTutorRemainNumStr: '3',
          goldenTutorTalkNumStr: '12',
          goldenTutorPerSetTutorBasicsNumStr: '2',
          goldenTutorPerSetTutorTalkNumStr: '3',
          goldenTutorPerSetTutorRemainNumStr: '1',
        },
      },
    },
    '/preSetDistRole/updateNegotiationNumForGoldenCapt': {},
  })
  standOn('/amount?bizNo=9&name=别家')
  const page = mount(SystemAmount)
  await flushPromises()
  for (const line of ['山外推广', '已用预设金牌队长数7', '（ C=c1+c2 ）5', '已用金牌队长预设高级队长数4'])
    expect(page.text()).toContain(line)
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(calls.at(-1)!.data).toMatchObject({ bizNo: '9', negotiationNum: '12' })
})
