/*
 * Draws the wares on the table as SVG text. For the drawing functions x, y is the middle of the
 * foot, and heights count upwards from there, so they are subtracted from y. Outlines are flat
 * lists of radius and height from top to bottom, which the helpers from shapes turn into shadow,
 * body and reflection. Pieces are joined from back to front, so their order decides what covers
 * what.
 */
import { darker, lighter, lying, round, upright } from './paint'
import {
  TILT,
  type Profile,
  cast,
  column,
  d,
  disc,
  gloss,
  label,
  line,
  mouth,
  oval,
  seal,
  shape,
  stand,
  turned,
} from './shapes'

const INK = '#3a332c'
const PAPER = '#f8f1e4'

/** A tin with a lid, its name on a paper label. */
export function tin(x: number, y: number, r: number, h: number, colour: string, name: string): string {
  // A quarter or so of the height, but no more than 76: 300 gives 72, while 400 gives 76 instead
  // of 96.
  const lid = Math.min(h * 0.24, 76)
  // The name must fit both the width and the height below the lid. 1.12 is the step between
  // characters in column, and 2.6 more sizes leave room for the seal and the margins. With r 100
  // and h 300, two characters get 40 by the width, four get 228 / 7.08, about 32.
  const size = Math.min(r * 0.4, (h - lid) / (name.length * 1.12 + 2.6))
  return (
    cast(x, y, [r, h, r, 0]) +
    turned(x, y, [r - 3, h - 10, r - 3, 0], round(colour)) +
    turned(x, y, [r, h, r, h - lid], round(darker(colour, 0.07))) +
    disc(x, y - h, r, lighter(colour, 0.34)) +
    disc(x, y - h, r * 0.9, lying(lighter(colour, 0.08))) +
    label(x, y, r - 3, h - lid - size * 0.5, size * 0.5, PAPER, 0.5) +
    column(name, x, y - h + lid + size * 1.1 + r * TILT, size, INK) +
    seal(x, y - size * 1.15 + r * TILT, size * 0.7)
  )
}

/**
 * bowl takes the first four numbers as its band of glaze, from the rim down to 0.6 of the height.
 * Another pair among the first two would move the lower edge of that band.
 */
export const cupProfile = (r: number, h: number): Profile => [
  r,
  h,
  r * 0.96,
  h * 0.6,
  r * 0.74,
  h * 0.2,
  r * 0.48,
  h * 0.08,
  r * 0.46,
  0,
]
/** A bowl, or small, a tea cup. */
export const bowl = (
  x: number,
  y: number,
  r: number,
  h: number,
  colour: string,
  content = '',
  glaze = '',
): string => {
  // A glaze colours the upper band and also the mouth, which otherwise takes the colour of the
  // body. The rim is 0.06 of the radius, so a small cup gets a thin one: 3 at radius 50.
  const profile = cupProfile(r, h)
  return (
    cast(x, y, [r, h, r * 0.9, h * 0.4, r * 0.46, 0]) +
    turned(x, y, profile, round(colour)) +
    (glaze && turned(x, y, profile.slice(0, 4), round(glaze))) +
    gloss(x, y, [r * 0.98, h * 0.8, r * 0.9, h * 0.42], r * 0.09) +
    mouth(x, y - h, r, glaze || colour, content, r * 0.06)
  )
}

/** A flat dish; what lies on it is drawn after it, around y - 16. */
export const dish = (x: number, y: number, r: number, colour: string): string =>
  stand(x, y, [r, 26, r * 0.7, 6, r * 0.6, 0], colour) +
  disc(x, y - 26, r, lighter(colour, 0.45)) +
  disc(x, y - 25, r - 7, lying(darker(colour, 0.08))) +
  disc(x, y - 20, r * 0.68, lying(lighter(colour, 0.16)))

/**
 * `lid` is the radius of the neck as a share of r; a lifted pot throws no shadow on the table.
 */
const POT = { lid: 0.55, lifted: false }
/** A tea pot, its spout to the right. */
export function pot(
  x: number,
  y: number,
  r: number,
  h: number,
  colour: string,
  options: Partial<typeof POT> = {},
): string {
  // Later keys win in the spread, even when their value is undefined, so leave out an option to
  // get its default.
  const { lid, lifted } = { ...POT, ...options }
  const neck = r * lid
  const body: Profile = [
    neck,
    h,
    r * 0.86,
    h * 0.86,
    r,
    h * 0.5,
    r * 0.88,
    h * 0.16,
    r * 0.58,
    h * 0.02,
    r * 0.56,
    0,
  ]
  // This curve is stroked twice, broad and dark, then thin, light and slightly shifted for the lit
  // edge. Both come before the body, which hides the ends of the handle.
  const ear = d`M${x - r * 0.7} ${y - h * 0.84}C${x - r * 1.6} ${y - h * 1.02} ${x - r * 1.62} ${y - h * 0.1} ${x - r * 0.86} ${y - h * 0.24}`
  return (
    (lifted ? '' : cast(x, y, [neck * 0.4, h * 1.3, r, h * 0.56, r * 0.6, 0])) +
    shape(
      d`M${x + r * 0.7} ${y - h * 0.5}C${x + r * 1.26} ${y - h * 0.46} ${x + r * 1.2} ${y - h * 0.9} ${x + r * 1.55} ${y - h * 1.04}L${x + r * 1.71} ${y - h * 0.94}C${x + r * 1.46} ${y - h * 0.66} ${x + r * 1.52} ${y - h * 0.16} ${x + r * 0.7} ${y - h * 0.14}Z`,
      upright(colour),
    ) +
    oval(
      x + r * 1.63,
      y - h * 0.99,
      r * 0.09,
      r * 0.045,
      darker(colour, 0.5),
      d`transform="rotate(34 ${x + r * 1.63} ${y - h * 0.99})"`,
    ) +
    line(ear, darker(colour, 0.14), r * 0.17) +
    line(ear, lighter(colour, 0.24), r * 0.04, `transform="translate(-3 -4)"`) +
    turned(x, y, body, round(colour)) +
    gloss(x, y, [r * 0.86, h * 0.78, r * 0.97, h * 0.5, r * 0.93, h * 0.3], r * 0.1) +
    disc(x, y - h + 2, neck + 3, darker(colour, 0.36)) +
    turned(
      x,
      y,
      [neck * 0.2, h * 1.22, neck * 0.7, h * 1.14, neck * 0.98, h * 1.02, neck * 0.98, h],
      round(colour),
    ) +
    turned(
      x,
      y,
      [neck * 0.16, h * 1.4, neck * 0.3, h * 1.36, neck * 0.29, h * 1.28, neck * 0.14, h * 1.2],
      round(colour),
    )
  )
}

/** A glass body over what is in it. */
export const glass = (x: number, y: number, profile: Profile, content: string): string =>
  cast(x, y, profile) +
  content +
  turned(
    x,
    y,
    profile,
    round('#dbe4e1'),
    'fill-opacity=".2" stroke="#fff" stroke-opacity=".8" stroke-width="4"',
  ) +
  gloss(
    x,
    y,
    profile.map((value, i) => (i % 2 ? value * 0.8 + 14 : value)),
    14,
    0.55,
  )

/** A straight jar of glass with a lid. */
export function jar(
  x: number,
  y: number,
  r: number,
  h: number,
  content: string,
  lid: string,
  name = '',
): string {
  // The label covers 0.46 of the height, from 0.62 down to 0.16, and the characters have to fit
  // into that. With r 100 and h 300, two get 30 by the width and eight get 138 / 9.66, about 14.
  // Without a name neither label nor text is drawn.
  const size = Math.min(r * 0.3, (h * 0.46) / (name.length * 1.12 + 0.7))
  return (
    glass(x, y, [r * 0.86, h, r * 0.88, h - 12, r, h - 44, r, 0], content) +
    (name &&
      label(x, y, r, h * 0.62, h * 0.16, PAPER, 0.56) +
        column(name, x, y - h * 0.62 + r * TILT * 0.9 + size * 0.7, size, INK)) +
    turned(x, y, [r * 0.94, h + 46, r * 0.94, h - 6], round(lid)) +
    disc(x, y - h - 46, r * 0.94, lying(lighter(lid, 0.3)))
  )
}

/**
 * The sides are straight from 0.49 of the height down to the foot. bottle relies on this: its
 * label starts at 0.47 and is drawn for the full radius.
 */
const bottleProfile = (r: number, h: number): Profile => [
  r * 0.34,
  h,
  r * 0.34,
  h * 0.78,
  r * 0.46,
  h * 0.69,
  r * 0.86,
  h * 0.6,
  r,
  h * 0.49,
  r,
  h * 0.3,
  r,
  0,
]
export function bottle(
  x: number,
  y: number,
  r: number,
  h: number,
  colour: string,
  cap: string,
  name: string,
): string {
  // Four characters at r 100 and h 400 get 148 / 4.48, about 33; three are held at 42 by the
  // width. An empty name divides by zero, and the minimum then falls back to the width.
  const size = Math.min(r * 0.42, (h * 0.37) / (name.length * 1.12))
  return (
    stand(x, y, bottleProfile(r, h), colour) +
    gloss(x, y, [r, h * 0.5, r, h * 0.1], 12, 0.35) +
    turned(x, y, [r * 0.4, h + 14, r * 0.4, h * 0.86], round(cap)) +
    disc(x, y - h - 14, r * 0.4, lighter(cap, 0.25)) +
    label(x, y, r, h * 0.47, h * 0.06, PAPER, 0.62) +
    column(name, x, y - h * 0.47 + r * TILT + size * 0.9, size, INK)
  )
}

/** A paper bag that stands, folded at the top. */
export function pouch(x: number, y: number, w: number, h: number, colour: string, name: string): string {
  // Here r is the right edge, not a radius.
  const [l, r] = [x - w / 2, x + w / 2]
  // 0.56 of the height is the paper label, and 1.9 sizes of it are kept for the seal below the
  // name.
  const size = Math.min(w * 0.15, (h * 0.56) / (name.length * 1.12 + 1.9))
  return (
    cast(x, y - w * 0.08, [w * 0.42, h, w * 0.46, 0]) +
    shape(
      d`M${l + 8} ${y - h}H${r - 8}Q${r + 3} ${y - h * 0.5} ${r} ${y - 12}Q${x} ${y + 22} ${l} ${y - 12}Q${l - 3} ${y - h * 0.5} ${l + 8} ${y - h}Z`,
      upright(colour),
    ) +
    shape(
      d`M${r - 8} ${y - h}Q${r + 3} ${y - h * 0.5} ${r} ${y - 12}L${r - w * 0.16} ${y + 4}Q${r - w * 0.05} ${y - h * 0.4} ${r - w * 0.12} ${y - h}Z`,
      darker(colour, 0.1),
    ) +
    shape(d`M${l + 4} ${y - h - 2}H${r - 4}V${y - h + 44}H${l + 4}Z`, upright(darker(colour, 0.06))) +
    line(d`M${l + 8} ${y - h + 46}H${r - 8}`, darker(colour, 0.24), 3) +
    shape(d`M${x - w * 0.22} ${y - h * 0.74}h${w * 0.44}v${h * 0.56}h${-w * 0.44}z`, PAPER) +
    column(name, x, y - h * 0.74 + size * 0.9, size, INK) +
    seal(x, y - h * 0.18 - size * 0.75, size * 0.75)
  )
}
