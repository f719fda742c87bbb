import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { startTestApp } from '@/testing'
import { useWeappStore } from '@/store/modules/weapp'
import ZnbMinixGoods from './znb-minix-goods.vue'

const goods = {
  allianceType: 0,
  title: 'T',
  originalPrice: 19.9,
  discountPrice: '14.90',
  couponAmount: 5,
  incomeAmount: 1.2,
  monthlySales: 12345,
}

it.each([
  ['T ¥14.90 ¥19.9 券5', {}, {}],
  ['T ¥13.70 ¥19.9 券5 约返1.2', {}, { showCommissionAmount: true }],
  ['T ¥14.90 ¥19.9 券5 分享返1.2', { allianceType: '8' }, { showCommissionAmount: true }],
  ['T ¥19.90', { couponAmount: '', incomeAmount: '0.00' }, { showCommissionAmount: true }],
  ['T ¥14.90 ¥19.9 券5 销量1.23万', {}, { showType: 'leftToRight' as const }],
  ['T 券5', { noPrice: 1 }, { showSales: true }],
  ['T ¥14.90 ¥19.9 券5 S 领券购买', { shopTitle: 'S' }, { isShowBtn: true }],
])('says "%s"', (text, change, props) => {
  startTestApp()
  const card = mount(ZnbMinixGoods, { props: { item: { ...goods, ...change }, ...props } })
  const texts = card.findAll('h2, strong, s, span:not(:has(span)), .sales').map((one) => one.text())
  expect(texts.filter(Boolean).join(' ')).toBe(text)
})

it('offers only what the tenant allows on the platform', () => {
  startTestApp()
  useWeappStore().setWeappInfo({
    ...useWeappStore().weappInfo,
    tbPurchaseFlag: false,
    productSearchFlag: false,
  })
  const textOf = (allianceType: number) =>
    mount(ZnbMinixGoods, { props: { item: { ...goods, allianceType }, isShowBtn: true } }).text()
  expect(textOf(0)).not.toMatch(/券|购买/)
  expect(textOf(2)).toContain('领券购买')
  expect(textOf(6)).toContain('券5')
})
