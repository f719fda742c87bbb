import { manifest } from '../manifest'
import { $nRouter } from './router'

/** An address that may be shown or opened: only the web, never a script or a file. */
export function isWebAddress(text: string | null | undefined): text is string {
  if (!text || !URL.canParse(text)) return false
  return ['http:', 'https:'].includes(new URL(text).protocol)
}

/** A picture or video that may be shown; its address may be a path of the app's own host. */
export const isOnTheWeb = (address: unknown): address is string =>
  typeof address === 'string' &&
  ((address.startsWith('/') && URL.canParse(address, location.href)) || isWebAddress(address))

/** Shows an outside page inside the app. */
export const openWebView = (url: string): Promise<void> =>
  $nRouter.push('/packageCustomer1/webview/index', { url })

const OWN = `${location.origin}${manifest.base}/`

/** Follows a link in a text: to a page of the app, or to an outside page shown inside it. */
export const openLink = (url: string): Promise<void> =>
  url.startsWith(OWN) ? $nRouter.push(url.slice(OWN.length)) : openWebView(url)
