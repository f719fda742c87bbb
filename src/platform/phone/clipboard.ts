import { afterTap, isTapped } from './afterTap'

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

async function write(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text)
  } catch (error) {
    if (!copyByCommand(text)) throw error
  }
}

/** Clearing it isn't worth a question. */
export const copy = (text: string): Promise<void> =>
  text ? afterTap('复制', () => write(text)) : write(text)

/** Browsers that know no such permission ask anew after every tap. */
const permission = (): Promise<PermissionState> =>
  navigator.permissions.query({ name: 'clipboard-read' as PermissionName }).then(
    ({ state }) => state,
    () => 'prompt',
  )

/** Reads only what the user allows without being asked out of the blue: after a tap, or once and for all. */
export async function readClipboard(): Promise<string | undefined> {
  if (!navigator.clipboard) return ''
  const tapped = isTapped()
  try {
    if (tapped === false) {
      const state = await permission()
      if (state !== 'granted') return state === 'prompt' ? undefined : ''
    }
    return await navigator.clipboard.readText()
  } catch {
    return tapped === undefined ? undefined : ''
  }
}
