import type { RouteRows } from '../routeTable'

export const rows: RouteRows = [
  ['home/first', '', 'rct'],
  ['home/second', '', 'rct'],
  ['home/third', '', 'rct'],
  ['home/fourth', '', 'ct'],
  ['home/fifth', '', 'rct'],
]

export const files = import.meta.glob('./**/*.vue')
