/*
 * Draws two contest pictures, a tall page background and a square placeholder portrait, and looks
 * them up by name. Small helpers return markup for lettering, circles and stars; the pictures join
 * these strings from back to front, and svg wraps the result with its size and definitions.
 */
import { svg } from './scene'
import { rect, SANS, shape } from './shapes'

/**
 * Here y is the baseline of the words, not their top; more takes further attributes, such as
 * weight or opacity.
 */
const text = (words: string, x: number, y: number, size: number, more = '') =>
  `<text x="${x}" y="${y}" font-family="${SANS}" font-size="${size}" fill="#fff" ${more}>${words}</text>`

const disc = (x: number, y: number, r: number, colour: string, more = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}" ${more}/>`

/**
 * The outline reaches 10 units from its centre, so size 3 gives a star 60 across, centred on x, y.
 */
const star = (x: number, y: number, size: number) =>
  `<g transform="translate(${x} ${y}) scale(${size})" opacity=".85">${shape('M0-10Q1-1 10 0Q1 1 0 10Q-1 1-10 0Q-1-1 0-10Z', '#fff')}</g>`

/** Behind the page on which members apply; the link to the rules is on its right, two thirds down. */
const welcome = () =>
  svg(
    750,
    1624,
    `<rect width="750" height="1624" fill="url(#sky)"/>` +
      disc(640, 210, 190, '#fff', 'opacity=".14"') +
      disc(90, 640, 150, '#fff', 'opacity=".12"') +
      disc(375, 770, 250, '#fff', 'opacity=".16"') +
      text('秀人气', 60, 300, 104, 'font-weight="700" letter-spacing="6"') +
      text('赢好礼', 60, 424, 104, 'font-weight="700" letter-spacing="6"') +
      text('选一条动态，让大家认识你', 64, 490, 30, 'opacity=".9"') +
      rect(225, 770, 300, 190, '#fff', 24) +
      rect(205, 720, 340, 76, '#ffe0ea', 18) +
      rect(350, 720, 50, 240, '#ff5c8f') +
      shape(
        'M375 720C330 620 250 640 280 690C296 714 350 718 375 720C400 718 454 714 470 690C500 640 420 620 375 720Z',
        '#ff5c8f',
      ) +
      [
        [180, 620, 3],
        [590, 660, 4],
        [560, 930, 2.4],
        [150, 900, 2.6],
        [470, 560, 2],
      ]
        .map(([x, y, size]) => star(x!, y!, size!))
        .join('') +
      rect(560, 1060, 190, 64, '#ffffff', 32, 'opacity=".28"') +
      text('活动规则 ›', 586, 1102, 28),
    '<linearGradient id="sky" x2=".4" y2="1"><stop stop-color="#ff5c8f"/><stop offset=".55" stop-color="#ff8f7a"/><stop offset="1" stop-color="#ffd0a6"/></linearGradient>',
  )

/** Nobody has this place yet. */
const vacant = () =>
  svg(
    200,
    200,
    rect(0, 0, 200, 200, '#ffe7ef') +
      disc(100, 82, 32, '#ffb3cb') +
      shape('M36 182C36 138 64 124 100 124C136 124 164 138 164 182Z', '#ffb3cb'),
  )

/**
 * The shorthand makes the function names the public names: renaming welcome or vacant changes what
 * drawContest answers to.
 */
const pictures: Record<string, () => string> = { welcome, vacant }
/**
 * A name that finds no entry skips the call and yields undefined.
 */
export const drawContest = (name: string): string | undefined => pictures[name]?.()
