import type { PosterElement, Rectangle, Text, TextStyle } from '@/common/poster'
import { settings } from '@/common/settings'
import { defaultAvatar } from '@/features/share/invitationArt'

export interface Sharer {
  name: string
  avatar?: string
}

/** What the posters have in common. */
export interface Recommendation {
  sharer: Sharer
  /** What the QR code opens. */
  link: string
  /** The poster recommends the app: with the rebate that one gets there. */
  recommends: boolean
}

export const BRAND = `${settings.brand}-省钱又赚钱`

export const text = (
  x: number,
  y: number,
  words: string,
  size: number,
  style: Partial<TextStyle> = {},
): Text => ({ type: 'text', x, y, text: words, size, ...style })

export const box = (
  x: number,
  y: number,
  width: number,
  height: number,
  radius: number | number[],
  fill: string,
  opacity = 1,
): Rectangle => ({ type: 'rectangle', x, y, width, height, radius, fill, opacity })

interface Heading {
  /** Units of the poster to a 375th of its width. */
  scale: number
  /** On a tab at the upper edge. */
  ribbon: string
  sharer: Sharer
  /** Under their name. */
  tip?: string
  /** Where the portrait begins. */
  top: number
}

/** Who shares a poster, and what it is. */
export function heading({ scale, ribbon, sharer, tip, top }: Heading): PosterElement[] {
  const at = (units: number) => units * scale
  const title: TextStyle = { text: ribbon, size: at(15), weight: 500, color: '#fff' }
  const words: TextStyle = { text: tip ?? '', size: at(12), color: '#fff', width: at(235), lines: 1 }
  const portrait = { x: at(32), y: at(top), width: at(54), height: at(54), radius: at(27) }
  const y = at(top + 28)
  return [
    {
      type: 'rectangle',
      x: 'center',
      y: 0,
      width: (_, widthOf) => widthOf(title) + at(36),
      height: at(30),
      radius: [0, 0, at(15), at(15)],
      fill: '#ff1260',
    },
    { type: 'text', x: 'center', y: at(5), ...title },
    { type: 'rectangle', ...portrait, fill: '#f0f1f4' },
    { type: 'picture', ...portrait, source: sharer.avatar || defaultAvatar, optional: true },
    {
      type: 'text',
      x: at(99),
      y: at(top + 4),
      text: sharer.name,
      size: at(16),
      weight: 700,
      width: at(245),
      lines: 1,
    },
    ...(tip
      ? ([
          {
            type: 'rectangle',
            x: at(98),
            y,
            width: (_, widthOf) => widthOf(words) + at(20),
            height: at(22),
            radius: at(11),
            fill: '#ffa500',
          },
          { type: 'text', x: at(108), y: y + at(3.5), ...words },
        ] satisfies PosterElement[])
      : []),
  ]
}
