import dayjs from 'dayjs'

/** Times as the server writes them: "2026-12-22 10:00:00". */
const TIME = 'YYYY-MM-DD HH:mm:ss'

export const now = (): string => dayjs().format(TIME)

/** So many days ago, at a time of that day: `daysAgo(2, '18:20')`. Days to come are negative. */
export const daysAgo = (days: number, at = '10:00'): string =>
  `${dayjs().subtract(days, 'day').format('YYYY-MM-DD')} ${at}:00`.slice(0, TIME.length)

/** So many minutes ago, for what runs out soon. */
export const minutesAgo = (minutes: number): string => dayjs().subtract(minutes, 'minute').format(TIME)
