/*
 * Checks how a price in money and points is written: a zero or missing price is left out beside
 * points, but a lone 0 still shows as ¥0.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { startTestApp } from '@/testing'
import SelfShopGoods, { type ShopGoods } from './SelfShopGoods.vue'

it.each([
  [{ price: '12.50' }, '¥12.50'],
  [{ price: 8 }, '¥8'],
  [{ price: 0 }, '¥0'],
  [{ price: '' }, ''],
  [{ price: '12.5', requireIntegral: true, integralAmount: '30.0' }, '¥12.5 + 30.0积分'],
  [{ price: '0.00', requireIntegral: 1, integralAmount: 30 }, '30积分'],
  [{ price: null, requireIntegral: 1, integralAmount: 30 }, '30积分'],
])('%j costs "%s"', (item, text) => {
  startTestApp()
  const card = mount(SelfShopGoods, { props: { item: item as ShopGoods } })
  // Non-breaking spaces become plain ones, so the table can be typed normally.
  expect(card.get('.shop-goods__price').text().replaceAll('\u00a0', ' ')).toBe(text)
})
