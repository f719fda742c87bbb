import { computed, ref, shallowRef } from 'vue'
import { sameCode } from '@/common/codes'
import { isOnTheWeb } from '@/common/tools/webView'
import { usePage } from '@/platform/usePage'
import type { PageConfig } from '@/store/globalData'
import { loadPageConfig, type PageConfigRequest } from './pageConfig'

/** The configuration of the calling component's page, as the tenant has set it on the server. */
export function usePageConfig() {
  const { page } = usePage()
  const pageConfig = shallowRef<PageConfig>()
  const pageOtherConfig = ref<Record<string, unknown> & { showCollectionAccount: boolean }>({
    showCollectionAccount: false,
  })

  async function getPageConfig(request: PageConfigRequest): Promise<PageConfig | undefined> {
    const { mdata } = await loadPageConfig(page, request)
    const other = mdata?.otherConfigInfo ?? {}
    pageConfig.value = mdata
    pageOtherConfig.value = {
      ...pageOtherConfig.value,
      ...other,
      showCollectionAccount: !sameCode(other.showCollectionAccount, 0),
    }
    return mdata
  }

  /** A style for pages that have a picture behind them. */
  const background = computed(() => {
    const { backgroundUrl } = pageOtherConfig.value
    return isOnTheWeb(backgroundUrl)
      ? { background: `center / cover no-repeat url(${JSON.stringify(backgroundUrl)})` }
      : {}
  })

  return { pageConfig, pageOtherConfig, background, getPageConfig }
}
