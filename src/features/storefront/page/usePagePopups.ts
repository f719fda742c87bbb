/*
 * Opens the popups of a page once its blocks call for them. Every change of the blocks looks for
 * copied goods again after a short delay, while the video is opened at most once per use of the
 * composable. The version check doesn't run by itself: the caller starts it through the returned
 * function.
 */
import { watch } from 'vue'
import { sameCode } from '@/common/codes'
import { useCopiedGoods } from '@/components/znb-goods-modal/useCopiedGoods'
import { offerNewVersion } from '@/components/znb-new-version/offer'
import { overlay } from '@/platform/overlay'
import { topPage } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { useUserInfoStore } from '@/store/modules/userInfo'
import type { Block } from './records'

const CLIPBOARD = 13
const VIDEO = 37

/** The popups of a configured page: goods found in the clipboard, a video, a new version. */
export function usePagePopups(blocks: () => Block[]) {
  const { page, onTop } = usePage()
  const first = (type: number) => blocks().find((block) => sameCode(block.templateType, type))

  const lookAtClipboard = useCopiedGoods(() => first(CLIPBOARD))

  let played = false
  watch(blocks, async () => {
    setTimeout(lookAtClipboard, 200)
    const video = first(VIDEO)
    if (!video || played) return
    // Set before the first await, so that another change of the blocks meanwhile can't open the
    // video twice.
    played = true
    await onTop()
    ;(await overlay(() => import('@/components/znb-video-popup/znb-video-popup.vue'))).open(video)
  })

  /** On tab pages. */
  async function checkVersion(): Promise<void> {
    if (!page.record.tab) return
    await useUserInfoStore().versionUpdateStatus({ forceUpdateType: 0 })
    // The user may have gone to another page during the request.
    if (topPage() === page) await offerNewVersion()
  }

  return { checkVersion }
}
