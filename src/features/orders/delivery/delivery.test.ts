import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import ExpressFill from '@/features/orders/ExpressFill.vue'
import Deliver from '@/pages/packageManager1/order-manage/order-processing/deliver-goods.vue'
import SplitDetail from '@/pages/packageManager1/order-manage/split-order/split-order-detail.vue'
import SplitOrder from '@/pages/packageManager1/order-manage/split-order/split-order.vue'
import { topPage } from '@/platform/pages'
import { actAs, choose, standOn, startTestApp } from '@/testing'

beforeEach(() => void vi.clearAllMocks())

const acting = { operateEntityNo: '90', operateEntityType: '1' }
async function open(page: object, url: string, replies: Parameters<typeof startTestApp>[0]) {
  const calls = startTestApp({ '/app/isVostrelApp': { mdata: { isVostrelApp: false } }, ...replies })
  actAs({ entity: acting })
  standOn('orders')
  standOn(url)
  const wrapper = mount(page)
  await flushPromises()
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  const pick = async (title: string, address: object) => {
    const card = wrapper.findAll('.address-card').find((card) => card.text().includes(title))!
    await card.trigger('click')
    await flushPromises()
    await choose(address)
    await flushPromises()
  }
  return { wrapper, sent, pick }
}
/** Gives what the user is told. */
async function submit(page: Pick<VueWrapper, 'get'>): Promise<unknown> {
  await page.get('form').trigger('submit')
  await flushPromises()
  return vi.mocked($toast).mock.lastCall?.[0]
}

/* ---- sending ---- */

const order = (goodsTradeOrderNo: string) => ({ goodsTradeOrderNo, productTitle: `茶${goodsTradeOrderNo}` })
const deliver = (data: object, query = '') =>
  open(
    Deliver,
    `/packageManager1/order-manage/order-processing/deliver-goods?number=1&sellerEntityNo=9${query}`,
    {
      '/goodsTradeOrder/deliveryData': { mdata: { data: { current: order('1'), ...data } } },
      '/metadata/expressCompany': { ldata: [{ value: 'SF', label: '顺丰' }] },
      '/goodsTradeOrder/delivery': {},
    },
  )

it('asks for what a parcel needs, one thing at a time, and sends all that is ticked', async () => {
  const { wrapper, sent, pick } = await deliver({
    deliveryTypeCode: 0,
    pendingDeliveryList: [order('2'), order('3')],
  })
  expect(await submit(wrapper)).toBe('请输入物流单号')
  await wrapper.get('[aria-label=物流单号]').setValue('SF1')
  expect(await submit(wrapper)).toBe('请选择物流公司')
  const parcel = { expressNo: 'SF1', expressCompanyCode: 'SF', expressCompanyName: '' }
  wrapper.getComponent(ExpressFill).vm.$emit('update:modelValue', parcel)
  await pick('发货地址', { number: '42' })
  await wrapper.findAll('.goods-line')[2]!.trigger('click')
  expect(await submit(wrapper)).toBe('提交成功')
  expect(sent('/goodsTradeOrder/delivery')).toMatchObject([
    {
      deliveryType: '0',
      expressNo: 'SF1',
      expressCompanyCode: 'SF',
      deliveryAddressNo: '42',
      numberList: ['1', '3'],
      sellerEntityNo: '9',
    },
  ])
})

it('asks for the parcel of goods that a link calls a booking, or sent', async () => {
  const current = { ...order('1'), sceneType: '0', status: '1' }
  const { wrapper } = await deliver({ deliveryTypeCode: 0, current }, '&sceneType=1&type=modify')
  expect(await submit(wrapper)).toBe('请输入物流单号')
  expect(wrapper.text()).toContain('收货地址')
})

it('sends nothing to an address that the buyer has changed since it was seen', async () => {
  let detailedAddress = '满觉陇路 16 号'
  const { wrapper, sent } = await open(Deliver, '/deliver?number=1', {
    '/goodsTradeOrder/deliveryData': () => ({
      mdata: { data: { deliveryTypeCode: 1, current: order('1'), address: { detailedAddress } } },
    }),
    '/goodsTradeOrder/delivery': {},
  })
  detailedAddress = '龙井路 1 号'
  await submit(wrapper)
  expect([sent('/goodsTradeOrder/delivery'), wrapper.text().includes('龙井路')]).toEqual([[], true])
  await submit(wrapper)
  expect(sent('/goodsTradeOrder/delivery')).toHaveLength(1)
})

it('sends nothing without goods, and needs no address where nothing is sent', async () => {
  const { wrapper, sent } = await deliver({ deliveryTypeCode: 1 })
  await wrapper.get('.goods-line').trigger('click')
  expect(await submit(wrapper)).toBe('请选择商品')
  await wrapper.get('.goods-line').trigger('click')
  await submit(wrapper)
  expect(sent('/goodsTradeOrder/delivery')).toMatchObject([{ deliveryType: '1', numberList: ['1'] }])
})

it('changes a parcel without asking for its addresses again, but wants a number', async () => {
  const expressOrder = {
    expressNo: 'SF1',
    expressCompanyCode: 'SF',
    sendAddress: { name: '仓库', number: '7' },
  }
  const { wrapper, sent } = await deliver({ deliveryTypeCode: 0, expressOrder }, '&type=modify')
  await wrapper.get('[aria-label=物流单号]').setValue('')
  expect(await submit(wrapper)).toBe('请输入物流单号')
  await wrapper.get('[aria-label=物流单号]').setValue('SF2')
  await submit(wrapper)
  expect(sent('/goodsTradeOrder/delivery')).toMatchObject([{ expressNo: 'SF2', deliveryAddressNo: '' }])
})

it('never sends a number with the company of a colleague’s parcel', async () => {
  const expressOrder = { expressNo: 'SF1', expressCompanyCode: 'SF' }
  const { wrapper, sent } = await deliver({ deliveryTypeCode: 0, expressOrder }, '&type=modify')
  await wrapper.get('[aria-label=物流单号]').setValue('SF2')
  Object.assign(expressOrder, { expressNo: 'YT1', expressCompanyCode: 'YTO' })
  await submit(wrapper)
  expect(sent('/goodsTradeOrder/delivery')).toEqual([])
  await submit(wrapper)
  expect(sent('/goodsTradeOrder/delivery')).toMatchObject([{ expressNo: 'SF2', expressCompanyCode: 'SF' }])
})

it('sends nothing of a parcel that was typed before there was none to send', async () => {
  const { wrapper, sent, pick } = await deliver({ deliveryTypeCode: 0 })
  await wrapper.get('[aria-label=物流单号]').setValue('SF1')
  await pick('发货地址', { number: '42' })
  await tap(wrapper, '无需物流')
  await submit(wrapper)
  expect(sent('/goodsTradeOrder/delivery')).toMatchObject([
    { deliveryType: '1', expressNo: '', expressCompanyCode: '', deliveryAddressNo: '' },
  ])
})

it('changes the parcel of those orders whose buyer has not ended them', async () => {
  const { wrapper, sent } = await deliver(
    {
      deliveryTypeCode: 0,
      current: { ...order('1'), status: '2' },
      shippedList: [
        { ...order('2'), status: '2' },
        { ...order('3'), status: '3', statusText: '已收货' },
        { ...order('4'), status: '2', afterSalesOrder: { status: '0' } },
      ],
      expressOrder: { expressNo: 'X1', expressCompanyCode: -1, expressCompanyName: '小李快递' },
    },
    '&type=modify',
  )
  expect(wrapper.findAll('[role=checkbox]')).toHaveLength(2)
  expect(wrapper.text()).toContain('已收货')
  expect(wrapper.text()).not.toContain('收货地址')
  await submit(wrapper)
  expect(sent('/goodsTradeOrder/delivery')).toMatchObject([
    { numberList: ['1', '2'], expressCompanyCode: '-1', expressCompanyName: '小李快递' },
  ])
})

it('sends to a corrected address only what is to go there', async () => {
  let waiting = [order('2')]
  const { wrapper, sent, pick } = await open(Deliver, '/deliver?number=1', {
    '/goodsTradeOrder/deliveryData': () => ({
      mdata: { data: { deliveryTypeCode: 1, current: order('1'), pendingDeliveryList: waiting } },
    }),
    '/goodsTradeOrder/delivery': {},
  })
  await wrapper.findAll('.goods-line')[1]!.trigger('click')
  await tap(wrapper, '物流发货')
  waiting = []
  await pick('收货地址', { contactName: '小满', provinceId: '33' })
  expect(wrapper.text()).not.toContain('茶2')
  await tap(wrapper, '无需物流')
  await submit(wrapper)
  expect(sent('/goodsTradeOrder/delivery')).toMatchObject([{ numberList: ['1'] }])
})

it('sends nothing once one of the orders that were packed is cancelled, until the seller has seen it', async () => {
  let waiting = [order('2'), order('3')]
  const { wrapper, sent } = await open(Deliver, '/deliver?number=1', {
    '/goodsTradeOrder/deliveryData': () => ({
      mdata: { data: { deliveryTypeCode: 1, current: order('1'), pendingDeliveryList: waiting } },
    }),
    '/goodsTradeOrder/delivery': {},
  })
  await wrapper.findAll('.goods-line')[1]!.trigger('click')
  waiting = [order('3')]
  expect(await submit(wrapper)).toBe('内容已更新，请核对后再操作')
  expect([sent('/goodsTradeOrder/delivery'), wrapper.text().includes('茶2')]).toEqual([[], false])
  await submit(wrapper)
  expect(sent('/goodsTradeOrder/delivery')).toMatchObject([{ numberList: ['1'] }])
})

it.each([
  ['it is sent', '2'],
  ['the buyer has cancelled', '5'],
])('keeps what was entered over a reload, and offers nothing once %s', async (_, later) => {
  let status = '1'
  const replies = {
    '/goodsTradeOrder/deliveryData': () => ({
      mdata: { data: { deliveryTypeCode: 0, current: { ...order('1'), status } } },
    }),
    '/goodsTradeOrder/delivery': { result: 0, message: '订单状态已变化' },
  }
  const { wrapper, pick } = await open(Deliver, '/deliver?number=1', replies)
  document.dispatchEvent(new Event('pointerdown'))
  const parcel = { expressNo: 'SF1', expressCompanyCode: 'SF', expressCompanyName: '' }
  wrapper.getComponent(ExpressFill).vm.$emit('update:modelValue', parcel)
  await pick('发货地址', { number: '42' })
  expect(topPage()?.hasUnsaved?.()).toBe(true)
  dispatchEvent(new Event('beforeunload'))
  wrapper.unmount()

  const again = mount(Deliver)
  await flushPromises()
  expect(again.get<HTMLInputElement>('[aria-label=物流单号]').element.value).toBe('SF1')
  status = later
  await submit(again)
  expect(again.get('[role=alert]').text()).toBe('该订单已无法发货')
  expect(again.find('[type=submit]').exists()).toBe(false)
})

/* ---- splitting ---- */

it('splits all that can be split, and leaves what is on its way or to be paid back', async () => {
  const children = [
    { ...order('11'), status: '2', quantity: 4 },
    { ...order('12'), status: '1', quantity: 1, afterSalesOrder: { status: '0' } },
  ]
  const source = { ...order('1'), status: '1', quantity: 8 }
  const { wrapper, sent } = await open(SplitOrder, '/split-order?number=1&sellerEntityNo=9', {
    '/goodsTradeOrder/splitDetail': {
      mdata: {
        data: { sourceGoodsTradeOrder: source, childGoodsTradeOrderList: children, separableQuantity: 3 },
      },
    },
    '/goodsTradeOrder/split': {},
  })
  expect(await submit(wrapper)).toBe('您未添加任何新的拆分订单')
  await tap(wrapper, '增加子订单')
  await tap(wrapper, '增加子订单')
  expect(await submit(wrapper)).toBe('拆分后的订单和拆分前的订单数量不相等，请调整！')
  await tap(wrapper, '增加') // the last part
  await tap(wrapper, '增加子订单')
  expect($toast).toHaveBeenLastCalledWith('已达到最大拆单量')
  await submit(wrapper)
  expect(sent('/goodsTradeOrder/split')).toMatchObject([
    { number: '1', quantityList: [1, 2], sellerEntityNo: '9', ...acting },
  ])
})

it('splits what the server has now when the buyer was quicker', async () => {
  let parts = [{ ...order('11'), status: '1', quantity: 3 }]
  const source = { ...order('1'), status: '1', quantity: 3 }
  const { wrapper } = await open(SplitOrder, '/split-order?number=1', {
    '/goodsTradeOrder/splitDetail': () => ({
      mdata: {
        data: { sourceGoodsTradeOrder: source, childGoodsTradeOrderList: parts, separableQuantity: 3 },
      },
    }),
    '/goodsTradeOrder/split': { result: 0, message: '订单状态已变化' },
  })
  parts = [{ ...order('12'), status: '1', quantity: 3 }]
  await submit(wrapper)
  expect(wrapper.text()).toContain('茶12')
  expect(wrapper.text()).not.toContain('茶11')
})

it.each([
  ['is sent', { status: '2' }, [], 3],
  ['is to be paid back', { status: '1', afterSalesOrder: { status: '0' } }, [], 3],
  ['has been split and sent but for one', { status: '1' }, [{ ...order('11'), status: '2' }], 1],
])('offers no split of what %s by now', async (_, source, childGoodsTradeOrderList, separableQuantity) => {
  const data = { sourceGoodsTradeOrder: source, childGoodsTradeOrderList, separableQuantity }
  const { wrapper } = await open(SplitOrder, '/split-order?number=1', {
    '/goodsTradeOrder/splitDetail': { mdata: { data } },
  })
  expect(wrapper.get('[role=alert]').text()).toBe('该订单已无法拆单')
})

it('asks for the whole order after a change, and makes it whole again', async () => {
  const data = {
    sourceGoodsTradeOrder: { ...order('1'), separableQuantity: 2 },
    childGoodsTradeOrderList: [order('11'), order('12')],
    separableQuantity: 2,
  }
  const { wrapper, sent } = await open(SplitDetail, '/split-order-detail?number=12', {
    '/goodsTradeOrder/splitDetail': { mdata: { data } },
    '/goodsTradeOrder/split': {},
  })
  await tap(wrapper, '调整拆单')
  await flushPromises()
  expect(topPage()?.query.number).toBe('1')
  await $nRouter.back()
  await flushPromises()
  dispatchEvent(new Event('beforeunload'))
  mount(SplitDetail)
  await flushPromises()
  expect(sent('/goodsTradeOrder/splitDetail').map(({ number }) => number)).toEqual(['12', '1', '1'])
  await tap(wrapper, '取消拆单')
  await vi.waitFor(() => expect(topPage()?.route).toBe('orders'))
  expect(sent('/goodsTradeOrder/split')).toMatchObject([{ number: '1', quantityList: [], ...acting }])
})
