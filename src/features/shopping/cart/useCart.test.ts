import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { inPage } from '@/components/testing'
import { standOn, startTestApp } from '@/testing'
import { canAdd, useCart, type CartRow } from './useCart'

const row = (number: string, more: Partial<CartRow> = {}): CartRow => ({
  number,
  sellerProductNo: `goods-${number}`,
  sellerProductSkuNo: `sku-${number}`,
  sellerProductTitle: '',
  vaild: 0,
  quantity: 2,
  stockAmount: 9,
  price: '0.10',
  discountPrice: '0.10',
  ...more,
})

type Replies = Parameters<typeof startTestApp>[0]

async function loadedCart(rows: CartRow[], replies: Replies = {}) {
  const ldata = [{ goodsList: rows }]
  const calls = startTestApp({ '/shoppingCar/list': () => ({ ldata }), ...replies })
  standOn('cart')
  const cart = inPage(useCart)
  await cart.load()
  return { cart, calls, sent: (path: string) => calls.filter((call) => call.path === path) }
}

it('ticks in buying mode only what can be bought', async () => {
  const { cart } = await loadedCart([row('1'), row('2', { vaild: 1 })])
  cart.managing = true
  await nextTick()
  cart.allTicked = true
  expect(cart.sums.count).toBe(4)
  cart.managing = false
  await nextTick()
  expect([cart.sums.count, cart.allTicked]).toEqual([2, true])
})

it('sums in cents, and counts points only where they are asked for', async () => {
  const { cart } = await loadedCart([
    row('1', { discountPrice: undefined }),
    row('4', { quantity: 1, discountPrice: '' }),
    row('2', { quantity: '1', price: 20, discountPrice: '15.5', couponAmount: '4.50', integralAmount: 7 }),
    row('3', { price: 0, discountPrice: 0, requireIntegral: 'true', integralAmount: '30' }),
  ])
  cart.allTicked = true
  expect(cart.sums).toEqual({ count: 6, cost: '¥15.80 + 60积分', saved: '¥4.50' })
})

it.each([
  [1, 2, true],
  [2, 2, false],
  [3, 2, false],
  [50, 80, false],
  [51, 80, false],
  [49, undefined, true],
])('from %s with a stock of %s one can add: %s', (quantity, stockAmount, possible) => {
  expect(canAdd(row('1', { quantity, stockAmount }))).toBe(possible)
})

it('takes over the row that an edit has left, with its tick', async () => {
  const answers: (object | string)[] = [{ goodsList: [row('2', { quantity: 5 })] }, 'delete']
  const { cart, sent } = await loadedCart([row('1'), row('2')], {
    '/shoppingCar/edit': () => ({ mdata: { shoppingCar: answers.shift() } }),
  })
  const rows = () => cart.shops[0]!.goodsList
  cart.tick([rows()[0]!], true)

  await cart.changeSku(rows()[0]!, { skuNo: 'sku-1', amount: 2, attributeList: [] })
  expect(sent('/shoppingCar/edit')).toEqual([])

  await cart.changeSku(rows()[0]!, { skuNo: 'sku-2', amount: 3, attributeList: [] })
  expect(sent('/shoppingCar/edit')[0]!.data).toMatchObject({
    shoppingCarNo: '1',
    skuNo: 'sku-2',
    quantity: '3',
    direction: '1',
  })
  expect(rows()).toEqual([expect.objectContaining({ number: '2', quantity: 5, isChecked: true })])

  await cart.step(rows()[0]!, -1)
  expect(rows()).toEqual([])
})

it('shows what is in the cart when no answer has come, with what is ticked', async () => {
  const quantities = [2, 3]
  const { cart } = await loadedCart([], {
    '/shoppingCar/list': () => ({ ldata: [{ goodsList: [row('1', { quantity: quantities.shift()! })] }] }),
    '/shoppingCar/edit': () => new Response('', { status: 504 }),
  })
  cart.allTicked = true
  await expect(cart.step(cart.shops[0]!.goodsList[0]!, 1)).rejects.toBeDefined()
  await vi.waitFor(() => expect(cart.sums.count).toBe(3))
})

it('asks before it deletes, and loads the cart anew', async () => {
  const { cart, sent } = await loadedCart([row('1'), row('2')], { '/shoppingCar/batchUpdate': {} })
  cart.managing = true
  cart.tick([cart.shops[0]!.goodsList[1]!], true)
  vi.mocked($toast.ask).mockResolvedValueOnce(false).mockResolvedValueOnce(true)
  await cart.remove()
  expect(sent('/shoppingCar/batchUpdate')).toEqual([])
  await cart.remove()
  expect(sent('/shoppingCar/batchUpdate')[0]!.data.numbers).toEqual(['2'])
  expect(sent('/shoppingCar/list')).toHaveLength(2)
})

it('orders as many as are there when a change has ended', async () => {
  const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
  const { cart } = await loadedCart([row('1')], {
    '/shoppingCar/edit': () => ({ mdata: { shoppingCar: { goodsList: [row('1', { quantity: 3 })] } } }),
  })
  cart.allTicked = true
  await Promise.all([cart.step(cart.shops[0]!.goodsList[0]!, 1), cart.order()])
  const goodsList = [{ sellerProductSkuNo: 'sku-1', quantity: 3 }]
  expect(push).toHaveBeenCalledExactlyOnceWith('/packageCustomer1/buy/index', { goodsList, isCart: 1 })
})

it('orders what is ticked', async () => {
  const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
  const { cart } = await loadedCart([row('1'), row('2', { vaild: 1 })])
  await cart.order()
  expect($toast).toHaveBeenCalledExactlyOnceWith('请选择商品')
  cart.allTicked = true
  await cart.order()
  const goodsList = [{ sellerProductSkuNo: 'sku-1', quantity: 2 }]
  expect(push).toHaveBeenCalledWith('/packageCustomer1/buy/index', { goodsList, isCart: 1 })
})
