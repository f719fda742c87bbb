import { fetched } from './fetched'
import { askAbove } from './layer'
import { PhoneError } from './types'

/** Addresses that bring their own content or code along, and would run it in the app's name. */
const UNSAFE = /^(javascript|vbscript|data|blob|filesystem|file|about):$/

/** Clicks a link that isn't there: how a page hands something to the browser. */
export function follow(href: string, attributes: Partial<HTMLAnchorElement> = {}): void {
  const link = Object.assign(document.createElement('a'), { href, ...attributes })
  document.body.append(link)
  link.click()
  link.remove()
}

function parse(address: string): URL | undefined {
  try {
    return new URL(address)
  } catch {
    return undefined
  }
}

/** The address in full, and whether it is one of the web; anything else belongs to another app. */
export function readAddress(address: string): { href: string; web: boolean } {
  const url = parse(address)
  if (!url || UNSAFE.test(url.protocol)) throw new PhoneError('failed', '链接无效，无法打开')
  return { href: url.href, web: /^https?:$/.test(url.protocol) }
}

/** A browser opens nothing for a tap that is long past, and doesn't say so: then it takes another one. */
async function freshTap(): Promise<void> {
  if (navigator.userActivation?.isActive !== false) return
  const { default: sheet } = await fetched(import('./ChoiceSheet.vue'))
  await askAbove(sheet, { title: '链接已准备好', choices: [{ text: '打开', value: true }] })
}

export async function openUrl(address: string): Promise<void> {
  const { href, web } = readAddress(address)
  await freshTap()
  follow(href, web ? { target: '_blank', rel: 'noopener' } : {})
}

/** An extension after 转 is dialled after a pause. */
export async function call(phoneNumber: string): Promise<void> {
  const number = phoneNumber.replace(/转/g, ',').replace(/[^\d+*#,]/g, '')
  if (!number) throw new PhoneError('failed', '电话号码无效')
  follow(`tel:${number.replace(/#/g, '%23')}`)
}
