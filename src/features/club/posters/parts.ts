import type { Picture, Poster, PosterElement, Text, TextStyle } from '@/common/poster'
import { settings } from '@/common/settings'

/* What the club's posters have in common: their size, who shares them, and a code at the lower right. */

const WIDTH = 375
const HEIGHT = 520
export const RATIO = WIDTH / HEIGHT

export const posterOf = (...elements: PosterElement[]): Poster => ({ width: WIDTH, height: HEIGHT, elements })

/** A picture of the club's own design. */
export const artOf = (name: string): string => `${settings.imageHost}/resources/images/vostrel/${name}.png`

type At = [x: number, y: number, width: number, height: number]

export const picture = ([x, y, width, height]: At, source: string): Picture => ({
  type: 'picture',
  x,
  y,
  width,
  height,
  source,
})

/** The poster can do without it. */
export const art = (at: At, name: string): Picture => ({ ...picture(at, artOf(name)), optional: true })

/** One line of white, unless `style` says otherwise. */
export const text = (
  x: number,
  y: Text['y'],
  width: number,
  size: number,
  words = '',
  style: Partial<TextStyle> = {},
): Text => ({ type: 'text', x, y, width, size, text: words, color: '#fff', lines: 1, ...style })

export const shade = ([x, y, width, height]: At, from: string, to: string): PosterElement => ({
  type: 'rectangle',
  x,
  y,
  width,
  height,
  fill: { from: [0, y], to: [0, y + height], colors: [from, to] },
})

/** Readable on any picture. */
export function heading(logo = '', name = '', line = ''): PosterElement[] {
  const x = logo ? 70 : 15
  const width = WIDTH - 15 - x
  return [
    shade([0, 0, WIDTH, 110], 'rgb(0 0 0 / 55%)', 'rgb(0 0 0 / 0%)'),
    ...(logo ? [{ ...picture([15, 15, 45, 45], logo), radius: 10, optional: true }] : []),
    text(x, line ? 17 : 28, width, 16, name, { weight: 600 }),
    text(x, 42, width, 14, line),
  ]
}

/** On white, so that phones find it on any ground. */
export const code = (y: number, content: string): PosterElement[] => [
  { type: 'rectangle', x: 272, y, width: 88, height: 88, radius: 6, fill: '#fff' },
  { type: 'qrCode', x: 277, y: y + 5, size: 78, content, correction: 'L' },
]
