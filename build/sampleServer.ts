/*
 * Puts the sample host among the middlewares of Vite, beside the dev server and beside a previewed
 * build. In development, a matching request loads the host's module through Vite and reuses the
 * listener as long as that module is the same. A preview imports the module once and hands it the
 * build folder. With an API origin, requests for /api are passed on.
 */
import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Connect, type Plugin } from 'vite'

type HostFile = typeof import('../sample-server/host.ts')

const HOST = '/sample-server/host.ts'

/**
 * The host shares its process with Vite, so the adapter must leave the global Request and Response
 * as they are.
 */
const listen = (host: ReturnType<HostFile['createSampleHost']>) =>
  getRequestListener(host.fetch, { overrideGlobalObjects: false })

/** Answers the given paths with the sample host; a changed file of it starts it anew. */
function answer(paths: RegExp, load: () => Promise<HostFile>): Connect.NextHandleFunction {
  let current: HostFile | undefined
  let listener: ReturnType<typeof listen>
  return async (request, response, next) => {
    if (!paths.test(request.url ?? '')) return next()
    try {
      const file = await load()
      // An unchanged file yields the same module object, so the host and what it remembers last
      // from one request to the next.
      if (file !== current) listener = listen(file.createSampleHost())
      current = file
      await listener(request, response)
    } catch (error) {
      next(error)
    }
  }
}

/**
 * Serves the sample API at /api, its pictures at /images and its help at /h5, beside the dev server and beside a previewed build.
 * With `apiOrigin`, /api leads to that server instead.
 */
export function sampleServer({ apiOrigin }: { apiOrigin?: string }): Plugin {
  const paths = apiOrigin ? /^\/(images|h5)\// : /^\/(api|images|h5)\//
  const proxy = apiOrigin && {
    '/api': { target: apiOrigin, changeOrigin: true, rewrite: (path: string) => path.replace(/^\/api/, '') },
  }
  return {
    name: 'sample-server',

    // Vite inserts these values as code, hence JSON.stringify: without its quotes, 52010011 would
    // be a number.
    config: (_, { command, mode }) => ({
      server: { proxy: proxy || undefined },
      define:
        mode === 'sample' || (command === 'serve' && !apiOrigin)
          ? {
              'import.meta.env.VITE_SIMULATE_PHONE': JSON.stringify('true'),
              'import.meta.env.VITE_APPLICATIONS_PATH': JSON.stringify('/allianceType/getApplications'),
              'import.meta.env.VITE_CONTEST_RULES_NO': JSON.stringify('52010011'),
              'import.meta.env.VITE_RANKING_RULES_PAGE_NO': JSON.stringify('900008'),
              'import.meta.env.VITE_SHOW_ROOM_PAGE_NO': JSON.stringify('900010'),
            }
          : {},
    }),

    configureServer(server) {
      server.middlewares.use(answer(paths, () => server.ssrLoadModule(HOST) as Promise<HostFile>))
    },

    // A preview server has no ssrLoadModule, so the file is run separately, with the aliases that
    // its imports need.
    async configurePreviewServer(server) {
      const { root, resolve, build } = server.config
      const { module } = await runnerImport<HostFile>(root + HOST, {
        root,
        resolve: { alias: resolve.alias },
      })
      const listener = listen(module.createAppHost(build.outDir))
      server.middlewares.use((request, response, next) =>
        apiOrigin && request.url!.startsWith('/api/') ? next() : void listener(request, response),
      )
    },
  }
}
