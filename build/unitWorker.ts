import { vi } from 'vitest'
import { isReported } from '../src/platform/reported'

/* Runs once for all files that share their modules. */

// On a busy machine it takes a while until a widget has loaded.
const PATIENCE = 10_000
const { waitFor, waitUntil } = vi
vi.waitFor = (callback, options = PATIENCE) => waitFor(callback, options)
vi.waitUntil = (callback, options = PATIENCE) => waitUntil(callback, options)

/** As in the app: nobody has to catch a failure that the user knows of, and no other goes unnoticed. */
export const isKnown = (failure: unknown): boolean => failure === undefined || isReported(failure)
process.on('unhandledRejection', (reason) => {
  if (!isKnown(reason)) throw reason
})
