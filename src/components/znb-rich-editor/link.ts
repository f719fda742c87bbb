import { readUrl } from '@/platform/query'

const SCHEMES = ['http:', 'https:', 'tel:', 'mailto:', 'sms:']

/** What the user means as the address of a link: empty for none, nothing when it can't be one. */
export function linkAddress(text: string): string | undefined {
  const typed = text.trim()
  if (!typed || /^[#/]/.test(typed)) return typed
  const url = /^[a-z][a-z\d+.-]*:(?!\d)/i.test(typed) ? typed : `https://${typed}`
  return SCHEMES.includes(readUrl(url)?.protocol ?? '') ? url : undefined
}
