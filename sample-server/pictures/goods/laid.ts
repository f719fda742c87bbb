import { SHADE, d, group, shape } from '../shapes'

/** What lies on the surface and is seen from above, with its shadow. */
export const laid = (path: string, fill: string, height = 12): string =>
  group(`translate(${height} ${height * 1.3})`, shape(path, SHADE, 'opacity=".2"')) + shape(path, fill)

export const ring = (x: number, y: number, r: number): string =>
  d`M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`
