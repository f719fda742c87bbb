import type { SampleFeature } from '..'
import { expressCompanies } from '../data/expressCompanies'
import { orderOf } from './orders'

export default {
  serve(api, sample) {
    const { orders, entities } = sample

    api.get('/metadata/expressCompany', [], () => ({ ldata: expressCompanies }))

    api.get('/goodsTradeOrder/deliveryData', ['number'], ({ text }) => {
      const order = orders.get(text('number'))
      return {
        mdata: { data: { current: orderOf(sample, order), shopInfo: entities.infoOf(order.ownerNo!) } },
      }
    })
  },
} satisfies SampleFeature
