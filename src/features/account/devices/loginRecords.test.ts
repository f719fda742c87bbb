/*
 * Drives the list of logins and the page of a single login through their real components, with
 * made-up server answers. `openList` and `openLogin` each start a fresh app in a given role and
 * return helpers for reading the page and the requests. The tests check which criteria are sent,
 * what each role gets to see, and what follows when a login is taken offline.
 */
import { party, type Role } from '@/common/tables'
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import DeviceManagement from '@/pages/packageCustomer1/mine-info/device-management.vue'
import LoginDetail from '@/pages/packageCustomer1/mine-info/login-detail.vue'
import { actAs, standOn, startTestApp, type SentCall } from '@/testing'
import type { LoginRecord } from './loginRecords'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
// Forgets the calls but keeps the resolved value of `push`, which is set only once above. The
// counts of `push` further down depend on it.
beforeEach(() => {
  vi.clearAllMocks()
})

const LIST = '/systemBackground/loginDeviceManagement'
const DETAIL = '/systemBackground/getLoginDeviceDetail'
const OFFLINE = '/systemBackground/loginDeviceOffline'

/**
 * `deviceType` 2 has no entry in `deviceTypes`, which is why the detail page is expected to show
 * that label without a value.
 */
const login: LoginRecord = { numberStr: '7', status: 1, entityType: 0, inviteCode: '8266', deviceType: 2 }

async function openList(view: Role, query = '') {
  const logins = [login]
  // Copied for each request, so a later change to `logins` shows only in the next answer and not
  // in rows already handed out.
  const calls = startTestApp({ [LIST]: () => ({ ldata: [...logins] }) })
  actAs({ view })
  const page = standOn(`/packageCustomer1/mine-info/device-management${query}`)
  const wrapper = mount(DeviceManagement)
  await flushPromises()
  const comeBack = () => (page.events.emit('hide'), page.events.emit('show'), flushPromises())
  // Worked out when it is called, so it tells of the latest request at that moment.
  return { wrapper, logins, comeBack, criteria: () => criteriaOf(calls.at(-1)!) }
}

/** What a call is limited to. */
const criteriaOf = ({ data }: SentCall) =>
  Object.fromEntries(
    ['status', 'inviteCode', 'sessionNo'].flatMap((name) => (data[name] ? [[name, data[name]]] : [])),
  )

it('shows users where they are logged in, and what became of it when they come back', async () => {
  const { wrapper, logins, comeBack, criteria } = await openList(party.user)
  expect(criteria()).toEqual({ status: '1' })
  expect(wrapper.text()).toContain('在线')
  logins[0] = { ...login, status: 0 }
  await comeBack()
  // Still one card: coming back replaces the row instead of adding the new state below the old
  // one.
  expect(wrapper.findAll('article')).toHaveLength(1)
  expect(wrapper.text()).toContain('离线')
})

it.each([
  [party.user, false],
  [party.business, true],
  [party.system, true],
  [party.seller, false],
])('lets view %i look for whose logins they are: %s', async (view, canSearch) => {
  const { wrapper } = await openList(view)
  await tap(wrapper, '筛选')
  await flushPromises()
  expect(wrapper.find('[placeholder=请输入邀请码]').exists()).toBe(canSearch)
})

it('keeps to whom the page was opened for until the filter is emptied', async () => {
  const { wrapper, criteria } = await openList(party.system, '?inviteCode=8266')
  expect(criteria()).toEqual({ inviteCode: '8266' })
  await tap(wrapper, '筛选')
  await flushPromises()
  await tap(wrapper, '重置')
  // Emptying the filter changes only what is being edited. The last request still has the invite
  // code until the choice is confirmed.
  expect(criteria()).toEqual({ inviteCode: '8266' })
  await tap(wrapper, '确认')
  await flushPromises()
  expect(criteria()).toEqual({})
})

async function openLogin(record: Partial<LoginRecord> = {}, view: Role = party.user, offline: object = {}) {
  const calls = startTestApp({
    [DETAIL]: { mdata: { loginDeviceDto: { ...login, ...record } } },
    [OFFLINE]: offline,
  })
  actAs({ view })
  standOn('/packageCustomer1/mine-info/login-detail?numberStr=7')
  // What a handler of the page throws, as on a refusal, ends here instead of surfacing in the test
  // run.
  const wrapper = mount(LoginDetail, { global: { config: { errorHandler: () => {} } } })
  await flushPromises()
  const row = (label: string) =>
    wrapper.findAll('.znb-row').find((row) => row.get('.znb-row__label').text() === label)
  return { wrapper, row, calls }
}

it('tells the system more of a login than others, and leads to the visit that it came from', async () => {
  for (const view of [party.user, party.business]) {
    const { row } = await openLogin({ loginActionRecordNo: '55' }, view)
    // `filter(row)` keeps the labels for which a row is found, so an empty list means that none of
    // the three is shown.
    expect(['代登用户', 'user-agent', '访问记录'].filter(row)).toEqual([])
    expect(row('设备类型')!.text()).toBe('设备类型')
  }
  // Even the system gets no link when the login has no record of a visit.
  expect((await openLogin({}, party.system)).row('查看详情')).toBeUndefined()
  const { row } = await openLogin({ loginActionRecordNo: '55' }, party.system)
  expect(row('代登用户')!.text()).toContain('-(-)')
  await row('查看详情')!.trigger('click')
  // The number passed on is that of the visit, 55, not that of the login, 7.
  expect(push.mock.lastCall?.[1]).toEqual({ number: '55', operateEntityType: '2' })
})

// The last two columns are how many offline requests are sent and how often another page is
// opened.
it.each([
  ['is asked first', false, {}, 0, 0],
  ['shows the list when it is done', true, {}, 1, 1],
  ['stays where it is when the server refuses', true, { result: 0, message: '无权限' }, 1, 0],
])('takes a login offline: %s', async (_, agrees, answer, requests, lists) => {
  // Only this case declines; the others count on the mocked confirmation agreeing by itself.
  if (!agrees) vi.mocked($toast.confirm).mockResolvedValueOnce(false)
  const { wrapper, calls } = await openLogin({}, party.user, answer)
  await tap(wrapper, '下线该设备')
  await flushPromises()
  expect(calls.filter(({ path }) => path === OFFLINE).map(({ data }) => data.number)).toEqual(
    Array(requests).fill('7'),
  )
  expect(push).toHaveBeenCalledTimes(lists)
})
