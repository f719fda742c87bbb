import type { SampleFeature } from '..'
import { nextNumber, Refusal, type Call } from '../api'
import { picture } from '../pictures'

interface Sku {
  skuNo: string
  attributeList: string[]
  price: string
  discountPrice: string
  couponAmount: string
  stockAmount: number
  openType: string
  previewPicUrl: string
  requireIntegral: boolean
  integralAmount: number
}

interface Goods {
  sellerProductNo: string
  sellerProductTitle: string
  previewPicUrl: string
  sellerProductSkuDisplayDtoList: { skuCatalogue: string; attributeList: string[] }[]
  sellerProductSkuChooseDtoList: Sku[]
}

const sku = (skuNo: string, attributes: string, price: number, more: Partial<Sku> = {}): Sku => ({
  skuNo,
  attributeList: attributes.split('/').filter(Boolean),
  price: price.toFixed(2),
  discountPrice: (price - Number(more.couponAmount ?? 0)).toFixed(2),
  couponAmount: '0.00',
  stockAmount: 36,
  openType: '0',
  previewPicUrl: '',
  requireIntegral: false,
  integralAmount: 0,
  ...more,
})

const goods: Goods[] = [
  {
    sellerProductNo: '910001',
    sellerProductTitle: '手作青瓷盖碗 一盖一碗一托 礼盒装',
    previewPicUrl: picture('teacup.svg'),
    sellerProductSkuDisplayDtoList: [
      { skuCatalogue: '釉色', attributeList: ['天青', '月白', '茶末'] },
      { skuCatalogue: '容量', attributeList: ['120ml', '180ml'] },
    ],
    sellerProductSkuChooseDtoList: [
      sku('920001', '天青/120ml', 168, { couponAmount: '20.00' }),
      sku('920002', '天青/180ml', 198, { couponAmount: '20.00' }),
      sku('920003', '月白/120ml', 158, { stockAmount: 3 }),
      sku('920004', '茶末/180ml', 208, { stockAmount: 0 }),
    ],
  },
  {
    sellerProductNo: '910002',
    sellerProductTitle: '明前龙井 2026新茶 杭州原产',
    previewPicUrl: picture('tea.svg'),
    sellerProductSkuDisplayDtoList: [{ skuCatalogue: '规格', attributeList: ['50g', '250g'] }],
    sellerProductSkuChooseDtoList: [
      sku('920011', '50g', 98, { requireIntegral: true, integralAmount: 200 }),
      sku('920012', '250g', 428, { openType: '1' }),
    ],
  },
]

interface Line {
  number: string
  skuNo: string
  quantity: number
}

export default {
  serve(api, { people }) {
    const carts = new Map<string, Line[]>()

    function cartOf(call: Call): Line[] {
      const person = people.of(call)
      if (!person) throw new Refusal('请先登录')
      const cart = carts.get(person.number) ?? [
        { number: nextNumber(), skuNo: '920001', quantity: 1 },
        { number: nextNumber(), skuNo: '920003', quantity: 2 },
        { number: nextNumber(), skuNo: '920011', quantity: 1 },
        { number: nextNumber(), skuNo: '920012', quantity: 1 },
      ]
      carts.set(person.number, cart)
      return cart
    }

    function find(skuNo: string): { item: Goods; sku: Sku } {
      for (const item of goods) {
        const sku = item.sellerProductSkuChooseDtoList.find((one) => one.skuNo === skuNo)
        if (sku) return { item, sku }
      }
      throw new Refusal('商品不存在')
    }

    function rowOf({ number, skuNo, quantity }: Line) {
      const { item, sku } = find(skuNo)
      const { attributeList, openType, previewPicUrl, ...prices } = sku
      const names = item.sellerProductSkuDisplayDtoList.map(({ skuCatalogue }) => skuCatalogue)
      const values = Object.fromEntries(names.map((name, at) => [name, attributeList[at]]))
      return {
        ...prices,
        number,
        quantity,
        sellerProductNo: item.sellerProductNo,
        sellerProductSkuNo: skuNo,
        sellerProductTitle: item.sellerProductTitle,
        sellerProductPicUrl: previewPicUrl || item.previewPicUrl,
        sellerProductTitleSpecificationParam: JSON.stringify(values),
        vaild: openType === '0' ? 0 : 1,
      }
    }

    const shopWith = (lines: Line[]) => ({
      sellerShopName: '山外小集',
      shopAvatarUrl: picture('logo.svg'),
      goodsList: lines.map(rowOf),
    })

    api.post('/shoppingCar/list', [], (call) => {
      const lines = cartOf(call)
      return { ldata: lines.length ? [shopWith(lines)] : [] }
    })

    /* Without a row number, the SKU is added to the cart. Another SKU takes the given quantity, the same one changes
       by it; two rows of one SKU become one. */
    api.post('/shoppingCar/edit', ['skuNo', 'quantity', 'direction'], (call) => {
      const cart = cartOf(call)
      const skuNo = call.text('skuNo')
      const quantity = Number(call.text('quantity'))
      if (!Number.isInteger(quantity) || quantity < 1) throw new Refusal('数量有误')
      const edited = cart.find(({ number }) => number === call.text('shoppingCarNo'))
      if (call.text('shoppingCarNo') && !edited) throw new Refusal('购物车中没有该商品')

      const same = cart.find((line) => line.skuNo === skuNo)
      const exchanged = edited && edited.skuNo !== skuNo
      const step = exchanged ? quantity : quantity * Number(call.text('direction'))
      const total = (same?.quantity ?? 0) + step
      if (total > find(skuNo).sku.stockAmount) throw new Refusal('库存不足')

      const line = same ?? edited ?? { number: nextNumber(), skuNo, quantity: 0 }
      if (!cart.includes(line)) cart.unshift(line)
      Object.assign(line, { skuNo, quantity: total })
      const gone = exchanged && same ? edited : total < 1 ? line : undefined
      if (gone) cart.splice(cart.indexOf(gone), 1)
      return { mdata: { shoppingCar: total < 1 ? 'delete' : shopWith([line]) } }
    })

    api.post('/shoppingCar/batchUpdate', ['numbers'], (call) => {
      const numbers = call.json<string[]>('numbers') ?? []
      const cart = cartOf(call)
      if (!numbers.length) throw new Refusal('请选择商品')
      cart.splice(0, cart.length, ...cart.filter(({ number }) => !numbers.includes(number)))
    })

    api.get('/product/getPldProductDetail', ['productNo'], (call) => {
      const item = goods.find(({ sellerProductNo }) => sellerProductNo === call.text('productNo'))
      return { mdata: item ?? { delFlag: true } }
    })
  },
} satisfies SampleFeature
