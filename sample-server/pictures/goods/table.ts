/*
 * Draws tableware, some standing on a table and some seen from above. Parts are joined back to
 * front, so the order of the strings decides what covers what. Things that lie flat get their
 * shadow from laid, while standing things are built from profiles, lists of radius and height
 * above a base. Helpers draw what comes in several colours, such as plates, mugs and spoons, and
 * the table only supplies place, size and colour.
 */
import { darker, inside, lighter, lying, round, upright } from '../paint'
import { at, d, disc, gloss, grains, line, mouth, oval, shape, stand, turned } from '../shapes'
import { bowl, cupProfile } from '../vessels'
import { type Good, type Goods, fromAbove, onTable } from './good'
import { laid, ring } from './laid'

const WALNUT = '#8a5f45'
const OAK = '#d3a671'
const RICE = '#fffdf6'

/** A round plate from above. */
const plate = (x: number, y: number, r: number, colour: string, rim: string): string =>
  laid(ring(x, y, r), lying(colour), 14) +
  line(ring(x, y, r - 5), rim, 7) +
  shape(ring(x, y, r * 0.72), darker(colour, 0.1)) +
  shape(ring(x + 3, y + 4, r * 0.71), lying(lighter(colour, 0.2)))

/**
 * The mugs share this drawing and differ in tone and glaze alone, so a change to the shape reaches
 * them all.
 */
const mug = (tone: Good['tone'], glaze: string) =>
  onTable(tone, () => {
    const clay = '#eadfcb'
    // The same curve is stroked twice, wide and dark and then thin and light a little higher, for
    // the shine on the handle.
    const ear = 'M500 380C690 330 690 600 500 570'
    // The handle comes first so that the body hides its ends at x 500; the wall reaches 370 + 172
    // = 542. The glaze stops at height 104, which leaves the clay and its grains bare below. The
    // mouth at 310 is the base 650 less the height 340, so these change together.
    return (
      line(ear, darker(glaze, 0.12), 44) +
      line(ear, lighter(glaze, 0.2), 10, 'transform="translate(-2 -10)"') +
      stand(370, 650, [172, 340, 176, 180, 166, 40, 150, 0], clay) +
      grains(370, 620, [250, 90], 5, '#a78f70', { count: 40 }) +
      turned(370, 650, [172, 340, 176, 220, 175, 104], round(glaze)) +
      gloss(370, 650, [172, 300, 176, 150], 18) +
      mouth(370, 310, 172, glaze, '#7a4a30', 10)
    )
  })

/**
 * Drawn around 0 0 with the bowl above and the handle below, so a longer spoon grows downwards
 * only. With length 400 the sides of the handle end at y 400 and its highlight at 380.
 */
const spoon = (colour: string, length: number) =>
  laid(
    d`M-52 -60C-52 -140 52 -140 52 -60C52 -6 22 14 16 50L22 ${length}Q0 ${length + 24} -22 ${length}L-16 50C-22 14 -52 -6 -52 -60Z`,
    lying(colour),
    9,
  ) +
  oval(0, -62, 38, 50, inside(colour)) +
  line(d`M-4 60L-6 ${length - 20}`, lighter(colour, 0.4), 5, 'opacity=".6"')

export const table: Goods = {
  'rice-bowls': onTable(
    'sage',
    () =>
      stand(560, 560, cupProfile(150, 130), '#4d6685') +
      turned(560, 500, cupProfile(150, 130), round('#e3b7a0')) +
      bowl(560, 440, 150, 130, '#f3ece0', '', '#a9c6b6') +
      bowl(290, 650, 180, 160, '#f3ece0', '', '#a9c6b6') +
      turned(290, 500, [16, 96, 100, 76, 150, 24, 158, -6], round(RICE)) +
      grains(290, 460, [200, 70], 9, '#e9e2d2', { count: 40 }),
  ),
  'noodle-bowl': onTable(
    'blush',
    () =>
      bowl(400, 640, 290, 240, '#3c4a58', '#dba55a', '#54687c') +
      line(
        [-34, -23, -12, -1, 10, 21, 32, 43]
          .map((y) => {
            // Half the width of an ellipse of 214 by 54 at this height, so the noodles end at the
            // edge of the soup. At y -34 it is about 166, at 43 about 129. A y beyond 54 either
            // way would give NaN and break the path.
            const half = 214 * Math.sqrt(1 - (y / 54) ** 2)
            // The t command mirrors the first curve, so the noodle arches up, dips down and ends
            // at 400 + half.
            return d`M${400 - half} ${404 + y}q${half / 2}-16 ${half} 0t${half} 0`
          })
          .join(''),
        '#f9e6b6',
        8,
      ) +
      oval(510, 392, 56, 32, '#fffaf0') +
      oval(512, 390, 30, 16, '#f0a030') +
      oval(430, 424, 56, 30, '#fffaf0') +
      oval(432, 422, 30, 15, '#f0a030') +
      shape('M270 372q40-50 90-30q-10 40-90 30M300 380q60-30 100 0q-40 30-100 0', '#5f8a4e') +
      grains(390, 408, [300, 60], 12, '#7fa65c', { count: 18 }) +
      line('M560 410 770 250M590 424 784 290', WALNUT, 13),
  ),
  'deep-plate': fromAbove(
    'oat',
    () =>
      plate(330, 350, 280, '#a9c6b6', '#8b6f52') +
      plate(590, 590, 170, '#f5eee1', '#8b6f52') +
      plate(210, 690, 90, '#4d6685', '#c9a36f'),
  ),
  mug: mug('oat', '#e8c9a0'),
  'mug-celadon': mug('sage', '#9dbfae'),
  'mug-indigo': mug('mist', '#4a6382'),
  chopsticks: fromAbove('mist', () => {
    // The coloured tip must narrow with the wood below it: from 11 to 10 on either side over its
    // 100 units, as the stick goes from 11 to 5 over 660.
    const stick = (colour: string, tip: string) =>
      laid('M-11-330H11L5 330H-5Z', lying(colour), 8) +
      shape('M-11-330H11L10-230H-10Z', tip) +
      line('M-10-222H10', '#e2b866', 5)
    const pairs: [string, string][] = [
      ['#6b4534', '#b8402f'],
      ['#d3a671', '#3f5b4b'],
      ['#4a3a34', '#4a6382'],
      ['#b67a4c', '#e8dcc6'],
    ]
    // The cloth goes first, under the sticks. Pair 0 is placed at 200 470 and pair 3 at 554 362,
    // each further right and higher than the last.
    return (
      laid('M90 560 640 250 700 356 150 666Z', lying('#f3e9da'), 6) +
      pairs
        .map(([wood, tip], i) =>
          at(200 + i * 118, 470 - i * 36, stick(wood, tip) + at(34, 4, stick(wood, tip)), 0.94, 28),
        )
        .join('')
    )
  }),
  'wooden-spoons': fromAbove(
    'sage',
    () =>
      at(230, 250, spoon(WALNUT, 400), 1.1, 8) +
      at(420, 230, spoon(OAK, 440), 1.1, -4) +
      at(600, 260, spoon('#b67a4c', 380), 1.1, -14),
  ),
  'clay-casserole': onTable('blush', () => {
    const cream = '#eaddc6'
    // The side handles come before the pot, which covers their inner ends. The rim disc at 430 is
    // the base 640 less the height 210, and the knob's top at 256 is 300 less 44; move a base and
    // its disc has to follow.
    return (
      shape('M130 440H60Q40 470 76 496H150ZM650 440H740Q760 470 724 496H650Z', upright('#6f5042')) +
      stand(400, 640, [280, 210, 274, 120, 210, 20, 180, 0], '#7a5848') +
      turned(400, 640, [280, 210, 278, 150, 268, 104], round(cream)) +
      disc(400, 430, 284, darker(cream, 0.2)) +
      turned(400, 424, [60, 128, 190, 92, 262, 34, 270, 0], round(cream)) +
      line('M160 390Q400 470 640 390', '#a9745a', 8, 'opacity=".7"') +
      turned(400, 300, [62, 44, 46, 20, 50, 0], round('#7a5848')) +
      disc(400, 256, 62, lighter('#7a5848', 0.2)) +
      gloss(400, 424, [190, 80, 250, 30], 16)
    )
  }),
}
