/*
 * Holds the drawings of the food goods, keyed by name, with helpers for shapes that repeat. An
 * entry is made by onTable or fromAbove, which stores tone, view and drawing function; the markup
 * is built when draw is called. Parts are joined from back to front, since later SVG elements
 * cover earlier ones, so their order decides what hides what. Table goods stand around 400, 680,
 * the point by which put in covers.ts places them.
 */
import { lighter, lying, round, upright } from '../paint'
import {
  type Points,
  at,
  berries,
  blossoms,
  box,
  cast,
  column,
  d,
  disc,
  dots,
  grains,
  line,
  oval,
  pairs,
  rect,
  seal,
  shape,
  turned,
  twig,
} from '../shapes'
import { bottle, dish, jar, tin } from '../vessels'
import { type Goods, fromAbove, onTable } from './good'
import { laid, ring } from './laid'

/**
 * Shared by the honey in the jar and the spill beside it, so both change together.
 */
const AMBER = '#e6b04e'
const KRAFT = '#d8b88c'

/**
 * The cube is defined once at the origin and repeated with use, whose x and y shift it. Places run
 * from back to front: osmanthus-cake lists three cubes, then two, then one, so the upper ones
 * cover those they rest on. Its id must stay unique within the finished picture.
 */
const cubes = (places: Points) =>
  `<defs><g id="cube">${box(0, 0, [118, 118, 84], '#ecc472', {
    turn: 0.7,
    onTop: grains(59, 59, [86, 86], 13, '#f7a823', { count: 8 }),
  })}</g></defs>` +
  pairs(places)
    .map(([x, y]) => `<use href="#cube" x="${x}" y="${y}"/>`)
    .join('')

/**
 * The side is given as pairs of radius and height, and the disc closes it at the same height, 46,
 * and radius, 0.88 r. Change them together or the top comes loose. walnut-cookies piles five of
 * them 50 apart, shifted by -8, -5, -2, 1 and 4 so that the stack looks uneven.
 */
const cookie = (x: number, y: number, r = 140) =>
  turned(x, y, [r * 0.88, 46, r * 0.99, 34, r, 16, r * 0.94, 0], round('#dba45f')) +
  disc(x, y - 46, r * 0.88, lying('#e9bd7c'))

/** A slice of a citrus fruit. */
const slice = (x: number, y: number, r: number, colour: string) =>
  laid(ring(x, y, r), colour, 7) +
  shape(ring(x, y, r * 0.88), '#fff3d9') +
  Array.from({ length: 8 }, (_, i) => {
    // Turns an angle and a share of the radius into a point, so the segments scale with the slice.
    const a = (angle: number, far: number) =>
      d`${x + Math.cos(angle) * far * r} ${y + Math.sin(angle) * far * r}`
    // Eight segments share a full turn, 6.283 radians, so they start about 0.785 apart; the 0.09
    // centres them in their shares.
    const from = (i / 8) * 6.283 + 0.09
    // A segment starts near the centre, at 0.12 of the radius, and spans 0.6 radians at 0.76, its
    // outer edge bent towards 0.9. With starts 0.785 apart, about 0.185 is left as the pale wall
    // between two. The joined string is then wrapped whole into a single shape by the replace
    // below.
    return `M${a(from + 0.3, 0.12)}L${a(from, 0.76)}Q${a(from + 0.3, 0.9)} ${a(from + 0.6, 0.76)}Z`
  })
    .join('')
    .replace(/^.*$/, (path) => shape(path, lighter(colour, 0.12)))

/**
 * The keys are the names goods are asked for by; covers.ts and categories.ts use several of them,
 * so a rename has to reach those files too.
 */
export const food: Goods = {
  'osmanthus-cake': onTable(
    'sage',
    () =>
      dish(400, 670, 320, '#fbf7ee') +
      cubes([270, 636, 420, 660, 572, 640, 350, 562, 500, 566, 424, 486]) +
      twig([770, 760, 700, 742, 630, 736, 560, 746], 80, '#5f8256') +
      grains(660, 736, [120, 36], 17, '#f0ad35', { count: 18 }),
  ),
  'mung-bean-cake': fromAbove('blush', () => {
    const cake = (x: number, y: number) => {
      // Eight petal centres on a circle of 52, flattened to x, y, x, y as dots expects: the first
      // is at x + 52, y and the third close to x, y + 52.
      const petals = Array.from({ length: 8 }, (_, i) => {
        const angle = (i / 8) * 6.283
        return [x + Math.cos(angle) * 52, y + Math.sin(angle) * 52]
      }).flat()
      // Adding 7 to each number of the flat list moves the darker petals right and down, as a
      // shadow. The last ring is smaller and shifted by 2 and 3, so the one beneath shows as a
      // rim, widest at the upper left.
      return (
        dots(
          petals.map((value) => value + 7),
          46,
          '#a9a367',
        ) +
        dots(petals, 44, '#cfcb8e') +
        shape(ring(x, y, 54), '#dad79f') +
        shape(ring(x, y, 30), '#c6c283') +
        shape(ring(x + 2, y + 3, 27), '#d6d398')
      )
    }
    // The lines of the tray run midway between the cakes: 305 lies between 210 and 400, 495
    // between 400 and 590, and row 400 between 290 and 510.
    return (
      laid('M90 150H710V650H90Z', KRAFT, 18) +
      rect(112, 172, 576, 456, '#f7efe0', 6) +
      [210, 400, 590].map((x) => cake(x, 290) + cake(x, 510)).join('') +
      line('M305 172V628M495 172V628M112 400H688', '#e5d6ba', 6)
    )
  }),
  'walnut-cookies': onTable(
    'oat',
    () =>
      cast(360, 660, [150, 220, 170, 0]) +
      [0, 1, 2, 3, 4].map((i) => cookie(360 + ((i * 37) % 17) - 8, 660 - i * 50, 184)).join('') +
      line('M250 420l70 12M330 392l40 40 66-18M372 432l-10 22M440 430l60-4', '#b97f42', 7) +
      grains(360, 418, [200, 40], 8, '#4a3a30', { count: 16 }) +
      at(640, 640, cookie(0, 60, 110) + line('M-50 8l40 10 50-14M-10 18l6 20', '#b97f42', 6)),
  ),
  'dried-plums': onTable(
    'mist',
    () =>
      jar(
        380,
        670,
        170,
        330,
        turned(380, 664, [158, 270, 158, 0], round('#6e3a38')) +
          grains(380, 550, [270, 250], 54, '#8f4a44', { count: 30 }) +
          grains(376, 544, [260, 250], 40, '#a65f55', { count: 22, seed: 9 }) +
          grains(370, 540, [260, 250], 9, '#d69c8c', { count: 18, seed: 5 }),
        '#b98a5a',
        '话梅',
      ) +
      turned(380, 372, [166, 74, 176, 40, 196, -18], round('#c25a4a')) +
      disc(380, 298, 166, lying('#d4705f')) +
      line('M206 330a176 42 0 0 0 348 0', '#f3e4cc', 9) +
      berries([620, 700, 696, 716, 650, 746], 66, '#96504a'),
  ),
  'dried-fruit': fromAbove(
    'sage',
    () =>
      laid(ring(400, 400, 310), lying('#b67a4c'), 18) +
      shape(ring(400, 400, 272), lying('#8f5c39')) +
      slice(300, 280, 124, '#e8862e') +
      slice(520, 300, 112, '#efb93e') +
      slice(280, 510, 108, '#efb93e') +
      slice(500, 520, 128, '#e8862e') +
      slice(400, 400, 84, '#a9b356') +
      berries([400, 200, 600, 420, 180, 400, 390, 620], 60, '#a64c5c'),
  ),

  rice: onTable(
    'oat',
    () =>
      cast(360, 640, [90, 420, 200, 200, 180, 0]) +
      shape('M290 268C180 330 140 460 160 640Q360 720 560 640C580 460 540 330 430 268Z', upright('#efe3cd')) +
      shape('M430 268C540 330 580 460 560 640Q520 664 470 672C520 500 470 340 400 268Z', '#dccbae') +
      shape(
        'M290 268C250 210 240 180 256 150Q300 180 330 146Q364 176 396 146Q430 180 466 152C480 190 466 216 430 268Z',
        upright('#e6d7bc'),
      ) +
      line('M286 268Q360 290 434 268M288 280Q360 302 432 280', '#a0643f', 11) +
      line('M420 282q40 40 30 80M410 284q10 50-8 76', '#a0643f', 8) +
      line('M250 340Q210 440 214 560M320 330Q300 380 300 420', '#dccbae', 6) +
      column('新米', 360, 450, 74, '#3a332c') +
      seal(360, 620, 44) +
      box(680, 740, [130, 120, 84], '#d9b27c', { turn: 0.6, onTop: rect(10, 10, 110, 100, '#b98a5a') }) +
      turned(671, 630, [10, 40, 50, 26, 68, 0], round('#fffdf6')),
  ),
  noodles: fromAbove('blush', () => {
    // Drawn around its own origin, so that at can turn it about its middle and then place it. The
    // band covers the strands, and the name covers the band.
    const bundle = (x: number, turn: number, band: string, name: string) =>
      at(
        x,
        400,
        laid('M-74-300L74-294 66 0 76 300-72 306-66 0Z', '#f0dcae', 14) +
          line(
            'M-52-292 -48 292M-30-288 -28 298M-8-294V290M14-288 12 296M36-292 32 290M58-286 52 294',
            '#d9bd82',
            5,
          ) +
          laid('M-78-90H78V90H-78Z', band, 5) +
          column(name, 0, -50, 44, '#fff8ec'),
        1,
        turn,
      )
    return (
      bundle(190, -5, '#3f5b4b', '菠菜') +
      bundle(405, 3, '#b8694a', '鸡蛋') +
      bundle(615, -3, '#4d6685', '荞麦')
    )
  }),
  honey: onTable(
    'blush',
    () =>
      jar(
        350,
        660,
        186,
        270,
        turned(350, 654, [174, 224, 174, 0], round(AMBER)) +
          disc(350, 430, 174, lighter(AMBER, 0.35)) +
          grains(350, 450, [290, 50], 11, '#fff0b8', { count: 26 }),
        '#5d4636',
        '桂花蜜',
      ) +
      shape('M560 748Q640 770 720 742Q760 722 690 716Q600 708 560 748', AMBER) +
      line('M650 716 720 480', '#b98a5a', 16) +
      line('M626 700l48 14M620 718l50 14M618 736l44 12M634 682l42 12', '#a0703f', 17),
  ),
  'camellia-oil': onTable(
    'sage',
    () =>
      bottle(350, 700, 118, 580, '#4c5f3a', '#2f2c2a', '山茶油') +
      twig([700, 740, 650, 710, 590, 690, 530, 700], 96, '#55794e') +
      blossoms([640, 690, 58], '#fffdf8', '#eeb53c', 6),
  ),
  'soy-sauce': onTable(
    'oat',
    () =>
      bottle(340, 690, 132, 470, '#402a25', '#b8402f', '头道酱油') +
      dish(620, 720, 120, '#fbf7ee') +
      disc(620, 700, 78, '#4a2720') +
      oval(596, 694, 30, 6, '#8a5346'),
  ),
  'lotus-starch': onTable('mist', () => {
    // A petal grows upwards from 0, 0, so turning it keeps its base at 640, 690 and the petals
    // open like a fan.
    const petal = (turn: number, colour: string) =>
      at(640, 690, shape('M0 0C-46-40-30-110 0-140C30-110 46-40 0 0', colour), 1, turn)
    // The wide petals come first and the upright one, turned by 0, comes last, so the flower
    // closes towards the viewer.
    return (
      tin(330, 660, 180, 400, '#d99a94', '西湖藕粉') +
      oval(640, 700, 130, 30, '#7d9a6c') +
      [-80, 80, -52, 52].map((turn) => petal(turn, lying('#eeb3ae'))).join('') +
      [-26, 26, 0].map((turn) => petal(turn, lying('#f7cfc9'))).join('')
    )
  }),
}
