import { expect, it } from 'vitest'
import { createRecords } from './records'

const { freight, goods } = createRecords()
const [HANGZHOU, LHASA] = ['330100', '540100']
const TEA = '668012024030100701'

it.each([
  ['one that weighs less than the first kilogram', TEA, 1, HANGZHOU, [[2, '8.00']]],
  ['each kilogram that is begun', TEA, 5, HANGZHOU, [[2, '12.00']]],
  ['a city with a price of its own', TEA, 5, LHASA, [[2, '42.00']]],
  [
    'services, which are there for some goods',
    '668012024030104501',
    2,
    HANGZHOU,
    [2, 4, 5].map((type, at) => [type, ['12.00', '30.00', '60.00'][at]]),
  ],
  ['a shop without a template', '668012024030105001', 1, HANGZHOU, []],
])('charges %s', (_, skuNo, quantity, cityNo, expected) => {
  const { good, sku } = goods.sku(skuNo)
  expect(
    freight.costs(good, sku, quantity, cityNo).map(({ costType, amount }) => [costType, amount]),
  ).toEqual(expected)
})

it('charges nothing where the template says so', () => {
  const { good, sku } = goods.sku(TEA)
  const transport = freight.ofGood(good)!.costTypeConfigInfos.find(({ type }) => type === '2')!
  transport.costInfos[0]!.costConfigInfos = []
  expect(freight.costs(good, sku, 1, HANGZHOU)).toEqual([])
})

it.each([
  ['a place to collect it from', TEA, ['0', '2']],
  ['no place in its template', '668012024030104501', ['0']],
  ['no template', '668012024030105001', ['0']],
])('offers what can be done where there is %s', (_, skuNo, expected) => {
  expect(freight.deliveries(goods.sku(skuNo).good)).toEqual(expected)
})
