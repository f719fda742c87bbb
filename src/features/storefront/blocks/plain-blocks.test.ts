/*
 * Draws the navigation, text and search blocks from configuration alone and compares the texts,
 * styles and buttons that come out. `push` is replaced, so presses lead nowhere and only its
 * arguments count; its calls are forgotten before each test. The rows of the navigation table
 * share the same categories.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { standOn, startTestApp } from '@/testing'
import { drawBlock } from '../testing'
import ShopClassifyNav from './shop-classify-nav.vue'
import ShopMultiLineText from './shop-multi-line-text.vue'
import ShopSearch from './shop-search.vue'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()

beforeEach(() => {
  push.mockClear()
  startTestApp()
  standOn('pages/any')
})

/**
 * In the first row of the table one digit is kept, so '12.345元' becomes '12.3'; the other rows
 * expect the text untouched.
 */
const number = { name: 'sum', iconMode: '1', iconText: { text: '12.345元', digitalNum: 1 } }
/**
 * 'nobody' has type 72 but no `operatedEntityNo` and appears in no expected text, while 'orders'
 * has '5' and is shown. The type comes both as text and as a number.
 */
const categories = [
  { name: 'one', targets: [{ name: 'a' }, number, { name: 'nobody', targetType: '72' }] },
  { name: 'two', targets: [{ name: 'orders', targetType: 72, operatedEntityNo: '5' }] },
]

// The third column is `nameShowFlag`. With a main title only the first category is drawn, and its
// sub title of 16 characters is cut to 15 and '...'. Flag 1 without a title gives tabs, 0 gives
// the targets without them, and a missing flag nothing.
it.each<[string, object, number | undefined, string]>([
  [
    'a title over the first category',
    { leftTitle: { main: 'T', sub: '一二三四五六七八九十一二三四五六' } },
    1,
    'T 一二三四五六七八九十一二三四五... a 12.3 sum',
  ],
  ['tabs over all categories', {}, 1, 'one two a 12.345元 sum orders'],
  ['all categories', { leftTitle: {} }, 0, 'a 12.345元 sum orders'],
  ['nothing', {}, undefined, ''],
])('the navigation shows %s', async (_, more, nameShowFlag, text) => {
  const categoryTargetConfig = { columns: 4, nameShowFlag, categoryTargets: categories }
  const block = await drawBlock(ShopClassifyNav, { ...more, categoryTargetConfig })
  await vi.dynamicImportSettled()
  const texts = block.findAll('h2, small, [role=tab], .target-icon span').map((one) => one.text())
  expect(texts.join(' ')).toBe(text)
})

it('lets a style of the tenant colour a text, not move it or load anything', async () => {
  // One declaration that may pass and two that may not; the address hides behind a property that
  // is itself about colour.
  const style = 'font-weight: 700; position: fixed; background-color: url(https://a.cn)'
  const targets = [{ iconMode: '1', iconText: { text: 'x', backColor: '#ffffff', style } }]
  const block = await drawBlock(ShopClassifyNav, {
    leftTitle: { main: 'T' },
    categoryTargetConfig: { categoryTargets: [{ targets }] },
  })
  const css = block.find('.target-picture__text').attributes('style')
  expect(css).toContain('font-weight: 700')
  expect(css).not.toMatch(/fixed|url/)
})

it('searches the platforms of the block, each once', async () => {
  // Numbers and text are mixed on purpose: '1' must arrive as 1, and 3, which is also the default,
  // must stand in the list just once.
  const platformConfig = { defaultPlatformType: 3, platformTypes: ['1', 2, 3] }
  const block = await drawBlock(ShopSearch, { searchContent: 'tea', platformConfig })
  await block.get('.search__field').trigger('click')
  expect(push).toHaveBeenCalledExactlyOnceWith('/packageCustomer2/shopping/index', {
    shopImgSearch: true,
    defaultPlatform: 3,
    platformTypesList: [1, 2, 3],
  })
})

it('numbers the lines of a text, empty ones too', async () => {
  const block = await drawBlock(ShopMultiLineText, { text: 'a\n\nb', rightTextTarget: { text: 'more' } })
  expect(block.findAll('li').map((line) => line.text())).toEqual(['a', '', 'b'])
  // Without a left title the link on the right is not drawn either.
  expect(block.text()).not.toContain('more')
})

// A text alone, or one with type '205', is drawn but cannot be pressed; only the last target
// becomes a button.
it.each([
  [{ text: '更多' }, 0],
  [{ text: '更多', targetType: '205' }, 0],
  [{ text: '更多', targetType: '0', pageConfigType: '2' }, 1],
])('a link over a block that is %o has %i buttons', async (rightTextTarget, buttons) => {
  const block = await drawBlock(ShopMultiLineText, { leftTitle: { main: 'T' }, rightTextTarget })
  expect(block.text()).toContain('更多')
  expect(block.findAll('button')).toHaveLength(buttons)
})
