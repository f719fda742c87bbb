import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import Buy from '@/pages/packageCustomer1/buy/index.vue'
import { topPage } from '@/platform/pages'
import { choose, standOn, startTestApp, type SentCall } from '@/testing'

beforeEach(() => {
  vi.clearAllMocks()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

const address = { number: '4', contactName: '小满', addressText: '文三路' }
const line = {
  number: '60',
  sellerProductSkuNo: '6',
  title: '茶',
  price: '20.10',
  couponAmount: '0.20',
  quantity: '1',
  stock: 9,
  deliveryTypeList: ['0', '2'],
  deliveryType: '0',
  requiredFreightCostList: [{ costType: 2, amount: '8.00' }],
  optionalFreightCostList: [{ costType: 4, amount: '5.00' }],
}
type Settled = {
  sellerProductSkuNo: string
  quantity: number
  deliveryType?: string
  selfPickAddress?: string
}
const wantedOf = ({ data }: SentCall) => (data.goodsInfoList as Settled[])[0]!

const settlement =
  (change: object = {}) =>
  (call: SentCall) => ({
    mdata: { selectedAddress: address },
    ldata: [
      {
        shopNo: '2',
        sellerEntityNo: '3',
        goodsList: [{ ...line, ...wantedOf(call), selfPickAddress: null, ...change }],
      },
    ],
  })

async function open(replies: Parameters<typeof startTestApp>[0] = {}) {
  const calls = startTestApp({
    '/getLoginStatus': { mdata: { loginStatus: 1 } },
    '/goodsTradeOrder/settlement': settlement(),
    '/goodsTradeOrder/create': { mdata: { data: '88' } },
    ...replies,
  })
  standOn('cart')
  const goodsList = encodeURIComponent(JSON.stringify([{ sellerProductSkuNo: '6', quantity: 1, price: '0' }]))
  standOn(`/packageCustomer1/buy/index?goodsList=${goodsList}&isCart=1`)
  const page = mount(Buy)
  await flushPromises()
  const wait = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    await flushPromises()
  }
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  return { page, wait, sent, more: () => page.get('.van-stepper__plus').trigger('click') }
}

it('settles once for a burst of taps, and keeps what the buyer has chosen', async () => {
  const { page, wait, sent, more } = await open()
  await page.get('.van-checkbox').trigger('click')
  await tap(page, '订单备注可添加备注')
  await page.get('textarea').setValue('请用礼盒')
  await page.get('.writing').trigger('submit')
  await more()
  await wait(500)
  await more()
  await wait(500)
  await tap(page, '立即下单')
  expect($toast).toHaveBeenLastCalledWith('正在更新价格，请稍候')
  await wait(400)
  expect(
    sent('/goodsTradeOrder/settlement').map((data) => (data.goodsInfoList as Settled[])[0]!.quantity),
  ).toEqual([1, 3])
  expect(sent('/goodsTradeOrder/settlement')[0]!.goodsInfoList).toEqual([
    { sellerProductSkuNo: '6', quantity: 1 },
  ])
  expect(page.text()).toContain('¥73.10') // 3 × 20.10 − 0.20 + 8.00 + 5.00
  await Promise.all([tap(page, '立即下单'), tap(page, '立即下单')])
  await wait(0)
  expect(sent('/goodsTradeOrder/create')).toMatchObject([
    {
      isCart: '1',
      addressNo: '4',
      goodsInfoList: [
        {
          sellerProductSkuNo: '6',
          quantity: 3,
          deliveryType: '0',
          selfPickAddress: '',
          freightCostTypes: [4, 2],
        },
      ],
      sellerInfoList: [{ shopNo: '2', sellerEntityNo: '3', remark: '请用礼盒' }],
    },
  ])
  expect(topPage()).toMatchObject({
    route: 'packageCustomer1/fund/recharge/index',
    query: { showType: 'pay' },
    kept: { order: { number: '88' } },
  })
})

it('settles anew when the goods get there another way', async () => {
  const { page, wait, sent } = await open()
  await page.findAll('.van-radio')[1]!.trigger('click')
  await wait(800)
  expect((sent('/goodsTradeOrder/settlement')[1]!.goodsInfoList as Settled[])[0]!.deliveryType).toBe('2')
})

it.each([0, 800])('goes by the newest quantity, whichever answer comes last (%i)', async (pause) => {
  const late: (() => void)[] = []
  let asked = 0
  const { page, wait, more } = await open({
    '/goodsTradeOrder/settlement': async (call) => {
      if (asked++ === 1) await new Promise<void>((resolve) => late.push(resolve))
      return settlement()(call)
    },
  })
  await more()
  await wait(800)
  await more()
  await wait(pause)
  late[0]!()
  await wait(800)
  expect(page.text()).toContain('合计:3件')
})

it.each<[string, object]>([
  ['“价格详谈”商品暂不支持下单，如有需要请联系客服', settlement({ price: '0.00' })],
  ['请选择收货人信息', (call: SentCall) => ({ ldata: settlement()(call).ldata })],
  ['请选择自提点', settlement({ deliveryType: '2' })],
])('makes no order before "%s"', async (message, reply) => {
  const { page, sent } = await open({ '/goodsTradeOrder/settlement': reply as never })
  await tap(page, '立即下单')
  expect($toast).toHaveBeenLastCalledWith(message)
  expect(sent('/goodsTradeOrder/create')).toEqual([])
})

it('picks up where the buyer says, and asks them once more only if they choose', async () => {
  const { page, wait, sent } = await open({
    '/goodsTradeOrder/settlement': settlement({ deliveryType: '2', selfPickAddress: { addressNo: '71' } }),
  })
  await page.get('.pickup').trigger('click')
  await wait(0)
  await choose({ addressNo: '71', addressName: '西湖门店' })
  await wait(0)
  expect(page.text()).toContain('自提点：西湖门店')
  expect((sent('/goodsTradeOrder/settlement').at(-1)!.goodsInfoList as Settled[])[0]!.selfPickAddress).toBe(
    '71',
  )
})

it('buys what is left when others were quicker, for what that costs', async () => {
  let stock = 9
  const { page, wait, sent, more } = await open({
    '/goodsTradeOrder/settlement': (call) => settlement({ stock })(call),
    '/goodsTradeOrder/create': () => {
      stock = 2
      return { result: 0, message: '库存不足' }
    },
  })
  await more()
  await more()
  await wait(800)
  await tap(page, '立即下单')
  await wait(0)
  expect(page.text()).toContain('合计:2件')
  const quantities = sent('/goodsTradeOrder/settlement').map(
    (data) => wantedOf({ data } as SentCall).quantity,
  )
  expect(quantities).toEqual([1, 3, 3, 2])
})

it('buys the rest when something is sold out', async () => {
  const goodsList = [
    { ...line, stock: 0 },
    { ...line, sellerProductSkuNo: '7' },
  ]
  const { page, sent } = await open({
    '/goodsTradeOrder/settlement': {
      mdata: { selectedAddress: address },
      ldata: [{ shopNo: '2', goodsList }],
    },
  })
  expect(page.text()).toMatch(/已售罄.*合计:1件/s)
  await tap(page, '立即下单')
  expect(sent('/goodsTradeOrder/create')[0]!.goodsInfoList).toMatchObject([{ sellerProductSkuNo: '7' }])
})

it('warns of a second order when the answer to the first is lost', async () => {
  const { page, wait, sent } = await open({
    '/goodsTradeOrder/create': () => new Response('', { status: 504 }),
  })
  await tap(page, '立即下单')
  await wait(0)
  expect(vi.mocked($toast.ask).mock.lastCall?.[0]).toContain('以免重复提交')
  expect(sent('/goodsTradeOrder/create')).toHaveLength(1)
})

it('leads to the orders when the new one comes without its number', async () => {
  const { page, wait } = await open({ '/goodsTradeOrder/create': { mdata: null } })
  await tap(page, '立即下单')
  await wait(0)
  expect(topPage()?.route).toBe('packageCustomer2/order-manage/index')
})

it('lets goods for points alone be bought', async () => {
  const points = { price: '0', couponAmount: '', requireIntegral: true, integralAmount: 30 }
  const { page, sent } = await open({ '/goodsTradeOrder/settlement': settlement(points) })
  expect(page.get('strong').text()).toBe('30积分')
  await tap(page, '立即下单')
  expect(sent('/goodsTradeOrder/create')).toHaveLength(1)
})

it('settles again before it orders, after the server has refused or the page began anew', async () => {
  let refuses = false
  const replies = {
    '/goodsTradeOrder/settlement': (call: SentCall) =>
      refuses ? { result: 0, message: '库存不足' } : settlement()(call),
  }
  const { page, wait, sent, more } = await open(replies)
  refuses = true
  await more()
  await wait(800)
  refuses = false
  await tap(page, '立即下单')
  await wait(0)
  expect([sent('/goodsTradeOrder/settlement').length, sent('/goodsTradeOrder/create')]).toEqual([3, []])

  await more()
  dispatchEvent(new Event('beforeunload'))
  const again = mount(Buy)
  expect(again.text()).not.toContain('合计')
  await wait(0)
  expect(wantedOf({ data: sent('/goodsTradeOrder/settlement').at(-1)! } as SentCall).quantity).toBe(3)
  expect(again.text()).toContain('合计:3件')
})
