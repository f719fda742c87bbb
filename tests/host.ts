import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { createSampleHost } from '../sample-server/host'
import { BUILD } from './setup'

function createHost() {
  const host = createSampleHost()
  const files = serveStatic({ root: BUILD, rewriteRequestPath: (path) => path.replace('/mweb', '') })
  host.get('/mweb/assets/*', files)
  host.get('/mweb/*', files, serveStatic({ root: BUILD, path: 'index.html' }))
  return host
}

let host = createHost()

/** Where the built app is served, beside a sample server. */
export const origin = await new Promise<string>((resolve) =>
  serve({ fetch: (...call) => host.fetch(...call), hostname: '127.0.0.1', port: 0 }, ({ port }) =>
    resolve(`http://127.0.0.1:${port}`),
  ),
)

/** The sample server forgets what tests have done to its data. */
export const renewHost = (): void => void (host = createHost())
