/*
 * Holds the drawings of the household goods, keyed by name, and the helpers for pegs, aprons,
 * folded cloth and basketwork that they use. Entries pair a tone and a view with a drawing
 * function, so nothing is painted until draw is called. A drawing joins markup from back to front:
 * what should be hidden, such as stems in a vase or the ends of a strap, is painted before what
 * hides it. Shades are mostly derived from a base colour with darker and lighter, so that changing
 * the base carries them along.
 */
import { darker, inside, lighter, lying, round, spot, upright } from '../paint'
import {
  TILT,
  at,
  blossoms,
  box,
  cast,
  column,
  d,
  disc,
  dots,
  gloss,
  grains,
  label,
  line,
  mouth,
  oval,
  rect,
  seal,
  shape,
  stand,
  turned,
  twig,
} from '../shapes'
import { bowl, glass, tin } from '../vessels'
import { type Good, type Goods, fromAbove, onTable, onWall } from './good'
import { laid, ring } from './laid'

/**
 * The wood colours are used plain or shifted: storage-box takes OAK for the lower box and a
 * lighter OAK for the upper.
 */
const OAK = '#d3a671'
const WALNUT = '#8a5f45'
const LEAF = '#6f9070'

/**
 * The shadow is painted first, a little larger and moved 8 right and 12 down, so it shows at the
 * lower right of the peg.
 */
const peg = (x: number, y: number) =>
  oval(x + 8, y + 12, 24, 24, '#5b4033', 'opacity=".2"') + oval(x, y, 22, 22, lying(OAK))

/**
 * Returns a finished good, already passed through onWall, so the three aprons in the table differ
 * just in tone and cloth and share this drawing.
 */
const apron = (tone: Good['tone'], cloth: string) =>
  onWall(tone, () => {
    // Strap, ties, pocket seams and folds share this shade, so they follow the cloth of each
    // apron.
    const dark = darker(cloth, 0.2)
    // The outline mirrors about x 400: 290 pairs with 510, 180 with 620 and 160 with 640. The band
    // at the neck repeats its first curve, from 290, 230 to 510, 230, so edit the two together.
    const body =
      'M290 230Q400 262 510 230C520 330 560 372 620 392L640 720Q400 752 160 720L180 392C240 372 280 330 290 230Z'
    // The strap and the ties are painted before the cloth, which covers the ends that lie on it;
    // the peg follows the strap and so sits over the loop. Pocket, seams and label come after the
    // cloth.
    return (
      line('M300 236C330 130 380 90 400 84C420 90 470 130 500 236', dark, 15) +
      peg(400, 84) +
      line('M184 410Q110 470 128 640M616 410Q690 470 672 640', dark, 13) +
      laid(body, upright(cloth), 14) +
      shape('M290 230Q400 262 510 230L513 262Q400 292 287 262Z', darker(cloth, 0.1)) +
      laid('M270 470H530L520 640H280Z', lighter(cloth, 0.1), 4) +
      line('M274 494H526M400 494V636', dark, 3, 'opacity=".5"') +
      line('M232 420Q214 560 220 716M572 420Q590 560 584 716', dark, 5, 'opacity=".3"') +
      rect(340, 330, 120, 44, '#f8f1e4', 4) +
      seal(400, 352, 30)
    )
  })

/** Folded cloth, seen from the front. */
const fold = (x: number, y: number, w: number, h: number, colour: string) =>
  shape(
    d`M${x + 14} ${y - h}H${x + w - h / 2}A${h / 2} ${h / 2} 0 0 1 ${x + w - h / 2} ${y}H${x + 14}Q${x - 6} ${y - h / 2} ${x + 14} ${y - h}Z`,
    upright(colour),
  ) + line(d`M${x + 12} ${y - h / 2}H${x + w - h * 0.7}`, darker(colour, 0.18), 3)

/** A basket that bulges a little between its brim and its foot. */
const woven = (x: number, y: number, [brim, foot, height]: [number, number, number], colour: string) => {
  // Collected first but returned after the body, so that the weave lies on top of it.
  let rows = ''
  // Rows start 12 below the brim and step down by 19 while they are more than 8 above the foot. A
  // height of 300 gives fifteen rows, from 288 down to 22.
  for (let h = height - 12, i = 0; h > 8; h -= 19, i++) {
    const share = h / height
    // A straight line from foot to brim plus a bulge of up to 10 at half height. With brim 250,
    // foot 190 and height 300, the row at 155 gets about 231, where a straight side would have
    // 221.
    const r = foot + (brim - foot) * share + Math.sin(share * 3.14) * 10
    // With sweep flag 0, the arc from left to right passes below its ends, which is the front of
    // the basket. Dashes repeat every 38, so the offset of 19 in odd rows puts their strands over
    // the gaps of the rows beside them.
    rows += line(
      d`M${x - r} ${y - h}A${r} ${r * TILT} 0 0 0 ${x + r} ${y - h}`,
      i % 2 ? darker(colour, 0.26) : lighter(colour, 0.2),
      9,
      `stroke-dasharray="16 22" stroke-dashoffset="${(i % 2) * 19}"`,
    )
  }
  // The profile lists radius and height from brim to foot; the point at 0.6 of the height gives
  // the body its own bulge, matching that of the rows.
  return stand(x, y, [brim, height, brim + 2, height * 0.6, foot, 0], colour) + rows
}

/**
 * Some entries hold numbers that belong together. The glaze of vase repeats the upper points of
 * the body's profile, from 56, 370 to 66, 280, so that it fits the neck. In candle the wax ends
 * 250 above its foot at 674, at the 424 where its disc lies and the wick starts. The shade of lamp
 * is filled by a gradient that its own markup defines under the id "lamp", so the two names must
 * agree.
 */
export const home: Goods = {
  vase: onTable(
    'sage',
    () =>
      twig([400, 330, 390, 250, 340, 180, 250, 130], 92, LEAF) +
      twig([405, 330, 440, 240, 520, 170, 610, 140], 92, '#5f8256') +
      twig([402, 330, 410, 230, 424, 160, 414, 100], 80, '#85a37c') +
      stand(400, 690, [56, 370, 48, 330, 66, 280, 150, 190, 160, 110, 110, 24, 92, 0], '#f3ece0') +
      turned(400, 690, [56, 370, 48, 330, 66, 280, 132, 206], round('#a9c6b6')) +
      gloss(400, 690, [110, 220, 154, 160, 150, 90], 16, 0.7) +
      mouth(400, 320, 56, '#a9c6b6', '', 8),
  ),
  'bud-vases': onTable(
    'blush',
    () =>
      line('M210 420Q200 300 236 210', '#6d8a5c', 7) +
      blossoms([238, 190, 56], '#f3b49f', '#c9694f', 7) +
      stand(210, 650, [26, 240, 24, 190, 84, 100, 90, 60, 64, 0], '#4d6685') +
      twig([400, 500, 410, 400, 400, 300, 430, 190], 66, LEAF) +
      stand(400, 690, [30, 200, 60, 176, 96, 110, 80, 30, 60, 0], '#f3ece0') +
      line('M590 380Q610 260 580 150M592 340Q630 290 650 220', '#6d8a5c', 7) +
      dots([580, 150, 574, 180, 590, 206, 650, 220, 640, 250], 36, '#f0c04e') +
      stand(590, 650, [24, 290, 22, 230, 56, 170, 66, 90, 70, 0], '#b8694a') +
      gloss(210, 650, [76, 116, 86, 60], 11) +
      gloss(400, 690, [80, 140, 90, 90], 11) +
      gloss(590, 650, [52, 170, 66, 60], 11),
  ),
  candle: onTable(
    'oat',
    () =>
      oval(390, 270, 270, 270, spot('#ffd98a')) +
      glass(
        390,
        680,
        [165, 320, 165, 0],
        turned(390, 674, [154, 250, 154, 0], round('#f4e3c4')) + disc(390, 424, 154, lying('#fbf0d8')),
      ) +
      oval(390, 424, 70, 16, '#fff8e2') +
      line('M390 424V384', '#4a3a30', 7) +
      shape('M390 262C420 320 424 350 416 370C408 392 372 392 364 370C356 350 360 320 390 262Z', '#f6a83c') +
      shape('M390 312C404 344 406 358 402 370C396 382 384 382 378 370C374 358 376 344 390 312Z', '#fff2bd') +
      label(390, 680, 165, 196, 50, '#f8f1e4', 0.56) +
      column('山月', 390, 534, 46, '#3a332c') +
      seal(390, 646, 24),
  ),
  incense: onTable(
    'mist',
    () =>
      line('M520 300C470 230 560 190 520 120C500 80 530 50 540 30', '#fff', 15, 'opacity=".75"') +
      tin(220, 640, 92, 420, '#3f5b4b', '松风') +
      line('M520 620V310', '#7a5a44', 8) +
      line('M520 318v-10', '#e2663c', 9) +
      stand(520, 690, [190, 40, 200, 26, 170, 0], '#4a4542') +
      disc(520, 650, 190, lighter('#4a4542', 0.3)) +
      disc(520, 651, 182, lying('#e6dccb')) +
      line('M380 652q70-22 140 0t140 0M410 668q60-14 110 0t110 0', '#cdbfa8', 4) +
      line('M520 646V560', '#7a5a44', 8) +
      shape('M560 652Q580 606 612 612Q650 606 660 654Z', upright('#8d9a94')),
  ),

  napkins: fromAbove('sage', () => {
    // The square runs from -210 to 210 around its own origin, so turning it leaves its centre at
    // 400, 400. The stitching stays 20 inside the edge.
    const cloth = (colour: string, turn: number) =>
      at(
        400,
        400,
        laid('M-210-210H210V210H-210Z', lying(colour), 10) +
          line('M-190-190H190V190H-190Z', lighter(colour, 0.45), 3, 'stroke-dasharray="10 8"') +
          line('M0-208V208', darker(colour, 0.16), 4),
        1,
        turn,
      )
    // The turns grow by 13 degrees, from -22 to 17, which fans the corners out evenly. The last
    // cloth lies on top, and the sprig is placed separately, so it doesn't turn with a cloth.
    return (
      cloth('#4d6685', -22) +
      cloth('#c98a6b', -9) +
      cloth('#a9c6b6', 4) +
      cloth('#efe4d2', 17) +
      at(400, 400, twig([-120, 90, -50, 40, 20, 0, 110, -70], 74, LEAF))
    )
  }),
  apron: apron('oat', '#d9c3a0'),
  'apron-blue': apron('mist', '#7d95aa'),
  'apron-tea': apron('blush', '#a8694f'),
  cushion: onTable(
    'mist',
    () =>
      oval(410, 650, 300, 40, spot('#5b4033')) +
      shape(
        'M130 170Q400 210 660 160Q700 160 690 210Q656 410 696 600Q700 660 640 650Q400 616 160 654Q104 660 112 600Q150 400 104 220Q96 168 130 170Z',
        lying('#e7d7bd'),
      ) +
      line(
        'M130 170Q400 210 660 160Q700 160 690 210Q656 410 696 600Q700 660 640 650Q400 616 160 654Q104 660 112 600Q150 400 104 220Q96 168 130 170Z',
        '#c9a987',
        7,
      ) +
      shape(
        'M140 520Q240 330 330 440Q430 270 530 420Q600 360 664 480L672 560Q690 630 640 630Q400 596 160 634Q126 630 140 520Z',
        '#8fae9a',
      ) +
      shape(
        'M136 580Q260 470 390 550Q510 470 674 560Q690 634 640 632Q400 598 160 636Q130 636 136 580Z',
        '#5f8371',
      ) +
      oval(540, 290, 46, 46, '#d2694e'),
  ),
  throw: onTable('blush', () => {
    // Nine threads, 9 apart, from 12 to 84 above the foot of the fold, which is 104 high. Their
    // slope goes from 6 down to 2 up, so they spread slightly.
    const fringe = (y: number, colour: string) =>
      line(Array.from({ length: 9 }, (_, i) => d`M126 ${y - 12 - i * 9}l-36 ${6 - i}`).join(''), colour, 5)
    // The feet at 660, 556 and 452 are 104 apart, the height of one fold, so the layers touch.
    // Change the height and the feet and fringes have to move with it. The twelve dotted lines on
    // the top fold are joined into one path before replace wraps them, which makes them a single
    // element.
    return (
      oval(420, 664, 330, 36, spot('#5b4033')) +
      fold(130, 660, 560, 104, '#c98a6b') +
      fringe(660, '#c98a6b') +
      fold(122, 556, 560, 104, '#efe4d2') +
      fringe(556, '#d9c8ad') +
      fold(134, 452, 548, 104, '#8fae9a') +
      fringe(452, '#8fae9a') +
      Array.from({ length: 12 }, (_, i) => d`M${170 + i * 38} 362v78`)
        .join('')
        .replace(/.+/, (path) => line(path, '#fff', 5, 'opacity=".3" stroke-dasharray="2 12"')) +
      rect(560, 500, 60, 80, '#f8f1e4', 3) +
      seal(590, 540, 34)
    )
  }),

  basket: onTable('sage', () => {
    const cane = '#c79a62'
    // The handle comes first, so the brim hides its ends and it seems to rise from behind. A foot
    // at 680 and a height of 300 put the brim at 380, where both discs lie; their radii, 256 and
    // 240, leave a lip of 16. The cloth comes last and spills over the opening.
    return (
      line('M230 380C210 130 590 130 570 380', darker(cane, 0.2), 24) +
      line('M234 370C216 140 584 140 566 370', lighter(cane, 0.2), 8, 'stroke-dasharray="16 14"') +
      woven(400, 680, [250, 190, 300], cane) +
      disc(400, 380, 256, lighter(cane, 0.3)) +
      disc(400, 380, 240, inside(cane)) +
      shape(
        'M180 396Q200 300 300 330Q360 270 430 330Q520 290 560 350Q620 350 622 390Q560 440 400 438Q240 438 180 396Z',
        upright('#f5eee1'),
      ) +
      line('M300 336Q330 380 320 420M440 334Q430 380 450 424M552 352Q530 380 536 412', '#d9ccb6', 5)
    )
  }),
  'storage-box': onTable('oat', () => {
    // Placed in the coordinates of the box's front, with w as its width: for 360 the plate runs
    // from 130 to 230. The frame is 6 larger on every side.
    const handle = (w: number) =>
      rect(w / 2 - 50, 40, 100, 40, '#f8f1e4', 4) +
      rect(w / 2 - 56, 34, 112, 52, 'none', 6, 'stroke="#b08b52" stroke-width="6"')
    // The width given to handle has to equal the first size of its box, or the plate sits off
    // centre. The upper box is painted second, so it covers the part of the lower lid it stands
    // on.
    return (
      box(480, 700, [360, 280, 190], OAK, { onFront: handle(360) }) +
      box(470, 500, [330, 250, 160], lighter(OAK, 0.2), {
        onFront: handle(330),
        onTop: line('M20 60H310M20 120H310M20 190H310', OAK, 4),
      })
    )
  }),
  'cutting-board': onTable(
    'mist',
    () =>
      shape(
        'M250 640V250Q250 200 300 200H350Q370 200 370 170V110Q370 70 410 70H430Q470 70 470 110V170Q470 200 490 200H540Q590 200 590 250V640Z',
        '#5b4033',
        'opacity=".18" transform="translate(34 -4)"',
      ) +
      shape(
        'M250 650V250Q250 200 300 200H350Q370 200 370 170V110Q370 70 410 70H430Q470 70 470 110V170Q470 200 490 200H540Q590 200 590 250V650Z',
        lying('#b67a4c'),
      ) +
      line(
        'M300 230Q290 430 306 640M350 240Q372 420 350 640M420 220Q410 420 430 640M490 240Q512 440 486 640M546 240Q536 440 550 640',
        '#9a6239',
        5,
        'opacity=".6"',
      ) +
      oval(420, 114, 20, 20, '#e3e9ec') +
      oval(660, 690, 96, 22, spot('#5b4033')) +
      oval(640, 640, 86, 66, lying('#efc13f')) +
      oval(180, 680, 74, 74, '#efc13f') +
      oval(180, 680, 62, 62, '#fff6d8') +
      line('M180 680v-50M180 680l46-18M180 680l30 40M180 680l-30 40M180 680l-46-18', '#f3d775', 24) +
      oval(180, 680, 8, 8, '#fff6d8'),
  ),
  stool: onTable(
    'blush',
    () =>
      oval(430, 700, 260, 34, spot('#5b4033')) +
      line('M330 360 300 640', darker(WALNUT, 0.3), 34) +
      line('M480 360 520 640', darker(WALNUT, 0.3), 34) +
      line('M250 370 200 690', WALNUT, 38) +
      line('M560 370 620 690', darker(WALNUT, 0.14), 38) +
      line('M228 560H594', darker(WALNUT, 0.1), 20) +
      turned(405, 380, [250, 52, 256, 36, 244, 0], round('#a3714a')) +
      disc(405, 328, 250, lying('#bd8a60')) +
      line(
        'M190 328Q400 300 620 328M214 350Q400 372 600 350M230 306Q400 280 580 306',
        '#a3714a',
        4,
        'opacity=".6"',
      ) +
      bowl(440, 330, 70, 76, '#f3ece0', '#c8a552'),
  ),

  lamp: onTable(
    'oat',
    () =>
      oval(400, 350, 400, 400, spot('#ffdf9f')) +
      line('M300 540 260 690M500 540 540 690M400 560V710', WALNUT, 18) +
      turned(400, 560, [110, 440, 210, 350, 236, 220, 200, 80, 110, 0], 'url(#lamp)') +
      line(
        [400, 350, 300, 250, 200, 150, 100, 50]
          .map((h) => {
            // A sine of the height stands in for the outline of the shade: a rib at 200 gets a
            // radius of about 236, close to the widest point of the profile, and one at 50 about
            // 123. If the profile passed to turned changes, these numbers need refitting, or the
            // ribs stick out or fall short.
            const r = Math.sin(((h + 40) / 520) * 3.14) * 238
            // Heights count up from the foot of the shade at 560, and the arc takes the lower half
            // of the ellipse, the side facing the viewer.
            return d`M${400 - r} ${560 - h}A${r} ${r * TILT} 0 0 0 ${400 + r} ${560 - h}`
          })
          .join(''),
        '#e3b978',
        3,
        'opacity=".6"',
      ) +
      turned(400, 124, [112, 16, 112, 0], round(WALNUT)) +
      turned(400, 566, [112, 16, 112, 0], round(WALNUT)) +
      '<radialGradient id="lamp" cy=".6"><stop stop-color="#fffbe9"/><stop offset=".6" stop-color="#fdebc0"/><stop offset="1" stop-color="#eec987"/></radialGradient>',
  ),
  notebook: fromAbove(
    'sage',
    () =>
      at(
        390,
        400,
        laid('M-220-290H224V296H-220Z', '#f3e9d6', 18) +
          shape('M-226-296H216V290H-226Z', lying('#40587a')) +
          line('M-176-296V290M-226-220H-176M-226-80H-176M-226 70H-176M-226 210H-176', '#f3e9d6', 5) +
          rect(60, -250, 110, 300, '#f8f1e4') +
          column('山居札记', 115, -200, 50, '#3a332c') +
          seal(115, 10, 32),
        1,
        -7,
      ) +
      at(
        690,
        420,
        laid('M-12-260H12V230L0 276-12 230Z', lying('#c79a62'), 8) +
          shape('M-12 230H12L0 276Z', '#f3dfba') +
          shape('M-4 260H4L0 276Z', '#3a332c'),
        1,
        12,
      ),
  ),
  tote: onWall('mist', () => {
    const cloth = '#efe5d2'
    // The bag covers the lower ends of the straps. Two strips of the same width, 26, at the same
    // x, 290 and 510, then carry them on down the front as if sewn on.
    return (
      line('M290 330C300 160 360 90 400 84C440 90 500 160 510 330', darker(cloth, 0.16), 26) +
      peg(400, 84) +
      laid('M170 310Q400 336 630 310L654 720Q400 744 146 720Z', upright(cloth), 16) +
      line('M176 340Q400 364 626 340', darker(cloth, 0.18), 3, 'stroke-dasharray="12 8"') +
      line('M290 400V322M510 400V322', darker(cloth, 0.1), 26) +
      shape('M240 620Q320 470 390 560Q450 440 560 620Z', '#5f8371') +
      oval(500, 480, 26, 26, '#d2694e') +
      `<text x="400" y="682" font-family="'Songti SC','Noto Serif CJK SC',serif" font-weight="600" font-size="38" letter-spacing="14" text-anchor="middle" fill="#3a332c">山外小集</text>`
    )
  }),
  coasters: fromAbove('oat', () => {
    // Hills are closed by an arc of the coaster's own radius, 158, and their corners lie almost on
    // that circle: 156 across and 20 down is about 157 from the centre. They meet the edge without
    // a clip path, so a new radius means new corners as well. The near hill is painted over the
    // far one.
    const coaster = (x: number, y: number, sky: string, far: string, near: string) =>
      laid(ring(x, y, 158), sky, 12) +
      shape(
        d`M${x - 156} ${y + 20}Q${x - 60} ${y - 100} ${x + 10} ${y}Q${x + 70} ${y - 70} ${x + 156} ${y + 24}A158 158 0 0 1 ${x - 156} ${y + 20}`,
        far,
      ) +
      shape(
        d`M${x - 144} ${y + 66}Q${x - 20} ${y - 10} ${x + 144} ${y + 66}A158 158 0 0 1 ${x - 144} ${y + 66}`,
        near,
      ) +
      oval(x + 60, y - 84, 20, 20, '#fff3d6')
    // Centres 350 apart with a radius of 158 leave 34 between neighbours.
    return (
      coaster(225, 235, '#e7d2b0', '#a9c6b6', '#5f8371') +
      coaster(575, 235, '#e9b9a2', '#c98a6b', '#a2553a') +
      coaster(225, 575, '#b9cad8', '#7d95aa', '#40587a') +
      coaster(575, 575, '#f0dca9', '#d8ad55', '#a9803a')
    )
  }),
  'tea-sampler': fromAbove('blush', () => {
    // The same circle is painted twice, first in a darker shade by laid and then as the lighter
    // lid. The single character, 50 in size, starts 26 above the centre, about half its height, so
    // that it sits in the middle.
    const lid = (x: number, y: number, colour: string, name: string) =>
      laid(ring(x, y, 92), darker(colour, 0.2), 8) +
      shape(ring(x, y, 92), lying(colour)) +
      line(ring(x, y, 78), lighter(colour, 0.4), 3) +
      column(name, x, y - 26, 50, '#fff8ec')
    // Columns are 190 apart and a lid is 184 wide, so just 6 stay free between neighbours; a
    // larger lid would overlap the next one. The rows, 220 apart, leave 36.
    return (
      laid('M80 170H720V660H80Z', '#b98a5a', 20) +
      rect(98, 188, 604, 454, '#8f6540', 6) +
      lid(210, 300, '#5f7f5d', '龙') +
      lid(400, 300, '#8d3d36', '红') +
      lid(590, 300, '#d9a441', '桂') +
      lid(210, 520, '#4d6685', '白') +
      lid(400, 520, '#a9795a', '岩') +
      lid(590, 520, '#7f9c8c', '茉')
    )
  }),
  'gift-wrap': onTable('sage', () => {
    const cloth = '#c25a4a'
    // Used at partial opacity for the side and the creases, so the cloth still shows through.
    const dark = darker(cloth, 0.2)
    // The shaded side lies over the body and under the top flap, which hides its upper edge. Both
    // ears of the bow start near 400, 360, and the knot painted there after them covers the place
    // where they meet. The grains come last, as a pattern on the front.
    return (
      cast(400, 640, [220, 260, 250, 0]) +
      shape('M160 380Q400 330 640 380L656 640Q400 720 144 640Z', upright(cloth)) +
      shape('M640 380 656 640Q560 676 440 684L420 400Z', dark, 'opacity=".35"') +
      shape(
        'M160 380Q280 330 400 350Q520 330 640 380Q520 440 400 420Q280 440 160 380Z',
        lighter(cloth, 0.1),
      ) +
      line(
        'M180 400Q320 520 390 386M620 400Q480 520 410 386M390 400Q380 540 350 664M414 400Q430 540 460 660',
        dark,
        5,
        'opacity=".55"',
      ) +
      shape('M396 350C330 230 220 200 170 240C180 310 290 380 396 372Z', lying(cloth)) +
      shape('M404 350C470 230 590 190 640 234C620 310 510 380 404 372Z', lying(darker(cloth, 0.1))) +
      line('M210 250Q310 280 380 352M600 246Q490 280 420 352', dark, 5, 'opacity=".5"') +
      oval(400, 360, 48, 38, lying(lighter(cloth, 0.08))) +
      grains(290, 560, [230, 150], 11, '#f3cfa9', { count: 18 }) +
      grains(540, 560, [160, 150], 11, '#e3ad8a', { count: 12 })
    )
  }),
}
