import { topPage } from '@/platform/pages'
import { useAppEvent } from '@/platform/events'
import { overlay } from '@/platform/overlay'
import { usePage } from '@/platform/usePage'

/**
 * For a page that offers the goods whose link the user has copied elsewhere, when they come back to it. Where the
 * popup has a block, the page does so only while there is one. Returns the look at the clipboard itself.
 */
export function useCopiedGoods(block?: () => Record<string, unknown> | undefined): () => Promise<void> {
  const { page } = usePage()

  async function look(returned = false): Promise<void> {
    const info = block?.()
    if (topPage() !== page || (block && !info)) return
    const popup = await overlay(() => import('./znb-goods-modal.vue'), { info })
    await popup.listenCopy(page.route, returned)
  }

  // The clipboard can be read once the app has the focus again.
  useAppEvent('app-show', () => void setTimeout(() => look(true), 100))
  return () => look()
}
