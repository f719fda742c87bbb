import { afterTap, isTapped } from './afterTap'
import { PhoneError } from './types'
import { readUrl } from '../query'

/** Addresses that bring their own content or code along, and would run it in the app's name. */
const UNSAFE = /^(javascript|vbscript|data|blob|filesystem|file|about):$/

/** Clicks a link that isn't there: how a page hands something to the browser. */
export function follow(href: string, attributes: Partial<HTMLAnchorElement> = {}): void {
  const link = Object.assign(document.createElement('a'), { href, ...attributes })
  document.body.append(link)
  link.click()
  link.remove()
}

/** The address in full, and whether it is one of the web; anything else belongs to another app. */
export function readAddress(address: string): { href: string; web: boolean } {
  const url = readUrl(address)
  if (!url || UNSAFE.test(url.protocol)) throw new PhoneError('failed', '链接无效，无法打开')
  return { href: url.href, web: /^https?:$/.test(url.protocol) }
}

export async function openUrl(address: string): Promise<void> {
  const { href, web } = readAddress(address)
  await afterTap('打开', async () => {
    const refused = new DOMException('', 'NotAllowedError')
    if (isTapped() === false) throw refused
    if (!web) return follow(href)
    const opened = window.open(href)
    if (!opened) throw refused
    opened.opener = null
  })
}

/** An extension after 转 is dialled after a pause. */
export async function call(phoneNumber: string): Promise<void> {
  const number = phoneNumber.replace(/转/g, ',').replace(/[^\d+*#,]/g, '')
  if (!number) throw new PhoneError('failed', '电话号码无效')
  follow(`tel:${number.replace(/#/g, '%23')}`)
}
