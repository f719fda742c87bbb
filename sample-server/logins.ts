import type { Row } from './collection'
import { people } from './data/people'
import { daysAgo } from './time'

/** A user is, or was, logged in somewhere. */
export interface Login extends Row {
  /** Gone for those of old. */
  token?: string
  entityNo: string
  /** Who has logged in for them. */
  agentNo?: string
  userAgent: string
  /** 1 as long as it lasts. */
  status: number
  createTime: string
  offlineTime?: string
}

const login = (number: string, entityNo: string, userAgent: string, days: number, token?: string): Login => ({
  number,
  token,
  entityNo,
  userAgent,
  status: 1,
  createTime: daysAgo(days, '09:16'),
})

/** Everybody has one for whoever takes a look: see `People.loginOf`. */
export const logins: Login[] = [
  login('710002', '400001', 'iPad MicroMessenger', 2),
  login('710003', '400001', 'Mac OS X Chrome', 3),
  { ...login('710004', '400001', 'Android MicroMessenger', 4), status: 0, offlineTime: daysAgo(2, '21:08') },
  ...people.map(({ number, phone }, index) =>
    login(`71${number}`, number, 'iPhone Safari', (index % 9) + 1, `sample-${phone}`),
  ),
]
