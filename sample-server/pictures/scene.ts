/*
 * Wraps drawings into complete SVG documents and supplies an empty backdrop for them. studio
 * returns a pair, the drawn surfaces and the gradients they refer to; these fit the content and
 * defs of svg, which adds what gradientsOf finds in the content and shortens the numbers last.
 */
import { gradientsOf, lighter } from './paint'

/** Wall and table of the studio. */
export const tones = {
  oat: ['#f7f1e8', '#ebe0d0'],
  sage: ['#ebefe6', '#d8e0d0'],
  blush: ['#f8ebe4', '#f0d8cc'],
  mist: ['#eaeff2', '#d5dfe5'],
} satisfies Record<string, [wall: string, table: string]>
export type Tone = keyof typeof tones

/**
 * `direction` holds the end point as attributes; the first stop needs no offset because it
 * defaults to 0.
 */
const ramp = (id: string, direction: string, from: string, to: string) =>
  `<linearGradient id="${id}" ${direction}><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

/** Leaves out what numbers don't need. */
const squeeze = (text: string) => text.replace(/(?<![\d.])0(?=\.\d)/g, '').replace(/(?<=\d) (?=-[\d.])/g, '')

/** A whole picture: its size, the gradients that it uses, and what is drawn. */
export const svg = (width: number, height: number, content: string, defs = ''): string =>
  squeeze(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" stroke-linecap="round" stroke-linejoin="round"><defs>${defs}${gradientsOf(content)}</defs>${content}</svg>`,
  )

export type View = 'table' | 'above' | 'wall'

/** The studio without anything in it. */
export function studio(
  tone: Tone | [wall: string, table: string],
  view: View,
  width = 800,
  height = 800,
  horizon = 500,
): [string, string] {
  const [wall, table] = typeof tone === 'string' ? tones[tone] : tone
  const all = `width="${width}" height="${height}"`
  // From above there is a single surface, so the horizon plays no part and the table colour ends
  // the gradient.
  if (view === 'above') {
    return [`<rect ${all} fill="url(#wall)"/>`, ramp('wall', 'x2="1" y2="1"', lighter(wall, 0.3), table)]
  }
  // The wall fills the whole picture and the table is painted over it from the horizon down, by
  // default 800 - 500 = 300 high.
  const back = `<rect ${all} fill="url(#wall)"/>`
  const defs = ramp('wall', 'x2=".3" y2="1"', lighter(wall, 0.5), wall)
  if (view === 'wall') return [back, defs]
  return [
    `${back}<rect y="${horizon}" width="${width}" height="${height - horizon}" fill="url(#table)"/>`,
    defs + ramp('table', 'x2="1" y2=".5"', lighter(table, 0.35), table),
  ]
}
