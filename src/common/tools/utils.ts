import { restartApp } from '@/platform/app'
import { formatQuery, type Query } from '@/platform/query'

type Missing = null | undefined

export function getType(value: unknown): string | undefined {
  const kind = Object.prototype.toString.call(value).slice(8, -1)
  if (kind === 'RegExp') return 'regExp'
  const name = kind.toLowerCase()
  const known = ['boolean', 'number', 'string', 'function', 'array', 'date', 'undefined', 'null', 'object']
  return known.includes(name) ? name : undefined
}

export const isNullOrUndefined = (value: unknown): value is Missing => value === null || value === undefined

/** Missing, the empty text or an empty list. 0, false and an empty record are values. */
export const isEmpty = (value: unknown): boolean =>
  isNullOrUndefined(value) || value === '' || (Array.isArray(value) && value.length === 0)

export const isAbsoluteURL = (text: string): boolean => /^https?:\/\//.test(text)

/** A copy through JSON: what the server could have sent. */
export function deepClone<T>(value: T): T {
  if (value === null || (typeof value !== 'object' && typeof value !== 'function')) return value
  try {
    return JSON.parse(JSON.stringify(value)) as T
  } catch (error) {
    console.warn('拷贝错了', error)
    return value
  }
}

/** The named fields of a record, as far as it has them. */
export const fieldsIn = <Fields extends object>(record: Fields, names: readonly string[]): Partial<Fields> =>
  Object.fromEntries(Object.entries(record).filter(([name]) => names.includes(name))) as Partial<Fields>

/**
 * Tells what is new in a draft from the rest, also after a reload. What is stored goes by its number or its place, so that
 * the same record gives the same draft.
 */
export const newId = (): string => Math.random().toString(36).slice(2)

/** A JSON text from a query or from storage; one that cannot be read is absent. */
export function readJson<T>(text: string | Missing): T | undefined {
  if (!text) return undefined
  try {
    return (JSON.parse(text) ?? undefined) as T | undefined
  } catch {
    return undefined
  }
}

/** A list from its JSON text in a query or in storage; anything else is its one entry. */
export const readList = <Entry>(text: string | Missing): Entry[] =>
  [readJson<Entry | Entry[]>(text) ?? []].flat() as Entry[]

/* ---- addresses ---- */

/** The undecoded value of a parameter, or the empty text. */
export function getQueryString(text: string, name: string): string {
  const pair = text
    .slice(text.indexOf('?') + 1)
    .split('&')
    .find((pair) => pair.startsWith(`${name}=`))
  return pair?.slice(name.length + 1) ?? ''
}

export type Params = Record<string, unknown>

const isAbsent = (value: unknown): boolean =>
  isNullOrUndefined(value) || ['', 'null', 'undefined'].includes(value as string)

/** Appends parameters to an address: each value encoded once, records and lists as JSON text, what is absent or empty not at all. */
export function _transformParams(url: string, params?: Params | null): string {
  const query: Query = {}
  for (const [key, value] of Object.entries(params ?? {}))
    if (!isAbsent(value)) query[key] = typeof value === 'object' ? JSON.stringify(value) : String(value)
  const text = formatQuery(query)
  const [address = '', mark = ''] = url.split(/(?=#)/)
  return text ? `${address}${address.includes('?') ? '&' : '?'}${text}${mark}` : url
}

/* ---- numbers and texts for people ---- */

/** 15555 as "1.56万"; below 10000 unchanged. */
export const handleBigNum = <T extends number | string>(value: T): T | string =>
  Number(value) >= 10000 ? `${(Number(value) / 10000).toFixed(2)}万` : value

export const hidePhone = (text: string | number | Missing): string =>
  String(text ?? '').replace(/\d{7,}/, (digits) => `${digits.slice(0, 3)}****${digits.slice(-4)}`)

/** Keeps the head and the tail of a text; the stars don't tell how much they hide. */
export function tuomin(value: string | number | Missing, head = 4, tail = 4, stars = 10): string {
  const text = String(value ?? '')
  if (text.length < head + tail) return text
  return text.slice(0, head) + '*'.repeat(stars) + text.slice(text.length - tail)
}

/** A blank after every complete group. */
export const replaceBankCardNo = (card: string | number, group = 4): string =>
  String(card).replace(new RegExp(`.{${group}}`, 'g'), '$& ')

/** The leading number of a text with so many decimals; anything else comes back as it came. */
export function valueToFixedDigtal<T>(value: T, digits: unknown): T | string {
  const decimals = isEmpty(digits) ? NaN : Number(digits)
  const number = parseFloat(String(value))
  if (!Number.isInteger(decimals) || decimals < 0 || decimals > 100 || Number.isNaN(number)) return value
  return number.toFixed(decimals)
}

/* ---- checks ---- */

const ID_WEIGHTS = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/** An 18-character resident identity number with a possible birth date and the right check character. */
export function validateIDCard(text: string): boolean {
  if (!/^\d{6}\d{4}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dXx]$/.test(text)) return false
  const sum = ID_WEIGHTS.reduce((total, weight, index) => total + weight * Number(text[index]), 0)
  return '10X98765432'[sum % 11] === text[17]!.toUpperCase()
}

export const isMobileNumber = (text: string): boolean => /^1[3-9]\d{9}$/.test(text)

export const validatePhoneOrTelephoneNumber = (text: string): boolean =>
  isMobileNumber(text) || /^0\d{2,3}-\d{7,8}$/.test(text)

export const regular = {
  isNum: (text: string): boolean => /^\d+$/.test(text),
  /** An amount with at most two decimals. */
  isDigit: (text: string): boolean => /^(0|[1-9]\d*)(\.\d{1,2})?$/.test(text),
  isPoneAvailable: isMobileNumber,
  isEmail: (text: string): boolean => /^[^\s@]+@[^\s@]+\.[^\s@.]{2,}$/.test(text),
  isWeChatId: (text: string): boolean => /^[A-Za-z][\w-]{5,19}$/.test(text) || isMobileNumber(text),
}

/* ---- the phone ---- */

/** Starts the app anew at its home page. */
export function restart(delay = 200): void {
  setTimeout(restartApp, delay)
}

/* For others. */

export const noUndefined = <T>(value: T): value is NonNullable<T> => !isNullOrUndefined(value)

/** "**** **** **** **** 1234". Mode 2 gives the visible part alone. */
export function mixBankCardNo(
  card: string | Missing,
  mode = 1,
  cut = -4,
  group = 4,
  maskLength = 16,
): string {
  if (!card) return ''
  const visible = cut < 0 ? card.slice(cut) : card.slice(0, cut)
  if (mode === 2) return visible
  const mask = replaceBankCardNo('*'.repeat(maskLength), group).trimEnd()
  return cut < 0 ? `${mask} ${visible}` : `${visible} ${mask}`
}

/** An amount in fen as yuan; from 100,000 yuan on as "12.34万" when asked for. */
export function specialFilterPrice(fen: number | string | Missing, inTenThousands = false): string {
  const amount = Number(fen) || 0
  if (inTenThousands && amount >= 10_000_000) return `${Math.floor(amount / 10_000) / 100}万`
  return (Math.round(amount) / 100).toFixed(2)
}
