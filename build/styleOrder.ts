import type { Plugin, Rolldown } from 'vite'

type Chunk = Rolldown.OutputChunk

/**
 * Styles come after those that they build on, as they do beside the dev server. Left alone, the build loads what several
 * widgets share last, and a toast looks like the popup that it is made of.
 */
export function styleOrder(): Plugin {
  return {
    name: 'style-order',
    apply: 'build',
    generateBundle: {
      order: 'pre',
      handler(_, bundle) {
        const chunks = Object.values(bundle).filter((file): file is Chunk => file.type === 'chunk')
        const own = new Map(chunks.map((chunk) => [chunk.fileName, [...chunk.viteMetadata!.importedCss]]))

        function* stylesOf(name: string, seen: Set<string>): Generator<string> {
          if (seen.has(name) || !own.has(name)) return
          seen.add(name)
          for (const imported of (bundle[name] as Chunk).imports) yield* stylesOf(imported, seen)
          yield* own.get(name)!
        }

        for (const { fileName, viteMetadata } of chunks) {
          const ordered = [...stylesOf(fileName, new Set())]
          viteMetadata!.importedCss.clear()
          for (const file of ordered) viteMetadata!.importedCss.add(file)
        }
      },
    },
  }
}
