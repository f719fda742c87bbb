/*
 * The parameters of a target are JSON text that managers also write by hand. Numbers of records in it can be longer than
 * a number of the language, and keep every digit.
 */

const TOKENS = /"(?:[^"\\]|\\.)*"|-?\d{16,}/g
const MARK = '\u0000'

/** Nothing, if it isn't the text of a record. */
export function readParam(text = ''): Record<string, unknown> | undefined {
  if (!text.trim()) return {}
  try {
    const quoted = text.replace(TOKENS, (token) => (token.startsWith('"') ? token : `"\\u0000${token}"`))
    const param: unknown = JSON.parse(quoted)
    return param && typeof param === 'object' && !Array.isArray(param)
      ? (param as Record<string, unknown>)
      : undefined
  } catch {
    return undefined
  }
}

export const writeParam = (param: Record<string, unknown>): string =>
  JSON.stringify(param).replace(/"\\u0000(-?\d+)"/g, '$1')

/** A record's number among the parameters, as text. */
export const numberIn = (value: unknown): string => String(value ?? '').replace(MARK, '')

/** A record's number, as JSON has numbers. */
export const asNumber = (number: string): string => (/^\d+$/.test(number) ? MARK + number : number)
