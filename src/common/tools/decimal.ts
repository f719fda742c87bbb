/* Ratios as people write them. Computers can't hold 0.07 exactly: these don't calculate, they move the point. */

/** "0.07" as "7", and "0.125" as "12.5": what it makes of a hundred, to the last digit. What is no number stays. */
export function hundredfold(ratio: string | number | null | undefined): string {
  const text = String(ratio ?? '').trim()
  const [, sign, whole, rest = ''] = /^(-?)(\d*)\.?(\d*)$/.exec(text) ?? []
  if (!whole && !rest) return text
  const digits = rest.padEnd(2, '0')
  const moved = `${whole}${digits.slice(0, 2)}`.replace(/^0+(?=\d)/, '')
  const decimals = digits.slice(2).replace(/0+$/, '')
  return `${sign}${moved}${decimals && '.'}${decimals}`
}
