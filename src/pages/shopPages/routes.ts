import type { RouteRows } from '../routeRows'

export const rows = [
  ['home/first', '', 'rct'],
  ['home/second', '', 'rct'],
  ['home/third', '', 'rct'],
  ['home/fourth', '', 'ct'],
  ['home/fifth', '', 'rct'],
] as const satisfies RouteRows

export const files = import.meta.glob('./**/*.vue')
