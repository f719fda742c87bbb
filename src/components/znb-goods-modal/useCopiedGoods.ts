import { topPage } from '@/platform/pages'
import { useAppEvent } from '@/platform/events'
import { overlay } from '@/platform/overlay'
import { phone } from '@/platform/phone'
import { usePage } from '@/platform/usePage'
import { useCopyStore } from '@/store/modules/copy'
import { useCopyConsent } from './useCopyConsent'

/**
 * For a page that offers the goods whose link the user has copied elsewhere, when they come back to it. Where the
 * popup has a block, the page does so only while there is one. Returns the look at the clipboard itself.
 */
export function useCopiedGoods(block?: () => Record<string, unknown> | undefined) {
  const { page } = usePage()
  const copied = useCopyStore()
  const consent = useCopyConsent()

  /** The popup comes only for something new, or to ask those who have been elsewhere whether it may look. */
  async function offer(returned: boolean, info?: Record<string, unknown>): Promise<void> {
    const text = await phone.readClipboard()
    const mayAsk = text === undefined && returned && consent.value === undefined
    if (!mayAsk && !copied.isNew(text)) return
    const popup = await overlay(() => import('./znb-goods-modal.vue'), { info })
    await popup.offer(text)
  }

  async function look(returned = false): Promise<void> {
    const info = block?.()
    if (copied.isLoading || topPage() !== page || (block && !info)) return
    copied.updateLoading(true)
    await offer(returned, info).finally(() => copied.updateLoading(false))
  }

  // The clipboard can be read once the app has the focus again.
  useAppEvent('app-show', () => void setTimeout(() => look(true), 100))
  return look
}
