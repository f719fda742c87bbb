/*
 * Serves the categories under which sellers file goods: a list grouped by owner, adding or
 * changing one, and deleting one. A good holds just the number of its category, so the amounts are
 * counted afresh for each list, and a category can't go while goods still refer to it. The default
 * category is no row of the collection but is made up for the answer, to account for goods without
 * a category.
 */
import type { SampleFeature } from '..'
import { operator, owner, page, Refusal, type Call } from '../api'
import { treeOf } from '../collection'
import { picture } from '../pictures'
import { APP_NO } from './app'

/** The category of what is filed under none: each owner has it, and it can't be changed. */
export const DEFAULT = '-1'

/** The categories that sellers sort their goods by, as they manage and choose them. */
export default {
  serve(api, { categories, goods, entities }) {
    // Counts only goods filed directly here, not those in subcategories, unlike the check before a
    // delete.
    const goodsIn = (number: string) => goods.rows.filter(({ category }) => category === number).length
    const byDefault = (call: Call) => ({
      number: DEFAULT,
      name: '默认类目',
      editFlag: 0,
      productAmount: goods.shownTo(call).filter(({ category }) => !category).length,
    })

    /* One entry for each owner. */
    api.get('/sellerProduct/categoryList', [...operator, 'pageNo', 'pageSize'], (call) => {
      const sought = call.text('searchContent')
      const theirs = entities.of(call)
      const owners = [...new Set(categories.rows.map(({ ownerNo = '' }) => ownerNo))].filter(
        (number) =>
          theirs.some((one) => entities.areInLine(one, number)) &&
          (!sought || entities.areInLine(sought, number)),
      )
      return {
        ldata: page(call, owners).map((number) => ({
          ...entities.infoOf(number),
          categoryDtoList: [
            byDefault(call),
            ...treeOf(
              categories.rows.filter(({ ownerNo }) => ownerNo === number),
              'childCategoryDtoList',
              (category) => ({ ...category, productAmount: goodsIn(category.number), editFlag: 1 }),
            ),
          ],
        })),
      }
    })

    api.post('/sellerEntity/insertOrUpdateCategory', ['executionType', ...operator, ...owner], (call) => {
      const [name, parentNo, ownerNo] = ['name', 'parentCategoryNo', 'ownerEntityNo'].map(call.text)
      if (!name!.trim()) throw new Refusal('请输入类目名称')
      if (call.text('executionType') === '2') {
        categories.set(categories.own(call), { name, parentNo, ownerNo })
        return
      }
      const parent = parentNo ? categories.get(parentNo) : undefined
      // If the parent's parent has a parent itself, the parent is on the third level and the new
      // category would be on the fourth. Under a parent on the second level the grandparent has
      // none, so a third level is allowed.
      if (parent && categories.find(parent.parentNo ?? '')?.parentNo)
        throw new Refusal('最多只能添加三级类目')
      categories.add({ name, parentNo, ownerNo, picture: parent?.picture ?? picture('category/gift.svg') })
    })

    api.post('/sellerEntity/deleteProductCategory', ['categoryNo', ...operator], (call) => {
      const { number } = categories.own(call, 'categoryNo')
      // Goods in a subcategory count too, so a parent can't be dropped from above them.
      if (goods.rows.some(({ category }) => categories.isIn(category, number)))
        throw new Refusal('类目下还有商品')
      categories.drop(number)
    })
  },
  examples: {
    'packageManager1/goods/add-category': {
      categoryNo: '310101',
      name: '绿茶',
      parentCategoryNo: '310100',
      parentName: '茶叶',
      entityNo: APP_NO,
      entityName: '山外小集',
      entityType: '8',
    },
  },
} satisfies SampleFeature
