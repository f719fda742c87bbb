/*
 * Describes the invitation poster as a list of elements with fixed places on an area of 375 by
 * 667; nothing is drawn here. The elements are painted in their order, so the picture of the
 * design comes first, then the headline, the white card and what lies on it. The badge and the row
 * of steps are built by helpers and spread into that list.
 */
import type { Line, Poster, PosterElement, TextStyle } from '@/common/poster'
import { levelColors } from '@/components/znb-level-icon/levelColors'
import { defaultAvatar, type InvitationDesign } from './invitationArt'

export interface Inviter {
  name: string
  inviteCode: string
  /** The tier of the badge, and what it is called; there is no badge without a name. */
  level: number
  levelName: string
  /** What the QR code opens. */
  url: string
}

/**
 * `x` is the left edge of the numbered circle. The distances follow the lengths of the texts, so a
 * longer text needs the later ones moved.
 */
const STEPS = [
  { text: '识别二维码', x: 36 },
  { text: '下载APP', x: 153 },
  { text: '填写邀请码', x: 258 },
]
const QUIET = '#8a8f99'

/**
 * Counts whole characters instead of UTF-16 units, so an emoji made of two units is not cut in
 * half. Ten letters stay as they are; eleven become the first ten and three dots.
 */
export function shortName(name = ''): string {
  const letters = [...name]
  return letters.length > 10 ? `${letters.slice(0, 10).join('')}...` : name
}

function badge(x: number, y: number, level: number, name: string): PosterElement[] {
  const text: TextStyle = { text: name, size: 11, weight: 500, color: '#fff' }
  // Relative to the crown's own corner. It reaches from -1 to 11 and is moved by 9, so it ends at
  // `x + 20`, before the name at `x + 24`.
  const crown: [number, number][] = [
    [0, 8],
    [-1, 1],
    [2.5, 4],
    [5, 0],
    [7.5, 4],
    [11, 1],
    [10, 8],
  ]
  // An unknown level gets the colours of level 0.
  const colors = levelColors[level] ?? levelColors[0]!
  return [
    {
      type: 'rectangle',
      x,
      y,
      // Grows with the name: 24 units before it for the crown and 8 after it, so a name 40 wide
      // gives 72.
      width: (_, widthOf) => widthOf(text) + 32,
      height: 19,
      radius: 9.5,
      fill: { from: [x, y], to: [x + 90, y], colors },
    },
    { type: 'line', points: crown.map(([left, top]) => [x + 9 + left, y + 5.5 + top]), fill: '#fff' },
    { type: 'text', x: x + 24, y: y + 2.5, ...text },
  ]
}

const steps = (accent: string): PosterElement[] =>
  STEPS.flatMap(({ text, x }, index): PosterElement[] => {
    // Without a width, `x` is the middle of centred text, hence `x + 8` in a circle 16 wide.
    const number = { text: `${index + 1}`, align: 'center', size: 10, weight: 600, color: '#fff' } as const
    const arrow: Line = {
      type: 'line',
      points: [
        [x - 20, 616],
        [x - 16, 620],
        [x - 20, 624],
      ],
      color: '#c9ccd3',
      width: 1.5,
    }
    // The arrow points at a step from the left, so the first step has none.
    return [
      { type: 'rectangle', x, y: 612, width: 16, height: 16, radius: 8, fill: accent },
      { type: 'text', x: x + 8, y: 613, ...number },
      { type: 'text', x: x + 21, y: 612.5, text, size: 12, color: '#4a4f5a' },
      ...(index ? [arrow] : []),
    ]
  })

/** What a friend gets: who invites them, with which code, and where to. */
export function invitationPoster(design: InvitationDesign, inviter: Inviter, brand: string): Poster {
  const { art, headline, accent } = design
  // With a width, the text is centred between 20 and 355, which leaves the same margin on both
  // sides.
  const white = { color: '#fff', align: 'center' as const, width: 335 }
  return {
    width: 375,
    height: 667,
    elements: [
      { type: 'picture', x: 0, y: 0, width: 375, height: 667, source: art },
      { type: 'text', x: 20, y: 26, text: brand, size: 15, weight: 600, opacity: 0.92, ...white },
      { type: 'text', x: 20, y: 62, text: headline[0], size: 40, weight: 800, ...white },
      { type: 'text', x: 20, y: 112, text: headline[1], size: 40, weight: 800, ...white },
      {
        type: 'rectangle',
        x: 20,
        y: 440,
        width: 335,
        height: 205,
        radius: 20,
        fill: '#fff',
        shadow: { color: 'rgb(60 0 30 / 22%)', blur: 24, y: 8 },
      },
      { type: 'picture', x: 36, y: 456, width: 50, height: 50, radius: 25, source: defaultAvatar },
      {
        type: 'text',
        x: 96,
        y: inviter.levelName ? 457 : 470,
        text: inviter.name,
        size: 16,
        leastSize: 11,
        weight: 600,
        width: 132,
        lines: 1,
      },
      ...(inviter.levelName ? badge(96, 484, inviter.level, inviter.levelName) : []),
      { type: 'text', x: 36, y: 524, text: '我的邀请码', size: 12, color: QUIET },
      {
        type: 'text',
        x: 36,
        y: 541,
        text: inviter.inviteCode,
        size: 30,
        weight: 700,
        color: accent,
        width: 190,
        lines: 1,
      },
      { type: 'qrCode', x: 239, y: 458, size: 100, content: inviter.url },
      { type: 'text', x: 289, y: 565, text: '长按识别二维码', align: 'center', size: 11, color: QUIET },
      {
        type: 'line',
        points: [
          [36, 597],
          [339, 597],
        ],
        color: '#eef0f3',
      },
      ...steps(accent),
    ],
  }
}
