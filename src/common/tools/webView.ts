/** An address that may be shown or opened: only the web, never a script or a file. */
export function isWebAddress(text: string | null | undefined): text is string {
  if (!text || !URL.canParse(text)) return false
  return ['http:', 'https:'].includes(new URL(text).protocol)
}

/** A picture or video that may be shown; its address may be a path of the app's own host. */
export const isOnTheWeb = (address: unknown): address is string =>
  typeof address === 'string' &&
  ((address.startsWith('/') && URL.canParse(address, location.href)) || isWebAddress(address))
