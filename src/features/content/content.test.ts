import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import CSearchCategory from '@/components/c-search-category/c-search-category.vue'
import SellerSelectEntity from '@/components/seller-select-entity/seller-select-entity.vue'
import { tap } from '@/components/testing'
import RichTextField from '@/features/media/RichTextField.vue'
import ContentList from '@/pages/packageManager1/content/content.vue'
import ArticleForm from '@/pages/packageManager1/content/edit-article.vue'
import { topPage } from '@/platform/pages'
import { actAs, standOn, startTestApp } from '@/testing'
import { usePickArticle } from './content'

const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]
beforeEach(() => vi.clearAllMocks())

const operator = {
  operateEntityType: '2',
  operateEntityNo: '-1',
  operatedEntityType: '8',
  operatedEntityNo: '10',
}
const rows = ['1', '2'].map((number) => ({ number, title: `文章${number}` }))

function start(replies: Parameters<typeof startTestApp>[0] = {}) {
  const calls = startTestApp({
    '/content/list': { ldata: rows },
    '/content/batchDeleteOrRestore': {},
    '/content/batchRemove': {},
    '/category/list': {},
    '/content/edit': {},
    ...replies,
  })
  actAs({ entity: operator })
  return (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
}

async function draw(page: typeof ContentList | typeof ArticleForm) {
  const wrapper = mount(page as typeof ContentList, {
    global: { stubs: { RichTextField: true }, config: { errorHandler: () => {} } },
  })
  await flushPromises()
  return wrapper
}

/* ---- the list ---- */

it('moves contents only within the categories of their owner', async () => {
  const of = (number: string, entityNo: string) => ({ number, title: number, entityInfo: { entityNo } })
  const sent = start({ '/content/list': { ldata: [of('1', '50'), of('2', '60')] } })
  standOn('/packageManager1/content/content')
  const wrapper = await draw(ContentList)
  await tap(wrapper, '批量')
  const [mine, another] = wrapper.findAll('article')
  await mine!.trigger('click')
  await another!.trigger('click')
  await tap(wrapper, '移至其他类目')
  expect(sent('/category/list')).toEqual([])
  await another!.trigger('click')
  await tap(wrapper, '移至其他类目')
  await flushPromises()
  expect(sent('/category/list')).toMatchObject([{ searchType: '1', searchContent: '50' }])
})

it('shows the contents of the category and the entity it is opened for', async () => {
  const sent = start()
  standOn('/packageManager1/content/content?type=0&number=51&name=x&propertyEntityNo=20&appType1=6')
  await draw(ContentList)
  const [query] = sent('/content/list')
  expect(query).toMatchObject({ ...operator, operatedEntityNo: '20', operatedEntityType: '6', type: '0' })
  expect(query).toMatchObject({ categoryNoList: '["51"]', deleteFlag: '0' })
  expect(query).not.toHaveProperty('categoryList')
})

it('moves, deletes and restores several at once', async () => {
  const sent = start()
  standOn('/packageManager1/content/content')
  const wrapper = await draw(ContentList)
  await tap(wrapper, '批量')
  await tap(wrapper, '删除')
  expect(lastToast()).toBe('请选择要删除的信息！')
  await tap(wrapper, '移至其他类目')
  expect(lastToast()).toBe('请选择移动的信息！')

  await wrapper.findAll('article')[0]!.trigger('click')
  await tap(wrapper, '移至其他类目')
  wrapper.getComponent(CSearchCategory).vm.$emit('confirm', { number: '9', path: '' })
  await flushPromises()
  expect(sent('/content/batchRemove')).toMatchObject([{ numberList: ['1'], categoryNo: '9' }])

  await wrapper.findAll('article')[1]!.trigger('click')
  await tap(wrapper, '删除')
  await flushPromises()
  expect(sent('/content/batchDeleteOrRestore')).toMatchObject([{ numberList: ['2'], deleteFlag: '1' }])

  await tap(wrapper, '回收站')
  await flushPromises()
  expect(sent('/content/list').at(-1)).toMatchObject({ deleteFlag: '1', pageNo: '1' })
  await tap(wrapper, '恢复')
  expect(lastToast()).toBe('请选择要删除的信息！')
  await wrapper.findAll('article')[0]!.trigger('click')
  await tap(wrapper, '恢复')
  await flushPromises()
  expect(sent('/content/batchDeleteOrRestore').at(-1)).toMatchObject({ numberList: ['1'], deleteFlag: '0' })
})

it('hands an article to the page that asked for one', async () => {
  start()
  standOn('/opener')
  const take = vi.fn()
  let pick!: () => Promise<void>
  mount({
    setup: () => {
      pick = usePickArticle(take)
    },
    template: '<i />',
  })
  await pick()
  const wrapper = await draw(ContentList)
  await tap(wrapper, '确认')
  expect(lastToast()).toBe('请选择内容')
  await wrapper.findAll('article')[1]!.trigger('click')
  await tap(wrapper, '确认')
  await flushPromises()
  expect(topPage()?.route).toBe('opener')
  expect(take).toHaveBeenCalledWith(rows[1], undefined)
})

/* ---- the editor ---- */

it('saves an article for the chosen owner, once it has a category of theirs', async () => {
  const sent = start()
  standOn('/packageManager1/content/edit-article?executionType=1&type=0')
  const wrapper = await draw(ArticleForm)
  const own = async (entityNo: string) => {
    wrapper.getComponent(SellerSelectEntity).vm.$emit('update:entity', { entityNo, entityType: '8' })
    await flushPromises()
  }
  const file = (number: string) =>
    wrapper.getComponent(CSearchCategory).vm.$emit('confirm', { number, name: '茶', path: '' })
  await own('20')
  file('8')
  await own('10')
  await wrapper.get('form').trigger('submit')
  expect(lastToast()).toBe('请选择类目')

  file('9')
  wrapper.getComponent(RichTextField).vm.$emit('update:modelValue', '<p>正文</p>')
  await wrapper.get('form').trigger('submit')
  expect(sent('/content/edit')).toMatchObject([
    {
      executionType: '1',
      categoryNo: '9',
      content: '<p>正文</p>',
      ownerEntityNo: '10',
      ownerEntityType: '8',
    },
  ])
})

it('sends back what it does not show, and nothing that has not been loaded', async () => {
  let answers = false
  const article = { number: '1', type: '1', categoryNo: '9', imgMaterialNoList: ['7'] }
  const sent = start({
    '/content/detail': () => (answers ? { mdata: article } : { result: 0, message: '稍后再试' }),
  })
  standOn('/packageManager1/content/edit-article?executionType=2&number=1')
  const wrapper = await draw(ArticleForm)
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(sent('/content/edit')).toEqual([])
  answers = true
  await tap(wrapper, '重新加载')
  await flushPromises()
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(sent('/content/edit')).toMatchObject([{ ...article, executionType: '2', ownerEntityNo: '-1' }])
})
