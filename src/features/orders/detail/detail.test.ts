import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { party, type Role } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import UpdateAddress from '@/pages/packageManager1/order-manage/order-processing/update-receiving-address.vue'
import Snapshot from '@/pages/packageCustomer2/order-manage/order-detail/product-snapshot.vue'
import { topPage } from '@/platform/pages'
import { useInfoStore } from '@/store/modules/info'
import { actAs, choose, standOn, startTestApp, type SentCall } from '@/testing'
import type { OrderDetail, Side } from '../order'
import { chooseReason } from '../popups'
import OrderPage from './OrderPage.vue'

vi.mock('../popups', () => ({ chooseReason: vi.fn(async () => ({ value: '20001', label: '不想要了' })) }))
beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

const line = { goodsTradeOrderNo: '11', productNo: '60', productTitle: '龙井', deliveryType: '2' }
const purchase: OrderDetail = {
  userTradeOrder: {
    number: '90',
    status: '0',
    receiveAddress: { name: '小满', phone: '138', province: '浙江省', detailedAddress: '文三路' },
    shopTradeOrderList: [
      { couponAmount: '5.00', goodsTradeOrderList: [line, { ...line, goodsTradeOrderNo: '12' }] },
      { couponAmount: '7.00', goodsTradeOrderList: [] },
    ],
  },
}
const sent: OrderDetail = {
  goodsTradeOrder: { goodsTradeOrderNo: '11', status: '2', deliveryType: '0', sellerEntityNo: '3' },
  receiveAddress: { name: '小满', province: '浙江省' },
  expressOrder: { expressNo: 'SF1', expressCompanyName: '顺丰速运' },
}
const refused = () => ({ result: 0, message: '订单已付款' })

async function open(side: Side, detail: OrderDetail | (() => OrderDetail), query = '', replies = {}) {
  const calls = startTestApp({
    '/goodsTradeOrder/detail': () => ({ mdata: { data: typeof detail === 'function' ? detail() : detail } }),
    '/resourcePackage/getResourcePackInfo': { mdata: {} },
    '/getLoginStatus': { mdata: { loginStatus: 0 } },
    ...replies,
  })
  actAs({ view: side === 'seller' ? party.seller : party.user })
  standOn('list')
  standOn(`order?number=11${query}`)
  const page = mount(OrderPage, { props: { side } })
  await flushPromises()
  const posted = (path: string) =>
    calls.filter((call) => call.path === `/goodsTradeOrder/${path}`).map(({ data }) => data)
  return { page, posted }
}

it('names a coupon that only the purchase knows', async () => {
  const [shop] = purchase.userTradeOrder!.shopTradeOrderList!
  const shopTradeOrderList = [{ ...shop, couponAmount: '' }]
  const userTradeOrder = { ...purchase.userTradeOrder, couponAmount: '9.00', shopTradeOrderList }
  expect((await open('buyer', { userTradeOrder })).page.text()).toContain('优惠券¥9.00')
})

it('shows a paid order as such, though its opener still saw it unpaid', async () => {
  const { page } = await open('buyer', sent, '&orderStatus=0')
  expect(page.text()).toContain('商家已发货')
  expect(page.text()).toContain('确认收货')
  expect(page.text()).not.toContain('去支付')
})

it('tells what each shop takes off, not the whole of it everywhere', async () => {
  const { page } = await open('buyer', purchase)
  expect(page.text().match(/优惠券¥[\d.]+/g)).toEqual(['优惠券¥5.00', '优惠券¥7.00'])
})

it.each<[Side, OrderDetail['goodsTradeOrder'], string, string[], string[]]>([
  ['buyer', { deliveryType: '1' }, '', ['无需物流'], ['小满', '拆分']],
  ['buyer', { deliveryType: '2' }, '', ['自提点：-'], ['小满']],
  ['seller', { deliveryType: '2' }, '', ['自提点：-', '小满'], []],
  ['buyer', { sourceGoodsTradeOrderNo: '1' }, '', [], ['拆分']],
  ['buyer', { sourceGoodsTradeOrderNo: '1' }, '&splitType=2', ['拆分后', '取消订单'], []],
  ['seller', { sourceGoodsTradeOrderNo: '1' }, '', ['拆分后', '去发货'], []],
  ['seller', {}, '&splitType=1', ['拆分前'], ['去发货']],
  [
    'seller',
    { afterSalesOrder: { status: '0', number: '77' } },
    '',
    ['售后待审核', '77', '通过'],
    ['去发货'],
  ],
])('%s, %j%s', async (side, change, query, shown, hidden) => {
  const goodsTradeOrder = { goodsTradeOrderNo: '11', status: '1', deliveryType: '0', ...change }
  const { page } = await open(side, { goodsTradeOrder, receiveAddress: sent.receiveAddress }, query)
  for (const text of shown) expect(page.text()).toContain(text)
  for (const text of hidden) expect(page.text()).not.toContain(text)
})

it.each<[Side, string, string]>([
  ['buyer', '1', '待接单'],
  ['buyer', '3', '已完成'],
  ['seller', '3', '已服务'],
])('says nothing of goods to the %s of a booking in state %s', async (side, status, text) => {
  const goodsTradeOrder = { sceneType: 1, goodsTradeOrderNo: '11', status, deliveryType: '1' }
  const { page } = await open(side, { goodsTradeOrder })
  expect(page.get('h2').text()).toBe(text)
  expect(page.text()).not.toMatch(/货|物流|运费/)
})

it('shows the whole order once a split is cancelled, and says nothing of the part that is gone', async () => {
  const orders: Record<string, object> = {
    1: { productTitle: '整单', status: '1' },
    11: { productTitle: '一份', status: '1', sourceGoodsTradeOrderNo: '1' },
  }
  const answer = ({ data: { number } }: SentCall) => {
    const goodsTradeOrder = orders[String(number)]
    return goodsTradeOrder ? { mdata: { data: { goodsTradeOrder } } } : refused()
  }
  const { page } = await open('seller', {}, '&splitType=2', { '/goodsTradeOrder/detail': answer })
  expect(page.text()).toContain('拆分后')
  delete orders[11]
  topPage()!.events.emit('hide')
  topPage()!.events.emit('show')
  await flushPromises()
  expect(page.text()).toContain('整单')
  expect(page.text()).not.toContain('拆分后')

  dispatchEvent(new Event('beforeunload'))
  const again = mount(OrderPage, { props: { side: 'seller' } })
  await flushPromises()
  expect(again.text()).toContain('整单')
  expect($toast).not.toHaveBeenCalled()
})

it('names who picks up a purchase, not where they live', async () => {
  const userTradeOrder = { ...purchase.userTradeOrder, requireReceiveAddress: false }
  const { page } = await open('buyer', { userTradeOrder })
  expect(page.text()).toContain('提货人：小满')
  expect(page.text()).not.toContain('文三路')
})

it('changes where a purchase goes, and shows what the server has made of it', async () => {
  let place = '文三路'
  const detail = () => {
    const { userTradeOrder } = structuredClone(purchase)
    userTradeOrder!.receiveAddress!.detailedAddress = place
    return { userTradeOrder }
  }
  const update = vi.fn<() => object>(() => {
    place = '龙井路'
    return {}
  })
  const { page, posted } = await open('buyer', detail, '', {
    '/goodsTradeOrder/updateReceiveAddress': () => update(),
  })
  const change = async (number: string) => {
    await page.get('section button').trigger('click')
    await flushPromises()
    await choose({ number, detailedAddress: '龙井路' })
    await flushPromises()
  }
  update.mockImplementationOnce(refused)
  await change('4')
  expect(page.text()).toContain('文三路')

  await change('5')
  expect(page.text()).toContain('龙井路')
  expect(posted('updateReceiveAddress')).toMatchObject([
    { number: '90', addressNo: '4' },
    { number: '90', addressNo: '5' },
  ])
})

it('changes the pickup point of the line that was tapped', async () => {
  const { page, posted } = await open('buyer', purchase, '', { '/goodsTradeOrder/updateSelfPickAddress': {} })
  await page.findAll('.pickup button')[1]!.trigger('click')
  await flushPromises()
  expect(topPage()!.query).toMatchObject({ productNo: '60' })
  await choose({ addressNo: '8' })
  expect(posted('updateSelfPickAddress')).toMatchObject([{ number: '12', selfPickAddressNo: '8' }])
})

it.each<[string, Side, Role, number, string]>([
  ['buyer', 'buyer', party.user, 2000, ''],
  ['seller', 'seller', party.seller, 3000, '3'],
  ['platform', 'seller', party.system, 1000, '3'],
])('lets the %s cancel what is not paid', async (_, side, view, group, sellerEntityNo) => {
  const { page, posted } = await open(side, purchase, sellerEntityNo && `&sellerEntityNo=${sellerEntityNo}`, {
    '/goodsTradeOrder/cancel': {},
  })
  actAs({ view })
  await Promise.all([tap(page, '取消订单'), tap(page, '取消订单')])
  await flushPromises()
  expect(chooseReason).toHaveBeenCalledWith(group)
  expect(posted('cancel')).toMatchObject([{ number: '90', cancelReasonCode: '20001' }])
  await vi.advanceTimersByTimeAsync(500)
  expect(topPage()?.route).toBe('list')
})

it('stays and shows how the order stands when it can no longer be cancelled', async () => {
  const answers = [purchase, sent]
  const { page } = await open('buyer', () => answers.shift()!, '', { '/goodsTradeOrder/cancel': refused })
  await tap(page, '取消订单')
  await vi.advanceTimersByTimeAsync(1000)
  expect(topPage()?.route).toBe('order')
  expect(page.text()).toContain('商家已发货')
})

it('corrects the address to which a purchase goes by now, and hands it back', async () => {
  const address = {
    name: '小满',
    province: '浙江省',
    provinceId: '33',
    districtId: '3301',
    detailedAddress: '文三路',
  }
  const calls = startTestApp({
    '/goodsTradeOrder/deliveryData': { mdata: { data: { address, current: { userTradeOrderNo: '90' } } } },
    '/goodsTradeOrder/updateReceiveAddress': {},
  })
  standOn('deliver')
  standOn('update?number=11&orderNo=70')
  const page = mount(UpdateAddress)
  await flushPromises()
  await page.get('form').trigger('submit')
  expect($toast).toHaveBeenCalledWith('请填写电话')

  await page.get('[aria-label=电话]').setValue('0571-8800')
  await page.get('form').trigger('submit')
  await flushPromises()
  expect(calls.find(({ path }) => path.endsWith('updateReceiveAddress'))?.data).toMatchObject({
    number: '90',
    contactName: '小满',
    contactPhone: '0571-8800',
    provinceName: '浙江省',
    areaId: '3301',
  })
  await vi.advanceTimersByTimeAsync(800)
  expect(topPage()?.route).toBe('deliver')
})

it('shows goods as they were ordered, and takes the buyer to the shop that sold them', async () => {
  const detailAt = (price: string) => ({
    sellerProductNo: '60',
    sellerProductTitle: '龙井',
    sellerProductAmount: '价格详谈',
    sellerProductSkuChooseDtoList: [{ skuNo: '1', attributeList: ['500g'], detailTitle: '龙井 500g', price }],
  })
  const shown = async (selectedSellerProductSkuNo: string, price: string) => {
    startTestApp({
      '/goodsTradeOrder/productSnapshot': {
        mdata: {
          data: { productDetail: { ...detailAt(price), selectedSellerProductSkuNo } },
          sellerShopNo: '2',
        },
      },
      '/sellerShop/getDefaultSellerShopInfo': { mdata: { number: '1' } },
      '/sellerShop/getSellerShopInfo': ({ data }) => ({
        mdata: { number: data.sellerShopNo, sellerEntityNo: '3' },
      }),
    })
    standOn('snapshot?number=11')
    const page = mount(Snapshot)
    await flushPromises()
    return page.text()
  }
  expect(await shown('1', '9')).toMatch(/龙井 500g\s*¥9/)
  expect(useInfoStore().shopInfo).toMatchObject({ number: '2', sellerEntityNo: '3' })
  expect(await shown('7', '0')).toMatch(/龙井\s*价格详谈/)
})
