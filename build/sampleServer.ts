import { getRequestListener } from '@hono/node-server'
import type { Plugin } from 'vite'

/**
 * Serves the sample API at /api and its pictures at /images while developing; with `apiOrigin`, /api leads to
 * that server instead.
 */
export function sampleServer({ apiOrigin }: { apiOrigin?: string }): Plugin {
  return {
    name: 'sample-server',
    apply: 'serve',

    config: () =>
      apiOrigin
        ? {
            server: {
              proxy: { '/api': { target: apiOrigin, changeOrigin: true, rewrite: (path) => path.replace(/^\/api/, '') } },
            },
          }
        : { define: { 'import.meta.env.VITE_SIMULATE_PHONE': JSON.stringify('true') } },

    async configureServer(server) {
      const { createSampleHost } = (await server.ssrLoadModule('/sample-server/host.ts')) as typeof import('../sample-server/host')
      const listener = getRequestListener(createSampleHost().fetch)
      server.middlewares.use((request, response, next) => {
        const own = request.url?.startsWith('/images/') || (!apiOrigin && request.url?.startsWith('/api/'))
        if (own) void listener(request, response)
        else next()
      })
    },
  }
}
