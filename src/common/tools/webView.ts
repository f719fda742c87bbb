import { readUrl } from '@/platform/query'

/** An address that may be shown or opened: only the web, never a script or a file. */
export function isWebAddress(text: string | null | undefined): text is string {
  return /^https?:$/.test(readUrl(text ?? '')?.protocol ?? '')
}

/** What opens Alipay itself, at one of its pages. */
export const isAlipayLink = (text: string | null | undefined): text is string =>
  readUrl(text ?? '')?.protocol === 'alipays:'

/** A picture or video that may be shown; its address may be a path of the app's own host. */
export const isOnTheWeb = (address: unknown): address is string =>
  typeof address === 'string' &&
  isWebAddress(address.startsWith('/') ? readUrl(address, location.href)?.href : address)
