import type { SampleFeature } from '..'
import { ofShop, pickupPlaceOf, receiverOf } from '../addresses'
import { Refusal, type Call } from '../api'
import type { Address } from '../data/people'
import { detailOf } from './shopping'

/** What is sold, as it was when it was ordered, and where orders go until they are sent. */
export default {
  serve(api, { orders, shops, addresses, freight }) {
    api.get('/goodsTradeOrder/productSnapshot', ['number'], (call) => {
      const order = orders.own(call)
      const shop = shops.get(order.ownerNo!)
      const productDetail = {
        ...detailOf(order.sold, shop),
        deliveryTypeList: [order.deliveryType],
        selectedSellerProductSkuNo: order.skuNo,
      }
      return { mdata: { data: { productDetail }, sellerShopNo: shop.number } }
    })

    /** Another address of the buyer's, or the one that the seller has corrected. */
    function addressOf(call: Call) {
      const { text, sent } = call
      if (text('addressNo')) return receiverOf(addresses.own(call, 'addressNo'))
      if (!text('contactName') || !text('provinceId')) throw new Refusal('请填写收货地址')
      return receiverOf({ ...(sent as unknown as Address), number: '' })
    }
    api.post('/goodsTradeOrder/updateReceiveAddress', ['number'], (call) => {
      const bought = orders.purchase(call.text('number')).map((order) => orders.allow(call, order))
      const waiting = bought.filter(({ status }) => ['0', '1', '4'].includes(status))
      if (!waiting.length) throw new Refusal('订单已发货或已取消，不能修改收货地址')
      const receiveAddress = addressOf(call)
      for (const order of waiting)
        orders.set(order, order.status === '0' ? freight.sentTo(order, receiveAddress) : { receiveAddress })
    })

    api.post(
      '/goodsTradeOrder/updateSelfPickAddress',
      ['number', 'selfPickAddressNo'],
      orders.change(({ status }, { text }) => {
        if (status !== '0') throw new Refusal('订单已付款，不能修改自提点')
        const place = ofShop(addresses.get(text('selfPickAddressNo')))
        if (!place) throw new Refusal('请选择自提点')
        return { pickup: pickupPlaceOf(place) }
      }),
    )
  },
  examples: {
    'packageCustomer2/order-manage/order-detail/index': { number: '80260024' },
    'packageManager1/order-manage/order-detail/index': { number: '80260024', sellerEntityNo: '800001' },
    'packageCustomer2/order-manage/order-detail/product-snapshot': { number: '80260024' },
    'packageManager1/order-manage/order-detail/goods-snapshot': {
      number: '80260024',
      sellerEntityNo: '800001',
    },
    'packageManager1/order-manage/order-processing/update-receiving-address': {
      number: '80260025',
      sellerEntityNo: '100001',
    },
  },
} satisfies SampleFeature
