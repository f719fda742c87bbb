import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { inPage, tap } from '@/components/testing'
import { standOn, startTestApp } from '@/testing'
import CartFrame from './CartFrame.vue'
import { useCart } from './useCart'

const price = { price: '20', discountPrice: '15.5', couponAmount: '4.5' }
const points = { requireIntegral: 1, integralAmount: 30 }

it.each([
  ['money', [price], '合计:2件,¥31.00,优惠¥9.00'],
  ['money without a coupon', [{ price: 1, discountPrice: 1 }], '合计:2件,¥2.00'],
  ['money and points', [{ ...price, ...points }], '合计:2件,¥31.00 + 60积分,优惠¥9.00'],
  ['points alone', [{ price: 0, ...points }], '合计:2件,60积分'],
  ['nothing', [], '合计:0件'],
])('tells what the ticked goods cost: %s', async (_, goods, total) => {
  const goodsList = goods.map((row, number) => ({ number, quantity: 2, vaild: 0, ...row }))
  startTestApp({ '/shoppingCar/list': { ldata: [{ goodsList }] } })
  standOn('pages/any')
  const cart = inPage(useCart)
  await cart.load()
  const frame = mount(CartFrame, { props: { cart } })
  cart.allTicked = true
  await frame.vm.$nextTick()
  expect(frame.get('footer p').text()).toBe(total)
  await tap(frame, '管理')
  expect(frame.get('footer p').text()).toBe(total.split(',')[0])
})

it("doesn't leave a cart on screen for whoever comes next", async () => {
  let answer: object = { result: 1 }
  const goodsList = [{ number: 1, quantity: 1, sellerProductTitle: '马克杯' }]
  startTestApp({ '/shoppingCar/list': () => ({ ldata: [{ goodsList }], ...answer }) })
  standOn('pages/any')
  const cart = inPage(useCart)
  const frame = mount(CartFrame, { props: { cart } })
  await cart.load()
  expect(frame.text()).toContain('马克杯')
  answer = { result: 0, frameworkResultType: 1, redirectPageType: 0 }
  await cart.load().catch(() => {})
  expect(frame.text()).not.toContain('马克杯')
  expect(frame.text()).toContain('登录后查看购物车')
})
