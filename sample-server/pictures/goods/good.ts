/*
 * Describes a drawable good; onTable, fromAbove and onWall each fix the view, leaving tone and
 * drawing to the caller.
 */
import type { Tone, View } from '../scene'

export interface Good {
  tone: Tone
  view: View
  draw: () => string
}
export type Goods = Record<string, Good>

const seen =
  (view: View) =>
  (tone: Tone, draw: () => string): Good => ({ tone, view, draw })

export const onTable = seen('table')
export const fromAbove = seen('above')
export const onWall = seen('wall')
