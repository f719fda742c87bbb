/*
 * Runs the plugin on one declaration at a time and compares the whole rule: signs, fractions,
 * calc, a variable name that merely contains rpx, and the floor for small text.
 */
import postcss from 'postcss'
import { expect, it } from 'vitest'
import { rpx } from './rpx'

it.each([
  ['margin: 22rpx', 'margin: 0.22rem'],
  ['margin: -1rpx .5rpx 0rpx', 'margin: -0.01rem 0.005rem 0rem'],
  ['margin: calc(100% - 20rpx + 0rpx)', 'margin: calc(100% - 0.2rem + 0rem)'],
  ['margin: var(--gap-20rpx)', 'margin: var(--gap-20rpx)'],
  ['font-size: 24rpx', 'font-size: 0.24rem'],
  ['font-size: 22rpx', 'font-size: max(10px, 0.22rem)'],
])('translates %s', async (declaration, expected) => {
  const { css } = await postcss([rpx()]).process(`a { ${declaration} }`, { from: undefined })
  expect(css).toBe(`a { ${expected} }`)
})
