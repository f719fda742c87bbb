/*
 * Turns the name of a good into a finished SVG picture. The five groups of goods are merged into
 * one map, and a name with an ending of 2 to 4 picks one of three detail scenes, which place the
 * good's own draw() again, scaled and moved. The scene may choose a tone, which goes with the
 * good's view to studio for the backdrop and gradients.
 */
import { lying, round } from '../paint'
import { type Tone, studio, svg } from '../scene'
import { SHADE, at, box, disc, group, rect, seal, shape, turned, twig } from '../shapes'
import { food } from './food'
import type { Good } from './good'
import { home } from './home'
import { laid } from './laid'
import { outside } from './outside'
import { table } from './table'
import { tea } from './tea'

/**
 * On a duplicate key the later group wins, so outside beats tea.
 */
const goods = new Map(Object.entries({ ...tea, ...table, ...food, ...home, ...outside }))
export const goodOf = (name: string): Good | undefined => goods.get(name)

const KRAFT = '#cfa777'
/**
 * The tones swap in pairs, so a detail in the other tone differs from the main picture.
 */
const others: Record<Tone, Tone> = { oat: 'sage', sage: 'oat', blush: 'mist', mist: 'blush' }

const windowLight = shape('M-40 470 250-60H420L60 540ZM110 590 500-60H640L220 660Z', '#fff', 'opacity=".4"')
const treeShade = `<g opacity=".1">${twig(
  [820, 40, 730, 130, 640, 180, 540, 200, 440, 240],
  160,
  SHADE,
  6,
)}</g>`
const niche =
  shape('M190 500V330a210 210 0 0 1 420 0V500Z', SHADE, 'opacity=".09"') +
  shape('M206 500V334a204 204 0 0 1 404-30V500Z', '#fff', 'opacity=".5"')

/** The good from nearby, in its room, and as it arrives. */
const details: ((good: Good) => [content: string, tone?: Tone])[] = [
  ({ tone, view, draw }) => [
    (view === 'table' ? windowLight : treeShade) + group('translate(-290 -350) scale(1.62)', draw()),
    others[tone],
  ],
  ({ view, draw }) => {
    // No tone is returned here, so drawGood falls back to the good's own.
    if (view === 'wall') return [windowLight + treeShade + group('translate(60 90) scale(.84)', draw())]
    if (view === 'above')
      return [
        laid('M70 120 720 60 760 690 110 750Z', '#fbf6ec', 6) +
          at(415, 405, group('translate(-400 -400)', draw()), 0.7, -4) +
          treeShade,
      ]
    // The scale .66 brings a base at y 680 to 206 + 449 = 655, on the round top drawn at 666.
    return [
      niche +
        disc(410, 706, 330, SHADE, 'opacity=".16"') +
        turned(400, 690, [310, 24, 310, 0], round('#b98a5a')) +
        disc(400, 666, 310, lying('#d3a671')) +
        group('translate(133 206) scale(.66)', draw()) +
        treeShade,
    ]
  },
  ({ tone, view, draw }) => {
    // Half of the 68 width is taken off the middle: for w 330 the ribbon runs from 131 to 199.
    const ribbon = (w: number, h: number) => rect(w / 2 - 34, 0, 68, h, '#f8f1e4')
    if (view !== 'table')
      return [
        laid('M60 90H480V510H60Z', lying(KRAFT), 22) +
          at(60, 90, ribbon(420, 420) + seal(210, 210, 52)) +
          at(500, 490, group('translate(-400 -400)', draw()), 0.6, 5),
        others[tone],
      ]
    return [
      box(400, 600, [330, 260, 250], KRAFT, {
        turn: 0.42,
        onFront: ribbon(330, 250) + seal(165, 120, 48),
        onTop: ribbon(330, 260),
      }) + group('translate(240 268) scale(.66)', draw()),
      others[tone],
    ]
  },
]

/** "longjing", and "longjing-2" to "longjing-4" for its details. */
export function drawGood(name: string): string | undefined {
  // The lazy first group leaves the ending to the second: "longjing-2" splits into "longjing" and
  // "2", while "longjing-5" stays whole and is not found. A good whose own key ended in -2 to -4
  // could not be reached.
  const [, main = '', detail] = /^(.+?)(?:-([2-4]))?$/.exec(name) ?? []
  const good = goods.get(main)
  if (!good) return undefined
  // Detail 2 is entry 0 and detail 4 is entry 2.
  const [content, tone = good.tone] = detail ? details[Number(detail) - 2]!(good) : [good.draw()]
  const [back, defs] = studio(tone, good.view)
  return svg(800, 800, back + content, defs)
}
