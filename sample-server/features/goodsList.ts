import type { SampleFeature } from '..'
import { hostOf } from '../api'
import { pageOfGood, type Good } from '../goods'
import { DEFAULT } from './goodsCategories'

const RANGE: [string, string] = ['startTimeStr', 'endTimeStr']

/** The goods of a seller as their console lists them, and what they have thrown away. */
export default {
  serve(api, { owned, goods, categories, entities, shops }) {
    const bin = owned<Good>('商品', [])

    const shown = (good: Good) => ({
      number: good.number,
      title: good.title,
      imageUrl: good.pictures[0],
      price: good.price,
      stockAmount: good.stock,
      purchasedAmount: good.sales,
      entityInfo: entities.infoOf(entities.above(good.ownerNo, '3')?.number ?? ''),
      shopInfo: entities.nameOf(good.ownerNo),
      createTimeStr: good.createTime,
      updateTimeStr: good.updateTime,
    })

    api.get('/sellerEntity/getSellerProductList', ['pageNo|excludeChildCategory'], (call) => {
      const { text } = call
      const [inBin, category] = [text('productType') === '1', text('categoryNo')]
      return (inBin ? bin : goods).list({
        contains: { number: 'sellerProductNo' },
        time: text('timeType') === '1' ? { updateTime: RANGE } : { createTime: RANGE },
        where: (good) =>
          !category ||
          (category === DEFAULT
            ? inBin || !good.category
            : text('excludeChildCategory') === 'true'
              ? good.category === category
              : categories.isIn(good.category, category)),
        show: shown,
      })(call)
    })

    api.post('/sellerProduct/batchDeleteOrRestore', ['productNoList'], (call) => {
      const numbers = call.json<string[]>('productNoList') ?? []
      const [from, to] = call.text('deleteFlag') === '1' ? [goods, bin] : [bin, goods]
      for (const good of numbers.map((number) => from.allow(call, from.get(number)))) {
        from.drop(good.number)
        to.rows.unshift(good)
      }
    })

    api.get('/sellerShop/getSelectInfoForPreviewProduct', ['productNo'], (call) => ({
      ldata: shops.rows
        .filter(({ name }) => name.includes(call.text('name')))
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
              url: `${hostOf(call)}${pageOfGood(call.text('productNo'))}`,
            },
          ],
        })),
    }))
  },
} satisfies SampleFeature
