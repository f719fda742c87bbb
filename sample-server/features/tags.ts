import type { SampleFeature } from '..'
import { Refusal, type Call } from '../api'
import { treeOf } from '../collection'

/** Tags in their categories, and what is tagged with them. */
export default {
  serve(api, { tagCategories, tags, taggedEntities, entities }) {
    const tagsIn = (categoryNo: string) => tags.rows.filter((tag) => tag.categoryNo === categoryNo)
    const ownerOf = ({ text }: Call) => ({ ownerNo: text('entityNo') })

    /* One entry for each owner. */
    api.get('/label/category/list', ['backgroundType'], (call) => {
      const { text } = call
      const shown = tagCategories.shownTo(call)
      const owners = [...new Set(shown.map(({ ownerNo = '' }) => ownerNo))].filter(
        (owner) => !text('entityNo') || text('entityNo') === owner,
      )
      const inOrder = [...shown].sort((one, other) => Number(one.sort) - Number(other.sort))
      return {
        ldata: owners.slice(0, Number(text('pageNo') || 1) === 1 ? undefined : 0).map((owner) => ({
          entity: entities.infoOf(owner),
          treeList: treeOf(
            inOrder.filter(({ ownerNo }) => ownerNo === owner),
            'children',
            (category) => ({
              ...category,
              ...(text('includeLabel') === 'true' && { labelList: tagsIn(category.number) }),
            }),
          ),
        })),
      }
    })
    api.post(
      '/label/category/save',
      ['backgroundType', 'entityType', 'entityNo', 'name'],
      tagCategories.save((call) => {
        const [name, parentNo, sort] = ['name', 'parentNo', 'sort'].map(call.text)
        return { name, parentNo, sort, ...ownerOf(call) }
      }),
    )
    api.post('/label/category/delete', ['backgroundType', 'number'], (call) => {
      const { number } = tagCategories.own(call)
      if (tagCategories.rows.some(({ parentNo }) => parentNo === number))
        throw new Refusal('请先删除下级类目')
      if (tagsIn(number).length) throw new Refusal('类目下还有标签')
      tagCategories.drop(number)
    })

    api.post(
      '/label/save',
      ['backgroundType', 'entityType', 'entityNo', 'name'],
      tags.save((call) => {
        if (!call.text('categoryNo')) throw new Refusal('请选择标签类目')
        return { name: call.text('name'), categoryNo: call.text('categoryNo'), ...ownerOf(call) }
      }),
    )
    api.post('/label/delete', ['backgroundType', 'number'], tags.delete('number'))

    const tagged = ({ number, labelNoList }: (typeof taggedEntities.rows)[number]) => ({
      entity: entities.infoOf(number),
      labelList: labelNoList.flatMap((tagNo) => tags.find(tagNo) ?? []),
    })
    api.get('/label/entityRelation/list', ['pageNo', 'pageSize'], (call) => {
      const served = entities.served(call)
      const [type, value, entityType] = ['conditionType', 'conditionValue', 'entityType'].map(call.text)
      return taggedEntities.list({
        where: (row) =>
          served.includes(row.number) &&
          (!entityType || entities.find(row.number)?.type === entityType) &&
          (!value ||
            (type === '1'
              ? row.number === value
              : tagged(row).labelList.some(({ number, name }) => number === value || name.includes(value!)))),
        show: tagged,
      })(call)
    })
    api.get('/label/entityRelation/detail', ['entityType', 'entityNo'], (call) => {
      const number = call.text('entityNo')
      return { mdata: tagged(taggedEntities.find(number) ?? { number, labelNoList: [] }) }
    })
    api.post('/label/entityRelation/save', ['entity'], (call) => {
      const { entityNo: number } = call.json<{ entityNo: string }>('entity')!
      if (!entities.served(call).includes(number)) throw new Refusal('你没有权限操作该主体')
      const labelNoList = call.json<string[]>('labelNoList') ?? []
      const known = taggedEntities.find(number)
      if (known) known.labelNoList = labelNoList
      else taggedEntities.rows.push({ number, labelNoList })
    })
  },
  examples: {
    'packageManager1/tags/entity-tags/edit': { entityType: '7', entityNo: '300103' },
  },
} satisfies SampleFeature
