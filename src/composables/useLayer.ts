import { inject, onUnmounted, watch, type Ref } from 'vue'
import { cover } from '@/platform/pages'
import { PAGE } from '@/platform/usePage'

/** The phone's way back closes a popup, and the page stays: `useLayer(shown, close)`; see `cover`. */
export function useLayer(shown: Readonly<Ref<boolean>>, close: () => unknown): void {
  const page = inject(PAGE, undefined)
  let uncover = () => {}
  watch(
    shown,
    (isShown) => {
      uncover()
      if (isShown) uncover = cover(page, close)
    },
    { flush: 'sync' },
  )
  onUnmounted(() => uncover())
}
