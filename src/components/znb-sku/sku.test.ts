import { expect, it } from 'vitest'
import { priceText } from '@/common/tools/money'
import { discountOf, findSku, firstChoice, isOffered, missingIn, priceOf, tapped, type Sku } from './sku'

const catalogues = [
  { skuCatalogue: '颜色', attributeList: ['红', '蓝'] },
  { skuCatalogue: '尺码', attributeList: ['S', 'M'] },
]
const skus: Sku[] = [
  { skuNo: '1', attributeList: ['红', 'S'], price: 59, discountPrice: 49, couponAmount: 10 },
  { skuNo: '2', attributeList: ['蓝', 'M'], price: '99', discountPrice: 99, couponAmount: 0 },
]

const offered = (choice: string[]) =>
  catalogues.flatMap(({ attributeList }, index) =>
    attributeList.filter((value) => isOffered(skus, choice, index, value)),
  )

it('offers only values that some SKU has together with the chosen ones', () => {
  const red = tapped(['', ''], 0, '红')
  expect(offered(red)).toEqual(['红', '蓝', 'S'])
  expect(offered(tapped(red, 0, '红'))).toEqual(['红', '蓝', 'S', 'M'])
})

it('finds the SKU of a complete choice, by position', () => {
  expect(findSku(skus, ['蓝', 'M'])?.skuNo).toBe('2')
  expect(findSku(skus, ['蓝', ''])).toBeUndefined()
  expect(findSku(skus, ['S', '红'])).toBeUndefined()
  expect(findSku([{ skuNo: '3', attributeList: undefined }], [])?.skuNo).toBe('3')
})

it('starts from values in order or by name', () => {
  expect(firstChoice(catalogues, ['蓝'])).toEqual(['蓝', ''])
  expect(firstChoice(catalogues, { 尺码: 'M', 颜色: '蓝' })).toEqual(['蓝', 'M'])
})

it.each([
  [['', ''], true, '颜色'],
  [['', ''], false, undefined],
  [['红', ''], false, '尺码'],
  [['红', 'S'], true, undefined],
])('of %j, needed %s, it misses %s', (choice, needed, missing) => {
  expect(missingIn(catalogues, choice, needed)).toBe(missing)
})

it.each([
  ['the cheapest while nothing is chosen', skus, undefined, '¥59起', '¥49起'],
  ['the chosen one', skus, skus[0], '¥59', '¥49'],
  ['no coupon, no discount', skus, skus[1], '¥99', ''],
  ['nothing while one has no price', [...skus, { skuNo: '3', price: '' }], undefined, '', ''],
  ['nothing while one is a text', [...skus, { skuNo: '3', price: '价格详谈' }], undefined, '', ''],
  ['no empty discount', [{ ...skus[0]!, discountPrice: '' }], undefined, '¥59', '¥59'],
  ['points alone', skus, { skuNo: '4', price: 0, requireIntegral: 1, integralAmount: 300 }, '300积分', ''],
  ['nothing for no goods', [], undefined, '', ''],
])('prices: %s', (_, skus, sku, price, discount) => {
  expect([priceText(priceOf(skus, sku)), priceText(discountOf(skus, sku))]).toEqual([price, discount])
})
