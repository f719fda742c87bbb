/*
 * Answers a name with a 200 by 200 picture: a good clipped to a circle, over the second tone of
 * its own set. A category borrows an example good; another name is tried as a good itself.
 */
import { goodOf } from './goods'
import { svg, tones } from './scene'
import { group, oval } from './shapes'

const examples = new Map(
  Object.entries({
    tea: 'longjing',
    teaware: 'clay-pot',
    tableware: 'mug-celadon',
    pastry: 'osmanthus-cake',
    pantry: 'honey',
    fragrance: 'bud-vases',
    textile: 'apron-blue',
    wood: 'basket',
    study: 'lamp',
    gift: 'gift-wrap',
  }),
)

/** A good on a round ground, by the name of a category or of the good. */
export function drawCategory(name: string): string | undefined {
  const good = goodOf(examples.get(name) ?? name)
  if (!good) return undefined
  // A table good's foot, at 400, 680, lands at about 100, 152; for the other views the centre,
  // 400, 400, lands on 100, 100.
  const place = good.view === 'table' ? 'translate(7 -6) scale(.232)' : 'translate(20 20) scale(.2)'
  return svg(
    200,
    200,
    `<g clip-path="url(#round)">${oval(100, 100, 100, 100, tones[good.tone][1]) + group(place, good.draw())}</g>`,
    '<clipPath id="round"><circle cx="100" cy="100" r="100"/></clipPath>',
  )
}
