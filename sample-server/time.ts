import dayjs from 'dayjs'

/** Times as the server writes them: "2026-12-22 10:00:00". */
const TIME = 'YYYY-MM-DD HH:mm:ss'

export const now = (): string => dayjs().format(TIME)

/** So many days ago, at a time of that day but never later than now: `daysAgo(2, '18:20')`. Days to come are negative. */
export function daysAgo(days: number, at = '10:00'): string {
  const time = `${dayjs().subtract(days, 'day').format('YYYY-MM-DD')} ${at}:00`
  return days < 0 || time < now() ? time : now()
}

/** So many minutes ago, for what runs out soon. */
export const minutesAgo = (minutes: number): string => dayjs().subtract(minutes, 'minute').format(TIME)

/** The month so many months ago: "2026-11". */
export const monthsAgo = (months: number): string => dayjs().subtract(months, 'month').format('YYYY-MM')
