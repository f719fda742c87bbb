import { afterAll, vi } from 'vitest'

// Widgets that a test has only just asked for still load when it is over.
afterAll(() => vi.dynamicImportSettled())
