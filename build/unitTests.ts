import { afterAll, vi } from 'vitest'

// On a busy machine it takes a while until a widget has loaded.
const PATIENCE = 10_000
const { waitFor, waitUntil } = vi
vi.waitFor = (callback, options = PATIENCE) => waitFor(callback, options)
vi.waitUntil = (callback, options = PATIENCE) => waitUntil(callback, options)
vi.setConfig({ testTimeout: 2 * PATIENCE })

// Widgets that a test has only just asked for still load when it is over.
afterAll(() => vi.dynamicImportSettled())
