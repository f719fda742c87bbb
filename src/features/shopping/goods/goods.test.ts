import { expect, it } from 'vitest'
import { priceText } from '@/common/tools/money'
import { lookOf, saleModeOf, shortName, type Goods, type ShownSku } from './goods'

const sku = (skuNo: string, price: string | number, more: Partial<ShownSku> = {}): ShownSku => ({
  skuNo,
  price,
  attributeList: [skuNo],
  ...more,
})
const goodsWith = (...skus: ShownSku[]): Goods => ({
  sellerProductSkuChooseDtoList: skus,
  sellerProductSkuDisplayDtoList: [{ skuCatalogue: '颜色', attributeList: skus.map(({ skuNo }) => skuNo) }],
})
const coupon = (discountPrice: string) => ({ couponAmount: 0, discountPrice })

it.each<[string, Goods, string | undefined, string, string]>([
  ['the cheapest', goodsWith(sku('a', 59), sku('b', 99)), undefined, '¥59起', ''],
  ['the chosen one', goodsWith(sku('a', 59), sku('b', 99)), 'b', '¥99', ''],
  ['nothing while one has no price', goodsWith(sku('a', 59), sku('b', 0)), undefined, '', ''],
  ['coupons', goodsWith(sku('a', 59, coupon('49')), sku('b', 99, coupon('89'))), undefined, '¥59起', '¥49起'],
  [
    'no coupon of the chosen one',
    goodsWith(sku('a', 59, coupon('49')), sku('b', 99, coupon('89'))),
    'a',
    '¥59',
    '',
  ],
])('prices show %s', (_, goods, chosen, price, discount) => {
  const look = lookOf(goods, chosen)
  expect([priceText(look.price), priceText(look.discount)]).toEqual([price, discount])
})

it('shows the chosen value first, and nothing chosen for a SKU that is gone', () => {
  const goods = goodsWith(sku('a', 1), sku('b', 2))
  expect(lookOf(goods, 'b').catalogues[0]!.attributeList).toEqual(['b', 'a'])
  expect(lookOf(goods, 'c')).toMatchObject({ sku: undefined, catalogues: [{ attributeList: ['a', 'b'] }] })
})

it('shows goods of which a SKU or a catalogue has no values', () => {
  const goods = goodsWith(sku('a', 1, { attributeList: undefined }), sku('b', 2))
  goods.sellerProductSkuDisplayDtoList!.push({ skuCatalogue: '尺寸', attributeList: undefined })
  expect(lookOf(goods, 'b').catalogues.map(({ attributeList }) => attributeList)).toEqual([
    ['b', 'a'],
    undefined,
  ])
  expect(lookOf(goods, 'a').catalogues).toHaveLength(2)
})

it.each([
  ['its own', { carouselFigureUrlList: ['sku.png'] }, ['sku.png']],
  ['those of the goods', { carouselFigureUrlList: [], detailTitle: '' }, ['goods.png']],
])('a SKU shows %s', (_, more, pictures) => {
  const facts = [{ name: '产地', value: '西湖' }]
  const goods = {
    ...goodsWith(sku('a', 1, more)),
    sellerProductTitle: '龙井',
    carouselFigureUrlList: ['goods.png'],
    sellerProductParamInfoList: facts,
  }
  expect(lookOf(goods, 'a')).toMatchObject({ pictures, facts, title: '龙井' })
})

it.each([
  [['1', '0'], '0'],
  [['1', ''], '0'],
  [['2', '1'], '1'],
  [['3', '2'], '2'],
  [['3', '3'], undefined],
])('SKUs that are %j are sold by mode %s', (modes, mode) =>
  expect(saleModeOf(modes.map((openType) => ({ skuNo: '', openType })))).toBe(mode),
)

it.each([
  ['适用的季节和场合', '适用的季节'],
  ['Colour and size', 'Colour and'],
  ['颜色', '颜色'],
])('%s becomes %s', (name, short) => expect(shortName(name)).toBe(short))
