import { topPage } from '@/platform/pages'
import { useAppEvent } from '@/platform/events'
import { overlay } from '@/platform/overlay'
import { usePage } from '@/platform/usePage'

/** For a page that offers the goods whose link the user has copied elsewhere, when they come back to it. */
export function useCopiedGoods(): void {
  const { page } = usePage()

  async function look(): Promise<void> {
    if (topPage() !== page) return
    const popup = await overlay(() => import('./znb-goods-modal.vue'))
    await popup.listenCopy()
  }

  // The clipboard can be read once the app has the focus again.
  useAppEvent('app-show', () => void setTimeout(look, 100))
}
