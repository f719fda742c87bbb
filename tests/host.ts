import { serve } from '@hono/node-server'
import { createAppHost } from '../sample-server/host'
import { BUILD } from './setup'

let host = createAppHost(BUILD)

/** Where the built app is served, beside a sample server. */
export const origin = await new Promise<string>((resolve) =>
  serve({ fetch: (...call) => host.fetch(...call), hostname: '127.0.0.1', port: 0 }, ({ port }) =>
    resolve(`http://127.0.0.1:${port}`),
  ),
)

/** The sample server forgets what tests have done to its data. */
export const renewHost = (): void => void (host = createAppHost(BUILD))
