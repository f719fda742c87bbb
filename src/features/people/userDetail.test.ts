import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { party, type Role } from '@/common/tables'
import { tap } from '@/components/testing'
import UserPage from '@/pages/packageManager1/user-list/detail.vue'
import PortraitPage from '@/pages/packageManager1/personas/index.vue'
import { topPage } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { actAs, standOn, startTestApp } from '@/testing'

const user = {
  userNo: '7',
  nickName: '小满',
  mobilePhone: '13812345678',
  inviteCode: '8266',
  distributionRole: 1,
}
const task = { title: '直属有效队长', nowAmount: 3, needAmount: 10, unit: '人' }

async function openUser(view: Role, fields: object = {}, ownLevel = 0) {
  const answers = [{ result: 0 }, { mdata: { copyText: '来山外小集' } }]
  startTestApp({
    '/businessEntity/getUserDetails': { mdata: { ...user, ...fields }, ldata: [task] },
    '/user/getInvitationUrl': () => answers.shift()!,
  })
  actAs({ view })
  useUserInfoStore().setUserInfo({ avatarUrl: '', validDistRole: ownLevel })
  standOn('/packageManager1/user-list/detail?userNo=7')
  const page = mount(UserPage)
  await flushPromises()
  const row = (label: string) => page.findAll('.znb-row').find((row) => row.text().startsWith(label))
  return { page, row }
}

it.each([
  {
    view: party.user,
    ownLevel: 0,
    hidden: ['累计收益', '真实级别', '归属的团队', '登录记录', '13812345678'],
  },
  { view: party.user, ownLevel: 2, shown: ['真实级别', '预设级别--'], hidden: ['累计收益', '归属的团队'] },
  {
    view: party.business,
    shown: ['累计收益', '归属的团队', '138****5678'],
    hidden: ['登录记录', '邀请链接'],
  },
  { view: party.system, shown: ['13812345678', '邀请链接', '代理登录', '商家邀请码-'], hidden: ['****'] },
])('shows in role $view (own level $ownLevel) what is for them', async (one) => {
  const { page } = await openUser(one.view, {}, one.ownLevel)
  for (const text of ['注册时间', '他的订单', ...(one.shown ?? [])]) expect(page.text()).toContain(text)
  for (const text of one.hidden) expect(page.text()).not.toContain(text)
})

it.each([
  { fields: { preSetRole: null }, badge: '高级队长', preset: '--', opens: true, tasks: true },
  { fields: { preSetRole: 0 }, badge: '高级队长', preset: '队长', opens: true, tasks: true },
  { fields: { preSetRole: '2' }, badge: '金牌队长', preset: '金牌队长', opens: false, tasks: true },
  { fields: { distributionRole: '2' }, badge: '金牌队长', preset: '--', opens: false, tasks: false },
])('knows the level for $fields', async ({ fields, badge, preset, opens, tasks }) => {
  const { page, row } = await openUser(party.business, fields)
  expect(page.get('.level').text()).toBe(badge)
  expect(page.text().includes('金牌队长任务直属有效队长3/10人')).toBe(tasks)
  expect(row('预设级别')!.text()).toBe(`预设级别${preset}`)
  await row('预设级别')!.trigger('click')
  await flushPromises()
  expect(topPage()!.route.includes('preset-level')).toBe(opens)
})

it('opens a team only for those who may see it', async () => {
  const { row } = await openUser(party.business, { seeTeamFlag: false, teamPersonTotal: 4 })
  await row('拥有的团队4人')!.trigger('click')
  await flushPromises()
  expect(topPage()!.route).toBe('packageManager1/user-list/detail')
})

it('copies the invitation, also when it did not come at first', async () => {
  const copy = vi.fn(async () => {})
  usePhone({ copy })
  const { page } = await openUser(party.system)
  await tap(page, '获取邀请链接')
  await flushPromises()
  expect(copy).toHaveBeenCalledExactlyOnceWith('来山外小集')
})

it.each([
  [{}, ['性别-', '年龄-', '半年内消费笔数笔']],
  [
    {
      basicPortrait: { sex: 0, age: 0 },
      consumptionPortrait: { orderQuantity: 0, totalOrderAmount: '9.90' },
    },
    ['性别未知', '年龄0', '职业-', '笔数0笔', '¥9.90'],
  ],
])('draws the portrait %o', async (mdata, texts) => {
  startTestApp({ '/user/getUserPortrait': { mdata } })
  standOn('/packageManager1/personas/index?userNo=7')
  const page = mount(PortraitPage)
  await flushPromises()
  for (const text of texts) expect(page.text()).toContain(text)
})
