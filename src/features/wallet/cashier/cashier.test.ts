import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { OFFLINE } from '@/common/api/base'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import Cashier from '@/pages/packageCustomer1/fund/recharge/index.vue'
import Result from '@/pages/packageCustomer1/fund/recharge/result.vue'
import { back, topPage } from '@/platform/pages'
import { PhoneError, usePhone } from '@/platform/phone'
import { useInfoStore } from '@/store/modules/info'
import { standOn, startTestApp, type SentCall } from '@/testing'
import type { DueOrder } from './dueOrder'
import type { TopUp } from './topUp'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const RESULT = 'packageCustomer1/fund/recharge/result'
const lost = () => new Response('', { status: 502 })

async function open(
  query: string,
  replies: Parameters<typeof startTestApp>[0],
  kept: { topUp?: TopUp; order?: DueOrder } = {},
) {
  vi.mocked($toast).mockClear()
  const calls = startTestApp({ '/getLoginStatus': { mdata: { loginStatus: 1 } }, ...replies })
  useInfoStore().setUserInfoForSeller({ number: '4', accountBalanceNo: '6' })
  standOn('orders')
  Object.assign(standOn(`/packageCustomer1/fund/recharge/index?${query}`).kept, kept)
  const cashier = mount(Cashier)
  await flushPromises()
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  const wait = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    await flushPromises()
  }
  const pick = (title: string) =>
    cashier
      .findAll('.cashier__group button')
      .find((button) => button.text().includes(title))!
      .trigger('click')
  return { cashier, sent, wait, pick }
}

/* ---- an order ---- */

const openOrder = (replies: Parameters<typeof startTestApp>[0]) =>
  open('showType=pay', replies, { order: { number: '8' } })

/** Marks what was picked, as the server does; without a choice, the balance. */
const desk = ({ data }: SentCall) => {
  const picked = (data.payTypeList as string[]).length ? (data.payTypeList as string[]) : ['0']
  const method = (type: string, title: string, more = {}) => ({
    type,
    title,
    checked: picked.includes(type),
    ...more,
  })
  return {
    mdata: { payable: picked.includes('0') || picked.includes('1') },
    ldata: [
      [method('0', '余额', { balance: '30.00' })],
      [method('1', '支付宝'), method('3', '微信支付', { disabled: true })],
    ],
  }
}
const order = {
  '/goodsTradeOrder/cashier/v2': desk,
  '/goodsTradeOrder/pay/v2': { mdata: { payType: '1', paymentParam: { orderInfo: 'order=8' } } },
  '/userTradeOrder/paymentStatus': { mdata: { paid: true } },
}

it('asks once for a burst of taps, and pays once what the server has split by then', async () => {
  const pay = vi.fn(async () => {})
  usePhone({ pay })
  const { cashier, sent, wait, pick } = await openOrder(order)
  await pick('支付宝')
  await pick('余额')
  await pick('微信支付')
  await wait(400)
  await pick('余额')
  await Promise.all([tap(cashier, '去支付'), tap(cashier, '去支付')])
  expect(sent('/goodsTradeOrder/pay/v2')).toEqual([]) // the server doesn't know the choice yet
  await wait(600)
  expect(sent('/goodsTradeOrder/cashier/v2').map(({ payTypeList }) => payTypeList)).toEqual([[], ['0', '1']])
  await wait(1000)
  expect(sent('/goodsTradeOrder/pay/v2')).toMatchObject([{ orderNo: '8', payTypeList: ['0', '1'] }])
  expect(pay).toHaveBeenCalledExactlyOnceWith('alipay', 'order=8')
  expect(topPage()).toMatchObject({ route: RESULT, kept: { result: 'success' } })
})

it.each<[string, object, () => Promise<void>, string]>([
  ['is cancelled', order, () => Promise.reject(new PhoneError('cancelled', '已取消')), 'fail'],
  [
    'is not known to the server yet',
    { ...order, '/userTradeOrder/paymentStatus': { mdata: { paid: false } } },
    async () => {},
    'processing',
  ],
  [
    'was asked for, but its answer is lost',
    { ...order, '/goodsTradeOrder/pay/v2': lost, '/userTradeOrder/paymentStatus': lost },
    async () => {},
    'processing',
  ],
])('shows what became of a payment that %s', async (_, replies, pay, result) => {
  usePhone({ pay })
  const { cashier, sent, wait } = await openOrder(replies as typeof order)
  await tap(cashier, '去支付')
  await wait(5000)
  expect(topPage()).toMatchObject({ route: RESULT, kept: { result } })
  expect(sent('/goodsTradeOrder/pay/v2')).toHaveLength(1)
  expect(vi.mocked($toast).mock.lastCall?.[0]).not.toBe(OFFLINE)
})

it.each([
  ['showType=pay&needPayOrderNo=8', 'packageCustomer2/order-manage/order-detail/index', { number: '8' }],
  [
    'showType=billPayment&billnumber=3&obligation=326.50&balanceNo=9',
    'packageCustomer1/bill/list',
    { number: '3' },
  ],
  ['showType=recharge&balanceNo=9&number=12', 'packageCustomer1/fund/account/index', { type: 'household' }],
  ['showType=recharge&balanceNo=9&type=yongjin', 'packageCustomer1/fund/account/index', { type: 'yongjin' }],
])('shows what "%s" names before it is paid', async (address, route, query) => {
  const { sent } = await open(address, order)
  expect([sent('/goodsTradeOrder/cashier/v2'), sent('/goodsTradeOrder/cashier')]).toEqual([[], []])
  expect(topPage()).toMatchObject({ route, query })
})

it('pays by what the server knows when it hasn’t heard of another choice', async () => {
  usePhone({ pay: async () => {} })
  let isUp = true
  const { cashier, sent, wait, pick } = await openOrder({
    ...order,
    '/goodsTradeOrder/cashier/v2': (call) => (isUp ? desk(call) : lost()),
  })
  isUp = false
  await pick('余额')
  await tap(cashier, '去支付')
  await wait(600)
  expect(sent('/goodsTradeOrder/pay/v2')).toEqual([])
  expect(cashier.findAll('[role=checkbox]')[0]!.attributes('aria-checked')).toBe('true')
  await tap(cashier, '去支付')
  await wait(1000)
  expect(sent('/goodsTradeOrder/pay/v2')).toMatchObject([{ payTypeList: ['0'] }])
})

it.each([
  ['paid', true, '该订单已支付'],
  ['cancelled', false, '该订单已取消'],
])('says that the order has been %s, to whoever comes back, too', async (_, paid, text) => {
  let isOpen = true
  const { cashier } = await openOrder({
    '/goodsTradeOrder/cashier/v2': () => ({
      mdata: { payable: isOpen },
      ldata: [[{ type: '0', checked: true }]],
    }),
    '/userTradeOrder/paymentStatus': { mdata: { paid } },
    '/goodsTradeOrder/detail': { mdata: { data: { goodsTradeOrder: { status: '5' } } } },
  })
  expect(cashier.find('[role=alert]').exists()).toBe(false)
  isOpen = false
  topPage()!.events.emit('show')
  await flushPromises()
  expect(cashier.get('[role=alert]').text()).toBe(text)
})

it('offers no method that was there before the server has refused the order', async () => {
  let answer: object = { mdata: { payable: true }, ldata: [[{ type: '0', title: '余额', checked: true }]] }
  const { cashier } = await openOrder({
    '/goodsTradeOrder/cashier/v2': () => answer,
  })
  answer = { result: 0, message: '订单已取消' }
  topPage()!.events.emit('show')
  await flushPromises()
  expect(cashier.text()).not.toContain('余额')
  expect(cashier.find('.van-button--primary').exists()).toBe(false)
})

it('offers to pay again when nothing can have been paid', async () => {
  usePhone({ pay: async () => {} })
  const { cashier, sent, wait, pick } = await openOrder({
    ...order,
    '/goodsTradeOrder/pay/v2': lost,
  })
  await pick('支付宝')
  await pick('余额')
  await wait(600)
  await tap(cashier, '去支付')
  await wait(5000)
  await tap(cashier, '去支付')
  await wait(5000)
  expect(topPage()?.route).not.toBe(RESULT)
  expect(sent('/goodsTradeOrder/pay/v2')).toHaveLength(2)
})

it('asks what has become of a payment during which the page began anew', async () => {
  const { cashier, sent, wait } = await openOrder({
    ...order,
    '/goodsTradeOrder/pay/v2': () => new Promise(() => {}),
  })
  await tap(cashier, '去支付')
  await flushPromises()
  cashier.unmount()
  mount(Cashier)
  await wait(5000)
  expect(topPage()).toMatchObject({ route: RESULT, kept: { result: 'success' } })
  expect(sent('/goodsTradeOrder/cashier/v2')).toHaveLength(1)
})

it.each([
  ['0', '支付成功'],
  ['1', '支付未完成'],
])('tells whoever has left what became of their payment by %s', async (payType, text) => {
  const pay = vi.fn(async () => {})
  usePhone({ pay })
  let answer = (_: object) => {}
  const { cashier, wait } = await openOrder({
    ...order,
    '/goodsTradeOrder/pay/v2': () => new Promise<object>((resolve) => (answer = resolve)),
  })
  await tap(cashier, '去支付')
  await flushPromises()
  await back()
  answer({ mdata: { payType, paymentParam: {} } })
  await wait(5000)
  expect(vi.mocked($toast).mock.calls).toEqual([[text]])
  expect(topPage()?.route).toBe('orders')
  expect(pay).not.toHaveBeenCalled()
})

it('stays where a browser cannot pay, so that another method may', async () => {
  usePhone({ pay: () => Promise.reject(new PhoneError('unsupported', '当前浏览器不支持支付宝支付')) })
  const { cashier, wait } = await openOrder(order)
  await tap(cashier, '去支付')
  await wait(5000)
  expect(topPage()?.route).not.toBe(RESULT)
  expect($toast).toHaveBeenLastCalledWith('当前浏览器不支持支付宝支付')
})

it('proves once who the user is where the server wants to know', async () => {
  usePhone({ pay: async () => {}, weChatLogin: async () => 'code-1' })
  let asked = 0
  const { cashier, sent, wait } = await openOrder({
    ...order,
    '/goodsTradeOrder/pay/v2': () => ({ mdata: asked++ ? { payType: '0' } : { silentAuthFlag: true } }),
    '/parseWeChatAuthInfo': {},
  })
  await tap(cashier, '去支付')
  await wait(5000)
  expect(sent('/parseWeChatAuthInfo')).toMatchObject([{ authorizationCode: 'code-1', userLoginType: '0' }])
  expect([asked, topPage()?.kept.result]).toEqual([2, 'success'])
})

/* ---- an amount ---- */

const methods = [
  { type: '0', title: '余额' },
  { type: '7', title: '不提供' },
  { type: '6', title: '银行转账', collectAccountNo: '6222' },
  { type: '9', title: '住户缴费' },
]
const money = {
  '/goodsTradeOrder/cashier': { ldata: methods },
  '/payment/rechargePay': {},
  '/buildingSystem/billing/pay': {},
}

it.each([
  ['', undefined, '请输入支付金额'],
  ['0.00', undefined, '请输入支付金额'],
  ['.', undefined, '请输入支付金额'],
  ['30.01', '30', '支付金额超出应付金额'],
  ['30.004', '30', undefined],
  ['12.345', undefined, undefined],
])('an amount typed as "%s" (of %s): %s', async (typed, obligation, message) => {
  const bill = obligation ? { number: '3', obligation } : undefined
  const topUp = { name: '小满茶舍', balanceNo: '5', bill }
  const { cashier, sent, wait, pick } = await open('', money, { topUp })
  expect(cashier.text()).toContain('小满茶舍')
  expect(cashier.text()).not.toContain('不提供')
  const button = bill ? '去缴费' : '去充值'
  await tap(cashier, button)
  expect($toast).toHaveBeenLastCalledWith('请选择支付方式')
  await pick('余额')
  await cashier.get('input').setValue(typed)
  await tap(cashier, button)
  await wait(2000)
  if (message) expect($toast).toHaveBeenLastCalledWith(message)
  const amount = typed.slice(0, 5)
  expect(sent('/payment/rechargePay')).toMatchObject(message ? [] : [{ amount, accountBalanceNo: '5' }])
  expect(topPage()?.route).toBe(message ? 'packageCustomer1/fund/recharge/index' : 'orders')
})

it('tops up the own account for the user, whatever party an address names', async () => {
  const { cashier, sent, wait, pick } = await open(
    'showType=recharge&obligation=326.50&operateEntityNo=9&operateEntityType=1',
    money,
  )
  expect(cashier.get('input').element.value).toBe('')
  await pick('余额')
  await cashier.get('input').setValue('1')
  await tap(cashier, '去充值')
  await wait(2000)
  const own = { accountBalanceNo: '6', operateEntityNo: '4', operateEntityType: '0' }
  expect(sent('/payment/rechargePay')).toMatchObject([own])
  expect(sent('/goodsTradeOrder/cashier')[0]).toMatchObject({ operationType: 'recharge', balanceNo: '6' })
})

it.each([
  ['result=success&showType=pay', '支付处理中'],
  ['result=success&showType=pay&needPayOrderNo=8', '支付成功'],
])('a result by the address %s is what the server says: %s', async (query, text) => {
  startTestApp({ ...order, '/goodsTradeOrder/paySuccessInfo': {} })
  standOn(`${RESULT}?${query}`)
  const page = mount(Result)
  await vi.advanceTimersByTimeAsync(3000)
  expect(page.text()).toContain(text)
})

it('doesn’t call a payment failed that has been made since', async () => {
  startTestApp({ ...order, '/goodsTradeOrder/paySuccessInfo': {} })
  const opened = standOn(`${RESULT}?showType=pay&needPayOrderNo=8`)
  opened.kept = { result: 'fail' }
  const page = mount(Result)
  expect(page.text()).toContain('支付失败')
  opened.events.emit('outdated', [])
  await flushPromises()
  expect(page.text()).toContain('支付成功')
})

it('hands the payee of a transfer over in memory, whatever the amount', async () => {
  const { cashier, pick } = await open('showType=recharge', money)
  await pick('银行转账')
  await tap(cashier, '去充值')
  await flushPromises()
  expect(topPage()).toMatchObject({ query: {}, kept: { payee: { collectAccountNo: '6222' } } })
  // What a browser can't copy, it refuses, and the way back is lost.
  expect(structuredClone(history.state)).toMatchObject({ pages: [{}, {}, { kept: { payee: {} } }] })
})

it.each([
  ['success', {}],
  ['fail', { result: 0, message: '账单已缴清' }],
])('a bill ends with %s', async (result, answer) => {
  const { cashier, sent, wait, pick } = await open(
    '',
    { ...money, '/buildingSystem/billing/pay': answer },
    { topUp: { name: '水费', bill: { number: '3', obligation: '30' } } },
  )
  await pick('住户缴费')
  await tap(cashier, '去缴费')
  await wait(2000)
  expect(sent('/buildingSystem/billing/pay')).toMatchObject([
    { billingNo: '3', paymentAmount: '30', method: 8 },
  ])
  expect(topPage()).toMatchObject({ route: RESULT, query: { billnumber: '3' }, kept: { result } })
})
