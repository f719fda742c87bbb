import { onScopeDispose } from 'vue'
import { keep, topPage } from '@/platform/pages'
import { usePage } from '@/platform/usePage'

/**
 * What the user has entered on a page outlives a reload of the browser, there and while they are `choosing` something on
 * another page; `useEditor` sees to it for its draft. Gives what was kept; `value` gives nothing when nothing is to be.
 */
export function useKept<Value extends object>(
  name: string,
  value: (choosing: boolean) => Value | undefined,
): Value | undefined {
  const { page } = usePage()
  const key = `entered ${name}`
  page.events.on('pick', () => keep(page, key, value(true)))
  /** The app goes to the background, or is loaded anew. */
  const left = () => void (page === topPage() && keep(page, key, value(false)))
  page.events.on('hide', left)
  addEventListener('beforeunload', left)
  onScopeDispose(() => removeEventListener('beforeunload', left))
  page.events.on('show', () => page.kept[key] && keep(page, key))
  return page.kept[key] as Value | undefined
}
