/*
 * Checks the pages around a captain's account: the way to the next level, income and balance
 * records, withdrawal, help, contact details and feedback. Each test prepares the answers, the
 * store where it is needed and the route, then mounts a page and follows what it sends, shows or
 * opens. Navigation is seen through one spy on the router and messages through the mocked
 * `$toast`; both are shared by all tests, so their calls are cleared before each one. The contact
 * and feedback tests make sure that the pages lead to the service and do not pretend to have
 * changed or sent something.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import Help from '@/pages/packageCustomer9/mine-info/help.vue'
import IncomeAccount from '@/pages/packageCustomer9/mine-info/income-account.vue'
import IncomeStatement from '@/pages/packageCustomer9/mine-info/income-statement.vue'
import Opinion from '@/pages/packageCustomer9/mine-info/opinion.vue'
import SetAliPayNumber from '@/pages/packageCustomer9/mine-info/set-ali-pay-number.vue'
import SetWeChatNumber from '@/pages/packageCustomer9/mine-info/set-we-chat-number.vue'
import { phone } from '@/platform/phone'
import { operatorOf } from '@/store/acting'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { useInfoStore } from '@/store/modules/info'
import { standOn, startTestApp, type SentCall } from '@/testing'
import AccountDetail from './AccountDetail.vue'
import LevelPrerogative from './LevelPrerogative.vue'

/**
 * Set up once for the whole file. Clearing the mocks forgets the calls but keeps this spy, while
 * restoring them would take it off.
 */
const push = vi.spyOn($nRouter, 'push')
/**
 * Gives undefined if no toast has been shown since the last clearing.
 */
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]
beforeEach(() => {
  vi.clearAllMocks()
})

/**
 * Swallows errors that reach Vue's handler, and gives templates the same router object that the
 * spy watches.
 */
const quiet = { global: { config: { errorHandler: () => {} }, mocks: { $nRouter } } }

/* ---- levels ---- */

it.each([
  ['1', '金牌队长', '高级队长'],
  [1, '金牌队长', '高级队长'],
  [0, '高级队长', '队长'],
  [undefined, '高级队长', '队长'],
])('shows role %s the way to the next level', async (distributionRole, next, current) => {
  // 30 of 10 is capped at 100%, and 200 of 800 makes 25%. The second task has no `buttonText` and
  // so gets no button.
  const tasks = [
    { title: '有效队长', nowAmount: 30, needAmount: 10, unit: '人', buttonText: '去邀请' },
    { title: '收益', nowAmount: 200, needAmount: 800, unit: '元' },
  ]
  startTestApp({ '/user/tutorApplication': { ldata: tasks } })
  standOn('captain')
  // The role may be a number or a string: '1' and 1 lead to 金牌队长, while 0 and a missing role fall
  // back to the lowest level.
  useUserInfoStore().setUserInfo({ avatarUrl: '', distributionRole })
  const wrapper = mount(LevelPrerogative, { props: { pageFlag: true }, ...quiet })
  await flushPromises()
  expect(wrapper.findAll('[role=tab]').map((tab) => tab.text())).toEqual([`${next}特权`, `${current}权益`])
  const widths = wrapper.findAll('.van-progress__portion').map((bar) => bar.attributes('style'))
  expect(widths).toEqual([expect.stringContaining('100%'), expect.stringContaining('25%')])
  expect(wrapper.findAll('article').map((task) => task.find('button').exists())).toEqual([true, false])

  await tap(wrapper, `${current}权益`)
  expect(wrapper.emitted('change-item')).toEqual([[false]])
  // The component just emits the choice; the tasks go away once the parent has changed `pageFlag`,
  // which the test does here itself.
  await wrapper.setProps({ pageFlag: false })
  expect(wrapper.text()).not.toContain('晋升任务')
})

/* ---- income ---- */

const BILLS = '/user/getDistributorBill'

it('shows the income of the platform that was chosen last', async () => {
  // Keeps the resolver of each pending request under its path and platform, such as
  // "/user/getPredictReceipt 2", so that the answers can be given in any order.
  const waiting = new Map<unknown, (answer: object) => void>()
  const later = ({ path, data }: SentCall) =>
    new Promise<object>((resolve) => waiting.set(`${path} ${String(data.allianceType)}`, resolve))
  startTestApp({
    '/productOrder/getAllianceList': {
      ldata: [
        { code: 0, label: '淘宝' },
        { code: 2, label: '京东' },
      ],
    },
    '/user/getPredictReceipt': later,
    [BILLS]: later,
  })
  standOn('/packageCustomer9/mine-info/income-statement')
  const wrapper = mount(IncomeStatement, quiet)
  await flushPromises()
  // Nothing has been answered yet, so the amounts are placeholders and not zeros.
  expect(wrapper.get('dl').text()).toContain('--')
  await wrapper.findAll('[role=tab]')[1]!.trigger('click')
  // The chosen platform 2 is answered first and the abandoned 0 last. An answer that comes late
  // must not replace the newer one.
  for (const code of [2, 0]) {
    waiting.get(`/user/getPredictReceipt ${code}`)!({ mdata: { todayPredictReceipt: `${code}.50` } })
    waiting.get(`${BILLS} ${code}`)!({ ldata: [{ dateStr: `2026-1${code}`, statusStr: '账单未结算' }] })
    await flushPromises()
  }
  expect(wrapper.get('dl').text()).toContain('¥2.50')
  // A heading row and a single bill: the rows of platform 0 were neither shown nor added.
  expect(wrapper.findAll('.row').map((row) => row.text())).toEqual([
    expect.stringContaining('日期'),
    expect.stringContaining('2026-12'),
  ])
})

it('asks for no bill as long as there is no platform', async () => {
  const calls = startTestApp({ '/productOrder/getAllianceList': {} })
  const page = standOn('/packageCustomer9/mine-info/income-statement')
  mount(IncomeStatement, quiet)
  // Reaches the bottom once while the platforms are still being loaded and once after they turned
  // out to be empty; neither may ask for bills, nor for the platforms again.
  page.events.emit('reachBottom')
  await flushPromises()
  page.events.emit('reachBottom')
  await flushPromises()
  expect(calls.map(({ path }) => path)).toEqual(['/productOrder/getAllianceList'])
})

it.each([
  ['all', '0'],
  ['in', '1'],
  ['out', '-1'],
  ['other', '2'],
])('lists balance records of the kind "%s"', async (listType, directionCode) => {
  // The four rows cover the flags. The first opens a withdrawal by its `orderNo`; the second, with
  // `withdrewDetailFlag` false, opens an account record by its `number`. The third is shown
  // without details, and the fourth has no `showFlag` and is left out.
  const ldata = [
    { number: '11', orderNo: '1', showFlag: 1, showDetailFlag: 1 },
    { number: '12', orderNo: '2', showFlag: 1, showDetailFlag: 1, withdrewDetailFlag: false },
    { orderNo: '3', showFlag: 1 },
    { orderNo: '4' },
  ]
  const calls = startTestApp({ '/accountBalanceRecord/list': { ldata } })
  standOn('/packageCustomer9/mine-info/account-detail')
  const wrapper = mount(AccountDetail, { props: { listType } })
  await flushPromises()
  expect(calls[0]!.data).toMatchObject({ balanceTypeCode: '0', directionCode, pageNo: '1', pageSize: '10' })
  const records = wrapper.findAll('article')
  expect(records).toHaveLength(3)
  // The third record has a button as well, but clicking it leads nowhere, hence two calls for
  // three clicks.
  for (const record of records) await record.get('button').trigger('click')
  expect(push.mock.calls).toEqual([
    ['/packageCustomer1/fund/withdraw/result', { withdrawNo: '1' }],
    ['/packageCustomer1/fund/account/detail', { recordNo: '12' }],
  ])
})

it('withdraws from the own account, unless the server locks it', async () => {
  for (const withdrawableFlag of [0, 1]) {
    startTestApp({
      '/user/getUserAmount': { mdata: { amount: '8.00', withdrawableFlag } },
      '/accountBalanceRecord/list': {},
    })
    useInfoStore().setUserInfoForSeller({ customerNo: '30', accountBalanceNo: '70' })
    standOn('/packageCustomer9/mine-info/income-account')
    const wrapper = mount(IncomeAccount, quiet)
    await flushPromises()
    await tap(wrapper, '立即提现')
    await flushPromises()
    // Calls are not cleared between the rounds, so the total is 0 after the locked account and 1
    // after the open one, the same as the flag.
    expect(push).toHaveBeenCalledTimes(withdrawableFlag)
  }
  expect(push.mock.lastCall?.[1]).toEqual({ number: '70', enable: true })
  // The operator has to be switched to the customer as well, because the withdrawal that follows
  // is made for that account.
  expect(operatorOf().operator()).toMatchObject({
    operateEntityType: '7',
    operatedEntityNo: '30',
  })
})

/* ---- help and contact ---- */

it('opens the answer that it is asked for, with what the server says of it', async () => {
  startTestApp({ '/productOrder/getNotice': { mdata: { notice: '付款后同步' } } })
  // The query chooses the entry: 5 opens 订单说明 and leaves the others closed.
  standOn('/packageCustomer9/mine-info/help?value=5')
  const wrapper = mount(Help)
  await flushPromises()
  const open = wrapper.findAll('.van-collapse-item__title--expanded')
  expect(open.map((title) => title.text())).toEqual([expect.stringContaining('订单说明')])
  expect(wrapper.text()).toContain('付款后同步')
})

it.each([
  [SetWeChatNumber, ['xiaoman_01', '10001', '13800000000'], ['', '0123456', '1234', '小满']],
  [SetAliPayNumber, ['13800000000', 'a@b.cn'], ['', '12345', 'a@b']],
])('changes no contact by itself, but leads to the service', async (page, good, bad) => {
  startTestApp()
  useUserInfoStore().setUserInfo({ avatarUrl: '', wechatNumber: good[0], alipayNumber: good[0] })
  standOn('/packageCustomer9/mine-info/set')
  const wrapper = mount(page)
  const input = wrapper.get('input')
  // The field starts with the contact stored for the user.
  expect(input.element.value).toBe(good[0])
  for (const text of [...good, ...bad]) {
    // Cleared for each text, so the number of questions below belongs to that text alone.
    vi.clearAllMocks()
    await input.setValue(text)
    await wrapper.get('form').trigger('submit')
    // The text is part of the comparison so that a failure names the input that caused it.
    expect([text, vi.mocked($toast.ask).mock.calls.length]).toEqual([text, good.includes(text) ? 1 : 0])
  }
  // The last text tried is a bad one, so this is the message for a refused input.
  expect(lastToast()).toMatch(/^请输入正确的/)
})

it('hands feedback to the service instead of claiming that it was sent', async () => {
  const calls = startTestApp({
    '/getLoginStatus': {},
    '/chat/createChatRoom': { mdata: { chatRoomNo: '9' } },
  })
  const copied = vi.spyOn(phone, 'copy').mockResolvedValue()
  vi.mocked($toast.ask).mockResolvedValue(true)
  const page = standOn('/packageCustomer9/mine-info/opinion?source=password')
  const wrapper = mount(Opinion)
  // The title follows the `source` in the query.
  expect(page.title).toBe('忘记密码')
  const submit = async (text: string) => {
    await wrapper.get('textarea').setValue(text)
    await wrapper.get('form').trigger('submit')
    await flushPromises()
  }
  // Eleven characters with the blanks but nine without them, so blanks do not count towards the
  // minimum of ten.
  await submit('一二三 四五六 七八九')
  expect(lastToast()).toBe('请填写10个字以上的问题描述')
  expect(calls).toEqual([])
  // Exactly ten characters are enough.
  await submit('一二三四五六七八九十')
  // The text is copied so that the user can paste it into the chat that is opened next.
  expect(copied).toHaveBeenCalledWith('一二三四五六七八九十')
  expect(calls.at(-1)!.path).toBe('/chat/createChatRoom')
})
