import { computed, shallowRef } from 'vue'
import { isRefusal } from '@/common/api/refusal'
import { isOnTheWeb } from '@/common/tools/webView'
import { usePage } from '@/platform/usePage'
import type { PageConfig } from '@/store/globalData'
import { loadPageConfig, type PageConfigRequest } from './pageConfig'

/**
 * The configuration of the calling component's page, as the tenant has set it on the server. A page that looks otherwise with it
 * loads it together with its record, and waits for both: `<FirstLoad v-if="!goods || !pageConfig" …>`.
 */
export function usePageConfig() {
  const { page } = usePage()
  const pageConfig = shallowRef<PageConfig>()
  const pageOtherConfig = computed(() => pageConfig.value?.otherConfigInfo ?? {})

  /** Empty where the tenant has set none. */
  async function getPageConfig(request: PageConfigRequest): Promise<PageConfig> {
    const { mdata = {} } = await loadPageConfig(page, request).catch((error: unknown) => {
      if (isRefusal(error)) return { mdata: undefined }
      throw error
    })
    return (pageConfig.value = mdata)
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
