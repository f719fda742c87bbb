import { isRefusal } from '@/common/api/refusal'
import { unsigned } from '@/common/tools/picture'
import { usePage } from '@/platform/usePage'

/** Every time the user comes back to the page, from another one or from outside the app. */
export function onReturn(handler: () => unknown): void {
  const { onShow, onHide } = usePage()
  let left = false
  onHide(() => (left = true))
  onShow(() => left && handler())
}

/**
 * What was loaded is old once something was sent: `load` asks for it again when the user comes back, and at once when the server
 * has refused, as the other side may have been quicker, or hasn't answered, and may have done it all the same. If `shown` is
 * another then, an open dialog closes; if it can't be had any more, `gone` hides what could be done with it. Editors do so by
 * themselves.
 */
export function onOutdated(load: () => unknown, shown?: () => unknown, gone?: () => unknown): void {
  const { on } = usePage()
  const seen = () => unsigned(shown?.())
  async function hasChanged(): Promise<boolean> {
    const before = seen()
    try {
      await load()
    } catch (error) {
      void Promise.reject(error) // the user knows, or it is reported
      if (!isRefusal(error)) return false
      gone?.()
      return true
    }
    return seen() !== before
  }
  on('outdated', (answers) => void answers.push(hasChanged()))
}

/** For what others change, too: `load` asks for it again each time the user comes back. Records and lists do so. */
export function keepFresh(...[load, shown, gone]: Parameters<typeof onOutdated>): void {
  const { page } = usePage()
  onOutdated(load, shown, gone)
  onReturn(() => page.updating ?? load())
}
