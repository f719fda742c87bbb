import { onScopeDispose } from 'vue'
import { keep, topPage } from '@/platform/pages'
import { usePage } from '@/platform/usePage'

/**
 * What the user has entered on a page that isn't a `useEditor` outlives a reload of the browser, there and while they
 * choose something on another page. Gives what was kept; `value` gives nothing when nothing is to be kept.
 */
export function useKept<Value extends object>(
  name: string,
  value: () => Value | undefined,
): Value | undefined {
  const { page } = usePage()
  const keepNow = () => keep(page, name, value())
  page.events.on('pick', keepNow)
  /** The app goes to the background, or is loaded anew. */
  const left = () => void (page === topPage() && keepNow())
  page.events.on('hide', left)
  addEventListener('beforeunload', left)
  onScopeDispose(() => removeEventListener('beforeunload', left))
  page.events.on('show', () => page.kept[name] && keep(page, name))
  return page.kept[name] as Value | undefined
}
