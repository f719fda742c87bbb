import { afterAll, vi } from 'vitest'
import { isReported } from '../src/platform/reported'

// On a busy machine it takes a while until a widget has loaded.
const PATIENCE = 10_000
const { waitFor, waitUntil } = vi
vi.waitFor = (callback, options = PATIENCE) => waitFor(callback, options)
vi.waitUntil = (callback, options = PATIENCE) => waitUntil(callback, options)
vi.setConfig({ testTimeout: 2 * PATIENCE })

// As in the app: nobody has to catch a failure that the user knows of, and no other goes unnoticed.
process.on('unhandledRejection', (reason) => {
  if (reason !== undefined && !isReported(reason)) throw reason
})

// Widgets that a test has only just asked for still load when it is over.
afterAll(() => vi.dynamicImportSettled())
