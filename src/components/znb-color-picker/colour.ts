/** Colours are stored as "rgba(255,18,96,1)". */
export const colourText = ({ r, g, b, a = 1 }: { r: number; g: number; b: number; a?: number }): string =>
  `rgba(${[r, g, b].map(Math.round).join(',')},${Math.round(a * 100) / 100})`
