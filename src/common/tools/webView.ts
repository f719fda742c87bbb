import { $nRouter } from './router'

/** An address that may be shown or opened: only the web, never a script or a file. */
export function isWebAddress(text: string | null | undefined): text is string {
  if (!text || !URL.canParse(text)) return false
  return ['http:', 'https:'].includes(new URL(text).protocol)
}

/** Shows an outside page inside the app. */
export const openWebView = (url: string): Promise<void> =>
  $nRouter.push('/packageCustomer1/webview/index', { url })
