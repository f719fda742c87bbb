import type { Poster, PosterElement, TextStyle } from '@/common/poster'

/** What can be left out of a framed poster. */
export const posterParts = {
  1: '标题',
  2: '分享人',
  3: '文案一',
  4: '文案二',
  5: '文案三',
  6: '文案四',
  7: '文案五',
}
export const posterLayouts = { 1: '居中', 2: '平铺' }

export interface SharePoster {
  /** A code of `posterLayouts`: framed, or the picture all over the poster. */
  layout: string
  /** Codes of `posterParts`. */
  parts: string[]
  title?: string
  avatar?: string
  name?: string
  picture?: string
  /** Five. */
  texts: (string | undefined)[]
  /** The picture of a code that leads to the shared page. */
  code?: string
}

const WIDTH = 720
const HEIGHT = 1200
const ACCENT = '#eb3d6a'
const QUIET = '#8c8c8c'
const CODE = { y: 920, size: 200 }

const lowerTexts: Omit<TextStyle, 'text'>[] = [
  { size: 28, weight: 500, lines: 2, lineHeight: 38 },
  { size: 34, weight: 700, color: '#ea0369', lines: 1 },
  { size: 24, color: QUIET, lines: 1 },
  { size: 24, color: QUIET, lines: 1 },
]

/** A coloured tab at the upper edge, as wide as the title. Without its title, the edge of it stays. */
function titleTab(title: string, shown: boolean): PosterElement[] {
  const text = { text: title, width: 560, lines: 1, size: 30, weight: 500, color: '#fff' }
  const tab: PosterElement = {
    type: 'rectangle',
    x: 'center',
    y: 0,
    width: (_, widthOf) => widthOf(text) + 72,
    height: shown ? 58 : 14,
    radius: [0, 0, 29, 29],
    fill: ACCENT,
  }
  return shown ? [tab, { type: 'text', x: 'center', y: 9, ...text }] : [tab]
}

function sharer(avatar?: string, name?: string): PosterElement[] {
  const place = { x: 30, y: 82, width: 72, height: 72, radius: 36 }
  const text = { text: name ?? '', size: 28, weight: 500, width: 540, lines: 1 }
  return [
    ...(avatar
      ? ([
          { type: 'rectangle', ...place, fill: '#f0f1f4' },
          { type: 'picture', ...place, source: avatar, optional: true },
        ] as const)
      : []),
    ...(name ? ([{ type: 'text', x: avatar ? 122 : 30, y: 100, ...text }] as const) : []),
  ]
}

/** The code on white, so that phones find it on any picture. */
const codeAt = (x: number, source: string): PosterElement[] => [
  { type: 'rectangle', x: x - 12, y: CODE.y - 12, width: 224, height: 224, radius: 20, fill: '#fff' },
  { type: 'picture', x, y: CODE.y, width: CODE.size, height: CODE.size, source, fit: 'stretch' },
]

export function sharePoster({ layout, parts, texts, picture, code, ...content }: SharePoster): Poster {
  const ground: PosterElement = { type: 'rectangle', x: 0, y: 0, width: WIDTH, height: HEIGHT, fill: '#fff' }
  const poster = { width: WIDTH, height: HEIGHT, scale: 1.5 }
  if (layout === '2') {
    const all = { x: 0, y: 0, width: WIDTH, height: HEIGHT }
    const elements: PosterElement[] = [ground]
    if (picture) elements.push({ type: 'picture', ...all, source: picture })
    if (code) elements.push(...codeAt(480, code))
    return { ...poster, elements }
  }

  const has = (part: number) => parts.includes(String(part))
  const elements: PosterElement[] = [ground]
  if (content.title) elements.push(...titleTab(content.title, has(1)))
  if (has(2)) elements.push(...sharer(content.avatar, content.name))
  if (has(3) && texts[0])
    elements.push({
      type: 'text',
      x: 30,
      y: 168,
      width: 660,
      lines: 1,
      size: 24,
      color: QUIET,
      text: texts[0],
    })
  if (picture)
    elements.push({ type: 'picture', x: 30, y: 214, width: 660, height: 660, radius: 30, source: picture })

  const lower = lowerTexts.flatMap((style, index) => {
    const text = texts[index + 1]
    return has(index + 4) && text ? { ...style, text } : []
  })
  if (lower.length)
    elements.push({
      type: 'column',
      x: 30,
      y: CODE.y,
      width: 420,
      height: CODE.size,
      gap: 12,
      texts: lower,
    })
  if (code) elements.push(...codeAt(lower.length ? 480 : 260, code))
  return { ...poster, elements }
}
