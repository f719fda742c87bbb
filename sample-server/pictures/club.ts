/*
 * Draws the club's pictures as SVG strings and finds them by resource path. drawClubArt checks the
 * folder, cuts it off together with a closing ".png", and calls the function stored under what
 * remains. The table holds functions, so a picture is composed when it is asked for.
 */
import { svg } from './scene'
import { SANS, at, column, d, dots, line, oval, rect, shape } from './shapes'
import { bowl, pot } from './vessels'

/** Lanterns on a string that sags between its ends. */
function lanterns(y: number, sag: number, size: number): string {
  // Heights follow a parabola about the middle: with y 210 and sag 60, x 375 gives 270 and x 90
  // gives about 235.
  const places = [90, 230, 375, 520, 660].map((x) => [x, y + sag * (1 - ((x - 375) / 375) ** 2)] as const)
  const lit = places.map(
    ([x, top]) =>
      oval(x, top + size * 0.9, size * 2.6, size * 2.6, '#ffce7a', 'opacity=".12"') +
      oval(x, top + size * 0.9, size * 0.8, size * 0.95, '#ffd98a') +
      oval(x - size * 0.2, top + size * 0.8, size * 0.3, size * 0.5, '#fff3cf', 'opacity=".8"'),
  )
  // A quadratic curve comes halfway to its control point, so that point hangs at twice the sag.
  // Change one without the other and the lanterns leave their string.
  return line(d`M-10 ${y}Q375 ${y + sag * 2} 760 ${y}`, '#1c2440', 3) + lit.join('')
}

/**
 * The id has to match url(#sky) in evening, which hands this markup to svg as definitions.
 */
const sky =
  '<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#1f2b52"/><stop offset=".6" stop-color="#7a5478"/><stop offset="1" stop-color="#e59a72"/></linearGradient>'

/** Tea under lanterns, on an evening in the hills. */
const evening = (): string =>
  svg(
    750,
    800,
    rect(0, 0, 750, 800, 'url(#sky)') +
      dots([80, 190, 210, 240, 330, 150, 470, 230, 590, 170, 690, 260, 140, 300, 640, 330], 4, '#fff3cf') +
      oval(610, 300, 40, 40, '#ffe9c0') +
      shape('M0 470 150 350l110 70 130-130 160 140 90-60 110 90V800H0Z', '#4a3a5e') +
      shape('M0 520 200 420l170 80 180-90 200 100V800H0Z', '#342c4b') +
      lanterns(210, 60, 26) +
      rect(0, 530, 750, 270, '#5d3b33') +
      rect(0, 530, 750, 10, '#8a5a48') +
      pot(300, 580, 78, 96, '#a9c6b6') +
      bowl(450, 592, 36, 40, '#f7f3ea', '#dcb95e') +
      bowl(540, 586, 34, 38, '#f7f3ea', '#dcb95e'),
    sky,
  )

const clock = (): string =>
  svg(
    48,
    48,
    oval(24, 24, 21, 21, '#fff', 'stroke="#093856" stroke-width="4"') + line('M24 12V25L32 30', '#093856', 4),
  )

/**
 * The handles come first, so that the cup covers their lower ends.
 */
const trophy = (): string =>
  svg(
    96,
    96,
    line('M28 26H14q0 24 20 26M68 26H82q0 24-20 26', '#f4c04a', 7) +
      shape('M26 14H70V38Q68 62 48 64 28 62 26 38Z', '#ffd566') +
      shape('M44 62h8v12h12v10H32V74H44Z', '#e0a335'),
  )

const prize = (): string =>
  svg(
    400,
    400,
    rect(0, 0, 400, 400, '#ffe7ef') +
      at(130, 70, rect(0, 0, 140, 270, '#2b2f3a', 26) + rect(8, 8, 124, 254, '#8fb3e8', 20)) +
      `<text x="200" y="220" font-family="${SANS}" font-size="40" fill="#fff" text-anchor="middle">奖品</text>`,
  )

/**
 * Keys are paths below FOLDER without the extension, so "newUI/naozhong.png" in that folder finds
 * the clock.
 */
const drawings: Record<string, () => string> = {
  'newUI/Group45': evening,
  'newUI/poster': () =>
    svg(
      750,
      240,
      rect(0, 0, 750, 240, '#fbf6ec') + line('M30 12H720', '#e8dcc4', 2, 'stroke-dasharray="8 10"'),
    ),
  'newUI/naozhong': clock,
  'newUI/saoma': () => svg(36, 240, column('扫码报名', 18, 54, 34, '#7c8794', 1.45)),
  arcoDesign: trophy,
  jiangpin: prize,
}

/**
 * The closing slash belongs to the prefix: the keys above start without one.
 */
const FOLDER = 'resources/images/vostrel/'

/** The club's own design, which the app knows by name: "resources/images/vostrel/jiangpin.png". */
export const drawClubArt = (name: string): string | undefined =>
  name.startsWith(FOLDER) ? drawings[name.slice(FOLDER.length).replace(/\.png$/, '')]?.() : undefined
