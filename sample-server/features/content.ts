import type { SampleFeature } from '..'
import { operator, Refusal, type Call } from '../api'
import { isWithin, sentFields } from '../collection'
import { APP_NO } from './app'

/** Articles, and the posts of the club. */
export default {
  serve(api, { articles, contentCategories, entities, people }) {
    api.get(
      '/content/list',
      ['pageNo', 'deleteFlag', ...operator],
      articles.list({
        same: ['type', 'deleteFlag'],
        search: { 1: 'number' },
        where: ({ categoryNo, createTime, updateTime }, { text, json }) => {
          const wanted = json<string[]>('categoryNoList') ?? []
          const time = text('searchTimeType') === '1' ? updateTime : createTime
          return (
            (!wanted.length || wanted.some((one) => contentCategories.isIn(categoryNo, String(one)))) &&
            isWithin(time, text('startTime'), text('endTime'))
          )
        },
      }),
    )
    api.get(
      '/content/detail',
      ['number', ...operator],
      articles.detail((article) => ({
        ...article,
        categoryName: contentCategories.find(article.categoryNo)?.name,
        entityInfo: entities.infoOf(article.ownerNo ?? ''),
      })),
    )
    api.get('/content/info', ['number'], articles.detail())
    api.post(
      '/content/edit',
      ['executionType', 'type', 'categoryNo', 'ownerEntityNo|title'],
      articles.save(
        (call) => {
          const ownerNo = call.text('ownerEntityNo')
          // A post is its member's.
          const whose = ownerNo
            ? { ownerNo }
            : { ownerNo: APP_NO, customerNo: people.loggedIn(call).customerNo }
          return { ...sentFields(call), ...whose, type: call.text('type') }
        },
        'number',
        { deleteFlag: '0', views: 0 },
      ),
    )

    const chosen = (call: Call) => {
      const numbers = call.json<unknown[]>('numberList') ?? []
      if (!numbers.length) throw new Refusal('请选择内容')
      return numbers.map((number) => articles.allow(call, articles.get(String(number))))
    }
    api.post('/content/batchDeleteOrRestore', ['deleteFlag', 'numberList'], (call) => {
      for (const article of chosen(call)) article.deleteFlag = call.text('deleteFlag')
    })
    api.post('/content/batchRemove', ['categoryNo', 'numberList'], (call) => {
      const { number } = contentCategories.get(call.text('categoryNo'))
      for (const article of chosen(call)) article.categoryNo = number
    })
  },
  examples: {
    'packageCustomer1/article/article-info': { number: '52010001' },
    'packageManager1/content/edit-article': { executionType: '2', number: '52010001' },
    'packageManager1/content-category/edit-cate': { handType: 'edit', number: '511' },
  },
} satisfies SampleFeature
