import { onScopeDispose, ref, type Ref } from 'vue'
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
  const { page, on } = usePage()
  const key = `entered ${name}` as const
  on('pick', () => keep(page, key, value(true)))
  /** The app goes to the background, or is loaded anew. */
  const left = () => void (page === topPage() && keep(page, key, value(false)))
  on('hide', left)
  addEventListener('beforeunload', left)
  onScopeDispose(() => removeEventListener('beforeunload', left))
  on('show', () => page.kept[key] && keep(page, key))
  return page.kept[key] as Value | undefined
}

/**
 * What the user looks at on a page, such as its tab: `const tab = useView('tab', '0')`. It outlives a reload, so that what
 * was chosen elsewhere comes back to where it belongs; it is no part of a draft, so that looking around changes nothing.
 * What is typed where nothing is lost by leaving, such as a phone number that is to be proven, is kept the same way.
 */
export function useView<View>(name: string, first: View): Ref<View> {
  const kept = useKept<{ view: View }>(name, (): { view: View } => ({ view: view.value }))
  const view = ref(kept ? kept.view : first) as Ref<View>
  return view
}
