import type { SampleFeature } from '..'
import { page, type Call } from '../api'
import type { Good } from '../goods'
import { daysAgo } from '../time'
import { SHOP_NO } from './app'

/** The goods of a seller as their console lists them, and what they have thrown away. */
export default {
  serve(api, { goods, categories, entities, shops }) {
    const bin: Good[] = []
    const sellerNo = entities.find(entities.find(SHOP_NO)?.ownerNo ?? '')?.ownerNo ?? ''

    const shown = (good: Good) => ({
      number: good.number,
      title: good.title,
      imageUrl: good.pictures[0],
      price: good.price,
      stockAmount: good.stock,
      purchasedAmount: good.sales,
      entityInfo: entities.infoOf(sellerNo),
      shopInfo: entities.infoOf(SHOP_NO),
      createTimeStr: daysAgo(Number(good.number.slice(-4, -2)) || 60, '09:30'),
      updateTimeStr: daysAgo(3, '16:05'),
    })

    const isIn = (number = '', category: string): boolean =>
      !!number && (number === category || isIn(categories.find(number)?.parentNo, category))

    const matches = (call: Call) => (good: Good) => {
      const category = call.text('categoryNo')
      const number = call.text('sellerProductNo')
      return (
        (!number || good.number.includes(number)) &&
        (!category || category === '-1' || isIn(good.category, category))
      )
    }

    api.get('/sellerEntity/getSellerProductList', ['pageNo|excludeChildCategory'], (call) => {
      if (call.text('excludeChildCategory') === 'true')
        return { ldata: goods.rows.filter(({ category }) => category === call.text('categoryNo')).map(shown) }
      const rows = (call.text('productType') === '1' ? bin : goods.rows).filter(matches(call))
      return { ldata: page(call, rows).map(shown) }
    })

    api.post('/sellerProduct/batchDeleteOrRestore', ['productNoList'], (call) => {
      const numbers = call.json<string[]>('productNoList') ?? []
      const [from, to] = call.text('deleteFlag') === '1' ? [goods.rows, bin] : [bin, goods.rows]
      for (const number of numbers) {
        const at = from.findIndex((good) => good.number === number)
        if (at >= 0) to.unshift(...from.splice(at, 1))
      }
    })

    api.get('/sellerShop/getSelectInfoForPreviewProduct', ['productNo'], ({ text }) => ({
      ldata: shops.rows
        .filter(({ name }) => name.includes(text('name')))
        .map(({ number, name }) => ({
          number,
          name,
          clientList: [
            { number: `${number}1`, type: 2, typeText: 'APP', selectFlag: 1 },
            {
              number: `${number}0`,
              type: 0,
              typeText: '网页',
              relatedName: name,
              selectFlag: 1,
              url: `http://localhost/mweb/packageCustomer1/goods/pldProductDetail?productNo=${text('productNo')}`,
            },
          ],
        })),
    }))

    api.get('/qrCode/getQRCodeList', ['pageNo'], () => ({ ldata: [] }))
  },
} satisfies SampleFeature
