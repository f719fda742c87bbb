/*
 * Keeps address books, previews what a purchase would cost, and turns it into orders that take
 * stock. Settlement and creation both run the wanted lines through one function, which settles the
 * delivery type that the good allows, so the preview and the order agree on it. Settlement changes
 * nothing and groups lines by shop. Creation adds one order per line, ties them together with a
 * common trade number, and finally clears what was bought from the cart if the purchase came from
 * there.
 */
import type { SampleFeature } from '..'
import { ofShop, pickupOf, pickupPlaceOf, placeOf, receiverOf } from '../addresses'
import { nextNumber, page, Refusal, type Call } from '../api'
import type { Address } from '../data/people'
import { newOrder } from '../data/orders'
import { isOptional } from '../freight'
import type { CartLine } from '../records'

/**
 * Sent by the client as JSON, so the types are not checked at run time; quantity and the freight
 * types are therefore converted where they are used.
 */
interface Wanted {
  sellerProductSkuNo: string
  quantity: number
  deliveryType?: string
  selfPickAddress?: string
  freightCostTypes?: (string | number)[]
}

/** From what is wanted to an order that waits to be paid, and the addresses that it can go to. */
export default {
  serve(api, { goods, freight, orders, addresses, people, shops, entities, carts }) {
    /* ---- addresses ---- */

    const ownerOf = ({ shopNo = '' }: Address) => {
      const app = entities.above(shopNo, '8')
      // Without an app above the shop this is undefined, and spreading undefined in shown adds no
      // fields.
      return app && { ownerEntityNo: app.number, ownerEntityType: app.type }
    }
    const shown = (address: Address) => ({
      ...address,
      ...ownerOf(address),
      addressName: address.name,
      addressText: placeOf(address),
      shopInfo: entities.nameOf(address.shopNo),
    })
    /** The address books of shops are apart from those of customers. */
    const own = (call: Call) => {
      // An operated entity that cannot be found counts as type '7', a customer.
      const { type = '7' } = entities.find(call.text('operatedEntityNo')) ?? {}
      const ofShops = !['0', '7'].includes(type)
      // Compares two booleans: shop callers get addresses with a shopNo, customers those without.
      return addresses.shownTo(call).filter(({ shopNo }) => !!shopNo === ofShops)
    }
    const defaultOf = (call: Call) => own(call).find(({ defaultFlag }) => defaultFlag)
    /** The one that the buyer has chosen; it may have been deleted since. */
    const receiverFor = (call: Call) =>
      addresses.find(call.text('addressNo')) && addresses.own(call, 'addressNo')

    api.get('/productOrder/getAddressList', ['pageNo'], (call) => {
      const first = defaultOf(call)
      // Only the page is narrowed by address type; the default address is looked up in the whole
      // book, so it may be of another type.
      const found = own(call).filter(({ addressType }) =>
        ['', addressType].includes(call.text('addressType')),
      )
      return { mdata: { defaultAddress: first && shown(first) }, ldata: page(call, found).map(shown) }
    })
    api.get('/productOrder/getAddressDetail', ['number'], addresses.detail(shown))
    // Changes the sent fields before save() runs, as the saving handler gets nothing but the call;
    // setting them afterwards would have no effect on the record.
    const keep = (call: Call) => {
      const { number, customerNo } = people.loggedIn(call)
      const named = call.text('ownerEntityNo') || call.text('operatedEntityNo')
      // The first address of a book becomes the default, whatever the client sent.
      call.sent.defaultFlag = call.text('defaultFlag') === 'true' || !own(call).length
      // The shop comes first, then a named entity, then the customer. A user who names their own
      // number is stored under customerNo instead, so that their addresses stay under one key.
      call.sent.ownerEntityNo = call.text('shopNo') || (named && named !== number ? named : customerNo)
      return addresses.save()(call)
    }
    const FIELDS = ['contactName', 'contactPhone', 'provinceId', 'detailedAddress']
    api.post('/productOrder/insertAddress', FIELDS, keep)
    api.post('/productOrder/updateAddress', ['number', ...FIELDS], keep)
    api.post('/productOrder/deleteAddress', ['number'], addresses.delete())

    /* ---- settling ---- */

    function lineOf(
      { sellerProductSkuNo, quantity, deliveryType: asked = '', selfPickAddress }: Wanted,
      address?: Address,
    ) {
      const { good, sku } = goods.sku(sellerProductSkuNo)
      const deliveryTypeList = freight.deliveries(good)
      // A type that the good does not offer is replaced by its first one, so the answer can differ
      // from what was asked.
      const deliveryType = deliveryTypeList.includes(asked) ? asked : deliveryTypeList[0]!
      // A missing, zero or unreadable quantity becomes 1, and the stock is the upper limit: 5
      // wanted with 3 in stock gives 3.
      const bought = Math.min(Number(quantity) || 1, sku.stock)
      // The order made here is only read for its price and coupon and is never added, which is why
      // it needs no customer.
      const { price, couponAmount } = newOrder(good, sku.number, bought, '')
      // Freight is worked out for delivery type '0' alone; other types get empty cost lists. The
      // city may still be unknown when no address has been chosen.
      const costs = deliveryType === '0' ? freight.costs(good, sku, bought, address?.cityId) : []
      const pickup = ofShop(addresses.find(selfPickAddress ?? ''))
      return {
        number: good.number,
        sellerProductSkuNo,
        title: good.title,
        mainImage: sku.picture,
        specParam: sku.values,
        price,
        couponAmount,
        requireIntegral: !!good.points,
        integralAmount: good.points ?? 0,
        quantity: bought,
        stock: sku.stock,
        deliveryTypeList,
        deliveryType,
        selfPickAddress: pickup && { ...pickupOf(pickup), ...pickupPlaceOf(pickup) },
        requiredFreightCostList: costs.filter((cost) => !isOptional(cost)),
        optionalFreightCostList: costs.filter(isOptional),
      }
    }

    api.post('/goodsTradeOrder/settlement', ['goodsInfoList'], (call) => {
      const wanted = call.json<Wanted[]>('goodsInfoList') ?? []
      // The preview falls back on the default address, whereas creating an order accepts only an
      // address that was named.
      const address = receiverFor(call) ?? defaultOf(call)
      if (!wanted.length) throw new Refusal('请选择商品')
      const shopOf = ({ sellerProductSkuNo }: Wanted) => goods.sku(sellerProductSkuNo).good.ownerNo!
      // The Set leaves one group per shop in the order of first appearance: three lines from two
      // shops give two groups.
      return {
        mdata: { selectedAddress: address && shown(address) },
        ldata: [...new Set(wanted.map(shopOf))].map(shops.get).map((shop) => ({
          shopNo: shop.number,
          shopName: shop.name,
          shopIcon: shop.logo,
          sellerEntityNo: entities.above(shop.number, '3')?.number,
          goodsList: wanted
            .filter((line) => shopOf(line) === shop.number)
            .map((line) => lineOf(line, address)),
        })),
      }
    })

    api.post('/goodsTradeOrder/create', ['goodsInfoList'], (call) => {
      const { customerNo, number } = people.loggedIn(call)
      const wanted = call.json<Wanted[]>('goodsInfoList') ?? []
      const remarks = call.json<{ shopNo: string; remark?: string }[]>('sellerInfoList') ?? []
      const address = receiverFor(call)
      // One line with a type other than '1' is enough to need an address. The address is left out
      // of lineOf, as it affects the freight and not the delivery type.
      const needsAddress = wanted.some((line) => lineOf(line).deliveryType !== '1')
      if (needsAddress && !address) throw new Refusal('请选择收货地址')

      const userTradeOrderNo = nextNumber()
      for (const line of wanted) {
        // Written as a negation so that undefined and NaN are refused as well; quantity <= 0 would
        // let both pass.
        if (!(line.quantity > 0)) throw new Refusal('购买数量有误')
        const { good, sku } = goods.sku(line.sellerProductSkuNo)
        const { deliveryType } = lineOf(line, address)
        // Codes may come as numbers or strings and are made strings; it stays undefined when none
        // were sent, which differs from an empty choice.
        const services = line.freightCostTypes?.map(String)
        const order = { ...newOrder(good, sku.number, line.quantity, customerNo), deliveryType, services }
        // The pickup place is stored only for delivery type '2', even if the client sent one with
        // another type.
        const pickup = ofShop(addresses.find(line.selfPickAddress ?? ''))
        goods.take(sku.number, line.quantity)
        orders.add({
          ...order,
          ...freight.sentTo(order, address && receiverOf(address)),
          userTradeOrderNo,
          pickup: pickup && deliveryType === '2' ? pickupPlaceOf(pickup) : undefined,
          remark: remarks.find(({ shopNo }) => shopNo === good.ownerNo)?.remark ?? '',
        })
      }
      if (call.text('isCart')) {
        // Keeps cart lines whose SKU is not among those bought. The cart is keyed by the user's
        // number, while the orders carry the customerNo.
        const isLeft = ({ skuNo }: CartLine) => wanted.every((line) => line.sellerProductSkuNo !== skuNo)
        carts.set(number, (carts.get(number) ?? []).filter(isLeft))
      }
      return { mdata: { data: userTradeOrderNo } }
    })
  },
  examples: {
    'packageCustomer1/buy/index': {
      goodsList: JSON.stringify([{ sellerProductSkuNo: '668012024030101801', quantity: 2 }]),
    },
    'packageCustomer1/address/add': { addOrEditFlag: 'edit', number: '410001' },
    'packageCustomer1/self-pickup/index': { productNo: '668012024030101800' },
  },
} satisfies SampleFeature
