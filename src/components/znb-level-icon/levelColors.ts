/** Of a captain's badge, from left to right, by level; white letters stand on them. */
export const levelColors = [
  ['#ff2e72', '#f0004f'],
  ['#b04dff', '#9726f5'],
  ['#d65f00', '#b85400'],
]

export const levelBackground = (level: number | string) =>
  `linear-gradient(90deg, ${(levelColors[Number(level)] ?? levelColors[0])!.join()})`
