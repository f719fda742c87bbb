/* The colours that a tenant gives to a block. */

/** From one colour to the other; one colour where they are the same. */
export function gradient(
  angle: number,
  first: string | undefined,
  second: string | undefined,
  defaults = ['#fff', '#fff'],
) {
  const from = first || defaults[0]!
  const to = second || defaults[1]!
  return from === to ? from : `linear-gradient(${angle}deg, ${from}, ${to})`
}
