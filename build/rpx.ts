import type { Plugin } from 'postcss'

/** On the smallest phone, 320 px wide, fewer are below 10 px, which nobody can read. */
const SMALLEST_TEXT = 24

/** Translates rpx (750 of them are the width of the app) into rem; base.css sets the root font size to 100rpx. */
export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      if (!declaration.value.includes('rpx')) return
      const isText = declaration.prop === 'font-size'
      declaration.value = declaration.value.replace(/(?<![\w.-])(-?\d*\.?\d+)rpx\b/g, (_, size: string) => {
        const length = `${Number((Number(size) / 100).toFixed(4))}rem`
        return isText && Number(size) < SMALLEST_TEXT ? `max(10px, ${length})` : length
      })
    },
  }
}
