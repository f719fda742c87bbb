import { darker, fading, inside, lighter, lying, round, spot } from './paint'

/** Everything stands on one table and is seen from a little above: a circle on it is this much flatter. */
export const TILT = 0.24

/** x, y, x, y … */
export type Points = number[]
/** The outline of a turned thing from top to bottom: radius and height above its foot, again and again. */
export type Profile = number[]

type Point = [x: number, y: number]
export const pairs = (numbers: number[]): Point[] =>
  Array.from({ length: numbers.length / 2 }, (_, i) => [numbers[2 * i]!, numbers[2 * i + 1]!])

export const SHADE = '#5b4033'

const short = (value: unknown) => {
  if (typeof value !== 'number') return value
  return Math.abs(value) < 60 ? Math.round(value * 10) / 10 : Math.round(value)
}
/** Path data and attributes with short numbers. */
export const d = (parts: TemplateStringsArray, ...values: (number | string)[]): string =>
  String.raw({ raw: parts }, ...values.map(short))

export const shape = (path: string, fill: string, more = ''): string =>
  `<path d="${path}" fill="${fill}"${more && ` ${more}`}/>`
export const line = (path: string, colour: string, width: number, more = ''): string =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${short(width)}"${more && ` ${more}`}/>`
export const oval = (x: number, y: number, rx: number, ry: number, fill: string, more = ''): string =>
  d`<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"${more && ` ${more}`}/>`
/** A horizontal disc. */
export const disc = (x: number, y: number, r: number, fill: string, more = ''): string =>
  oval(x, y, r, r * TILT, fill, more)
export const rect = (x: number, y: number, w: number, h: number, fill: string, r = 0, more = ''): string =>
  d`<rect x="${x}" y="${y}" width="${w}" height="${h}"${r ? d` rx="${r}"` : ''} fill="${fill}"${more && ` ${more}`}/>`
export const group = (transform: string, content: string): string =>
  `<g transform="${transform}">${content}</g>`
export const at = (x: number, y: number, content: string, scale = 1, turn = 0): string =>
  group(
    d`translate(${x} ${y})${turn ? d` rotate(${turn})` : ''}${scale === 1 ? '' : ` scale(${scale})`}`,
    content,
  )
const polygon = (points: Point[]): string => `M${points.map(([x, y]) => d`${x} ${y}`).join('L')}Z`
/** Round dots in one path. */
export function dots(points: Points, size: number, colour: string): string {
  let pen = [0, 0]
  const steps = pairs(points.map(Math.round)).map(([x, y]) => {
    const step = `m${x - pen[0]!} ${y - pen[1]!}z`
    pen = [x, y]
    return step
  })
  return line(steps.join(''), colour, size)
}

/** The same numbers between 0 and 1 for the same seed. */
export function dice(seed: number): () => number {
  let state = seed * 7919 + 17
  return () => {
    state = (state * 48271) % 2147483647
    return state / 2147483647
  }
}

/** Grains or speckles, spread over a rectangle around x, y. */
export function grains(
  x: number,
  y: number,
  [w, h]: [number, number],
  size: number,
  colour: string,
  { count = 30, seed = 3 } = {},
): string {
  const next = dice(seed)
  const place = () => [x + (next() - 0.5) * w, y + (next() - 0.5) * h]
  return dots(Array.from({ length: count }, place).flat(), size, colour)
}

/** Berries and the like: round, with light on them. */
export function berries(points: Points, size: number, colour: string): string {
  const lit = (up: number, share: number, c: string) =>
    dots(
      points.map((value) => value - size * up),
      size * share,
      c,
    )
  return lit(0, 1, darker(colour, 0.3)) + lit(0.06, 0.8, colour) + lit(0.2, 0.22, lighter(colour, 0.5))
}

/** Flowers from above, round petals around a heart: x, y and radius of each. */
export function blossoms(places: number[], colour: string, heart = '#e0a83a', petals = 5): string {
  let flowers = ''
  for (let i = 0; i < places.length; i += 3) {
    const [x, y, r] = places.slice(i, i + 3) as [number, number, number]
    const ring = (far: number, dy = 0) =>
      Array.from({ length: petals }, (_, petal) => {
        const angle = (petal / petals) * 6.283 + x
        return [x + Math.cos(angle) * far, y + dy + Math.sin(angle) * far]
      }).flat()
    const size = (r * 4.2) / petals + r * 0.12
    flowers +=
      dots(ring(r * 0.62, r * 0.16), size, darker(colour, 0.16)) +
      dots(ring(r * 0.6), size * 0.94, colour) +
      dots([x, y], r * 0.5, heart)
  }
  return flowers
}

/** A smooth curve on through the points; the first is where the pen is. */
function through(points: Point[]): string {
  let path = ''
  for (let i = 0; i < points.length - 1; i++) {
    const [a, b] = [points[i]!, points[i + 1]!]
    const [before, after] = [points[i - 1] ?? a, points[i + 2] ?? b]
    const steps = [0, 1].flatMap((axis) => {
      const pen = Math.round(a[axis]!)
      const leave = a[axis]! + (b[axis]! - before[axis]!) / 6
      const arrive = b[axis]! - (after[axis]! - a[axis]!) / 6
      return [leave, arrive, b[axis]!].map((value) => Math.round(value) - pen)
    })
    path += `c${[0, 3, 1, 4, 2, 5].map((index) => steps[index]).join(' ')}`
  }
  return path
}

/** A body turned on the wheel or lathe, with its foot at x, y. */
export function turned(x: number, y: number, profile: Profile, fill: string, more = ''): string {
  const left = pairs(profile).map(([r, h]): Point => [x - r, y - h])
  const right = pairs(profile)
    .map(([r, h]): Point => [x + r, y - h])
    .reverse()
  const [top, foot] = [profile[0]!, profile.at(-2)!]
  return shape(
    d`M${left[0]![0]} ${left[0]![1]}${through(left)}A${foot} ${foot * TILT} 0 0 0 ${right[0]![0]} ${right[0]![1]}${through(right)}A${top} ${top * TILT} 0 0 0 ${left[0]![0]} ${left[0]![1]}`,
    fill,
    more,
  )
}

/** The reflection of the window on a glazed body. */
export const gloss = (x: number, y: number, profile: Profile, width = 12, opacity = 0.45): string => {
  const points = pairs(profile).map(([r, h]): Point => [x - r * 0.68, y - h + r * TILT * 0.7])
  return line(d`M${points[0]![0]} ${points[0]![1]}${through(points)}`, '#fff', width, `opacity="${opacity}"`)
}

/** The shadow that a turned thing throws on the table, away from the window. */
export function cast(x: number, y: number, profile: Profile): string {
  const side = (sign: number) =>
    pairs(profile).map(([r, h]): Point => [x + h * 0.62 + r * 0.3, y - h * 0.09 + sign * r * TILT * 0.95])
  const [far, near] = [side(-1), side(1).reverse()]
  const [top, foot] = [profile[0]!, profile.at(-2)!]
  return (
    shape(
      d`M${far[0]![0]} ${far[0]![1]}${through(far)}A${foot} ${foot * TILT} 0 0 0 ${near[0]![0]} ${near[0]![1]}${through(near)}A${top} ${top * TILT} 0 0 0 ${far[0]![0]} ${far[0]![1]}`,
      fading(SHADE),
    ) + disc(x + 4, y + 3, foot * 1.2 + 8, spot(SHADE))
  )
}

/** A turned body in one colour that stands on the table. */
export const stand = (x: number, y: number, profile: Profile, colour: string): string =>
  cast(x, y, profile) + turned(x, y, profile, round(colour))

/** The mouth of a vessel: a rim, the inside, and what is in it. */
export const mouth = (x: number, y: number, r: number, colour: string, content = '', wall = 6): string =>
  disc(x, y, r, lighter(colour, 0.5)) +
  disc(x, y, r - wall, content ? darker(colour, 0.16) : inside(colour)) +
  (content && disc(x, y + r * TILT * 0.14, (r - wall) * 0.86, lying(content)))

/** A label around a turned body. */
export function label(
  x: number,
  y: number,
  r: number,
  top: number,
  foot: number,
  fill: string,
  width = 0.7,
): string {
  const half = r * width
  const dip = r * TILT * Math.sqrt(1 - width * width)
  const arc = d`${r} ${r * TILT}`
  return shape(
    d`M${x - half} ${y - top + dip}A${arc} 0 0 0 ${x + half} ${y - top + dip}V${y - foot + dip}A${arc} 0 0 1 ${x - half} ${y - foot + dip}Z`,
    fill,
  )
}

const SERIF = "'Songti SC','Noto Serif CJK SC',serif"
export const SANS = "'PingFang SC','Noto Sans CJK SC',sans-serif"

/** Writing from top to bottom; x, y is the middle of the first character. */
export const column = (
  text: string,
  x: number,
  y: number,
  size: number,
  colour: string,
  gap = 1.12,
): string =>
  d`<text font-family="${SERIF}" font-weight="600" font-size="${size}" fill="${colour}" text-anchor="middle">` +
  [...text].map((sign, i) => d`<tspan x="${x}" y="${y + size * (0.36 + i * gap)}">${sign}</tspan>`).join('') +
  '</text>'

/** The mark of the shop: two hills and a sun. */
export const seal = (x: number, y: number, size: number, colour = '#b8402f'): string =>
  at(
    x - size / 2,
    y - size / 2,
    rect(0, 0, 40, 40, colour, 8) +
      shape('M5 30 15 15l6 8 5-6 9 13z', '#fff6ea') +
      '<circle cx="27" cy="11" r="3.5" fill="#fff6ea"/>',
    short(size / 40) as number,
  )

/** A box with its nearest corner down at x, y: its front to the left of it, its side to the right. */
export function box(
  x: number,
  y: number,
  [front, side, height]: [front: number, side: number, height: number],
  colour: string,
  { turn = 0.5, onFront = '', onTop = '', onSide = '' } = {},
): string {
  const [a, b] = [Math.cos(turn), Math.sin(turn)]
  const along = (length: number): Point => [-length * a, -length * b * TILT]
  const back = (length: number): Point => [length * b, -length * a * TILT]
  const [f, s] = [along(front), back(side)]
  const face = (points: Point[], fill: string) =>
    shape(polygon(points), fill, `stroke="${fill}" stroke-width="4"`)
  const onto = (from: Point, u: Point, v: Point, content: string) =>
    content &&
    group(
      `matrix(${[...u, ...v, ...from].map((value) => Math.round(value * 1000) / 1000).join(' ')})`,
      content,
    )
  const fall: Point = [height * 0.62, -height * 0.09]
  const corner = (...parts: Point[]) =>
    parts.reduce((sum, part) => [sum[0] + part[0], sum[1] + part[1]], [0, 0] as Point)
  return at(
    x,
    y,
    shape(polygon([f, [0, 0], fall, corner(s, fall), corner(f, s, fall)]), fading(SHADE)) +
      line(polygon([f, [0, 0], s]).slice(0, -1), SHADE, 14, 'opacity=".12"') +
      face([f, [0, 0], [0, -height], [f[0], f[1] - height]], lighter(colour, 0.06)) +
      face([[0, 0], s, [s[0], s[1] - height], [0, -height]], darker(colour, 0.2)) +
      face(
        [
          [f[0], f[1] - height],
          [0, -height],
          [s[0], s[1] - height],
          [f[0] + s[0], f[1] + s[1] - height],
        ],
        lighter(colour, 0.3),
      ) +
      onto([f[0], f[1] - height], [a, b * TILT], [0, 1], onFront) +
      onto([0, -height], [b, -a * TILT], [0, 1], onSide) +
      onto([f[0] + s[0], f[1] + s[1] - height], [a, b * TILT], [-b, a * TILT], onTop),
  )
}

/** A twig along a curve with leaves on both sides, each with a lit and a shaded half. */
export function twig(stem: Points, leaf: number, colour: string, width = 4): string {
  const points = pairs(stem)
  let lit = ''
  let shaded = ''
  points.slice(1).forEach(([x, y], i) => {
    const [px, py] = points[i]!
    const direction = Math.atan2(y - py, x - px)
    const size = leaf * (1 - ((i + 1) / points.length) * 0.3)
    for (const side of i === points.length - 2 ? [0] : [-0.85, 0.85]) {
      const [tx, ty] = [Math.cos(direction + side) * size, Math.sin(direction + side) * size]
      const [nx, ny] = [-ty * 0.3, tx * 0.3]
      lit += d`M${x} ${y}q${tx / 2 + nx} ${ty / 2 + ny} ${tx} ${ty}`
      shaded += d`M${x} ${y}q${tx / 2 - nx} ${ty / 2 - ny} ${tx} ${ty}`
    }
  })
  return (
    line(d`M${points[0]![0]} ${points[0]![1]}${through(points)}`, darker(colour, 0.3), width) +
    shape(lit, lighter(colour, 0.12)) +
    shape(shaded, darker(colour, 0.14))
  )
}

/** A heap of tea leaves; the narrower, the more they look like needles. */
export function leaves(
  x: number,
  y: number,
  r: number,
  colour: string,
  { count = 60, size = 34, width = 0.16, curl = 0.5, seed = 1 } = {},
): string {
  const next = dice(seed)
  const strokes = ['', '', '']
  for (let i = 0; i < count; i++) {
    const far = Math.sqrt(next()) * (1 - (i / count) * 0.35)
    const [angle, lean, bend] = [next() * 6.28, next() * 6.28, (next() - 0.5) * 2 * curl]
    const [dx, dy] = [Math.cos(lean) * size, Math.sin(lean) * size * 0.5]
    const px = Math.round(x + Math.cos(angle) * far * r - dx / 2)
    const py = Math.round(y + Math.sin(angle) * far * r * TILT - (1 - far) * r * 0.3 * (i / count) - dy / 2)
    strokes[Math.floor((i / count) * 3)] +=
      `M${px} ${py}q${[dx / 2 - dy * bend, dy / 2 + dx * bend * 0.6, dx, dy].map(Math.round).join(' ')}`
  }
  return (
    disc(x + 8, y + 6, r * 1.25, spot(SHADE)) +
    [darker(colour, 0.32), colour, lighter(colour, 0.25)]
      .map((c, i) => line(strokes[i]!, c, size * width))
      .join('')
  )
}
