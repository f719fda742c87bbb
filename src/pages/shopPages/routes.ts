import type { RouteRows } from '../routeRows'

export const rows = [
  ['home/first', '', 'vrct'],
  ['home/second', '', 'vrct'],
  ['home/third', '', 'vrct'],
  ['home/fourth', '', 'vct'],
  ['home/fifth', '', 'vrct'],
] as const satisfies RouteRows

export const files = import.meta.glob('./**/*.vue')
