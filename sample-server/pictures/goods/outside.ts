/*
 * Draws bedding, a humidifier, blueberries and coffee as strings of SVG parts joined back to
 * front, so a later part covers an earlier one. Each drawing is a function handed to onTable with
 * a tone, and the spread in the goods map makes its key the picture's name. Coordinates are those
 * of the 800 by 800 picture, and a soft shadow or glow comes first where there is one.
 */
import { lighter, lying, round, spot, upright } from '../paint'
import { berries, cast, disc, gloss, line, oval, rect, seal, shape, stand, turned } from '../shapes'
import { bowl, pot } from '../vessels'
import { type Goods, onTable } from './good'

/**
 * Gives a function from a height y to a flat list of x, y pairs, the form that berries is given.
 * Seven from 214 run 214, 276 and so on to 586, which centres them on 400.
 */
const row = (from: number, count: number) => (y: number) =>
  Array.from({ length: count }, (_, i) => [from + i * 62, y]).flat()
/**
 * The narrow row starts 32 further right, about half a step, so its berries sit in the gaps of the
 * wide one. The blueberries use narrow at 380, wide at 398 and narrow at 418, from back to front.
 */
const [wide, narrow] = [row(214, 7), row(246, 6)]

/** What the shop's friends sell elsewhere. */
export const outside: Goods = {
  bedding: onTable(
    'mist',
    () =>
      oval(410, 680, 340, 36, spot('#5b4033')) +
      shape(
        'M90 470Q60 420 110 400Q400 360 690 400Q740 420 710 470V650Q710 690 660 690H140Q90 690 90 650Z',
        upright('#dfe6ea'),
      ) +
      shape('M90 560Q400 600 710 560V650Q710 690 660 690H140Q90 690 90 650Z', upright('#a9bccb')) +
      shape(
        'M150 260Q130 210 180 214Q400 240 620 214Q670 210 650 260Q630 330 656 396Q660 430 610 424Q400 400 190 424Q140 430 144 396Q170 330 150 260Z',
        lying('#fbf8f1'),
      ) +
      line('M190 250Q400 276 610 250M186 388Q400 368 614 388', '#d9d2c4', 4) +
      line('M110 500Q400 540 690 500M104 524Q400 564 696 524', '#fff', 4, 'opacity=".7"'),
  ),
  humidifier: onTable(
    'sage',
    () =>
      oval(400, 150, 170, 130, spot('#ffffff')) +
      oval(340, 110, 110, 90, spot('#ffffff')) +
      stand(400, 680, [60, 440, 130, 400, 190, 280, 200, 120, 170, 0], '#f7f3ea') +
      turned(400, 680, [197, 160, 200, 110, 170, 0], round('#a9c6b6')) +
      gloss(400, 680, [120, 380, 180, 270, 190, 190], 18, 0.9) +
      disc(400, 240, 60, '#d9d4c8') +
      disc(400, 242, 34, '#8d9a94') +
      oval(400, 610, 15, 15, lighter('#a9c6b6', 0.7)),
  ),
  blueberries: onTable(
    'blush',
    () =>
      bowl(400, 650, 270, 230, '#f7f1e6', '#35436b', '#b9cad8') +
      [380, 398, 418].map((y, row) => berries(row % 2 ? wide(y) : narrow(y), 70, '#5b6da0')).join('') +
      berries([330, 352, 392, 344, 460, 354, 640, 690, 716, 716], 70, '#5b6da0'),
  ),
  coffee: onTable(
    'oat',
    () =>
      pot(260, 560, 140, 200, '#3a3836', { lid: 0.6 }) +
      cast(600, 690, [96, 180, 110, 0]) +
      turned(
        600,
        690,
        [70, 190, 64, 160, 116, 70, 110, 0],
        '#fff',
        'fill-opacity=".5" stroke="#fff" stroke-width="4"',
      ) +
      turned(600, 686, [96, 92, 108, 50, 102, 0], round('#5a3524')) +
      turned(600, 500, [112, 110, 48, 0], round('#f7f1e6')) +
      disc(600, 390, 112, '#fffaf0') +
      disc(600, 392, 98, lying('#6b4230')) +
      rect(90, 590, 170, 130, '#c79a62', 8) +
      seal(175, 655, 50),
  ),
}
