import { $storage } from '@/common/storage'
import { restartApp } from '@/platform/app'

const PATIENCE = 10_000
const RESTARTS = 3
const COUNTER = 'mweb.restarts'

/** Restarts, but not for ever: after a few times in a row, what is on screen stays. */
function restartOnce(): void {
  const restarts = Number(sessionStorage.getItem(COUNTER) ?? 0)
  if (restarts >= RESTARTS) return
  sessionStorage.setItem(COUNTER, String(restarts + 1))
  restartApp()
}

/**
 * Brings the app up. One that fails is started again after a while, and so is one that has just been updated and
 * whose first page doesn't come.
 */
export function startWatched(entry: () => void): void {
  let failed = false
  setTimeout(() => {
    if ($storage.get('restartingAfterWgtInstalled') === 'true') {
      $storage.set('mainFinally', `${Date.now()}restartingAfterWgtInstalled=true`)
      restartOnce()
    } else if (!failed) sessionStorage.removeItem(COUNTER)
  }, PATIENCE)
  try {
    entry()
  } catch (error) {
    failed = true
    reportError(error) // index.html offers another try
    setTimeout(() => {
      $storage.set('mainCatch', `${Date.now()}${String(error)}`)
      restartOnce()
    }, PATIENCE)
  }
}
