/*
 * Checks the cards, the retry and the countdown of a goods block. Each test sets `answer` before
 * drawing, since the search handler reads it at the time of the call.
 */
import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { standOn, startTestApp, type SentCall } from '@/testing'
import { drawBlock } from '../testing'
import ShopStandardGoods from './shop-standard-goods.vue'

let answer: (call: SentCall) => object | Promise<object>
beforeEach(() => {
  startTestApp({ '/product/portal/search': (call) => answer(call) })
  standOn('pages/any')
})
// Runs after a failed test too, so that a faked clock doesn't leak into the next one.
afterEach(() => void vi.useRealTimers())

it('shows goods with the price that is left of theirs', async () => {
  const goods = { title: '茶', originalPrice: 100, couponAmount: '20', incomeAmount: '5.5' }
  answer = () => ({
    ldata: [
      goods,
      { ...goods, allianceType: '8' },
      { ...goods, incomeAmount: '0.00' },
      { title: '展品', noPrice: true },
      { hideFlag: 1 },
    ],
  })
  const texts = async (showCommissionAmount: boolean) => {
    const block = await drawBlock(ShopStandardGoods, { productListShowType: '3', showCommissionAmount })
    return block.findAll('article').map((card) => card.text())
  }
  expect(await texts(false)).toEqual(['茶¥80.00', '茶¥80.00', '茶¥80.00', '展品'])
  // 100 less the coupon of 20 is 80; with commission shown, 5.5 more comes off, giving 74.50. Type
  // 8 names the amount but keeps 80, and an income of 0.00 adds no line. The entry with hideFlag
  // gets no card either way.
  expect(await texts(true)).toEqual(['约返5.5元茶¥74.50', '分享返5.5元茶¥80.00', '茶¥80.00', '展品'])
})

it('offers another try when its goods do not come', async () => {
  answer = () => ({ result: 0, message: '忙' })
  const block = await drawBlock(ShopStandardGoods, { productListShowType: '3' })
  answer = () => ({ ldata: [{ title: '茶' }] })
  await tap(block, '重新加载')
  await flushPromises()
  expect(block.get('article h2').text()).toBe('茶')
})

it('counts down to midnight, and again after it', async () => {
  // Months count from 0, so 11 is December. The clock is faked before drawing, so that the block
  // starts two seconds before midnight; at midnight it shows 24:00:00, not zero.
  vi.useFakeTimers({ now: new Date(2026, 11, 23, 23, 59, 58) })
  answer = () => ({ ldata: null })
  const block = await drawBlock(ShopStandardGoods, { countdownShowFlag: '1' })
  const times = [block.get('[role=timer]').text()]
  for (let second = 0; second < 2; second++) {
    await vi.advanceTimersByTimeAsync(1000)
    times.push(block.get('[role=timer]').text())
  }
  expect(times).toEqual(['00:00:02', '00:00:01', '24:00:00'])
})
