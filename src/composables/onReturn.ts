import { usePage } from '@/platform/usePage'

/** Every time the user comes back to the page, from another one or from outside the app. */
export function onReturn(handler: () => unknown): void {
  const { onShow, onHide } = usePage()
  let left = false
  onHide(() => (left = true))
  onShow(() => left && handler())
}
