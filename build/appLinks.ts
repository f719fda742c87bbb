/*
 * At build time, puts links into the head of the built page for the chunk that holds src/main.ts:
 * a low-priority module preload for the chunk and each script it imports, unless the HTML already
 * names it, and a preload for each of its styles.
 */
import type { HtmlTagDescriptor, Plugin } from 'vite'

/** The page names the app's own files, so that they don't wait for the script that starts it. That one goes first. */
export function appLinks(): Plugin {
  let base: string
  return {
    name: 'app-links',
    apply: 'build',
    // Kept for the handler, which puts it before each file name: base /app/ and assets/a.js give
    // /app/assets/a.js.
    configResolved: (config) => void (base = config.base),
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const link = (file: string, attrs: HtmlTagDescriptor['attrs']): HtmlTagDescriptor => ({
          tag: 'link',
          attrs: { ...attrs, crossorigin: true, href: base + file },
          injectTo: 'head',
        })
        return Object.values(bundle).flatMap((file) =>
          file.type === 'chunk' && file.moduleIds.some((id) => id.endsWith('/src/main.ts'))
            ? [
                ...[file.fileName, ...file.imports]
                  .filter((script) => !html.includes(script))
                  .map((script) => link(script, { rel: 'modulepreload', fetchpriority: 'low' })),
                ...[...file.viteMetadata!.importedCss].map((style) =>
                  link(style, { rel: 'preload', as: 'style' }),
                ),
              ]
            : [],
        )
      },
    },
  }
}
