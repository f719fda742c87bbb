/*
 * Mounts the category editor against a made-up server and checks what reaches `/category/save`
 * after the user has changed the owner, the parents, the goods or the material. `open` sets up the
 * answers and the address, mounts the page and hands back `sent` and `save`, which read the
 * recorded calls. Child components that are awkward to operate are driven by emitting their
 * events. The relations are compared as whole lists, so a changed order or an extra row fails a
 * test.
 */
import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { party } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import SellerSelectEntity from '@/components/seller-select-entity/seller-select-entity.vue'
import ZnbSelectNew from '@/components/znb-select-new/znb-select-new.vue'
import CategoryPage from '@/pages/packageManager1/product-category/edit.vue'
import { actAs, choose, standOn, startTestApp } from '@/testing'

/**
 * What the latest toast said. It is undefined until there has been one, since the mocks are
 * cleared before each test.
 */
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]
beforeEach(() => vi.clearAllMocks())

const entityInfo = { entityNo: '8', entityName: '小集', entityType: '8' }
const basicInfo = { number: '12', name: '绿茶', parentNoList: ['1', '11'], showFlag: '0', entityInfo }
const goods = {
  znb: { allProduct: null, sellerProduct: ['901'], sellerProductCategory: ['50'] },
  taobao: { allianceProduct: [71, 72] },
  jingdong: { allianceProduct: ['73'] },
}
const material = { jingdong: { externalMaterial: ['{"eliteId":1}'] } }

/**
 * With no `query` the page adds a category; with `update` it edits number 12. The answers must be
 * in place before the page is mounted, because it asks for them at once.
 */
async function open(query = '', relationsMap: object = { productRelation: goods }, info: object = basicInfo) {
  const calls = startTestApp({
    '/category/detail': { mdata: { basicInfo: info, relationsMap } },
    '/category/tree': {
      ldata: [
        { number: '1', name: '茶', children: [{ number: '11', name: '散茶' }, { number: '12' }] },
        { number: '2', name: '器' },
        { number: '12', name: '绿茶' },
      ],
    },
    '/category/getSellerProductCategory': {
      mdata: {
        number: -1,
        name: '全部',
        children: [
          { number: 50, name: '茶器', children: [] },
          { number: 51, name: '香', children: [] },
        ],
      },
    },
    '/allianceProduct/list': ({ data }) => ({
      ldata:
        data.allianceType === '0'
          ? [
              { number: 71, title: '被套' },
              { number: 74, title: '壶' },
            ]
          : [],
    }),
    '/allianceProduct/save': { mdata: { allianceProduct: { allianceType: 2 } } },
    '/allianceProduct/delete': {},
    '/category/save': {},
  })
  actAs({ view: party.system, entity: { operateEntityNo: '-1', operateEntityType: '2' } })
  standOn(`/packageManager1/product-category/edit${query}`)
  const page = mount(CategoryPage)
  await flushPromises()
  // Filters the calls anew each time, so it also sees those made since the page was opened.
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  // Gives all the saves so far, not just the latest; an empty list means that the form was held
  // back.
  const save = async () => {
    await page.get('form').trigger('submit')
    await flushPromises()
    return sent('/category/save')
  }
  return { page, sent, save }
}
const chooseOwner = async (page: VueWrapper, entityNo: string) => {
  page.getComponent(SellerSelectEntity).vm.$emit('update:entity', { ...entityInfo, entityNo })
  await flushPromises()
}
/**
 * The parent selects are told from other selects by the "级" in their text; index 0 is the first
 * level, 1 the second.
 */
const parents = (page: VueWrapper) =>
  page.findAllComponents(ZnbSelectNew).filter((one) => one.text().includes('级'))

/**
 * The number matches `basicInfo`, and is also in the tree twice: under '1' and at the top.
 */
const update = '?type=update&number=12'
const own = (relatedType: string, relatedNo: string) => ({
  type: '0',
  allianceType: '8',
  relatedType,
  relatedNo,
})
const outside = (allianceType: string, relatedNo: string) => ({
  type: '0',
  allianceType,
  relatedType: '3',
  relatedNo,
})

it('saves a category as it came, once', async () => {
  const { save } = await open(update)
  // Not awaited, so the second submit comes while the first is still under way. Just one request
  // may go out, and the user is told that it is in progress.
  void save()
  const [saved, ...more] = await save()
  expect(saved).toMatchObject({
    number: '12',
    name: '绿茶',
    parentNo: '11',
    showFlag: '0',
    ownerEntityNo: '8',
  })
  // Goods of the own platform come first, then the outside ones in table order. The 71 and 72 that
  // came as numbers go back as strings.
  expect(saved!.relationList).toEqual([
    ...[own('1', '901'), own('0', '50')],
    ...[outside('0', '71'), outside('0', '72'), outside('2', '73')],
  ])
  expect(saved).not.toHaveProperty('iconUrl')
  expect(more).toEqual([])
  expect($toast).toHaveBeenCalledWith('正在操作中')
})

it('adds a category with what is chosen', async () => {
  const { page, save } = await open()
  expect(page.text()).toContain('请先选择归属主体')
  await chooseOwner(page, '8')
  await page.get('[aria-label=类目名称]').setValue('香')
  parents(page)[0]!.vm.$emit('confirm', '1', '茶')
  // Category 51 of the owner's goods, which ends up as `relatedNo: '51'`. It can be picked only
  // after an owner is chosen, as the page says before that.
  await tap(page, '香')
  standOn('/icons')
  await choose([{ url: '/icon.png', number: '6' }])
  expect(await save()).toMatchObject([
    { number: '', name: '香', parentNo: '1', showFlag: '1', relationList: [own('0', '51')] },
  ])
})

// Each row gives a change and the parent that must be saved after it. The category starts under
// '1' and then '11'. Another first parent drops the second, so '2' is left; choosing the same one
// again keeps '11'; emptying the second falls back to '1'; another owner leaves no parent at all.
it.each([
  ['another first parent', async (page: VueWrapper) => parents(page)[0]!.vm.$emit('confirm', '2', '器'), '2'],
  [
    'the same first parent',
    async (page: VueWrapper) => parents(page)[0]!.vm.$emit('confirm', '1', '茶'),
    '11',
  ],
  ['no second parent', async (page: VueWrapper) => parents(page)[1]!.vm.$emit('confirm', '', ''), '1'],
  ['another owner', (page: VueWrapper) => chooseOwner(page, '9'), ''],
])('with %s, goes where the user sees it go', async (_, change, parentNo) => {
  const { page, save } = await open(update)
  const offered = parents(page).map((one) => (one.props() as { list: { number: string }[] }).list)
  // The category can't be its own parent: 12 is missing from both levels, though the tree has it
  // in each.
  expect(offered.map((rows) => rows.map(({ number }) => number))).toEqual([['1', '2'], ['11']])
  await change(page)
  expect(await save()).toMatchObject([{ parentNo }])
})

// The two notes stand for two locked fields. Even a change of owner, which empties the parents of
// other categories, leaves '11' in place.
it('leaves the default category where it is', async () => {
  const { page, save } = await open(update, {}, { ...basicInfo, defaultFlag: 1 })
  expect(page.text().match(/不可修改/g)).toHaveLength(2)
  await chooseOwner(page, '9')
  expect(await save()).toMatchObject([{ parentNo: '11' }])
})

// The list offers 71 and 74, while the category holds 71 and 72. So 71 is selected from the start
// and is what the first tap deletes. After that nothing listed is selected, and the second tap
// only asks for a choice. 72 isn't in the list but must still be saved.
it('forgets deleted goods of outside platforms, and keeps those that are not listed', async () => {
  const { page, sent, save } = await open(update)
  await tap(page, '淘宝')
  await flushPromises()
  await tap(page, '删除')
  await flushPromises()
  expect(sent('/allianceProduct/delete')).toMatchObject([{ numbers: '71' }])
  await tap(page, '删除')
  expect(lastToast()).toBe('请先选择要删除的商品')
  const [saved] = await save()
  expect(saved!.relationList).toEqual([
    own('1', '901'),
    own('0', '50'),
    outside('0', '72'),
    outside('2', '73'),
  ])
})

// The last text has a link in the middle of other words and is accepted. The server answers with
// `allianceType` 2, so the toast names 京东 although the goods were added from the tab of 淘宝.
it.each([
  [' ', '请输入商品链接'],
  ['javascript:alert(1)', '网址须以 http:// 或 https:// 开头'],
  ['【京东】https://item.jd.example/1 加湿器', '添加成功，请在“京东”中查看'],
])('adds goods by "%s": %s', async (text, told) => {
  const { page, sent } = await open(update)
  await tap(page, '淘宝')
  await tap(page, '新增商品')
  await page.get('[aria-label=外部商品链接]').setValue(text)
  await tap(page, '确认')
  await flushPromises()
  expect(lastToast()).toBe(told)
  // Only the success message begins with "添加", so the two refused texts must send nothing.
  expect(sent('/allianceProduct/save')).toHaveLength(told.startsWith('添加') ? 1 : 0)
})

it('saves the parameters of a platform in place of goods, if they are JSON', async () => {
  const { page, save } = await open(update, { productRelation: goods, externalMaterialRelation: material })
  const field = () => page.get<HTMLTextAreaElement>('[aria-label=外部物料参数]')
  expect(field().element.value).toBe('{"eliteId":1}')
  // The colon is a full-width one, which makes the text invalid JSON, so `save` finds no request.
  await field().setValue('{"eliteId"：2}')
  expect(await save()).toEqual([])
  // Another platform starts with an empty field: the parameters of 京东 are not carried over.
  await tap(page, '拼多多')
  expect(field().element.value).toBe('')
  await field().setValue('{"eliteId":2}')
  const [saved] = await save()
  // Goods were loaded as well, but the material replaces them: a single row is saved.
  expect(saved!.relationList).toEqual([
    { type: '1', allianceType: '3', relatedType: '4', relatedNo: '', extraConfig: '{"eliteId":2}' },
  ])
})
