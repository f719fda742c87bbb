/*
 * Serves the lists from which goods are picked: the category tree of a seller and the alliance
 * goods added so far. The goods of the alliance feature are reshaped once into a pool,
 * `outsideGoods`. Three of them start out in `added`, and saving copies a match from the pool
 * there, so list, delete and save share that one collection.
 */
import type { SampleFeature } from '..'
import { operator, owner, Refusal } from '../api'
import { Collection, treeOf } from '../collection'
import { allianceGoods } from './alliance'
import { APP_NO } from './app'

/**
 * The offset of 10 makes the first number 740010 and the fourth 740013.
 */
const outsideGoods = allianceGoods.map((goods, index) => ({
  number: `7400${index + 10}`,
  itemId: goods.itemId,
  allianceType: String(goods.allianceType),
  title: goods.title,
  price: goods.discountPrice,
  mainImage: goods.pictUrl,
}))

/** What managers choose from when something is to apply to some goods. */
export default {
  serve(api, { categories }) {
    api.get('/category/getSellerProductCategory', [...operator, 'bizType'], ({ text }) => {
      // A category without `ownerNo` counts as owned by `APP_NO`, whose tree also stands in for a
      // seller with no categories.
      const ownedBy = (number: string) => categories.rows.filter(({ ownerNo = APP_NO }) => ownerNo === number)
      const own = ownedBy(text('operatedEntityNo'))
      const children = treeOf(own.length ? own : ownedBy(APP_NO), 'children', ({ number, name }) => ({
        number,
        name,
        children: [],
      }))
      return { mdata: { number: '-1', name: '全部商品', children } }
    })

    const added = new Collection('商品', outsideGoods.slice(0, 3))
    api.get('/allianceProduct/list', [...operator, 'allianceType'], added.list({ same: ['allianceType'] }))
    api.post('/allianceProduct/delete', ['numbers', ...operator], added.delete())
    api.post('/allianceProduct/save', ['shareContent', ...operator, ...owner], ({ text }) => {
      const meant = outsideGoods.find(({ itemId }) => text('shareContent').includes(itemId))
      if (!meant) throw new Refusal('没有找到商品，请检查链接')
      // Goods already added are returned as they are, so saving them again makes no second row.
      const known = added.rows.find(({ itemId }) => itemId === meant.itemId)
      return { mdata: { allianceProduct: known ?? added.add(meant) } }
    })
  },
} satisfies SampleFeature
