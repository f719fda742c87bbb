import type { Plugin } from 'postcss'

/** Translates rpx (750 of them are the width of the app) into rem; base.css sets the root font size to 100rpx. */
export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      if (!declaration.value.includes('rpx')) return
      declaration.value = declaration.value.replace(
        /(?<![\w.-])(-?\d*\.?\d+)rpx\b/g,
        (_, size: string) => `${Number((Number(size) / 100).toFixed(4))}rem`,
      )
    },
  }
}
