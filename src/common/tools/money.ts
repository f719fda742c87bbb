import { isEmpty } from './utils'

type Amount = number | string | null | undefined

/** A currency amount in whole cents, so that sums come out even. */
export const cents = (yuan: Amount): number => Math.round(Number(yuan || 0) * 100)

export const yuan = (cents: number): string => (cents / 100).toFixed(2)

export const sumOf = (amounts: Amount[]): string =>
  yuan(amounts.reduce<number>((sum, one) => sum + cents(one), 0))

/** Can this be paid? More than nothing, to the cent. */
export const isAmount = (text: Amount): boolean => /^\d+([.]\d{1,2})?$/.test(String(text)) && Number(text) > 0

/**
 * What an input for money keeps of what is typed: digits, one point, two decimals. Some phones have a comma in its place: "12,5"
 * and "0,125" have one, "1,234" has not.
 */
export function moneyInput(text: string, decimals = 2): string {
  const typed = text.replaceAll('，', ',').replace(/[^\d.,]/g, '')
  const number = typed.replace(/^(?![1-9]\d*,\d{3}$)(\d*),(\d*)$/, '$1.$2').replaceAll(',', '')
  const [, whole = '', point = '', rest = ''] = /^(\d*)(\.?)(.*)$/s.exec(number)!
  return (
    whole.replace(/^0+(?=\d)/, '') + (decimals ? point + rest.replaceAll('.', '').slice(0, decimals) : '')
  )
}

/** An amount as the server has written it, "¥88.00"; `none` where it hasn't. */
export const moneyText = (amount: Amount, none = ''): string => (isEmpty(amount) ? none : `¥${amount}`)

/** "12.50" as "¥12.5": to the cent, without zeros that say nothing. "价格详谈" stays as it is. */
function shortPrice(amount: Amount): string {
  const number = Number(amount)
  if (!Number.isNaN(number)) return `¥${Math.round(number * 100) / 100}`
  return /\d/.test(String(amount)) ? `¥${amount}` : String(amount)
}

export interface Price {
  price?: Amount
  /** Points asked for besides the money, or alone when the price is 0. */
  integral?: Amount
  /** The SKUs differ: this is the lowest. */
  from?: boolean
}

/** What goods cost, wherever they are shown: "¥12.5", "¥12.5 + 30积分", "30积分", "¥15600起". */
export function priceText({ price, integral, from = false }: Price): string {
  const points = Number(integral) ? `${integral}积分` : ''
  const money = isEmpty(price) || (points && !Number(price)) ? '' : shortPrice(price)
  const text = [money, points].filter(Boolean).join(' + ')
  return text && from ? `${text}起` : text
}
