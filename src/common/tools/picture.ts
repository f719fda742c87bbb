import { settings } from '../settings'

/**
 * The address of a picture in about the size it is shown at. Only our own object store can resize; other addresses
 * come back as they are.
 */
export function sized(url: string | null | undefined, pixels = 500): string {
  if (!url) return ''
  const own = settings.resourceHosts.some((host) => url.startsWith(host))
  return own && !url.includes('?') ? `${url}?x-oss-process=image/resize,m_lfit,w_${pixels},h_${pixels}` : url
}
