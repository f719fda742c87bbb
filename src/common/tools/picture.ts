import { settings } from '../settings'

const ours = (url: string): boolean =>
  settings.resourceHosts.some((host) => url.startsWith(host)) && !url.includes('?')

/**
 * The address of a picture in about the size it is shown at. Only our own object store can resize; other addresses
 * come back as they are.
 */
export function sized(url: string | null | undefined, pixels = 500): string {
  if (!url) return ''
  return ours(url) ? `${url}?x-oss-process=image/resize,m_lfit,w_${pixels},h_${pixels}` : url
}

/** At the head of a page, where start-up fetches it ahead. */
export const banner = (url: string | null | undefined): string => sized(url, 800)

/** The first picture of a video; the empty text where only the video itself can show it. */
export const firstFrame = (url: string): string =>
  ours(url) ? `${url}?x-oss-process=video/snapshot,t_0,f_jpg` : ''

const SIGNED = /(\.(?:jpe?g|png|gif|webp|avif|svg|mp4|mov|mp3|pdf|docx?|xlsx?))\?[^\s"'<>)]*/gi
/** The address of a file, or a text with some, without signatures: a server that signs them does so anew in each answer. */
export const fileOf = (text: unknown): unknown =>
  typeof text === 'string' ? text.replace(SIGNED, '$1') : text

/** A value without signatures: tells whether it is about the same pictures and videos. */
export const unsigned = (value: unknown): string => JSON.stringify(value, (_, part) => fileOf(part)) ?? ''
