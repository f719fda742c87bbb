/*
 * Mounts the club's invitation pages and the square block against a simulated server, taps buttons
 * by their names, and checks what is shown and what was sent. `start` signs in customer 3, who
 * also acts for seller 80, and returns a reader of the requests for one path; `open` adds a
 * mounted page and a `touch` that waits until the page has settled. The tests go from the lists to
 * a single invitation and then to the making of a new one. They share the mocked `$toast`, whose
 * calls are cleared before each test.
 */
import { flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { isShown, tap, withOverlays } from '@/components/testing'
import { drawBlock } from '@/features/storefront/testing'
import Create from '@/pages/packageCustomer1/customer/Invitation/invitation.vue'
import Detail from '@/pages/packageCustomer1/customer/Invitation/detail.vue'
import Square from '@/pages/packageCustomer1/customer/Invitation/square.vue'
import { topPage } from '@/platform/pages'
import { phone } from '@/platform/phone'
import { useInfoStore } from '@/store/modules/info'
import { asEntity } from '@/store/acting'
import { actAs, choose, standOn, startTestApp, type SentCall } from '@/testing'
import TimeLeft from '../TimeLeft.vue'
import SquareBlock from './shop-meet-square.vue'

// Without this, a message from an earlier test would count in checks such as the one that `$toast`
// has not been called with certain words.
beforeEach(() => void vi.clearAllMocks())
// Some tests fake the clock; the real one comes back even if they fail halfway.
afterEach(() => void vi.useRealTimers())

const ROUTE = '/packageCustomer1/customer/Invitation'
/**
 * The keys are the types sent to `popupInfo`. For one that isn't listed, such as 6 for a new
 * invitation, the title is undefined and the text remains.
 */
const popups = { 0: '确认报名', 1: '报名成功', 2: '选定 TA', 4: '取消报名吗', 5: '你已被选定' }

/**
 * The given replies are spread last, so a test can replace any of the usual ones, the login
 * included.
 */
async function start(replies: Parameters<typeof startTestApp>[0], url: string) {
  const calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/page/config': { mdata: {} },
    '/inviteAppointment/popupInfo': ({ data }) => ({
      mdata: { title: popups[String(data.type) as unknown as 0], data: '请在公共场所见面' },
    }),
    ...replies,
  })
  useInfoStore().setUserInfoForSeller({ customerNo: '3', phone: '13800000000' })
  actAs({ entity: asEntity('80', party.seller) })
  standOn('before')
  standOn(url)
  return (path: string) =>
    calls.filter((call) => call.path === `/inviteAppointment/${path}`).map(({ data }) => data)
}

async function open(page: object, replies: Parameters<typeof startTestApp>[0], url: string) {
  const sent = await start(replies, url)
  const wrapper = mount(withOverlays(page as typeof Detail))
  // What a dynamic import brings may ask the server in its turn, hence a second flush after the
  // imports.
  const settled = async () => {
    await flushPromises()
    await vi.dynamicImportSettled()
    await flushPromises()
  }
  await settled()
  const touch = (name: string) => tap(wrapper, name).then(settled)
  return { wrapper, sent, settled, touch }
}

/* ---- lists ---- */

const rows = [{ number: '1', status: 0, unitPrice: '200', isCreator: false }]

it('sorts by several things at once, and remembers the direction of those that are off', async () => {
  const { sent, touch } = await open(
    Square,
    { '/inviteAppointment/list': { ldata: rows } },
    `${ROUTE}/square`,
  )
  await touch('金额')
  await touch('邀约时间换方向')
  await touch('邀约时间')
  await touch('金额')
  // One entry for each time the list was loaded: once at the start and once after each of the four
  // taps.
  const sorts = sent('list').map(({ amountSort, startTimeSort }) => [amountSort, startTimeSort])
  // The second tap turns the direction of a sort that is still off, so the request stays at amount
  // '0'; the third switches it on and sends '1'. The last switches the amount off again. The
  // mapping fills `[]` up to two undefined values, as in the requests.
  expect(sorts).toEqual([[], ['0'], ['0'], ['0', '1'], [undefined, '1']].map(([one, other]) => [one, other]))
})

// An answer without data counts as a success; just an explicit `false` asks for the verification.
// The last column is how often the list is loaded: a success loads it again, a missing
// verification doesn't.
it.each([
  ['报名成功', { faceVerifyPassed: true }, 2],
  ['报名成功', undefined, 2],
  ['请先进行实名认证', { faceVerifyPassed: false }, 1],
])('after an application says "%s"', async (text, mdata, loads) => {
  const { wrapper, sent, touch } = await open(
    Square,
    { '/inviteAppointment/list': { ldata: rows }, '/inviteAppointment/apply': { mdata } },
    `${ROUTE}/square`,
  )
  await touch('立即报名')
  await touch('确定报名')
  expect(sent('apply')).toMatchObject([{ number: '1' }])
  expect(wrapper.text()).toContain(text)
  expect(sent('list')).toHaveLength(loads)
})

it('asks visitors for their login before anything else, and tells a success without the tenant’s words', async () => {
  // The reply reads this at each request, so changing it below logs the user in for the second
  // visit.
  let loginStatus = 0
  const replies = {
    '/getLoginStatus': () => ({ mdata: { loginStatus } }),
    '/inviteAppointment/popupInfo': ({ data }: SentCall) =>
      data.type === '0' ? { mdata: { title: '确认报名' } } : { result: 0, message: '系统繁忙' },
    '/inviteAppointment/list': { ldata: rows },
    '/inviteAppointment/apply': {},
  }
  const visit = await open(Square, replies, `${ROUTE}/square`)
  await visit.touch('立即报名')
  // The tenant's question isn't even asked for while nobody is logged in.
  expect(visit.sent('popupInfo')).toEqual([])

  loginStatus = 1
  const { wrapper, touch } = await open(Square, replies, `${ROUTE}/square`)
  await touch('立即报名')
  await touch('确定报名')
  // The words for type 1 are refused here, so the page falls back on its own, and the refusal of
  // the words isn't shown as if the application had failed.
  expect(wrapper.text()).toContain('操作成功')
  expect($toast).not.toHaveBeenCalledWith('系统繁忙')
})

it('lets only those apply who have nothing to do with an invitation yet', async () => {
  const ldata = [
    { number: '1', status: 0, isCreator: false },
    { number: '2', status: 0, isCreator: true },
    { number: '3', status: 0, isCreator: false, relationType: 0 },
    { number: '4', status: 0, isCreator: false, relationType: '1' },
    { number: '5', status: 1, isCreator: false },
  ]
  const sent = await start({ '/inviteAppointment/list': { ldata } }, 'packageCustomer1/home/user-defined')
  const block = await drawBlock(SquareBlock)
  const cards = block
    .findAll('article')
    .map((card) => [card.get('.tag').text(), card.findAll('button').map((button) => button.text())])
  // An ongoing invitation shows the user's relation in place of its state. The relation comes once
  // as a number and once as text, and both must be understood.
  expect(cards).toEqual([
    ['进行中', ['分享', '立即报名']],
    ['进行中', ['分享']],
    ['已报名', ['分享']],
    ['已选定', ['分享']],
    ['已结束', ['分享']],
  ])
  // Although `start` acts for seller 80, the block asks for the customer: type 7 and number 3, as
  // both the one who acts and the one acted for.
  const own = { customerNo: '3', operateEntityNo: '3', operatedEntityNo: '3', operateEntityType: '7' }
  expect(sent('list')).toMatchObject([{ type: '2', pageNo: '1', ...own }])
})

/* ---- one invitation ---- */

const invitation = { number: '1', status: 0, createNo: '9', unitPrice: '200' }
/**
 * `query` is put behind `number=1`, so it has to begin with `&`.
 */
const detail = (mdata: object, replies = {}, query = '') =>
  open(Detail, { '/inviteAppointment/detail': { mdata }, ...replies }, `${ROUTE}/detail?number=1${query}`)
/**
 * Customer 3 is the one signed in, so this makes the user an applicant: 0 is still waiting, 1 has
 * been chosen.
 */
const applied = (type: number) => ({ applyCustomerInfoList: [{ customerNo: '3', nickName: '小满', type }] })

// Each row changes an ongoing invitation of customer 9. The address carries text, and 'false' is
// truthy in JavaScript, so the flag must be read by its value. A manager who has applied keeps the
// way to withdraw beside the manager's buttons.
it.each([
  ['the host', { createNo: '3' }, '', ['分享', '结束邀约']],
  ['the host, once it has ended', { createNo: '3', status: 1 }, '', ['分享']],
  ['an applicant', applied(0), '', ['分享', '取消报名']],
  ['anybody else', {}, '', ['分享', '立即报名']],
  ['anybody else, once it has ended', { status: 1 }, '', ['分享']],
  ['somebody whose address says no manager', {}, '&isAdmin=false', ['分享', '立即报名']],
  ['a manager', {}, '&isAdmin=true', ['删除邀约', '结束邀约']],
  ['a manager who has applied', applied(0), '&isAdmin=true', ['删除邀约', '结束邀约', '取消报名']],
])('offers %s what they can do', async (_, own, query, buttons) => {
  const { wrapper, sent } = await detail({ ...invitation, ...own }, {}, query)
  expect(wrapper.findAll('.znb-actions button').map((button) => button.text())).toEqual(buttons)
  // A manager asks for seller 80 with type 3, everybody else for themselves with type 7.
  const [type, number] = query.includes('true') ? ['3', '80'] : ['7', '3']
  expect(sent('detail')).toMatchObject([{ operateEntityType: type, operatedEntityNo: number }])
})

it('has the host pay for whom they choose', async () => {
  // Customer 6 has been chosen already, so the tap has to lead to an order for customer 5.
  const applicants = [
    { customerNo: '5', type: 0 },
    { customerNo: '6', type: 1 },
  ]
  const { sent, touch } = await detail(
    { ...invitation, createNo: '3', applyCustomerInfoList: applicants },
    { '/inviteAppointment/placeOrder': { mdata: { data: '88' } } },
  )
  await touch('选TA')
  await touch('继续支付')
  expect(sent('placeOrder')).toMatchObject([{ number: '1', customerNo: '5' }])
  // The order's number comes from the answer and is handed on to the payment page, which is now on
  // top.
  expect(topPage()).toMatchObject({
    route: 'packageCustomer1/fund/recharge/index',
    kept: { order: { number: '88' } },
  })
})

it('cancels an application unless the applicant has been chosen, and says why it can’t', async () => {
  const refusal = { '/inviteAppointment/cancelApply': { result: 0, message: '活动就要开始了' } }
  // A waiting applicant is asked first; the request then goes out, and the server's reason is
  // added to the page's own words.
  const waiting = await detail({ ...invitation, ...applied(0) }, refusal)
  await waiting.touch('取消报名')
  await waiting.touch('确定取消')
  expect($toast).toHaveBeenLastCalledWith('取消失败：活动就要开始了')

  // For a chosen applicant the same button explains and ends there: closing the popup sends no
  // `cancelApply`.
  const chosen = await detail({ ...invitation, ...applied(1) }, refusal)
  await chosen.touch('取消报名')
  expect(chosen.wrapper.text()).toContain('你已被选定')
  await chosen.touch('我知道了')
  expect(chosen.sent('cancelApply')).toEqual([])
})

it('shares a link to those who have applied, and the words around it', async () => {
  const copied = vi.spyOn(phone, 'copy').mockResolvedValue()
  const data = '帮我看看选谁：\nhttps://club.example/a\n复制链接打开'
  const { wrapper, touch } = await detail(
    { ...invitation, createNo: '3', applyCustomerInfoList: [] },
    { '/inviteAppointment/createUrl': { mdata: { data } } },
  )
  await touch('分享报名人')
  expect(wrapper.text()).toContain('帮我看看选谁')
  await touch('复制')
  // First the link alone, cut out of the lines around it, then the whole text.
  expect(copied.mock.calls).toEqual([['https://club.example/a'], [data]])
})

// Days may take three digits, the other parts are filled up to two. A time that has passed gives
// zeros, not negative numbers.
it.each([
  [{ day: 123, hour: 4, minute: 5 }, '123天04时05分00秒'],
  [{ day: -1 }, '00天00时00分00秒'],
])('counts down', (ahead, text) => {
  // The clock stands still from here, so the seconds are exactly 00.
  vi.useFakeTimers({ now: new Date('2026-12-24T10:00:00') })
  let until = dayjs()
  for (const [unit, count] of Object.entries(ahead)) until = until.add(count, unit as 'day')
  const left = mount(TimeLeft, { props: { until: until.format('YYYY-MM-DD HH:mm:ss') } })
  expect(left.text().replace(/\s/g, '')).toBe(text)
  left.unmount()
})

/* ---- a new one ---- */

it('publishes an invitation, or keeps it until the name of its host is verified', async () => {
  // Just the date is faked: the timers stay real, so that waiting for the page still works. One
  // hour from 23:00 on the last day of the year also crosses into the next year.
  vi.useFakeTimers({ now: new Date('2026-12-31T23:00:00'), toFake: ['Date'] })
  const labelList = [1, 2, 3, 4, 5].map((number) => ({ number, name: `活动${number}` }))
  // Read anew at each save, so the test changes the server's mind between submissions.
  let answer: object = { result: 0, message: '请换一个地点' }
  const { wrapper, sent, settled, touch } = await open(
    Create,
    {
      '/label/category/getListByLoginApp': { ldata: [{ labelList }] },
      '/inviteAppointment/save': () => answer,
    },
    `${ROUTE}/invitation`,
  )
  await touch('我知道了')
  document.dispatchEvent(new Event('pointerdown'))
  // Five labels are tapped and four may be chosen; the fifth brings the message and is missing
  // from `labelNoList` below.
  for (const { name } of labelList) await touch(name)
  expect($toast).toHaveBeenLastCalledWith('邀约选择个数不能超出4个')
  await wrapper.get('[placeholder=请输入邀约价格]').setValue('200')
  await wrapper.get('[placeholder=请输入邀约人数]').setValue('2')
  const submit = async () => {
    await wrapper.get('form').trigger('submit')
    await settled()
  }
  // Without a place the form stops before the server: the first `save` checked below has one
  // already.
  await submit()
  expect($toast).toHaveBeenLastCalledWith('请添加活动地点')
  await wrapper
    .findAll('.znb-row')
    .find((row) => row.text().includes('添加地点'))!
    .trigger('click')
  await flushPromises()
  await choose({ detailSite: '茶室', address: '杭州市茶室', longitude: 120, latitude: 30, townNo: '1' })
  await submit()
  expect(sent('popupInfo')).toHaveLength(1) // the notice, which doesn't come again
  answer = { mdata: { faceVerifyPassed: false } }
  await submit()
  // The first save is the one the server refused. The end is the start plus the duration of one
  // hour, and the phone number is that of the signed-in user.
  expect(sent('save')[0]).toMatchObject({
    labelNoList: ['1', '2', '3', '4'],
    startTime: '2026-12-31 23:00:00',
    duration: 1,
    expirationTime: '2027-01-01 00:00:00',
    unitPrice: '200',
    phone: '13800000000',
    inviteNumber: '2',
    address: '杭州市茶室',
    detailSite: '茶室',
    longitude: 120,
    latitude: 30,
    rushOrder: 0,
    explosiveOrder: 0,
  })
  expect(wrapper.findAll('button').some((one) => one.text() === '去实名认证' && isShown(one))).toBe(true)
  expect(topPage()).toMatchObject({ route: `${ROUTE}/invitation`.slice(1) })
  // Until the host is verified the page stays on top and still counts as unsaved, so the same form
  // can be submitted again.
  expect(topPage()!.hasUnsaved?.()).toBe(true)

  answer = { mdata: { faceVerifyPassed: true } }
  await submit()
  // Routes of pages have no slash in front, hence the `slice`.
  expect(topPage()).toMatchObject({ route: `${ROUTE}/inv-list`.slice(1) })
})

it('asks before an application also where the tenant has written nothing about it, and again without an answer', async () => {
  // The first application fails as if there were no network, and the next one succeeds.
  let isLost = true
  const answer = () => {
    if (!isLost) return {}
    isLost = false
    throw new TypeError('no network')
  }
  // An answer without data stands for a tenant who has written nothing; the page then asks with
  // its own question.
  const silent = { '/inviteAppointment/popupInfo': {}, '/inviteAppointment/apply': answer }
  const { wrapper, sent, touch } = await detail(invitation, silent)
  await touch('立即报名')
  expect(wrapper.text()).toContain('确定报名？')
  await touch('确定报名')
  // The question is there again after the failure, so the user can confirm once more; that makes
  // the two requests counted below.
  expect(wrapper.text()).toContain('确定报名？')
  await touch('确定报名')
  expect(sent('apply')).toHaveLength(2)
  expect(wrapper.text()).toContain('操作成功')
})
