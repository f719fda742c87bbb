import type { Code } from '@/common/codes'
import type { Chart } from './chart'

/* The grid of a PC page. Its unit is up to whoever draws the page: columns as a rule, but pixels do as well. */

export interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

export interface PlacedBlock {
  number: string
  name: string
  box: Box
}

const lengthOf = (text: Code = ''): number => (String(text).trim() ? Number(text) : NaN)

/** Nothing as long as the corners aren't those of a box. */
export function boxOf(chart: Partial<Chart>): Box | undefined {
  const [left, top, right, bottom] = [
    chart.abscissaTopLeft,
    chart.ordinateTopLeft,
    chart.abscissaBottomRight,
    chart.ordinateBottomRight,
  ].map(lengthOf) as [number, number, number, number]
  return left >= 0 && top >= 0 && right > left && bottom > top ? { left, top, right, bottom } : undefined
}

export const cornersOf = ({ left, top, right, bottom }: Box) => ({
  abscissaTopLeft: String(left),
  ordinateTopLeft: String(top),
  abscissaBottomRight: String(right),
  ordinateBottomRight: String(bottom),
})

export const overlap = (one: Box, other: Box): boolean =>
  one.left < other.right && other.left < one.right && one.top < other.bottom && other.top < one.bottom

/** The pairs of blocks that cover each other. */
export const overlaps = (blocks: PlacedBlock[]): [PlacedBlock, PlacedBlock][] =>
  blocks.flatMap((one, index) =>
    blocks
      .slice(index + 1)
      .filter((other) => overlap(one.box, other.box))
      .map((other): [PlacedBlock, PlacedBlock] => [one, other]),
  )

export interface Grid {
  columns: number
  rows: number
  /** Units to a cell, across and down. */
  cell: number
  cellHeight: number
}

/** Of most pages. */
const COLUMNS = 12
const MOST_COLUMNS = 24
/** What is higher gets flatter cells: one wrong figure mustn't push the rest of the form out of sight. */
const MOST_ROWS = 40

/** 1, 2, 5, 10, 20 …: the least that isn't smaller. */
function roundUp(size: number): number {
  const power = 10 ** Math.floor(Math.log10(size))
  return [1, 2, 5, 10].map((step) => step * power).find((step) => step >= size)!
}

/** Has room for all of them. */
export function gridFor(boxes: Box[]): Grid {
  const width = Math.max(COLUMNS, ...boxes.map(({ right }) => right))
  const height = Math.max(0, ...boxes.map(({ bottom }) => bottom))
  const cell = width > MOST_COLUMNS ? roundUp(width / MOST_COLUMNS) : 1
  const cellHeight = height / cell > MOST_ROWS ? roundUp(height / MOST_ROWS) : cell
  return { cell, cellHeight, columns: Math.ceil(width / cell), rows: Math.ceil(height / cellHeight) }
}

/** Cells are a little wider than high. */
export const aspectOf = ({ columns, rows }: Grid): number => columns / rows / 0.7

/** Where a box lies in the grid, as CSS. */
export const styleOf = ({ left, top, right, bottom }: Box, { columns, rows, cell, cellHeight }: Grid) => ({
  left: `${(left / cell / columns) * 100}%`,
  top: `${(top / cellHeight / rows) * 100}%`,
  width: `${((right - left) / cell / columns) * 100}%`,
  height: `${((bottom - top) / cellHeight / rows) * 100}%`,
})
