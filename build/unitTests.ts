import { config, disableAutoUnmount, enableAutoUnmount } from '@vue/test-utils'
import { afterAll, afterEach, beforeEach, vi } from 'vitest'
import { forgetToasts } from '../src/common/tools/__mocks__/toast'
import { stack } from '../src/platform/pages'
import { isKnown } from './unitWorker'

/* Runs before each file of unit tests. Most files share their modules and the screen: nothing of one stays for the next. */

vi.mock('../src/common/tools/toast')
beforeEach(forgetToasts)

config.global.config.errorHandler = (error) => {
  if (!isKnown(error)) throw error
}

disableAutoUnmount()
enableAutoUnmount(afterEach)

// Widgets that a test has only just asked for still load when it is over.
afterAll(() => vi.dynamicImportSettled())

// An editor that has saved waits a moment before it closes its page.
afterAll(() => void (stack.length = 0))
