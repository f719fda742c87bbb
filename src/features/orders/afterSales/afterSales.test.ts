import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import Ask from '@/pages/packageCustomer2/order-manage/order-detail/after-sales/returns-and-refunds.vue'
import BuyersList from '@/pages/packageCustomer2/order-manage/after-sales-manage/after-sales.vue'
import BuyersParcel from '@/pages/packageCustomer2/order-manage/order-detail/after-sales/enter-return-info.vue'
import SellersParcel from '@/pages/packageManager1/order-manage/order-detail/after-sales/enter-return-info.vue'
import Approve from '@/pages/packageManager1/order-manage/order-detail/after-sales/returns-and-refunds.vue'
import CancelPaid from '@/pages/packageManager1/order-manage/order-detail/after-sales/cancel-order.vue'
import ConfirmRefund from '@/pages/packageManager1/order-manage/order-detail/after-sales/enter-refund-info.vue'
import ChangeRefund from '@/pages/packageManager1/order-manage/change-return-goods/index.vue'
import Reject from '@/pages/packageManager1/order-manage/order-detail/after-sales/review-rejected.vue'
import SellersList from '@/pages/packageManager1/order-manage/after-sales-manage/after-sales.vue'
import { topPage, type Page } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { choose, standOn, startTestApp } from '@/testing'
import { chooseReason } from '../popups'

vi.mock('../popups', () => ({
  chooseReason: vi.fn(async (group: number) => ({ value: `${group}1`, label: '理由' })),
}))
beforeEach(() => void vi.clearAllMocks())

const orderOf = (status: string) => ({ goodsTradeOrderNo: '8', status, productTitle: '茶壶' })

async function open(
  page: object,
  url: string,
  replies: Parameters<typeof startTestApp>[0] = {},
  kept: Partial<Page['kept']> = {},
) {
  const calls = startTestApp({
    '/afterSalesOrder/apply': {},
    '/afterSalesOrder/audit': {},
    '/afterSalesOrder/checkVIPAccountForRefund': { mdata: { checkResult: false } },
    ...replies,
  })
  standOn('orders')
  if (url.startsWith('form'))
    standOn('packageCustomer2/order-manage/order-detail/after-sales/select-after-sales')
  Object.assign(standOn(url).kept, kept)
  const wrapper = mount(page, { global: { config: { errorHandler: () => {} } } })
  await flushPromises()
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  return { wrapper, sent }
}

const ask = (query: string, status: string, more: object = {}, page: object = Ask) => {
  const data = { refundableAmount: '50.00', amountEditable: true, goodsTradeOrder: orderOf(status), ...more }
  return open(page, `form?number=8&${query}`, { '/afterSalesOrder/afterSalesData': { mdata: { data } } })
}
/** The request that a seller answers to. */
const asked = (request: object) => ({
  mdata: { data: { afterSalesOrder: { type: '1', refundAmount: '50.00', ...request } } },
})
const row = (wrapper: VueWrapper, label: string) =>
  wrapper.findAll('.znb-row').find((one) => one.text().startsWith(label))
const pickReason = async (wrapper: VueWrapper, label = '退款原因') => {
  await row(wrapper, label)!.trigger('click')
  await flushPromises()
}
const submit = async (wrapper: VueWrapper) => {
  await wrapper.get('form').trigger('submit')
  await flushPromises()
}

it.each([
  [
    'paid, money only',
    'type=0&status=1',
    '1',
    { type: '0', status: '1', sceneType: '0', reasonCode: '20011' },
  ],
  ['paid, to be sent back', 'type=1&status=1', '1', { type: '1', reasonCode: '20011' }],
  ['sent since the page was opened', 'type=0&status=1', '2', { status: '2', reasonCode: '20021' }],
  ['a booking', 'type=1&status=2&sceneType=1', '2', { sceneType: '1', reasonCode: '40001' }],
])('a request can be made for an order that is %s', async (_, query, status, expected) => {
  const { wrapper, sent } = await ask(query, status)
  await submit(wrapper)
  expect($toast).toHaveBeenLastCalledWith('请选择退款原因')
  await pickReason(wrapper)
  await submit(wrapper)
  await submit(wrapper)
  const texts = Object.fromEntries(
    Object.entries(sent('/afterSalesOrder/apply')[0]!).map(([k, v]) => [k, `${v}`]),
  )
  expect(texts).toMatchObject({ number: '8', goodsReceiveStatus: '0', refundAmount: '50.00', ...expected })
  expect(sent('/afterSalesOrder/apply')).toHaveLength(1)
  expect(wrapper.text().includes('茶壶')).toBe(!query.includes('sceneType=1'))
})

it('goods stay goods, whatever the address says', async () => {
  const goodsTradeOrder = { ...orderOf('2'), sceneType: 0 }
  const { wrapper, sent } = await ask('type=0&sceneType=1', '2', { goodsTradeOrder })
  await pickReason(wrapper)
  await submit(wrapper)
  expect(sent('/afterSalesOrder/apply')).toMatchObject([{ sceneType: 0, reasonCode: '20021' }])
})

it('asks where the goods are when they may have arrived, and leads back past the choice of the kind', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const { wrapper, sent } = await ask('type=1', '3')
  await submit(wrapper)
  expect($toast).toHaveBeenLastCalledWith('请选择货物状态')
  await wrapper.getComponent({ name: 'znb-wheel' }).vm.$emit('update:modelValue', '1')
  await pickReason(wrapper)
  await submit(wrapper)
  expect(sent('/afterSalesOrder/apply')).toMatchObject([{ goodsReceiveStatus: '1', reasonCode: '20021' }])
  await vi.advanceTimersByTimeAsync(500)
  expect(topPage()!.route).toBe('orders')
  vi.useRealTimers()
})

it.each([
  ['12.345', '12.34', '12.34'],
  ['x', '', ''],
  ['.', '', ''],
  ['99', '99', '50.00'],
  ['0', '0', '0.00'],
])('an amount typed as "%s" is "%s", and "%s" when the field is left', async (typed, kept, left) => {
  const { wrapper } = await ask('type=0', '3')
  const input = wrapper.get<HTMLInputElement>('input')
  await input.setValue(typed)
  expect(input.element.value).toBe(kept)
  await input.trigger('focusout')
  expect(input.element.value).toBe(left)
})

it.each([
  ['50.00', 0],
  ['0.00', 1],
])('of %s that can be given back, 0 is asked for %i times', async (refundableAmount, times) => {
  const { wrapper, sent } = await ask('type=0', '1', { refundableAmount })
  await wrapper.get('input').setValue('0')
  await pickReason(wrapper)
  await submit(wrapper)
  expect(sent('/afterSalesOrder/apply')).toHaveLength(times)
})

it('what the seller has sent meanwhile is asked back as such', async () => {
  let status = '1'
  const { wrapper, sent } = await open(Ask, 'form?number=8&type=0&status=1', {
    '/afterSalesOrder/afterSalesData': () => ({
      mdata: { data: { refundableAmount: status === '1' ? 58 : 50, goodsTradeOrder: orderOf(status) } },
    }),
    '/afterSalesOrder/apply': {},
    '/metadata/reasons': {},
  })
  await pickReason(wrapper)
  status = '2'
  await submit(wrapper)
  expect($toast).toHaveBeenLastCalledWith('内容已更新，请核对后再操作')
  await submit(wrapper)
  expect($toast).toHaveBeenLastCalledWith('请选择退款原因')
  await pickReason(wrapper)
  await submit(wrapper)
  const request = { status: '2', reasonCode: '20021', refundAmount: '50' }
  expect(sent('/afterSalesOrder/apply')).toMatchObject([request])
})

it.each([
  ['which is offered of sent goods, too, stays', 'type=0', '理由', '20029'],
  ['which is not, goes', 'type=0', '未发货', undefined],
  ['of a booking stays', 'type=0&sceneType=1', '', '40001'],
])('a reason %s when the seller was quicker', async (_, query, offered, reasonCode) => {
  let status = '1'
  const { wrapper, sent } = await open(Ask, `form?number=8&${query}`, {
    '/afterSalesOrder/afterSalesData': () => ({
      mdata: { data: { refundableAmount: 50, goodsTradeOrder: orderOf(status) } },
    }),
    '/afterSalesOrder/apply': {},
    '/metadata/reasons': { mdata: { data: { 2002: [{ value: '20029', label: offered }] } } },
  })
  await pickReason(wrapper)
  status = '2'
  await submit(wrapper)
  await submit(wrapper)
  expect(sent('/afterSalesOrder/apply')).toMatchObject(reasonCode ? [{ reasonCode }] : [])
})

it.each([
  ['sent', { status: '2' }],
  ['cancelled', { status: '5' }],
  ['asked back by its buyer', { status: '1', afterSalesOrder: { status: '0' } }],
])('sellers can’t cancel what is %s', async (_, goodsTradeOrder) => {
  const { wrapper } = await ask('', '1', { goodsTradeOrder }, CancelPaid)
  expect(wrapper.get('[role=alert]').text()).toBe('该订单已无法取消')
  expect(wrapper.find('[type=submit]').exists()).toBe(false)
})

it('sellers give back all that was paid for what they don’t send', async () => {
  const { wrapper, sent } = await ask('sellerEntityNo=3', '1', {}, CancelPaid)
  expect(wrapper.find('input').exists()).toBe(false)
  await pickReason(wrapper)
  await submit(wrapper)
  const [request] = sent('/afterSalesOrder/apply')
  expect(request).toMatchObject({
    sellerEntityNo: '3',
    number: '8',
    reasonCode: '30031',
    refundAmount: '50.00',
  })
  expect(request).not.toHaveProperty('type')
  expect($toast).toHaveBeenLastCalledWith('订单取消成功')
})

it.each([
  ['buyer', BuyersParcel, '/afterSalesOrder/afterSalesData', '请输入订单编号', '请输入选择物流公司'],
  ['seller', SellersParcel, '/goodsTradeOrder/detail', '请输入物流编号', '请选择物流公司'],
])('the %s tells with which parcel goods go back', async (_, page, path, noNumber, noCompany) => {
  usePhone({ scanCode: async () => ' YT1 ' })
  const goodsTradeOrder = { ...orderOf('3'), afterSalesOrder: { number: '9', status: '1' } }
  const { wrapper, sent } = await open(page, 'parcel?number=8', {
    [path]: { mdata: { data: { goodsTradeOrder } } },
    '/metadata/expressCompany': {
      ldata: [
        { value: 'YTO', label: '圆通' },
        { value: '-1', label: '其他' },
      ],
    },
    '/afterSalesOrder/delivery': {},
  })
  const refuses = async (message: string) => {
    await submit(wrapper)
    expect($toast).toHaveBeenLastCalledWith(message)
  }
  const pickCompany = (code: string) =>
    wrapper.getComponent({ name: 'znb-select-new' }).vm.$emit('update:modelValue', code)

  await refuses(noNumber)
  await wrapper.get('[aria-label=扫码填写]').trigger('click')
  await refuses(noCompany)
  pickCompany('-1')
  await refuses('请输入物流公司名称')
  await wrapper.get('[aria-label=公司名称]').setValue('蓝鸟快运')
  pickCompany('YTO')
  await submit(wrapper)
  expect(sent('/afterSalesOrder/delivery')).toMatchObject([
    { number: '9', expressNo: 'YT1', expressCompanyCode: 'YTO', expressCompanyName: '' },
  ])
})

/* ---- what sellers answer ---- */

const short = { mdata: { checkResult: true, balanceTypeText: '积分' } }

it('a return is approved with an address to send it to, and not without', async () => {
  const { wrapper, sent } = await open(
    Approve,
    'approve?number=9&orderNumber=8&sellerEntityNo=3',
    {
      '/goodsTradeOrder/deliveryData': { mdata: { data: { shopInfo: { entityNo: '6' } } } },
      '/afterSalesOrder/detail': asked({ status: 0 }),
      '/afterSalesOrder/checkVIPAccountForRefund': short,
    },
    { refundMethod: '2' },
  )
  await submit(wrapper)
  expect($toast).toHaveBeenLastCalledWith('请选择退货地址')
  await wrapper.get('.address-card').trigger('click')
  await flushPromises()
  expect(topPage()!.route).toBe('packageManager1/address/index')
  await choose({ number: '41', contactName: '周牧之', addressText: '满觉陇路 16 号' })
  await flushPromises()
  expect(wrapper.text()).toContain('满觉陇路 16 号')
  await submit(wrapper)
  expect(sent('/afterSalesOrder/audit')).toMatchObject([
    { operation: '1', number: '9', addressNo: '41', sellerEntityNo: '3', vipAmountRefundMethod: '2' },
  ])
})

it('money goes back once the seller has said what becomes of missing points', async () => {
  const { wrapper, sent } = await open(ConfirmRefund, 'refund?number=9&vipAmountRefundMethod=2', {
    '/afterSalesOrder/getRefundConfig': {
      mdata: { handleWay: '0', refundWay: '1', refundOfPlatformAdvancePayment: '0' },
    },
    '/afterSalesOrder/detail': asked({ status: 2 }),
    '/afterSalesOrder/checkVIPAccountForRefund': short,
  })
  await submit(wrapper)
  expect($toast).toHaveBeenLastCalledWith('请选择积分不足的处理方式')
  await wrapper.findAll('[role=radio]')[0]!.trigger('click')
  await submit(wrapper)
  expect(sent('/afterSalesOrder/audit')).toMatchObject([{ number: '9', vipAmountRefundMethod: '1' }])
})

const answers = { approve: Approve, 'pay back': ConfirmRefund, reject: Reject }
it.each<[keyof typeof answers, string, object, boolean]>([
  ['approve', 'a return', { status: 0 }, true],
  ['approve', 'something unknown', { status: 0, type: '7' }, true],
  ['approve', 'a wish for money only', { status: 0, type: '0' }, false],
  ['approve', 'a return on its way', { status: 2 }, false],
  ['pay back', 'a return', { status: 0 }, false],
  ['pay back', 'something unknown', { status: 0, type: '7' }, false],
  ['pay back', 'a wish for money only', { status: 0, type: '0' }, true],
  ['pay back', 'a return on its way', { status: 2 }, true],
  ['pay back', 'what is paid back', { status: 4 }, false],
  ['reject', 'what the buyer has taken back', { status: 7 }, false],
])('to %s %s %j: %s', async (name, _, request, isFor) => {
  const { wrapper } = await open(answers[name], 'answer?number=9&status=0', {
    '/goodsTradeOrder/deliveryData': {},
    '/afterSalesOrder/getRefundConfig': { mdata: { handleWay: '0' } },
    '/afterSalesOrder/detail': asked(request),
  })
  expect(wrapper.find('[type=submit]').exists()).toBe(isFor)
  expect(wrapper.text().includes('该售后申请已处理')).toBe(!isFor)
})

it('a return is not paid back by who agrees to it after a colleague, while it is on its way', async () => {
  let status = 0
  const { wrapper, sent } = await open(Approve, 'approve?number=9&orderNumber=8', {
    '/goodsTradeOrder/deliveryData': {},
    '/afterSalesOrder/detail': () => asked({ status }),
  })
  await wrapper.get('.address-card').trigger('click')
  await flushPromises()
  await choose({ number: '41', contactName: '周牧之' })
  status = 2
  await submit(wrapper)
  expect(sent('/afterSalesOrder/audit')).toEqual([])
  expect(wrapper.text()).toContain('退货中')
  expect(wrapper.find('[type=submit]').exists()).toBe(false)
})

it('nothing is answered to a request whose state can’t be had', async () => {
  let answer: object = asked({ status: 0 })
  const { wrapper, sent } = await open(Reject, 'reject?number=9', {
    '/afterSalesOrder/detail': () => answer,
  })
  await pickReason(wrapper, '驳回原因')
  answer = new Response('', { status: 502 })
  await submit(wrapper)
  expect(sent('/afterSalesOrder/audit')).toEqual([])
})

it('a request is rejected for a reason that belongs to its state, whatever the address says', async () => {
  let status = 0
  const { wrapper, sent } = await open(Reject, 'reject?number=9&status=2&sellerEntityNo=3', {
    '/afterSalesOrder/detail': () => asked({ status }),
    '/metadata/reasons': { mdata: { data: { 3002: [{ value: '30029', label: '其他' }] } } },
  })
  await pickReason(wrapper, '驳回原因')
  expect(chooseReason).toHaveBeenLastCalledWith(3001, undefined)
  status = 2
  await submit(wrapper)
  await submit(wrapper)
  expect($toast).toHaveBeenLastCalledWith('请选择驳回理由')
  await pickReason(wrapper, '驳回原因')
  await submit(wrapper)
  expect(sent('/afterSalesOrder/audit')).toMatchObject([
    { number: '9', sellerEntityNo: '3', status: 2, operation: '0', rejectReasonCode: '30021' },
  ])
})

it('nothing is answered to a request for more money than the seller has seen', async () => {
  let refundAmount = '50.00'
  const { wrapper, sent } = await open(Reject, 'reject?number=9', {
    '/afterSalesOrder/detail': () => asked({ status: 0, refundAmount }),
  })
  await pickReason(wrapper, '驳回原因')
  refundAmount = '88.00'
  await submit(wrapper)
  expect([sent('/afterSalesOrder/audit'), wrapper.text().includes('88.00')]).toEqual([[], true])
  await submit(wrapper)
  expect(sent('/afterSalesOrder/audit')).toHaveLength(1)
})

it('a refund is confirmed with whom to pay, who is asked for anew only for another channel', async () => {
  const config = { handleWay: '0', refundWay: '1', refundOfPlatformAdvancePayment: '0', version: 7 }
  const { wrapper, sent } = await open(ConfirmRefund, 'refund?number=9&status=2&sellerEntityNo=3', {
    '/afterSalesOrder/getRefundConfig': { mdata: config },
    '/afterSalesOrder/detail': asked({ status: 2 }),
  })
  const pick = async (at: number, code: string) => {
    await wrapper.findAllComponents({ name: 'znb-wheel' })[at]!.vm.$emit('update:modelValue', code)
  }
  const refuses = async (message: string) => {
    await submit(wrapper)
    expect($toast).toHaveBeenLastCalledWith(message)
  }
  await pick(1, '0')
  await refuses('请选择退款渠道')
  await pick(2, '3')
  await refuses('请输入收款户名')
  await wrapper.get('[aria-label=收款户名]').setValue('林小满')
  await wrapper.get('[aria-label=收款手机号]').setValue('12800000000')
  await refuses('请输入正确的手机号')
  await wrapper.get('[aria-label=收款手机号]').setValue('13800000000')
  await pick(3, '1')
  await submit(wrapper)
  expect(sent('/afterSalesOrder/audit')).toMatchObject([
    {
      operation: 1,
      number: '9',
      sellerEntityNo: '3',
      version: 7,
      refundOfPlatformAdvancePayment: '1',
      refundWay: '0',
      collectAccountName: '林小满',
      collectAccountPhone: '13800000000',
    },
  ])
})

it('what is paid back as it was paid names no payee', async () => {
  const config = {
    handleWay: '0',
    refundWay: '0',
    refundOfPlatformAdvancePayment: '0',
    accountChannelType: 2,
  }
  const { wrapper, sent } = await open(ChangeRefund, 'refund?orderNo=9', {
    '/afterSalesOrder/getRefundConfig': { mdata: { ...config, collectAccountName: '林小满' } },
    '/afterSalesOrder/editRefundConfig': {},
    '/afterSalesOrder/detail': asked({ status: 3 }),
  })
  await submit(wrapper)
  expect($toast).toHaveBeenLastCalledWith('请输入收款户号')
  await wrapper.findAllComponents({ name: 'znb-wheel' })[1]!.vm.$emit('update:modelValue', '1')
  await submit(wrapper)
  expect(sent('/afterSalesOrder/editRefundConfig')).toMatchObject([
    { orderNo: '9', refundWay: '1', accountChannelType: '', collectAccountName: '' },
  ])
})

/* ---- lists ---- */

it.each([
  ['buyers', BuyersList, 'goodsTradeOrderNo=8', '售后审核中', 'packageCustomer2'],
  ['buyers of a booking', BuyersList, 'goodsTradeOrderNo=8&sceneType=1', '售后审核中', 'list'],
  ['sellers', SellersList, 'goodsTradeOrderNo=8&sellerEntityNo=3', '售后待审核', 'packageManager1'],
])('the list of %s', async (_, page, query, state, opens) => {
  const rows = [
    { number: '9', status: 0, typeText: '仅退款' },
    { number: '10', status: '77' },
  ]
  const { wrapper, sent } = await open(page, `list?${query}`, { '/afterSalesOrder/list': { ldata: rows } })
  expect(sent('/afterSalesOrder/list')).toMatchObject([{ page: '1', pageSize: '10', goodsTradeOrderNo: '8' }])
  const cards = wrapper.findAll('.znb-card')
  expect(cards.map((card) => card.find('.badge').exists() && card.get('.badge').text())).toEqual([
    state,
    false,
  ])
  await cards[0]!.trigger('click')
  await flushPromises()
  expect(topPage()!.route.split('/')[0]).toBe(opens)
})
