/*
 * Serves the page of a good and the carts of logged-in customers. A cart stores just a row number,
 * a SKU and a quantity; title, price, picture and shop are read from the goods for each answer, so
 * changes there show at once. The cart routes start from `cartOf`, which drops lines whose SKU is
 * gone, and then change the returned array in place. A good that was left for a demand also gets
 * the terms of that pledge on its page.
 */
import type { SampleFeature } from '..'
import { nextNumber, Refusal, type Call } from '../api'
import type { Shop } from '../data/entities'
import type { Good, Sku } from '../goods'
import { money } from '../ledger'
import type { CartLine } from '../records'

/** Handmade pieces are asked for, not ordered. */
const ASKED_FOR = ['668012024030100900']

/** What the buyer of most examples has left in hers. */
const FIRST_CART = {
  '668012024030101803': 2,
  '668012024030100101': 1,
  '668012024030104601': 1,
  '668012024030100901': 1,
}

/**
 * The SKU's own type goes first, then the list of goods to ask for, and '0' is the rest.
 */
const openTypeOf = ({ number }: Good, sku?: Sku) => sku?.openType ?? (ASKED_FOR.includes(number) ? '1' : '0')

/**
 * A price of '100' with a discount price of '80' gives a coupon of '20.00'. Without a discount
 * price the plain price stands in for it and no coupon amount is worked out.
 */
const pricesOf = (good: Good, { price, discountPrice, stock }: Sku) => ({
  price,
  discountPrice: discountPrice ?? price,
  couponAmount: discountPrice && (Number(price) - Number(discountPrice)).toFixed(2),
  stockAmount: stock,
  requireIntegral: !!good.points,
  integralAmount: good.points ?? 0,
})

const factsOf = (facts: Record<string, string>) =>
  Object.entries(facts).map(([name, value]) => ({ name, value }))

/** What is chosen on the page of a good. */
export const choicesOf = (good: Good) => ({
  sellerProductSkuDisplayDtoList: good.specifications.map(({ name, values }) => ({
    skuCatalogue: name,
    attributeList: values,
  })),
  sellerProductSkuChooseDtoList: good.skus.map((sku) => ({
    ...pricesOf(good, sku),
    skuNo: sku.number,
    attributeList: sku.values,
    openType: openTypeOf(good, sku),
    previewPicUrl: sku.picture,
    carouselFigureUrlList: sku.look?.pictures ?? [sku.picture, ...good.pictures.slice(1)],
    sellerProductDetailPicUrlList: sku.look?.details ?? detailsOf(good),
    sellerProductParamInfoList: factsOf(sku.look?.facts ?? good.facts),
    detailTitle: [sku.look?.title ?? good.title, ...sku.values].join(' '),
  })),
})

/**
 * Without pictures of its own for the details, a good shows its others there; the first is skipped
 * because it already serves as the preview.
 */
const detailsOf = ({ details, pictures }: Good) => details ?? pictures.slice(1)

/** What the page of a good shows. */
export function detailOf(good: Good, shop: Shop) {
  return {
    sellerProductNo: good.number,
    sellerProductTitle: good.title,
    sellerProductAmount: good.price,
    previewPicUrl: good.pictures[0],
    carouselFigureUrlList: good.pictures,
    sellerProductDetailPicUrlList: detailsOf(good),
    sellerProductParamInfoList: factsOf(good.facts),
    requireIntegral: !!good.points,
    integralAmount: good.points ?? 0,
    ...choicesOf(good),
    salesConsultantList: [
      { businessCardNo: '730002', name: '叶知秋', rankTitle: '茶器顾问', mobilePhone: shop.phone },
    ],
    sellerShopNo: shop.number,
    sellerShopName: shop.name,
    sellerShopLogoUrl: shop.logo,
    selfSell: true,
  }
}

/** Goods of the shop, and what its customers have put into their carts. */
export default {
  serve(api, { people, goods, freight, shops, carts, demands, demandTasks, trade }) {
    const rowOf = ({ number, skuNo, quantity }: CartLine) => {
      const { good, sku } = goods.sku(skuNo)
      // The values of a SKU carry no names and are matched by position, so they must stand in the
      // same order as the specifications of the good.
      const values = good.specifications.map(({ name }, index) => [name, sku.values[index]])
      // `vaild` is 0 for a line of open type '0' with stock left, and 1 for any other line.
      return {
        ...pricesOf(good, sku),
        number,
        quantity,
        sellerProductNo: good.number,
        sellerProductSkuNo: skuNo,
        sellerProductTitle: good.title,
        sellerProductPicUrl: sku.picture,
        sellerProductTitleSpecificationParam: JSON.stringify(Object.fromEntries(values)),
        vaild: openTypeOf(good, sku) === '0' && sku.stock ? 0 : 1,
      }
    }

    /** The lines of a cart, by their shops. */
    const byShop = (lines: CartLine[]) => {
      const shopNoOf = ({ skuNo }: CartLine) => goods.sku(skuNo).good.ownerNo!
      // The set keeps the order of first appearance, so shops come in the order in which the cart
      // first mentions them.
      return [...new Set(lines.map(shopNoOf))].map(shops.get).map(({ number, name, logo }) => ({
        sellerShopName: name,
        shopAvatarUrl: logo,
        goodsList: lines.filter((line) => shopNoOf(line) === number).map(rowOf),
      }))
    }

    // Runs once during set-up and needs this account to be among the people already; without it,
    // reading `number` throws and the server does not get its routes.
    carts.set(
      people.byAccount('13800000000')!.number,
      Object.entries(FIRST_CART).map(([skuNo, quantity]) => ({ number: nextNumber(), skuNo, quantity })),
    )
    function cartOf(call: Call): CartLine[] {
      const { number } = people.loggedIn(call)
      const sold = (carts.get(number) ?? []).filter(({ skuNo }) => goods.findSku(skuNo))
      // The filtered array is stored before it is returned, because the routes below add to it and
      // splice it directly. Returning a mere copy would lose their changes.
      carts.set(number, sold)
      return sold
    }

    /** The demand that something was left for. */
    function pledgeOf({ record, price }: Good) {
      // Only a task with status 2 for the demand named in the good's record counts; otherwise the
      // page gets no pledge fields at all.
      const task = demandTasks.rows.find(
        ({ demandNo, status }) => demandNo === record?.relatedNo && status === 2,
      )
      if (!task) return {}
      const { basicInfoFee = {}, disposalFee = {} } = task.rateInfo
      // The fee is a fixed part plus a share of the price: with 20 as the basic part, a price of
      // 500 and a ratio of 0.1, it is 20 + 500 × 0.1 = 70.
      const { buyerToShopBasic, buyerToShopRatio } = disposalFee
      return {
        relatedNo: task.demandNo,
        relatedType: demands.get(task.demandNo).type,
        pawnOrderCreateTime: task.updateTime,
        pawnAmount: basicInfoFee.amount,
        pawnTimeLimit: `${String(basicInfoFee.timeLimit)}${String(basicInfoFee.timeLimitType) === '0' ? '天' : '个月'}`,
        pawnDisposalFee: money(Number(buyerToShopBasic) + Number(price) * Number(buyerToShopRatio)),
      }
    }

    api.get('/product/getPldProductDetail', ['productNo'], (call) => {
      const good = goods.find(call.text('productNo'))
      // An unknown good is not an error here: the page is told by a flag that it is gone.
      if (!good) return { mdata: { delFlag: true } }
      const shown = detailOf(good, shops.get(good.ownerNo!))
      const deliveryTypeList = freight.deliveries(good)
      const incomeAmount = trade.shareOf(good, people.of(call))
      return { mdata: { ...shown, deliveryTypeList, ...pledgeOf(good), incomeAmount } }
    })

    api.post('/shoppingCar/list', [], (call) => ({ ldata: byShop(cartOf(call)) }))

    /* Without the number of a row, the SKU joins the cart. The same SKU changes by the quantity, another one takes the
       quantity with it, and two rows of one SKU become one. */
    api.post('/shoppingCar/edit', ['skuNo', 'quantity', 'direction'], (call) => {
      const cart = cartOf(call)
      const [rowNo, skuNo, quantity] = [
        call.text('shoppingCarNo'),
        call.text('skuNo'),
        Number(call.text('quantity')),
      ]
      if (!Number.isInteger(quantity) || quantity < 1) throw new Refusal('数量有误')
      const edited = cart.find(({ number }) => number === rowNo)
      if (rowNo && !edited) throw new Refusal('购物车中没有该商品')

      // True when a row is to change to another SKU. Then the quantity is taken over as it is and
      // `direction` is ignored; otherwise `direction` gives the sign, so 1 with -1 takes one away.
      const exchanged = !!edited && edited.skuNo !== skuNo
      const same = cart.find((line) => line.skuNo === skuNo)
      const change = exchanged ? quantity : quantity * Number(call.text('direction'))
      // If a row with 2 of one SKU changes to another SKU of which the cart has 1, the total is 1
      // + 2 = 3. It is checked against the stock before anything is written, so a refusal leaves
      // the cart as it was.
      const total = (same?.quantity ?? 0) + change
      if (total > goods.sku(skuNo).sku.stock) throw new Refusal('库存不足')

      // The row that already holds the SKU is preferred, then the edited row, then a new one,
      // which goes to the top of the cart. This order keeps a SKU from standing in two rows.
      const line = same ?? edited ?? { number: nextNumber(), skuNo, quantity: 0 }
      if (!cart.includes(line)) cart.unshift(line)
      Object.assign(line, { skuNo, quantity: total })
      // Two cases remove a row: a total below 1 removes the line itself, and a merge removes the
      // edited row, whose quantity now stands in the other one. An exchange without a merge
      // removes nothing, since the edited row took the new SKU.
      const gone = total < 1 ? line : exchanged && same ? edited : undefined
      if (gone) cart.splice(cart.indexOf(gone), 1)
      return { mdata: { shoppingCar: total < 1 ? 'delete' : byShop([line])[0] } }
    })

    api.post('/shoppingCar/batchUpdate', ['numbers'], (call) => {
      const numbers = call.json<string[]>('numbers') ?? []
      const cart = cartOf(call)
      if (!numbers.length) throw new Refusal('请选择商品')
      // Empties and refills the same array, since that is the one stored for the customer. Numbers
      // that are not in the cart are ignored.
      cart.splice(0, cart.length, ...cart.filter(({ number }) => !numbers.includes(number)))
    })
  },
  examples: { 'packageCustomer1/goods/pldProductDetail': { productNo: '668012024030101800' } },
} satisfies SampleFeature
