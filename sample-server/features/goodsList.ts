/*
 * Lists a seller's goods, moves them to and from the bin, and names the shops in which a good can
 * be previewed. The goods and their bin are two collections with the same lookups, so a request
 * first picks one of them and then works alike on either.
 */
import type { SampleFeature } from '..'
import { hostOf, Refusal } from '../api'
import { pageOfGood, type Good } from '../goods'
import { DEFAULT } from './goodsCategories'

const RANGE: [string, string] = ['startTimeStr', 'endTimeStr']

/** The goods of a seller as their console lists them, and what they have thrown away. */
export default {
  serve(api, { goods, categories, entities, shops }) {
    const { bin } = goods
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
        // Without a category all goods pass. The default one stands for goods without a category,
        // so it is handled before any real number, and in the bin it lets everything through.
        // Otherwise subcategories count too, unless excludeChildCategory asks for the exact one.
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
      const isThrown = call.text('deleteFlag') === '1'
      const from = isThrown ? goods : bin
      // All goods are looked up before the first one moves, so a refusal on the way leaves every
      // one of them where it was.
      const chosen = numbers.map((number) => from.allow(call, from.get(number)))
      // Only a restore needs the shop to be there still.
      if (!isThrown && chosen.some(({ ownerNo = '' }) => shops.get(ownerNo).deleted))
        throw new Refusal('店铺已删除，不能恢复其商品')
      chosen.forEach(isThrown ? goods.throwAway : goods.putBack)
    })

    api.get('/sellerShop/getSelectInfoForPreviewProduct', ['productNo'], (call) => ({
      ldata: entities
        .shopsOf(call)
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
