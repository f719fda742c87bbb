import { flushPromises, mount } from '@vue/test-utils'
import dayjs from 'dayjs'
import { beforeEach, expect, it, vi } from 'vitest'
import { party, type Role } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { isShown, tap, withOverlays } from '@/components/testing'
import ZnbDate from '@/components/znb-date/znb-date.vue'
import BuyerOrders from '@/pages/packageCustomer2/order-manage/index.vue'
import SellerOrders from '@/pages/packageManager1/order-manage/index.vue'
import { topPage } from '@/platform/pages'
import { actAs, standOn, startTestApp } from '@/testing'
import type { Order } from './order'

beforeEach(() => void vi.clearAllMocks())

const order = (more: Order = {}): Order => ({
  goodsTradeOrderNo: '8',
  status: '1',
  statusText: '待发货',
  ...more,
})
const request = (status: string, type = '0') => ({ number: '9', status, type })

interface Start {
  orders?: Order[]
  replies?: Parameters<typeof startTestApp>[0]
  view?: Role
}

async function open(
  page: 'buyer' | 'seller',
  query = '',
  { orders, replies, view = party.seller }: Start = {},
) {
  const calls = startTestApp({
    '/goodsTradeOrder/list': () => ({ ldata: orders ?? [order()] }),
    '/resourcePackage/getResourcePackInfo': { mdata: {} },
    '/metadata/reasons': ({ data }) => ({
      mdata: { data: { [String(data.reasonGroupCodes)]: [{ value: '20001', label: '不想要了' }] } },
    }),
    ...replies,
  })
  actAs({ view, entity: { operateEntityNo: '80', operateEntityType: '3' } })
  const isSeller = page === 'seller'
  standOn(`/package${isSeller ? 'Manager1' : 'Customer2'}/order-manage/index${query}`)
  const screen = mount(withOverlays(isSeller ? SellerOrders : BuyerOrders))
  await flushPromises()
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  const touch = async (...names: string[]) => {
    for (const name of names) {
      await tap(screen, name)
      await vi.dynamicImportSettled()
      await flushPromises()
    }
  }
  return { screen, sent, touch, asked: () => sent('/goodsTradeOrder/list').at(-1) }
}

/* ---- lists ---- */

it.each<[string, object, string[]]>([
  ['', { orderType: '0', status: '' }, ['待发货', '售后中']],
  ['?orderStatus=2', { orderType: '0', status: '2' }, ['待发货']],
  ['?afterSaleStatus=8', { orderType: '1', status: '' }, ['待发货']],
  ['?orderType=1&status=3', { orderType: '1', status: '3' }, ['待发货']],
  ['?status=5', { orderType: '0', status: '5' }, ['已取消']],
  ['?sceneType=1', { orderType: '0', status: '' }, ['待接单', '售后']],
])('opens the buyer’s list as it is asked to: "%s"', async (query, filter, tabs) => {
  const { screen, asked } = await open('buyer', query, { orders: [] })
  expect(asked()).toMatchObject(filter)
  const labels = screen.findAll('[role=tab]').map((tab) => tab.text())
  expect(labels).toEqual(expect.arrayContaining(tabs))
})

it.each(['', '?sceneType=1'])('shows each order as what it is, in the list "%s"', async (query) => {
  const { screen } = await open('buyer', query, {
    orders: [
      order({ sceneType: 0, status: '2', statusText: '已发货' }),
      order({ sceneType: 1, status: '2' }),
    ],
  })
  const [goods, booking] = screen.findAll('.order-list').map((card) => card.text())
  expect(goods).toMatch(/已发货.*申请退款.*确认收货/)
  expect(booking).toMatch(/已接单.*确认完成/)
  expect(booking).not.toContain('退款')
})

it('tells each side what it knows of a request for money', async () => {
  const orders = [order({ afterSalesOrder: request('0') })]
  expect((await open('buyer', '', { orders })).screen.text()).toContain('待发货,售后审核中')
  expect((await open('seller', '', { orders })).screen.text()).toContain('待发货,售后待审核')
})

it.each<[Role, string, string]>([
  [party.seller, '?entityNo=81&sellerEntityNo=82', '81'],
  [party.seller, '', '80'],
  [party.system, '?entityNo=81&sellerEntityNo=82', '82'],
])('works for one seller in everything, as role %i with "%s"', async (view, query, seller) => {
  const { asked, touch } = await open('seller', query, { view })
  expect(asked()).toMatchObject({ sellerEntityNo: seller, page: '1' })
  await touch('去发货')
  expect(topPage()!.query).toMatchObject({ sellerEntityNo: seller, number: '8' })
})

it('searches for states of orders or of after-sales, never for both', async () => {
  const { asked, touch } = await open('buyer')
  await touch('筛选', '已发货', '退款中', '确认')
  expect(asked()).toMatchObject({ orderType: '1', status: '3' })
  await touch('筛选', '退款中', '确认')
  expect(asked()).toMatchObject({ orderType: '0', status: '' })
})

/* ---- buyers ---- */

it.each<[string, object]>([
  ['cancelled', {}],
  ['paid meanwhile', { result: 0, message: '订单已付款' }],
])('cancels for a reason, and shows the order as it is then: %s', async (state, answer) => {
  let orders = [order({ status: '0', statusText: '待付款' })]
  const cancelled = vi.fn(() => {
    orders = [order({ statusText: state })]
    return answer
  })
  const { screen, sent, touch } = await open('buyer', '', {
    replies: { '/goodsTradeOrder/list': () => ({ ldata: orders }), '/goodsTradeOrder/cancel': cancelled },
  })
  await touch('取消订单', '确定')
  expect($toast).toHaveBeenLastCalledWith('请选择理由')
  expect(cancelled).not.toHaveBeenCalled()
  await touch('不想要了', '确定')
  expect(sent('/goodsTradeOrder/cancel')).toMatchObject([{ number: '8', cancelReasonCode: '20001' }])
  expect(screen.text()).toContain(state)
})

it('asks for the money of a paid order instead of cancelling it', async () => {
  const { touch } = await open('buyer')
  await touch('取消订单')
  expect(topPage()).toMatchObject({
    route: 'packageCustomer2/order-manage/order-detail/after-sales/returns-and-refunds',
    query: { type: '0', number: '8', status: '1', sceneType: '0' },
  })
})

it('pays a booking at once, with all that was bought with it', async () => {
  const { touch } = await open('buyer', '?sceneType=1', {
    orders: [order({ status: '0' })],
    replies: { '/goodsTradeOrder/detail': { mdata: { data: { userTradeOrder: { number: '7' } } } } },
  })
  await touch('去支付')
  expect(topPage()).toMatchObject({
    route: 'packageCustomer1/fund/recharge/index',
    query: { showType: 'pay' },
    kept: { order: { number: '7' } },
  })
})

/* ---- sellers ---- */

const REVIEW = 'packageManager1/order-manage/order-detail/after-sales/'
const short = { mdata: { checkResult: true, balanceTypeText: '积分' } }

it.each<[string, Order['afterSalesOrder'], string]>([
  ['通过', request('0', '0'), 'enter-refund-info'],
  ['通过', request('0', '1'), 'returns-and-refunds'],
  ['通过', request('0', '7'), 'returns-and-refunds'],
  ['退货确认', request('2', '1'), 'enter-refund-info'],
])('%s of %j opens %s, with how missing points are settled', async (button, afterSalesOrder, page) => {
  const { screen, touch } = await open('seller', '', {
    orders: [order({ afterSalesOrder })],
    replies: { '/afterSalesOrder/checkVIPAccountForRefund': short },
  })
  await touch(button, '确认')
  expect($toast).toHaveBeenLastCalledWith('选选择')
  await screen.findAll('[role=radio]')[2]!.trigger('click')
  await touch('确认')
  expect(topPage()).toMatchObject({
    route: REVIEW + page,
    query: { number: '9', orderNumber: '8', sellerEntityNo: '80' },
    kept: { refundMethod: '2' },
  })
})

it.each(['buyer', 'seller'] as const)('opens nothing over the page to which a %s has gone', async (side) => {
  let answer = (_: object) => {}
  const slow = () => new Promise<object>((resolve) => (answer = resolve))
  const { touch } = await open(side, side === 'buyer' ? '?sceneType=1' : '', {
    orders: [side === 'buyer' ? order({ status: '0' }) : order({ afterSalesOrder: request('0') })],
    replies: { '/goodsTradeOrder/detail': slow, '/afterSalesOrder/checkVIPAccountForRefund': slow },
  })
  await touch(side === 'buyer' ? '去支付' : '通过')
  standOn('elsewhere')
  answer({ mdata: { data: { userTradeOrder: { number: '7' } } } })
  await flushPromises()
  expect(topPage()?.route).toBe('elsewhere')
})

it('asks about missing points until the request is rejected', async () => {
  const orders = [order({ afterSalesOrder: request('0') })]
  const { screen, touch } = await open('seller', '', {
    orders,
    replies: { '/afterSalesOrder/checkVIPAccountForRefund': short },
  })
  const list = topPage()!
  await touch('通过', '驳回本次退货退款申请', '确认')
  expect(topPage()).toMatchObject({
    route: `${REVIEW}review-rejected`,
    query: { number: '9', sellerEntityNo: '80' },
  })
  const isAsked = () => isShown(screen.get('.znb-modal'))
  expect(isAsked()).toBe(true)
  orders[0] = order({ afterSalesOrder: request('6') })
  list.events.emit('hide')
  list.events.emit('show')
  await flushPromises()
  expect(isAsked()).toBe(false)
})

it.each([true, false])('holds sellers to their quota; may buy more: %s', async (camBePurchased) => {
  const quota = { shopOrderReachLimit: true, camBePurchased, productResourcePackageProductNo: '5' }
  const { touch } = await open('seller', '', {
    replies: { '/resourcePackage/getResourcePackInfo': { mdata: quota } },
  })
  const list = topPage()
  await touch('去发货')
  expect(topPage()).toBe(list)
  const { action } = vi.mocked($toast.ask).mock.lastCall![2]!
  await Promise.resolve(action!()).catch(() => {})
  await flushPromises()
  if (camBePurchased) expect(topPage()!.query).toMatchObject({ productNo: '5' })
  else expect($toast).toHaveBeenLastCalledWith('非当前应用管理后台所有者，暂无权限购买')
})

it('sets the alarm of a booking only with a time to come, and switches it off only for who is safe', async () => {
  const { screen, sent, touch } = await open('seller', `?name=${encodeURIComponent('Quessa我的')}`, {
    orders: [order({ status: '2' })],
    replies: {
      '/goodsTradeOrder/getAutomaticContact': { mdata: { failureTime: '2020-01-01 08:00:00' } },
      '/goodsTradeOrder/saveAutomaticContact': {},
    },
  })
  await touch('自动报警设置', '确定')
  expect($toast).toHaveBeenLastCalledWith('请选择自动报警时间')
  await screen.getComponent(ZnbDate).trigger('click')
  await flushPromises()
  screen.getComponent(ZnbDate).findComponent({ name: 'van-picker' }).vm.$emit('confirm')
  await flushPromises()
  expect(screen.getComponent(ZnbDate).props('modelValue')! > dayjs().format('YYYY-MM-DD HH:mm:ss')).toBe(true)
  await screen.get('[role=switch]').trigger('click')
  vi.mocked($toast.ask).mockResolvedValueOnce(false)
  await touch('确定')
  expect(sent('/goodsTradeOrder/saveAutomaticContact')).toEqual([])
  await touch('确定')
  expect(sent('/goodsTradeOrder/saveAutomaticContact')).toMatchObject([{ relatedNo: '8', deleteFlag: 1 }])
})
