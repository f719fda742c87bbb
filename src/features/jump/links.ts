import { openLink } from '@/actions/openLink'
import { tellFailure } from '@/common/tools/tellFailure'
import { $toast } from '@/common/tools/toast'
import { isAlipayLink, isWebAddress } from '@/common/tools/webView'
import { phone } from '@/platform/phone'

/* Addresses that a tenant, or a scanned code, has given. */

const tellBad = (): void => $toast('链接地址不正确')

/** Shows an address inside the app. */
export const openInside = async (url?: string): Promise<void> =>
  isWebAddress(url) ? openLink(url) : tellBad()

/** Leaves an address to the system's browser. */
export const openBrowser = async (url?: string): Promise<void> =>
  isWebAddress(url) ? phone.openUrl(url).catch(tellFailure) : tellBad()

/** Leaves an address to Alipay, if it is one of its own. */
export const openAlipay = async (url?: string): Promise<void> =>
  isAlipayLink(url) ? phone.openUrl(url).catch(tellFailure) : openBrowser(url)
