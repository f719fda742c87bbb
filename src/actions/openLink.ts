import { manifest } from '@/common/manifest'
import { $nRouter } from '@/common/tools/router'
import { openAs } from '@/store/acting'
import { useToolStore } from '@/store/modules/tool'

/**
 * Opens a web address inside the app: a page of ours as such, also one that was shared, and any other in a frame. Whoever has
 * written it says nothing of for whom the user acts.
 */
export function openLink(url: string): Promise<void> {
  const own = [`${location.origin}${manifest.base}/`, useToolStore().domain]
  const home = own.find((one) => one && url.startsWith(one))
  return home
    ? openAs(undefined, () => $nRouter.push(url.slice(home.length) || $nRouter.homePath))
    : $nRouter.push('/packageCustomer1/webview/index', { url })
}
