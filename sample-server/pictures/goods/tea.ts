/*
 * Draws the teas, in tins, pouches, jars and glasses, and the things to brew and serve them with.
 * Each entry is a function that joins SVG parts from back to front, so packages come before the
 * leaves, cups and blossoms in front of them. Vessels are given by a middle, a base line and a
 * profile of radius and height pairs, and a surface such as a rim or the tea sits at the base less
 * its height. Colours go through the paint helpers, which name a gradient by its colour.
 */
import { darker, lighter, lying, round, upright } from '../paint'
import {
  type Profile,
  TILT,
  blossoms,
  box,
  cast,
  column,
  d,
  disc,
  dots,
  gloss,
  grains,
  group,
  leaves,
  line,
  oval,
  rect,
  seal,
  shape,
  stand,
  turned,
  twig,
} from '../shapes'
import { bowl, dish, glass, jar, pot, pouch, tin } from '../vessels'
import { type Goods, onTable } from './good'

const CELADON = '#a9c6b6'
/**
 * Shared by the tasting cups and the tea tray, so that the same tea shows in all their bowls.
 */
const TEA = '#d8ad55'
/**
 * The tray's sunken floor and its slats are a darker and a lighter mix of this, so changing it
 * recolours the whole tray.
 */
const BAMBOO = '#d9b27c'

/**
 * The keys are the names that drawGood looks up. A key must not end in -2, -3 or -4, since that
 * ending is read as the number of a detail.
 */
export const tea: Goods = {
  longjing: onTable(
    'sage',
    () => tin(340, 660, 165, 460, '#5f7f5d', '龙井') + leaves(605, 700, 105, '#93a24e', { count: 84 }),
  ),
  'red-tea': onTable(
    'blush',
    () =>
      twig([560, 560, 600, 470, 660, 380, 680, 280, 740, 190], 1, '#6b4638', 8) +
      blossoms([606, 462, 26, 668, 372, 30, 690, 268, 24, 640, 410, 18, 738, 192, 20], '#f2b7b0', '#c64b4b') +
      tin(330, 650, 200, 330, '#8d3d36', '红梅') +
      bowl(640, 700, 88, 92, '#fbf4ea', '#b3502c'),
  ),
  jasmine: onTable(
    'mist',
    () =>
      pouch(360, 670, 370, 530, '#f3ece0', '茉莉花茶') +
      leaves(610, 716, 84, '#6d7c4d', { count: 50, curl: 0.9, seed: 4 }) +
      blossoms([560, 690, 30, 640, 668, 34, 700, 724, 30, 500, 732, 24], '#ffffff', '#e9d48a'),
  ),
  'white-tea': onTable('oat', () => {
    // Used twice: a flat copy moved 30 right and 6 up shows the thickness of the cake, then the
    // lit face goes over it.
    const cake = (fill: string, more = '') => oval(370, 400, 234, 234, fill, more)
    // The wooden holder comes after the cake and hides its lower edge: the cake reaches down to
    // 400 + 234 = 634, the holder starts at 560.
    return (
      cast(370, 640, [120, 460, 210, 240, 60, 0]) +
      cake('#cbbfa9', 'transform="translate(30 -6)"') +
      cake(lying('#faf5ea')) +
      line('M370 192a208 208 0 1 0 .1 0', '#7d8f6a', 4) +
      shape(
        'M196 470Q270 360 330 430Q400 300 470 400Q510 380 546 470A208 208 0 0 1 196 470',
        '#7d8f6a',
        'opacity=".28"',
      ) +
      column('老白茶', 370, 262, 62, '#3a332c') +
      seal(370, 508, 46) +
      shape('M180 610 236 560 300 634H520L560 560 606 606 566 668H216Z', upright('#a3714a')) +
      turned(640, 712, [86, 34, 88, 0], round('#8a7b57')) +
      leaves(640, 684, 76, '#a3936a', { count: 60, size: 30 })
    )
  }),
  'rock-tea': onTable(
    'oat',
    () =>
      box(450, 690, [270, 200, 400], '#45403d', {
        onFront:
          rect(0, 250, 270, 26, '#c79a4f') +
          rect(90, 70, 90, 230, '#f6eddc') +
          column('岩茶', 135, 100, 50, '#3a332c') +
          seal(135, 262, 34),
        onSide: rect(0, 250, 200, 26, '#a67d3c'),
      }) +
      bowl(630, 730, 78, 80, '#4c4642', '#a8501f') +
      leaves(250, 742, 70, '#54443a', { count: 44, curl: 0.8, width: 0.2 }),
  ),
  'osmanthus-oolong': onTable(
    'blush',
    () =>
      jar(
        380,
        660,
        175,
        370,
        turned(380, 654, [162, 300, 162, 0], round('#4f5a3c')) +
          grains(380, 520, [290, 290], 24, '#6d7a4e', { count: 56 }) +
          grains(380, 520, [290, 290], 20, '#39432c', { count: 30, seed: 8 }) +
          grains(380, 520, [296, 296], 9, '#efb93e', { count: 44, seed: 5 }),
        '#b98a5a',
        '桂花乌龙',
      ) +
      leaves(640, 716, 76, '#6d7a4e', { count: 40, size: 20, width: 0.7 }) +
      grains(640, 706, [150, 40], 10, '#efb93e', { count: 26 }),
  ),
  chrysanthemum: onTable('mist', () => {
    // The glass rises 380 from its base at 670, so its rim is at 290. The tea inside has its own,
    // narrower profile and has to stay within this one.
    const body: Profile = [138, 380, 134, 200, 124, 0]
    // The tea's fill is what round('#e9bd5c') returns, written out: the letter r and six
    // lower-case hex digits, the form that gradientsOf searches for. The disc at 368 is the tea's
    // surface, its base 664 less the height 296.
    return (
      glass(
        370,
        670,
        body,
        turned(370, 664, [128, 296, 124, 160, 116, 0], 'url(#re9bd5c)', 'opacity=".8"') +
          disc(370, 368, 128, '#f4d68c') +
          blossoms(
            [300, 372, 40, 380, 366, 46, 446, 376, 34, 330, 480, 44, 420, 560, 40],
            '#fff3c4',
            '#d99a2b',
            11,
          ),
      ) + blossoms([560, 700, 34, 640, 676, 38, 690, 730, 34, 600, 752, 28], '#f7e3a1', '#cf8f26', 11)
    )
  }),

  'celadon-pot': onTable(
    'oat',
    () => pot(345, 610, 200, 260, CELADON) + bowl(640, 690, 90, 98, CELADON, '#dcb95e'),
  ),
  'clay-pot': onTable(
    'blush',
    () =>
      stand(400, 640, [300, 20, 300, 0], '#8a5f45') +
      disc(400, 620, 300, lying('#a3755a')) +
      pot(375, 620, 214, 220, '#a2553a', { lid: 0.66 }),
  ),
  gaiwan: onTable('mist', () => {
    const white = '#f7f5ef'
    // The top pair, radius 180 at height 210, puts the rim at 672 - 210 = 462, where the two discs
    // for the rim and the inside are drawn. A new height or radius here means new discs as well.
    const body: Profile = [180, 210, 166, 150, 126, 66, 84, 24, 80, 0]
    // The parts are placed at their own size and enlarged together: the middle 390 lands at 390 *
    // 1.2 - 80 = 388 and the saucer's 690 at 708. The blue hills follow the body they are painted
    // on, and the lid comes after the rim discs so that it covers them.
    return group(
      'translate(-80 -120) scale(1.2)',
      dish(390, 690, 230, white) +
        turned(390, 672, body, round(white)) +
        shape(
          'M250 580Q300 490 350 550Q396 470 446 540Q490 500 528 572Q480 610 390 612Q300 612 250 580',
          '#5f7f9c',
          'opacity=".55"',
        ) +
        shape(
          'M268 596Q330 540 400 584Q460 556 514 588Q460 616 390 616Q310 614 268 596',
          '#3f5f7e',
          'opacity=".6"',
        ) +
        dots([470, 510], 26, '#d2694e') +
        disc(390, 462, 182, lighter(white, 0.6)) +
        disc(390, 462, 172, '#cfccc4') +
        turned(390, 452, [40, 96, 104, 76, 158, 30, 164, 0], round(white)) +
        turned(390, 360, [44, 34, 34, 16, 36, 0], round(white)) +
        disc(390, 326, 44, lighter(white, 0.5)) +
        disc(390, 326, 34, '#d9d6ce') +
        gloss(390, 672, [172, 180, 140, 90], 14, 0.8),
    )
  }),
  pitcher: onTable('oat', () => {
    const body: Profile = [130, 360, 118, 300, 150, 180, 154, 90, 116, 0]
    // The handle is one path stroked twice, a broad pale band and a thin grey line along its
    // middle, and it lies behind the glass. The tea's surface at 452 is its base 662 less the
    // height 210.
    return (
      line('M236 360C100 330 110 560 236 540', '#ffffff', 30, 'opacity=".6"') +
      line('M236 360C100 330 110 560 236 540', '#b9c3c2', 3, 'opacity=".8"') +
      glass(
        370,
        670,
        body,
        turned(370, 662, [138, 210, 144, 90, 108, 0], round('#d9a441'), 'opacity=".88"') +
          disc(370, 452, 138, '#ebc677'),
      ) +
      shape('M476 300 540 276 496 340Z', '#fff', 'opacity=".7"') +
      line('M240 310a130 31 0 1 0 260 0a130 31 0 1 0 -260 0', '#fff', 6) +
      bowl(640, 716, 78, 84, '#fbf7ef', '#dcae52')
    )
  }),
  'tasting-cups': onTable(
    'sage',
    () =>
      bowl(270, 470, 104, 120, '#3f5570', TEA) +
      bowl(530, 470, 104, 120, '#f5efe3', TEA) +
      bowl(156, 610, 110, 126, '#b8694a', TEA) +
      bowl(400, 630, 110, 126, CELADON, TEA) +
      bowl(644, 610, 110, 126, '#4a4542', TEA),
  ),
  'tea-tray': onTable(
    'mist',
    () =>
      box(500, 700, [520, 400, 54], BAMBOO, {
        turn: 0.45,
        onTop:
          rect(24, 24, 472, 352, darker(BAMBOO, 0.3), 6) +
          line(
            Array.from({ length: 10 }, (_, i) => d`M42 ${46 + i * 34}H478`).join(''),
            lighter(BAMBOO, 0.22),
            26,
          ),
      }) +
      pot(335, 560, 136, 168, '#6f5648') +
      bowl(610, 560, 58, 62, '#f5efe3', TEA) +
      bowl(478, 616, 58, 62, '#f5efe3', TEA),
  ),
  kettle: onTable('blush', () => {
    // The body, lid, spout, handle bar and knobs take their shades from this one colour.
    const iron = '#4b4a4c'
    // Five rings of eleven knobs, flattened to one list of x, y pairs for dots.
    const knobs = [70, 98, 126, 154, 182].flatMap((h, row) =>
      Array.from({ length: 11 }, (_, i) => {
        // Knob 5 of an even ring faces the viewer at angle 0. Odd rings turn by half a step,
        // 0.125, so their knobs fall between those of the next ring. The widest angle is 1.375,
        // still under a quarter turn, which keeps the knobs on the front.
        const angle = (i - 5 + (row % 2) / 2) * 0.25
        // Follows the belly of the kettle: 200 at height 126, and about 190 at heights 70 and 182.
        const r = 200 - ((h - 126) / 30) ** 2 * 3
        // The sine spreads the knobs sideways; the cosine times TILT lowers those nearer the
        // viewer, so a ring looks curved. At angle 0 and height 126 the knob is at x 380, y 524 +
        // 200 * TILT.
        return [380 + Math.sin(angle) * r, 650 - h + Math.cos(angle) * r * TILT]
      }).flat(),
    )
    // The handle and the spout come before the body, which hides where they join it. The knobs are
    // drawn twice, first larger, darker and moved by 3 in both x and y as a shadow. The lid goes
    // on last, over the dark opening.
    return (
      line('M232 440C200 130 560 130 528 440', darker(iron, 0.2), 20) +
      line('M276 268C320 208 440 208 484 268', '#8a5f45', 30) +
      shape('M540 560C610 560 600 470 668 432L700 456C660 510 660 620 540 626Z', upright(iron)) +
      oval(685, 442, 20, 9, '#232224', 'transform="rotate(36 685 442)"') +
      stand(380, 660, [110, 250, 176, 214, 200, 130, 184, 50, 130, 0], iron) +
      dots(
        knobs.map((value) => value + 3),
        13,
        darker(iron, 0.4),
      ) +
      dots(knobs, 11, lighter(iron, 0.24)) +
      disc(380, 412, 114, '#2b2a2c') +
      turned(380, 412, [30, 34, 90, 22, 108, 0], round(iron)) +
      turned(380, 382, [18, 40, 24, 26, 12, 0], round('#b98a5a'))
    )
  }),
}
