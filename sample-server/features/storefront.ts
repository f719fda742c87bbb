import type { SampleFeature } from '..'
import { shop } from '../data/catalogue'
import { createStorefront } from '../storefront'

/** The configured pages, as the app draws them. */
export default {
  serve(api, sample) {
    const { pageFor, popupFor } = createStorefront(sample)
    api.get('/page/config', ['type|pageNo'], (call) => ({
      mdata: pageFor(call, call.text('type'), call.text('pageNo')),
    }))
    api.get('/appPageBlock/info', ['number'], (call) => ({ mdata: popupFor(call, call.text('number')) }))
  },
  examples: {
    'packageCustomer1/home/user-defined': { pageNo: '900001' },
    'packageCustomer1/home/shop': { sellerShopNo: shop.number },
  },
} satisfies SampleFeature
