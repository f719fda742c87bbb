import { isEmpty } from '@/common/tools/utils'
import { isOneOf, sameCode, type Code } from '@/common/codes'

/** When what a card plan has given expires. */
export interface Expiry {
  /** See `expiryInfo`. */
  timeConfigType: Code
  /** In the order in which they are sent; what isn't set is empty. */
  timeConfig: {
    /** Years after the one of receipt, with the day there. */
    yearType: Code
    month: Code
    day: Code
    /** After the receipt. */
    days: Code
    hours: Code
    minutes: Code
  }
}

export const NEVER = '0'
export const AFTER = '1'
export const ON_DAY = '2'
export const expiryInfo = { [NEVER]: '不限制', [AFTER]: '领取后若干天', [ON_DAY]: '领取后指定日期' }

const unset = { yearType: '', month: '', day: '', days: '', hours: '', minutes: '' }

/** All that the editor needs of it. */
export const readExpiry = ({ timeConfigType = NEVER, timeConfig }: Partial<Expiry> = {}): Expiry => ({
  timeConfigType,
  timeConfig: { ...unset, ...timeConfig },
})
export const newYear = (): Expiry =>
  readExpiry({ timeConfigType: ON_DAY, timeConfig: { ...unset, yearType: '2', month: '1', day: '1' } })

const range = (first: number, last: number, unit = '') =>
  Array.from({ length: last - first + 1 }, (_, at) => ({
    value: String(first + at),
    label: `${first + at}${unit}`,
  }))

const yearWheel = [
  { value: '0', label: '当年' },
  ...range(1, 5).map(({ value }) => ({ value, label: `下${value}年` })),
]
const monthWheel = range(1, 12, '月')
/** With the days that the month has. */
export const dayWheels = ([yearType, month]: string[]) => [
  yearWheel,
  monthWheel,
  range(1, dayOf({ yearType, month, day: 31 }).day, '日'),
]
export const timeWheels = [range(0, 23, '时'), range(0, 59, '分')]

/** The day on which the wheels stand, unless one is set; one that its month doesn't have is its last. */
export function dayOf({ yearType, month, day }: Partial<Expiry['timeConfig']>) {
  const months = Number(month) || 1
  const last = isOneOf(months, [4, 6, 9, 11]) ? 30 : months === 2 ? 29 : 31
  return {
    yearType: isEmpty(yearType) ? 2 : Number(yearType),
    month: months,
    day: Math.min(Number(day) || 1, last),
  }
}

/** "领取后30天12时0分到期" */
export function expiryText({ timeConfigType, timeConfig }: Expiry): string {
  const { yearType, month, day, days, hours, minutes } = timeConfig
  if (sameCode(timeConfigType, NEVER)) return '无限制'
  if (sameCode(timeConfigType, AFTER)) return `领取后${days}天${hours}时${minutes}分到期`
  const year = sameCode(yearType, 0) ? '当年' : `下${yearType}年`
  return sameCode(timeConfigType, ON_DAY) ? `领取后${year}${month}月${day}日到期` : ''
}
