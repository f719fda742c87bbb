import type { Plugin } from 'vite'

const EMBEDDED = /url\("?data:font\/woff2;[^,]*,([^)"]+)"?\)([^;}]*)/g

/** Fonts that packages embed in their styles become files: a browser loads one when it first draws with it. */
export function fontFiles(): Plugin {
  return {
    name: 'font-files',
    apply: 'build',
    generateBundle(_, bundle) {
      for (const file of Object.values(bundle)) {
        if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
        file.source = String(file.source).replace(EMBEDDED, (_, font: string) => {
          const source = Buffer.from(font, 'base64')
          const name = this.getFileName(this.emitFile({ type: 'asset', name: 'font.woff2', source }))
          return `url(${name.replace(/.*\//, '')}) format("woff2")`
        })
      }
    },
  }
}
