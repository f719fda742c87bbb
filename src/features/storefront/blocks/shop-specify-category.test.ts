/*
 * Checks which category a block shows, which searches it sends for it, and that late or failed
 * answers don't spoil the list. Before each test the server is set up anew with two replaceable
 * handlers, one for the children of a category and one for goods. Tests swap these handlers
 * midway, then read the recorded calls and the drawn cards. Titles of goods start with the
 * category asked for, so a card tells which search brought it.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { standOn, startTestApp, type SentCall } from '@/testing'
import { noFilter, type PeopleFilter as Filter } from '../people/people'
import PeopleFilter from '../people/PeopleFilter.vue'
import { drawBlock } from '../testing'
import ShopSpecifyCategory from './shop-specify-category.vue'

const node = (number: string) => ({ number, name: `类目${number}` })
/**
 * Two levels below 1; a number without an entry, such as 5 or 12, has no children.
 */
const tree: Record<string, string[]> = { 1: ['11', '12'], 11: ['111', '112'] }
const goodsOf = (categoryNo: unknown, count: number) =>
  Array.from({ length: count }, (_, index) => ({ type: '0', title: `${String(categoryNo)}-${index}` }))

let search: (call: SentCall) => object | Promise<object>
let children: typeof search
let calls: SentCall[]
const searches = () => calls.filter(({ path }) => path === '/product/portal/search').map(({ data }) => data)

beforeEach(() => {
  search = ({ data }) => ({ ldata: goodsOf(data.categoryNo, 1) })
  children = ({ data }) => ({
    ldata: (tree[data.categoryNo as string] ?? []).map(node),
    mdata: { parent: node((data.categoryNo as string) || 'root') },
  })
  calls = startTestApp({
    '/category/portal/listChildren': (call) => children(call),
    '/product/portal/search': (call) => search(call),
    '/label/category/getListByLoginApp': { ldata: null },
  })
  standOn('pages/any')
})

const draw = (info: object, query = {}) =>
  drawBlock(ShopSpecifyCategory, { templateType: '21', ...info }, query)
/**
 * Stands in for scrolling to the end; the cast is needed because the block's type doesn't show
 * `loadMore`.
 */
const reachBottom = (block: Awaited<ReturnType<typeof draw>>) =>
  (block.vm as unknown as { loadMore: () => unknown }).loadMore()

it.each([
  ['the first child of the first child', { categoryNo: '1' }, {}, '111'],
  ['the category itself under "全部"', { categoryNo: '1', showCurrentCategory: 1 }, {}, '1'],
  ['the category itself when it has no children', { categoryNo: '5' }, {}, '5'],
  ['the category of the page', { specifyType: 1, categoryNo: '1' }, { categoryNo: '12' }, '12'],
  ['all of a shop', { specifyType: '2', showCurrentCategory: true }, { sellerShopNo: '9' }, 'root'],
  ['nothing where the building has no category', { specifyType: '3' }, {}, undefined],
  ['nothing where the page names no category', { specifyType: '1', categoryNo: '1' }, {}, undefined],
  ['nothing where the page names no shop', { specifyType: '2' }, {}, undefined],
])('shows %s', async (_, info, query, categoryNo) => {
  await reachBottom(await draw(info, query))
  expect(searches().map((data) => data.categoryNo)).toEqual(categoryNo ? [categoryNo] : [])
  // Where nothing names a category or shop, not even the children are asked for.
  if (!categoryNo) expect(calls).toEqual([])
})

it('asks for the goods of a known category together with its children, and again when these fail', async () => {
  const answer = children
  children = () => ({ result: 0, message: '忙' })
  const block = await draw({ categoryNo: '1', showCurrentCategory: 1 })
  // The number is known beforehand, so the goods are searched for although the children failed.
  expect(searches()).toHaveLength(1)
  children = answer
  await tap(block, '重新加载')
  await vi.waitFor(() => expect(block.text()).toContain('类目12'))
  expect(block.text()).toContain('1-0')
  expect(block.text()).toContain('没有更多数据了')
})

it('shows under a tab only what belongs there, whatever fails or is tapped meanwhile', async () => {
  const block = await draw({ categoryNo: '1' })
  const open = (at: number) => block.findAll('[role=tab]')[at]!.trigger('click')
  const answer = children
  children = () => ({ result: 0, message: '忙' })
  await open(1)
  await vi.waitFor(() => expect(block.text()).toContain('重新加载'))
  expect(block.text()).not.toContain('111-0')
  children = answer
  // Tabs 0 and 1 are 11 and 12. Going 11, 12, 11 without waiting must end in one search for 111,
  // so the whole test sends two: the one at the start and this one.
  for (const at of [0, 1, 0]) await open(at)
  await vi.waitFor(() => expect(block.text()).toContain('111-0'))
  expect(searches().map(({ categoryNo }) => categoryNo)).toEqual(['111', '111'])
})

it('asks for the tree of its owner', async () => {
  await draw({ specifyType: '2', categoryEntityType: '3', categoryEntityNo: '4' }, { sellerShopNo: '9' })
  await draw({ categoryNo: '5', categoryEntityType: '3', categoryEntityNo: '4' })
  const owners = calls
    .filter(({ path }) => path.endsWith('listChildren'))
    .map(({ data }) => [data.categoryEntityType, data.categoryEntityNo])
  // The shop of the page goes before the configured owner: 6 and 9 are sent instead of 3 and 4.
  // Without a shop the configured pair is used.
  expect(owners).toEqual([
    ['6', '9'],
    ['3', '4'],
  ])
})

it('never shows goods of a category that was left before they came', async () => {
  const answers: Record<string, (answer: object) => void> = {}
  // Each search stays open until the test resolves it by its category, which lets 112 answer
  // before 111.
  search = ({ data }) => new Promise((resolve) => (answers[data.categoryNo as string] = resolve))
  const block = await draw({ categoryNo: '1' })
  await tap(block, '类目112')
  await vi.waitFor(() => expect(answers['112']).toBeDefined())
  answers['112']!({ ldata: goodsOf('112', 1) })
  await flushPromises()
  // Ten goods would be a full page: taken in by mistake, they would add cards and also remove the
  // note that there is no more.
  answers['111']!({ ldata: goodsOf('111', 10) })
  await flushPromises()
  expect(block.findAll('article').map((card) => card.text())).toEqual([expect.stringContaining('112-0')])
  expect(block.text()).toContain('没有更多数据了')
})

it('goes on page by page until a short one', async () => {
  search = ({ data }) => ({ ldata: goodsOf(data.pageNo, data.pageNo === '1' ? 10 : 3) })
  const block = await draw({ categoryNo: '5' })
  // Page 1 brings ten goods and page 2 three, which ends the list; reaching the bottom again sends
  // nothing, so 13 cards remain.
  for (let call = 0; call < 3; call++) await reachBottom(block)
  expect(searches().map(({ pageNo }) => pageNo)).toEqual(['1', '2'])
  expect(block.findAll('article')).toHaveLength(13)
})

it('sorts by what is tapped, and turns the price round', async () => {
  const block = await draw({ categoryNo: '1', sortBarType: 1 })
  for (const name of ['价格', '价格', '综合', '综合', '销量', '类目112']) {
    await tap(block, name)
    await flushPromises()
  }
  expect(
    searches().map(({ sortStrategy, sortType }) => `${String(sortStrategy)}${String(sortType)}`),
  ).toEqual(['01', '20', '21', '00', '00', '10', '01'])
})

it('finds people by their code or by the filter, never by both', async () => {
  const block = await draw({ categoryNo: '5', productListShowType: '4', filterTypes: [2] })
  await block.get('input').setValue('A1')
  await block.get('form').trigger('submit')
  await vi.waitFor(() => expect(block.findComponent(PeopleFilter).exists()).toBe(true))

  const chosen: Filter = {
    ...noFilter(),
    sex: '0',
    ages: [20, 40],
    labels: ['7', '8'],
    constellations: ['双鱼座', '狮子座'],
  }
  block.findComponent(PeopleFilter).vm.$emit('confirm', chosen)
  await flushPromises()

  // The first search is the one sent on drawing, before a code or filter was given.
  const [, byCode, filtered] = searches()
  expect(byCode).toMatchObject({ inviteCode: 'A1', filterTypes: '2' })
  expect(filtered).toMatchObject({
    sex: '0',
    ageStart: '20',
    ageEnd: '',
    abilityLabelNoList: '7,8',
    constellationList: '双鱼座,狮子座',
  })
  expect(filtered).not.toHaveProperty('inviteCode')
  expect(block.get('input').element.value).toBe('')
})
