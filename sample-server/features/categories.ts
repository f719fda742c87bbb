import type { SampleFeature } from '..'
import { operator, owner, Refusal, type Call } from '../api'
import { treeOf } from '../collection'

/** The categories that managers file things under. So far all `type`s are those of content. */
export default {
  serve(api, { contentCategories, articles, entities }) {
    const owners = () => [...new Set(contentCategories.rows.map(({ ownerNo = '' }) => ownerNo))]

    /* One entry for each owner. */
    api.get('/category/list', [...operator, 'pageNo', 'pageSize'], ({ text }) => ({
      ldata:
        text('pageNo') === '1'
          ? owners().map((owner) => ({
              ...entities.infoOf(owner),
              tree: treeOf(
                contentCategories.rows.filter(({ ownerNo }) => ownerNo === owner),
                'children',
              ),
            }))
          : [],
    }))
    api.get(
      '/category/background/detail',
      ['number', ...operator],
      contentCategories.detail((category) => ({
        ...category,
        parentName: contentCategories.find(category.parentNo ?? '')?.name,
        entityInfo: entities.infoOf(category.ownerNo ?? ''),
      })),
    )
    api.post(
      '/category/background/edit',
      ['executionType', 'name', ...owner],
      contentCategories.save((call: Call) => {
        const [name, parentNo, ownerNo] = ['name', 'parentNo', 'ownerEntityNo'].map(call.text)
        return { name, parentNo, ownerNo }
      }),
    )
    api.post('/category/delete', ['number', ...operator], (call) => {
      const category = contentCategories.get(call.text('number'))
      if (category.rootFlag || category.defaultFlag) throw new Refusal('默认类目不能删除')
      if (articles.rows.some(({ categoryNo }) => categoryNo === category.number))
        throw new Refusal('类目下还有内容')
      contentCategories.drop(category.number)
    })
  },
} satisfies SampleFeature
