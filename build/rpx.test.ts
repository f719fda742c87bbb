import postcss from 'postcss'
import { expect, it } from 'vitest'
import { rpx } from './rpx'

it.each([
  ['24rpx', '0.24rem'],
  ['-1rpx .5rpx 0rpx', '-0.01rem 0.005rem 0rem'],
  ['calc(100% - 20rpx + 0rpx)', 'calc(100% - 0.2rem + 0rem)'],
  ['var(--gap-20rpx)', 'var(--gap-20rpx)'],
])('translates %s', async (value, expected) => {
  const { css } = await postcss([rpx()]).process(`a { margin: ${value} }`, { from: undefined })
  expect(css).toBe(`a { margin: ${expected} }`)
})
