import type { SampleFeature } from '..'
import { nextNumber, Refusal, type Call } from '../api'
import type { Address } from '../data/people'
import { newOrder } from '../data/orders'
import { deliveriesOf } from '../goods'
import type { CartLine } from '../records'
import { SHOP_NO } from './app'

interface Wanted {
  sellerProductSkuNo: string
  quantity: number
  deliveryType?: string
  selfPickAddress?: string
  freightCostTypes?: (string | number)[]
}

const FREIGHT = { costType: 2, amount: '8.00' }
const SERVICES = [
  { costType: 4, amount: '15.00' },
  { costType: 5, amount: '30.00' },
]
const FREE_FROM = 99

/** Where customers can pick up what they have bought. */
export const pickups = [
  {
    addressNo: '420001',
    name: '西湖门店',
    contactName: '叶知秋',
    contactPhone: '0571-88001234',
    ...{ province: '浙江省', city: '杭州市', area: '西湖区', street: '', detailedAddress: '龙井路 18 号' },
    remark: '每日 10:00-20:00，请带好提货人手机',
  },
  {
    addressNo: '420002',
    name: '小河直街茶室',
    contactName: '沈清禾',
    contactPhone: '0571-88005678',
    ...{
      province: '浙江省',
      city: '杭州市',
      area: '拱墅区',
      street: '小河街道',
      detailedAddress: '小河直街 48 号',
    },
    remark: '',
  },
]

/** From what is wanted to an order that waits to be paid, and the addresses that it can go to. */
export default {
  serve(api, { goods, orders, addresses, people, shops, entities, carts }) {
    /* ---- addresses ---- */

    const textOf = ({ provinceName, cityName, areaName, streetName, detailedAddress }: Partial<Address>) =>
      [provinceName, cityName, areaName, streetName, detailedAddress].filter(Boolean).join('')
    const shown = (address: Address) => ({
      ...address,
      addressName: address.name,
      addressText: textOf(address),
      shopInfo: address.addressType && entities.infoOf(address.shopNo ?? SHOP_NO),
    })
    /** They belong to the customer, whichever of the user's two numbers a call names. */
    const ownerOf = (call: Call): string => {
      const person = people.loggedIn(call)
      const named = call.text('ownerEntityNo') || call.text('operatedEntityNo')
      return !named || named === person.number ? person.customerNo : named
    }
    /** The customer's, or the seller's address book. */
    const isSellers = (call: Call) => ['1', '2', '3'].includes(call.text('operateEntityType'))
    const own = (call: Call) =>
      addresses.rows.filter((address) =>
        isSellers(call)
          ? Number(address.addressType) >= 100 &&
            (call.text('addressType') || address.addressType) === address.addressType
          : address.ownerNo === ownerOf(call) && !(Number(address.addressType) >= 100),
      )
    const defaultOf = (call: Call) => own(call).find(({ defaultFlag }) => defaultFlag)

    api.get('/productOrder/getAddressList', ['pageNo'], (call) => {
      const [first, rows] = [defaultOf(call), own(call)]
      const start = (Number(call.text('pageNo')) - 1) * 10
      return {
        mdata: { defaultAddress: first && shown(first) },
        ldata: rows.slice(start, start + 10).map(shown),
      }
    })
    api.get('/productOrder/getAddressDetail', ['number'], addresses.detail(shown))
    const keep = (call: Call) => {
      const isFirst = call.text('defaultFlag') === 'true' || !own(call).length
      if (isFirst) for (const address of own(call)) address.defaultFlag = false
      if (!isSellers(call)) call.sent.ownerEntityNo = ownerOf(call)
      call.sent.defaultFlag = isFirst
      return addresses.save()(call)
    }
    const FIELDS = ['contactName', 'contactPhone', 'provinceId', 'detailedAddress']
    api.post('/productOrder/insertAddress', FIELDS, keep)
    api.post('/productOrder/updateAddress', ['number', ...FIELDS], keep)
    api.post('/productOrder/deleteAddress', ['number'], addresses.delete())

    /* ---- settling ---- */

    function lineOf({ sellerProductSkuNo, quantity, deliveryType: asked = '', selfPickAddress }: Wanted) {
      const { good, sku } = goods.sku(sellerProductSkuNo)
      const deliveryTypeList = deliveriesOf(good)
      const deliveryType = deliveryTypeList.includes(asked) ? asked : deliveryTypeList[0]!
      if (!sku.stock) throw new Refusal(`${good.title}已售罄`)
      const bought = Math.min(Number(quantity) || 1, sku.stock)
      const { price, couponAmount, integralAmount } = newOrder(good, sku.number, bought, '')
      const isFree = Number(price) * bought >= FREE_FROM
      const pickup = pickups.find(({ addressNo }) => addressNo === selfPickAddress)
      return {
        number: good.number,
        sellerProductSkuNo,
        title: good.title,
        mainImage: sku.picture,
        specParam: sku.values,
        price,
        couponAmount,
        requireIntegral: !!good.points,
        integralAmount: integralAmount / bought,
        quantity: bought,
        stock: sku.stock,
        deliveryTypeList,
        deliveryType,
        selfPickAddress: pickup && {
          addressNo: pickup.addressNo,
          addressName: pickup.name,
          addressText: [
            pickup.province,
            pickup.city,
            pickup.area,
            pickup.street,
            pickup.detailedAddress,
          ].join(''),
          addressRemark: pickup.remark,
        },
        requiredFreightCostList: deliveryType === '0' && !isFree ? [FREIGHT] : null,
        optionalFreightCostList: deliveryType === '0' && Number(price) > 200 ? SERVICES : null,
      }
    }

    api.post('/goodsTradeOrder/settlement', ['goodsInfoList'], (call) => {
      const wanted = call.json<Wanted[]>('goodsInfoList') ?? []
      const address = addresses.find(call.text('addressNo')) ?? defaultOf(call)
      const [shop] = shops.rows
      if (!wanted.length || !shop) throw new Refusal('请选择商品')
      return {
        mdata: { selectedAddress: address && shown(address) },
        ldata: [
          {
            shopNo: shop.number,
            shopName: shop.name,
            shopIcon: shop.logo,
            sellerEntityNo: entities.find(shop.number)?.ownerNo,
            goodsList: wanted.map(lineOf),
          },
        ],
      }
    })

    api.post('/goodsTradeOrder/create', ['goodsInfoList'], (call) => {
      const { customerNo, number } = people.loggedIn(call)
      const wanted = call.json<Wanted[]>('goodsInfoList') ?? []
      const remarks = call.json<{ remark?: string }[]>('sellerInfoList') ?? []
      const needsAddress = wanted.some((line) => lineOf(line).deliveryType !== '1')
      if (needsAddress && !addresses.find(call.text('addressNo'))) throw new Refusal('请选择收货地址')
      for (const { sellerProductSkuNo, quantity } of wanted)
        if (quantity > goods.sku(sellerProductSkuNo).sku.stock) throw new Refusal('库存不足')

      const userTradeOrderNo = nextNumber()
      for (const line of wanted) {
        const { good, sku } = goods.sku(line.sellerProductSkuNo)
        const order = newOrder(good, sku.number, line.quantity, customerNo)
        const { deliveryType, requiredFreightCostList, optionalFreightCostList } = lineOf(line)
        const costs = [...(requiredFreightCostList ?? []), ...(optionalFreightCostList ?? [])].filter(
          ({ costType }) => line.freightCostTypes?.map(String).includes(String(costType)),
        )
        const freight = costs.reduce((sum, { amount }) => sum + Number(amount), 0)
        goods.take(sku.number, line.quantity)
        orders.add({
          ...order,
          userTradeOrderNo,
          freightAmount: freight.toFixed(2),
          payAmount: (Number(order.payAmount) + freight).toFixed(2),
          deliveryType,
          addressNo: deliveryType === '2' ? (line.selfPickAddress ?? '') : call.text('addressNo'),
          remark: remarks[0]?.remark ?? '',
        })
      }
      if (call.text('isCart')) {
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
