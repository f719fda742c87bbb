import { PhoneError } from './types'

/** For pages without the newer means, such as those on plain http. */
function copyByCommand(text: string): boolean {
  const area = document.createElement('textarea')
  Object.assign(area, { value: text || ' ', readOnly: true }) // read-only, so that no keyboard comes up
  area.style.cssText = 'position: fixed; top: 0; opacity: 0'
  document.body.append(area)
  area.select()
  const fill = (event: ClipboardEvent) => {
    event.clipboardData?.setData('text/plain', text)
    event.preventDefault()
  }
  document.addEventListener('copy', fill)
  try {
    return document.execCommand('copy')
  } finally {
    document.removeEventListener('copy', fill)
    area.remove()
  }
}

export async function copy(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text)
  } catch {
    if (!copyByCommand(text)) throw new PhoneError('failed', '复制失败，请长按文字复制')
  }
}

/** Reads only what the user allows without being asked out of the blue: after a tap, or once and for all. */
export async function readClipboard(): Promise<string> {
  try {
    const name = 'clipboard-read' as PermissionName
    const allowed =
      navigator.userActivation?.isActive || (await navigator.permissions.query({ name })).state === 'granted'
    return allowed ? await navigator.clipboard.readText() : ''
  } catch {
    return ''
  }
}
