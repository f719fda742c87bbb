import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { party, type Role } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import CGoodsCategory from '@/components/c-goods-category/c-goods-category.vue'
import SellerSelectEntity from '@/components/seller-select-entity/seller-select-entity.vue'
import { tap } from '@/components/testing'
import CategoryForm from '@/pages/packageManager1/goods/add-category.vue'
import CategoryList from '@/pages/packageManager1/goods/category.vue'
import { actAs, standOn, startTestApp } from '@/testing'

beforeEach(() => vi.clearAllMocks())

const app = { entityNo: '8', entityName: '小集', entityType: '8' }
const cup = { number: '3', name: '杯&盏', editFlag: 1 }
const tea = { number: '2', name: '茶器', productAmount: 4, editFlag: '1', childCategoryDtoList: [cup] }
const groups = [{ ...app, categoryDtoList: [{ number: '-1', name: '默认', productAmount: 0 }, tea] }]

async function open(page: object, url: string, view: Role = party.system) {
  const calls = startTestApp({
    '/sellerProduct/categoryList': { ldata: groups },
    '/sellerEntity/deleteProductCategory': {},
    '/sellerEntity/insertOrUpdateCategory': {},
  })
  actAs({ view, entity: { operateEntityNo: '-1', operateEntityType: '2' } })
  standOn(url)
  const wrapper = mount(page)
  await flushPromises()
  const sent = (name: string) => calls.filter(({ path }) => path.endsWith(name)).map(({ data }) => data)
  return { wrapper, sent }
}

it('lists the categories of each owner, with what can be done with them', async () => {
  const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
  const { wrapper, sent } = await open(CategoryList, '/category?operateEntityNo=-1&operateEntityType=2')
  expect(wrapper.text()).toContain('小集(8)')
  const rows = wrapper.findAll('[role=listitem]').map((row) => row.text().replace(/\s/g, ''))
  expect(rows).toEqual(['默认管理商品', '茶器(4)编辑删除管理商品', '杯&盏编辑删除管理商品'])

  await tap(wrapper, '编辑')
  expect(push.mock.lastCall?.[1]).toEqual({ categoryNo: '3', ...app })
  await tap(wrapper, '管理商品')
  expect(push.mock.lastCall?.[1]).toMatchObject({
    categoryNo: '3',
    operateEntityNo: '-1',
    operateEntityType: '2',
    operatedEntityNo: '',
    operatedEntityType: '',
  })

  vi.mocked($toast.confirm).mockResolvedValueOnce(false)
  await tap(wrapper, '删除')
  expect(sent('/deleteProductCategory')).toEqual([])
  await vi.mocked($toast.confirm).mock.lastCall![1]()
  expect(sent('/deleteProductCategory')).toMatchObject([{ categoryNo: '3', operateEntityNo: '-1' }])
  expect(sent('/categoryList')).toHaveLength(2)
})

it('finds an owner by number, but not for sellers, who see their own', async () => {
  const { wrapper, sent } = await open(CategoryList, '/category')
  await tap(wrapper, '筛选')
  await flushPromises()
  await wrapper.get('[placeholder=请输入归属主体编号]').setValue('8')
  await tap(wrapper, '确认')
  expect(sent('/categoryList')[1]).toMatchObject({ searchType: '1', searchContent: '8', pageNo: '1' })

  const { wrapper: own } = await open(CategoryList, '/category', party.seller)
  expect(own.text()).not.toContain('归属主体')
  expect(own.find('[aria-label=筛选]').exists()).toBe(false)
})

it('adds a category once, for an owner and below one of their categories', async () => {
  const { wrapper, sent } = await open(CategoryForm, '/add-category')
  const save = () => wrapper.get('form').trigger('submit')
  const choose = (entity: object) =>
    wrapper.getComponent(SellerSelectEntity).vm.$emit('update:entity', entity)
  await save()
  expect($toast).toHaveBeenLastCalledWith('请选择归属主体拥有者')

  choose({ ...app, entityNo: '9' })
  await flushPromises()
  wrapper.getComponent(CGoodsCategory).vm.$emit('confirm', { number: '2', name: '茶器', path: '茶器' })
  await flushPromises()
  expect(wrapper.text()).toContain('茶器')
  choose(app)
  await flushPromises()
  expect(wrapper.text()).not.toContain('茶器')

  await wrapper.get('[aria-label=类目名称]').setValue('花')
  await Promise.all([save(), save()])
  expect(sent('/insertOrUpdateCategory')).toMatchObject([
    {
      executionType: '1',
      name: '花',
      number: '',
      parentCategoryNo: '',
      ownerEntityNo: '8',
      ownerEntityType: '8',
    },
  ])
})

it('renames a category where it is', async () => {
  const query =
    'categoryNo=3&name=%E6%9D%AF&parentName=%E8%8C%B6%E5%99%A8&parentCategoryNo=2&entityNo=8&entityType=8'
  const { wrapper, sent } = await open(CategoryForm, `/add-category?${query}`)
  await tap(wrapper, '清除父级类目')
  expect($toast).toHaveBeenLastCalledWith('不允许修改父类目')
  const name = wrapper.get<HTMLInputElement>('[aria-label=类目名称]')
  expect(name.element.value).toBe('杯&盏') // not what the address says
  await name.setValue('盏')
  await wrapper.get('form').trigger('submit')
  await flushPromises()
  expect(sent('/insertOrUpdateCategory')).toMatchObject([
    { executionType: '2', name: '盏', number: '3', parentCategoryNo: '2', ownerEntityNo: '8' },
  ])
})
