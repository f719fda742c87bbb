import { labelOf, type Code } from '@/common/codes'
import { weekdays } from '@/common/tools/time'

/* When a talent can be booked: the times at which a booking may begin. */

export interface TimeRange {
  startTime: string
  endTime: string
}

export interface Periods {
  /** Every week; 1 is Monday, 7 Sunday. */
  cyclePeriodList?: { cycleType: Code; timeList?: TimeRange[] }[]
  fixedDateList?: { fixedDate: string; timeList?: TimeRange[] }[]
}

/** A named set of them, which serves one or several of a talent's labels. */
export interface Scheme extends Periods {
  number: string
  name: string
  relatedNo?: string
  relatedType?: Code
}

/** Full minutes don't need their seconds. */
const short = (time = '') => time.replace(/^(\d+:\d+):00$/, '$1')

/** The entries in words: those of every week, then those of one date. */
export function entriesOf({ cyclePeriodList = [], fixedDateList = [] }: Periods = {}) {
  const entry = (day: string, timeList: TimeRange[] = []) => ({
    day,
    times: timeList.map(({ startTime, endTime }) => `${short(startTime)}-${short(endTime)}`),
  })
  return [
    ...cyclePeriodList.map(({ cycleType, timeList }) => entry(labelOf(weekdays, cycleType), timeList)),
    ...fixedDateList.map(({ fixedDate, timeList }) => entry(fixedDate, timeList)),
  ]
}

/** The scheme that was chosen for a label, and the names of all. */
export interface ChosenScheme {
  chosen: string
  schemes: Pick<Scheme, 'number' | 'name'>[]
}

/** What is left of a scheme's times without one of the entries, counted as `entriesOf` does. */
export function withoutEntry({ cyclePeriodList = [], fixedDateList = [] }: Periods, index: number): Periods {
  return {
    cyclePeriodList: cyclePeriodList.filter((_, at) => at !== index),
    fixedDateList: fixedDateList.filter((_, at) => at + cyclePeriodList.length !== index),
  }
}
