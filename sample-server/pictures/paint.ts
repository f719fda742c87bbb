/** Colours are "#rrggbb". Shadows go towards a warm violet, lights towards cream: mixing with black or white looks dead. */
export function mix(from: string, to: string, share: number): string {
  const channel = (colour: string, at: number) => parseInt(colour.slice(at, at + 2), 16)
  return [1, 3, 5].reduce((hex, at) => {
    const value = channel(from, at) + (channel(to, at) - channel(from, at)) * share
    return hex + Math.round(value).toString(16).padStart(2, '0')
  }, '#')
}
export const darker = (colour: string, share: number): string => mix(colour, '#33222e', share)
export const lighter = (colour: string, share: number): string => mix(colour, '#fffaf0', share)

const stop = (offset: number, colour: string, opacity = 1) =>
  `<stop offset="${offset}" stop-color="${colour}"${opacity < 1 ? ` stop-opacity="${opacity}"` : ''}/>`
const linear = (direction: string) => (id: string, stops: string) =>
  `<linearGradient id="${id}" ${direction}>${stops}</linearGradient>`
const across = linear('x2="1"')
const down = linear('x2="0" y2="1"')
const slanted = linear('x2="1" y2="1"')
const radial = (id: string, stops: string) => `<radialGradient id="${id}">${stops}</radialGradient>`

const gradients = {
  /** A turned body, lit from the left. */
  r: (id: string, c: string) =>
    across(
      id,
      stop(0, darker(c, 0.1)) +
        stop(0.22, lighter(c, 0.2)) +
        stop(0.38, lighter(c, 0.2)) +
        stop(0.74, darker(c, 0.08)) +
        stop(1, darker(c, 0.3)),
    ),
  /** The inside of a vessel: its right wall catches the light. */
  i: (id: string, c: string) =>
    across(id, stop(0, darker(c, 0.34)) + stop(0.6, darker(c, 0.12)) + stop(1, lighter(c, 0.2))),
  /** A face that gets darker towards the ground. */
  v: (id: string, c: string) => down(id, stop(0, lighter(c, 0.14)) + stop(1, darker(c, 0.12))),
  /** A flat thing seen from above. */
  d: (id: string, c: string) => slanted(id, stop(0, lighter(c, 0.22)) + stop(1, darker(c, 0.12))),
  /** A soft spot. */
  s: (id: string, c: string) => radial(id, stop(0, c, 0.5) + stop(0.55, c, 0.26) + stop(1, c, 0)),
  /** A shadow that fades to the right. */
  f: (id: string, c: string) => across(id, stop(0, c, 0.34) + stop(1, c, 0)),
}

const paint = (kind: keyof typeof gradients) => (colour: string) => `url(#${kind}${colour.slice(1)})`
export const round = paint('r')
export const inside = paint('i')
export const upright = paint('v')
export const lying = paint('d')
export const spot = paint('s')
export const fading = paint('f')

/** The gradients that a drawing refers to. */
export function gradientsOf(drawing: string): string {
  const ids = new Set(drawing.match(/(?<=url\(#)\w[\da-f]{6}(?=\))/g))
  return [...ids].map((id) => gradients[id[0] as keyof typeof gradients](id, `#${id.slice(1)}`)).join('')
}
