import dayjs from 'dayjs'

const MINUTE = 60_000
const HOUR = 60 * MINUTE

export const weekdays = { 1: '周一', 2: '周二', 3: '周三', 4: '周四', 5: '周五', 6: '周六', 7: '周日' }

/** When something was said: "刚刚", "5分钟前", and from an hour on the time, with the day unless it is today. */
export function timeAgo(at: number | string, now = Date.now()): string {
  const time = Number(at)
  const past = now - time
  if (past < MINUTE) return '刚刚'
  if (past < HOUR) return `${Math.floor(past / MINUTE)}分钟前`
  const then = dayjs(time)
  if (then.isSame(now, 'day')) return then.format('HH:mm')
  return then.format(then.isSame(now, 'year') ? 'M月D日 HH:mm' : 'YYYY年M月D日 HH:mm')
}
