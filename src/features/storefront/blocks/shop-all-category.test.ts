/*
 * Walks through a category tree of three levels and checks which goods are asked for and shown.
 * `draw` starts the app with the tree and a layout, and its `asked` lists the searched categories
 * in order. A test may pass its own `search` to hold answers back.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { tap } from '@/components/testing'
import { standOn, startTestApp, type SentCall } from '@/testing'
import { drawBlock } from '../testing'
import ShopAllCategory from './shop-all-category.vue'

/**
 * The end of a branch comes in two forms, a null child list and none at all.
 */
const ldata = [
  {
    number: '1',
    name: '茶',
    childCategoryList: [
      { number: '11', name: '绿茶', childCategoryList: [{ number: '111', name: '龙井' }] },
      { number: '12', name: '红茶', childCategoryList: null },
    ],
  },
  { number: '2', name: '碗', childCategoryList: null },
]

async function draw(categoryStyle = '', search: (call: SentCall) => object = () => ({ ldata: [] })) {
  const calls = startTestApp({
    '/product/getCategory': { ldata, mdata: { categoryStyle } },
    '/product/portal/search': search,
  })
  standOn('pages/any')
  const block = await drawBlock(ShopAllCategory, { sortBarType: '1' })
  const asked = () =>
    calls.filter(({ path }) => path === '/product/portal/search').map(({ data }) => data.categoryNo)
  return { block, asked }
}

it.each(['', '1'])('goes down the levels and up again by the path, in layout "%s"', async (style) => {
  const { block, asked } = await draw(style)
  for (const name of ['茶', '绿茶', '龙井', '全屏显示商品', '绿茶', '茶', '显示类目', '碗'])
    await tap(block, name)
  // The first '' is the search made on drawing. Three presses go down to '111', two go back up by
  // the path to '11' and '1', and the last opens '2'; the two that switch the view ask for
  // nothing.
  expect(asked()).toEqual(['', '1', '11', '111', '11', '1', '2'])
})

it('offers the categories again when they fail to load', async () => {
  let isBusy = true
  // Evaluated at each request, so clearing `isBusy` lets the next try succeed.
  startTestApp({
    '/product/getCategory': () => (isBusy ? { result: 0, message: '忙' } : { ldata }),
    '/product/portal/search': { ldata: [] },
  })
  standOn('pages/any')
  const block = await drawBlock(ShopAllCategory, { sortBarType: '1' })
  isBusy = false
  await tap(block, '重新加载')
  await vi.waitFor(() => expect(block.text()).toContain('碗'))
  expect(block.text()).not.toContain('重新加载')
})

it('drops the goods of a category that was left before they came', async () => {
  const answers: ((answer: object) => void)[] = []
  const { block } = await draw('', () => new Promise((resolve) => answers.push(resolve)))
  await tap(block, '碗')
  await flushPromises()
  answers[1]!({ ldata: [{ type: '1', title: '青瓷碗' }] })
  await flushPromises()
  // `answers[0]` belongs to the search made on drawing; it comes after the bowls and must not
  // replace them.
  answers[0]!({ ldata: [{ type: '1', title: '龙井' }] })
  await flushPromises()
  expect(block.findAll('article').map((card) => card.text())).toEqual(['青瓷碗'])
})
