/*
 * Covers the two storefront category editors and the list that leads to them. `openEditor` mounts
 * either editor on a given address, with given details and a given acting entity, and its `save`
 * submits the form and returns what was sent. Most checks compare that request with what was
 * loaded or chosen, above all the order of `relationList`, the owner and the parent. The last test
 * goes through the list and looks at the parameters it passes on to the editor.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import CGoodsCategory from '@/components/c-goods-category/c-goods-category.vue'
import SellerSelectEntity from '@/components/seller-select-entity/seller-select-entity.vue'
import { tap } from '@/components/testing'
import ZnbUpload from '@/components/znb-upload/znb-upload.vue'
import ZnbWheel from '@/components/znb-wheel/znb-wheel.vue'
import ShopList from '@/pages/packageManager1/demand/list/category-list.vue'
import ShopEditor from '@/pages/packageManager1/demand/add/add-category.vue'
import MallEditor from '@/pages/packageManager1/front-category/front-edit.vue'
import type { OperateEntity } from '@/store/entities'
import { actAs, choose, standOn, startTestApp } from '@/testing'

const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]
beforeEach(() => vi.clearAllMocks())

const app = { entityNo: '100001', entityType: '8', entityName: '山外小集' }
const teaCategory = { relatedType: '0', relatedNo: '5', categoryName: '茶', type: '3' }

/**
 * The entity that acts, which is sent beside the owner of the category and must not be mistaken
 * for it.
 */
const system = { operatedEntityNo: '-1', operatedEntityType: '2' }
/**
 * `mdata` is the answer for the category's details; left empty, the editor starts a new one.
 * `more` adds answers or replaces the usual ones.
 */
async function openEditor(
  page: typeof MallEditor,
  query = '',
  mdata: object = {},
  more = {},
  entity: OperateEntity = system,
) {
  const calls = startTestApp({
    '/category/foreground/detail': { mdata },
    '/category/tree': { ldata: [{ number: '1', name: '茶', children: [{ number: '2', name: '绿茶' }] }] },
    '/category/save': {},
    ...more,
  })
  actAs({ view: party.system, entity })
  standOn(`/edit?${query}`)
  const wrapper = mount(page)
  await flushPromises()
  // Returns the data of the latest save, or undefined when the form sent nothing.
  async function save() {
    await wrapper.get('form').trigger('submit')
    await flushPromises()
    return calls.filter(({ path }) => path === '/category/save').at(-1)?.data
  }
  return { wrapper, calls, save }
}

const category = {
  number: '9',
  name: '春天',
  parentNoList: ['1', '2'],
  entityInfo: app,
  iconUrl: '/a.png',
  iconMaterialFileNo: '7',
}

it('takes goods by their link, with the score that was typed, and each thing only once', async () => {
  const goods = { productNo: '5', allianceType: '8', title: '龙井', discountPrice: '9.90' }
  // One answer for each search, in order: nothing found, then the same goods twice. A further
  // search would get undefined.
  const answers: object[] = [{}, { mdata: goods }, { mdata: goods }]
  const { wrapper, save } = await openEditor(
    MallEditor,
    'number=9',
    { basicInfo: category, relations: [teaCategory] },
    { '/product/portal/singleSearch': () => answers.shift()! },
  )
  // Goes the whole way through the popup: kind '1' is goods, then the link, the score, and the
  // confirmation that starts the search.
  const addGoods = async () => {
    await tap(wrapper, '添加')
    wrapper.getComponent(ZnbWheel).vm.$emit('confirm', '1')
    await flushPromises()
    await wrapper.get('[aria-label=编号或链接]').setValue('https://shop.example/5')
    await wrapper.get('[aria-label=综合排序分值调整]').setValue('3')
    await tap(wrapper, '确定')
    await flushPromises()
  }
  await addGoods()
  expect(lastToast()).toBe('没有找到商品')
  // The popup is still open after the failed search, so confirming again takes the second answer
  // and adds the goods. The next `addGoods` takes the third and is refused as a duplicate.
  await tap(wrapper, '确定')
  await flushPromises()
  await addGoods()
  expect(lastToast()).toBe('已存在')
  // The number is the `productNo` of the answer, not the typed link, and `amount` is its
  // `discountPrice`. The score is what was typed before the failed search, so it has to survive
  // the retry.
  const bought = { relatedType: '1', relatedNo: '5', type: '0', amount: '9.90', sortScore: '3' }
  expect(await save()).toMatchObject({ relationList: [teaCategory, bought] })
})

it('changes an entry in its place, and keeps goods of outside platforms as they are', async () => {
  // Goods of another platform, as `allianceType` '0' shows. Changing their score must not look
  // them up, which the last line of the test checks.
  const outside = { relatedType: '1', relatedNo: '88', type: '0', allianceType: '0' }
  const { wrapper, calls, save } = await openEditor(MallEditor, 'number=9', {
    basicInfo: category,
    relations: [outside, teaCategory],
  })
  await wrapper.findAll('article [aria-label=编辑]')[0]!.trigger('click')
  await wrapper.get('[aria-label=综合排序分值调整]').setValue('4')
  await tap(wrapper, '确定')
  // Index 1 is still the tea category, since the first entry was changed in its place and not
  // moved to the end.
  await wrapper.findAll('article [aria-label=编辑]')[1]!.trigger('click')
  // The `path`, not the `name`, becomes `categoryName`, so the saved entry reads '茶/红茶'.
  wrapper.getComponent(CGoodsCategory).vm.$emit('confirm', { number: '6', name: '红茶', path: '茶/红茶' })
  await tap(wrapper, '确定')
  await flushPromises()
  expect(await save()).toMatchObject({
    relationList: [
      { ...outside, sortScore: '4' },
      { relatedNo: '6', categoryName: '茶/红茶', type: '3' },
    ],
  })
  expect(calls.map(({ path }) => path)).not.toContain('/product/portal/singleSearch')
})

it('saves a category as it came', async () => {
  const { save } = await openEditor(MallEditor, 'number=9', { basicInfo: category })
  // The parent is the last one that isn't empty: ['1', '2'] gives '2'. The owner is the app, while
  // `operatedEntityNo` remains that of the system.
  expect(await save()).toMatchObject({
    executionType: '2',
    number: '9',
    parentNo: '2',
    iconUrl: '/a.png',
    ownerEntityNo: '100001',
    ownerEntityType: '8',
    operatedEntityNo: '-1',
  })
})

it('lets the parents go with their owner, and sends a removed icon empty', async () => {
  const { wrapper, save } = await openEditor(MallEditor, 'number=9', { basicInfo: category })
  wrapper.getComponent(ZnbUpload).vm.$emit('update:modelValue', [])
  wrapper.getComponent(SellerSelectEntity).vm.$emit('update:entity', { entityNo: '100002', entityType: '8' })
  await flushPromises()
  // The icon fields must be there as empty strings: left out, they would not take the old icon
  // away. The parents belonged to the former owner, so none is sent.
  expect(await save()).toMatchObject({
    parentNo: '',
    ownerEntityNo: '100002',
    iconUrl: '',
    iconMaterialFileNo: '',
  })
})

it('sends the parameter of an algorithm, once it can be read', async () => {
  const { wrapper, save } = await openEditor(MallEditor, 'number=9', {
    basicInfo: category,
    selectedType: '1',
    relations: [{ relatedType: '5', algorithmParam: '{"a":1}' }],
  })
  const parameter = wrapper.get<HTMLTextAreaElement>('[aria-label=算法参数]')
  expect(parameter.element.value).toBe('{"a":1}')
  // Not JSON, so nothing is sent and `save` returns undefined.
  await parameter.setValue('{a}')
  expect(await save()).toBeUndefined()
  await parameter.setValue('{"a":2}')
  // The parameter comes in as `algorithmParam` but goes out as `extraConfig`.
  expect(await save()).toMatchObject({
    selectedType: '1',
    relationList: [{ relatedType: '5', type: '2', extraConfig: '{"a":2}' }],
  })
})

it('gives a new category to the estate that is looked after, whomever its address names', async () => {
  // Differs from the 31 in the address on purpose: the acting entity has to win.
  const estate = { operatedEntityNo: '30', operatedEntityType: '11' }
  const { save } = await openEditor(MallEditor, 'operatedEntityNo=31&operatedEntityType=11', {}, {}, estate)
  expect(await save()).toMatchObject({ ownerEntityNo: '30', ownerEntityType: '11' })
})

it('gives a new category to the shop that it was opened for, with articles chosen elsewhere', async () => {
  // Here the system acts, so the owner is taken from the address, and `searchType` becomes the
  // `type` that is saved.
  const query = 'operatedEntityNo=200001&operatedEntityType=6&searchType=4'
  const { wrapper, save } = await openEditor(ShopEditor, query)
  expect(wrapper.text()).toContain('店铺(200001)')
  await tap(wrapper, '添加')
  wrapper.getComponent(ZnbWheel).vm.$emit('confirm', '7')
  await flushPromises()
  // Leaves for the page where articles are chosen; `choose` then plays that page's answer, and so
  // has to come after this tap.
  await tap(wrapper, '请点击选择')
  await flushPromises()
  await choose({ number: '52', title: '龙井', mainImgUrl: '/b.png' })
  await flushPromises()
  await tap(wrapper, '确定')
  await flushPromises()
  // The `mainImgUrl` of the chosen article is saved as `imgUrl`. The type is 4 twice: once for the
  // category, from the address, and once for the article, from its kind.
  expect(await save()).toMatchObject({
    executionType: '1',
    number: '',
    type: '4',
    ownerEntityNo: '200001',
    ownerEntityType: '6',
    relationList: [{ relatedType: '7', relatedNo: '52', type: '4', title: '龙井', imgUrl: '/b.png' }],
  })
})

// Without a query the list shows type '2' and edits for the acting shop, 200001. With one, it
// takes the type from the address and passes 30 on to the editor.
it.each([
  ['', '2', '200001'],
  ['type=4&operatedEntityNo=30&operatedEntityType=11', '4', '30'],
])('lists the categories of a shop or a building: "%s"', async (query, type, owner) => {
  // Keeps the test on the list, and records the parameters as the second argument of `push`.
  const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
  const calls = startTestApp({
    '/category/list': { ldata: [{ ...app, tree: [{ number: '3', name: '茶' }] }] },
  })
  actAs({ view: party.seller, entity: { operatedEntityNo: '200001', operatedEntityType: '6' } })
  standOn(`/list?${query}`)
  const wrapper = mount(ShopList)
  await flushPromises()
  // The list itself is asked for as the acting shop in both cases, even when the address names
  // building 30.
  expect(calls[0]!.data).toMatchObject({ type, searchType: '0', operatedEntityNo: '200001' })
  expect(wrapper.text()).not.toContain('归属主体')
  await tap(wrapper, '编辑')
  expect(push.mock.lastCall?.[1]).toMatchObject({ number: '3', searchType: type, operatedEntityNo: owner })
  await tap(wrapper, '新增')
  // An editor that got a number would change category 3 instead of adding one.
  expect(push.mock.lastCall?.[1]).not.toHaveProperty('number')
})
