import { darker, lighter, lying } from './paint'
import { svg } from './scene'
import { rect } from './shapes'

/** An outline, and what is cut out of it when it is filled. */
const tabs = new Map<string, [body: string, detail: string]>(
  Object.entries({
    home: ['M8 21.5 24 8l16 13.5V37a4 4 0 0 1-4 4H12a4 4 0 0 1-4-4Z', 'M18 31q6 5 12 0'],
    category: [
      'M11 8h7a3 3 0 0 1 3 3v7a3 3 0 0 1-3 3h-7a3 3 0 0 1-3-3v-7a3 3 0 0 1 3-3ZM30 8h7a3 3 0 0 1 3 3v7a3 3 0 0 1-3 3h-7a3 3 0 0 1-3-3v-7a3 3 0 0 1 3-3ZM11 27h7a3 3 0 0 1 3 3v7a3 3 0 0 1-3 3h-7a3 3 0 0 1-3-3v-7a3 3 0 0 1 3-3ZM33.5 27a6.5 6.5 0 1 1-.1 0Z',
      '',
    ],
    message: [
      'M12 8h24a4 4 0 0 1 4 4v18a4 4 0 0 1-4 4H24l-9 7v-7h-3a4 4 0 0 1-4-4V12a4 4 0 0 1 4-4Z',
      'M16 21h.1M24 21h.1M32 21h.1',
    ],
    cart: ['M10 15h30l-3.5 15a3 3 0 0 1-3 2.4H16.5a3 3 0 0 1-3-2.4ZM17 39h.1M33 39h.1', 'M19 23h12'],
    me: ['M24 8a8 8 0 1 1-.1 0ZM9 41c0-8 6-12.5 15-12.5S39 33 39 41Z', ''],
  } satisfies Record<string, [string, string]>),
)
const handle = 'M4 8h3.5a2 2 0 0 1 2 1.5L10.7 15'

function drawTab(name: string, isOn: boolean): string | undefined {
  const [body, detail] = tabs.get(name) ?? []
  if (!body) return undefined
  const more = name === 'cart' ? handle : ''
  const pen = (colour: string) => `stroke="${colour}" stroke-width="3"`
  return svg(
    48,
    48,
    isOn
      ? `<path d="${body}" fill="#FF1260" ${pen('#FF1260')}/><path d="${more}" fill="none" ${pen('#FF1260')}/><path d="${detail}" fill="none" ${pen('#fff')}/>`
      : `<path d="${body}${more}${detail}" fill="none" ${pen('#666')}/>`,
  )
}

/** White signs on a coloured tile, 48 wide: filled, then drawn. */
const signs = new Map<string, [colour: string, filled: string, drawn: string]>(
  Object.entries({
    coupon: [
      '#ee6a5b',
      'M9 14h30v7a3.5 3.5 0 0 0 0 7v7H9v-7a3.5 3.5 0 0 0 0-7Z',
      'M20 20v1M20 25v1M20 30v1M26 21h7M26 28h5',
    ],
    new: ['#6fa287', 'M24 40C12 36 9 24 11 11C24 12 34 18 33 31Q32 38 24 40Z', 'M17 19Q28 28 30 42'],
    balance: [
      '#ff8a3d',
      'M10 15h26a4 4 0 0 1 4 4v15a4 4 0 0 1-4 4H12a4 4 0 0 1-4-4V17Z',
      'M12 15l18-6v6M31 27h.1',
    ],
    alipay: ['#1677ff', '', 'M13 25l8 8 15-17'],
    wechat: [
      '#07b050',
      'M20 11c7 0 12 4 12 9s-5 9-12 9l-6 4 1-5c-4-2-7-4-7-8 0-5 5-9 12-9ZM33 23c5 1 8 4 8 8 0 3-2 5-4 6v4l-5-3c-5 0-9-2-10-5 6 0 11-4 11-10Z',
      '',
    ],
    bank: ['#5a6f95', 'M8 20 24 9l16 11v3H8ZM10 36h28v4H10Z', 'M14 25v9M21 25v9M28 25v9M35 25v9'],
    gift: [
      '#d98a4e',
      'M9 19h30v7H9ZM12 28h24v12H12ZM24 18c-6 0-10-2-9-6s7-3 9 6c2-9 8-10 9-6s-3 6-9 6Z',
      'M24 20v19',
    ],
    delivery: [
      '#5d8fb5',
      'M6 14h21v19H6ZM29 20h7l6 7v6H29Z',
      'M15 30.5a3.5 3.5 0 1 0 .1 0ZM34 30.5a3.5 3.5 0 1 0 .1 0Z',
    ],
    service: [
      '#8a7bb8',
      'M9 25a15 15 0 0 1 30 0h-3a12 12 0 0 0-24 0ZM8 25h6v11h-3a3 3 0 0 1-3-3ZM34 25h6v8a3 3 0 0 1-3 3h-3ZM37 35q0 6-8 6h-6v-3h6q5 0 5-3Z',
      '',
    ],
    points: [
      '#e2a73b',
      'M24 9a15 15 0 1 1-.1 0Z',
      'M24 16l2.5 5 5.5 1-4 4 1 5.5-5-2.5-5 2.5 1-5.5-4-4 5.5-1Z',
    ],
    member: ['#b5695c', 'M9 17l8 6 7-11 7 11 8-6-3 19H12Z', 'M16 31h16'],
    group: [
      '#4f9a94',
      'M17 13a5.5 5.5 0 1 1-.1 0ZM31 13a5.5 5.5 0 1 1-.1 0ZM7 37c0-7 4-11 10-11s10 4 10 11ZM29 37c0-4-1-7-3-9 7-4 15 0 15 9Z',
      '',
    ],
    story: [
      '#c27f9a',
      'M24 14C20 11 14 10 8 11v24c6-1 12 0 16 3c4-3 10-4 16-3V11c-6-1-12 0-16 3Z',
      'M24 16v20M13 18l6 1M13 24l6 1M29 19l6-1M29 25l6-1',
    ],
    save: ['#e0718c', 'M21 9h6v11h7L24 31 14 20h7ZM10 35h28v4H10Z', ''],
    link: [
      '#5b8fd0',
      'M17 8h20a3 3 0 0 1 3 3v20h-4V12H17ZM11 16h18a3 3 0 0 1 3 3v18a3 3 0 0 1-3 3H11a3 3 0 0 1-3-3V19a3 3 0 0 1 3-3Z',
      'M14 24h12M14 31h8',
    ],
    picture: [
      '#c08a4a',
      'M11 10h26a3 3 0 0 1 3 3v22a3 3 0 0 1-3 3H11a3 3 0 0 1-3-3V13a3 3 0 0 1 3-3Z',
      'M12 33l9-10 6 7 4-4 5 6M31 18h.1',
    ],
    store: [
      '#7d9a55',
      'M10 10h28l4 10a4.5 4.5 0 0 1-9 1a4.5 4.5 0 0 1-9 0a4.5 4.5 0 0 1-9 0a4.5 4.5 0 0 1-9-1ZM11 27h26v12H11Z',
      'M21 39v-7h7v7',
    ],
  } satisfies Record<string, [string, string, string]>),
)

function drawSign(name: string): string | undefined {
  const [colour, filled, drawn] = signs.get(name) ?? []
  if (!colour) return undefined
  return svg(
    96,
    96,
    rect(0, 0, 96, 96, lying(lighter(colour, 0.08)), 34) +
      `<g transform="translate(12 12) scale(1.5)"><path d="${filled}" fill="#fff" stroke="#fff" stroke-width="1.5"/><path d="${drawn}" fill="none" stroke="${darker(colour, 0.04)}" stroke-width="2.6"/></g>`,
  )
}

/** For the bar on top of a page. */
const drawScan = () =>
  svg(
    48,
    48,
    '<path d="M8 17v-5a4 4 0 0 1 4-4h5M31 8h5a4 4 0 0 1 4 4v5M40 31v5a4 4 0 0 1-4 4h-5M17 40h-5a4 4 0 0 1-4-4v-5M7 24h34" fill="none" stroke="#333" stroke-width="3"/>',
  )

export function drawIcon(name: string): string | undefined {
  if (name === 'scan') return drawScan()
  const [, tab, on] = /^tab-(\w+?)(-on)?$/.exec(name) ?? []
  return tab ? drawTab(tab, !!on) : drawSign(name)
}
