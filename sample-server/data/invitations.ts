import type { Row } from '../collection'
import { daysAgo } from '../time'
import { people } from './people'
import { tags } from './tags'

/** Something that a member of the club pays others to join. */
export interface Invitation extends Row {
  /** The customer numbers of the member, and of those who have applied. */
  creatorNo: string
  applicants: { customerNo: string; selected?: boolean; orderNo?: string }[]
  labelNoList: string[]
  startTime: string
  duration: number
  unitPrice: string
  phone: string
  detailSite: string
  /** Province, city, district and town. */
  region: string[]
  address?: string
  inviteNumber: string
  /** 0 it goes on, 1 it has ended. */
  status: number
  createTime: string
}

const places: [detailSite: string, ...region: string[]][] = [
  ['满觉陇茶室', '浙江省', '杭州市', '西湖区', '西湖街道'],
  ['小河直街 48 号', '浙江省', '杭州市', '拱墅区', '小河街道'],
  ['良渚文化村食街', '浙江省', '杭州市', '余杭区', '良渚街道'],
  ['十里琅珰步道口', '浙江省', '杭州市', '西湖区', '转塘街道'],
]

/** Who invites (an index in `people`), for what, the price, in how many days, when, for how long, how many, who applies. */
const plans: [
  by: number,
  what: string,
  price: number,
  days: number,
  at: string,
  hours: number,
  wanted: number,
  who: string,
][] = [
  [3, '泡茶', 200, 2, '14:00', 2, 2, '4+ 6 8'],
  [0, '徒步 摄影', 300, 4, '09:00', 5, 3, '2+ 4 5 7'],
  [5, '做饭', 260, 1, '17:30', 3, 4, '0 9'],
  [6, '插花', 180, 6, '15:00', 2, 2, '0+ 10'],
  [8, '摄影', 500, 9, '16:00', 3, 1, ''],
  [1, '泡茶 插花', 220, 5, '10:00', 3, 3, '4 8'],
  [10, '徒步', 150, 12, '08:30', 6, 5, '2 3 7'],
  [0, '做饭', 280, 120, '18:00', 3, 2, ''],
  [4, '泡茶', 160, 3, '20:00', 2, 2, '9'],
  [7, '做饭 泡茶', 320, 8, '11:00', 4, 2, '5 6'],
  [11, '摄影 徒步', 400, 15, '07:00', 5, 2, ''],
  [0, '插花', 200, -6, '14:00', 2, 2, '3+ 6+ 9'],
  [9, '泡茶', 120, -3, '19:00', 2, 2, '0+ 4+'],
  [2, '做饭', 240, -9, '17:00', 3, 3, '0 5+'],
]

/** The latest first. */
export const invitations: Invitation[] = plans.map(
  ([by, what, price, days, at, duration, wanted, who], index) => {
    const [detailSite, ...region] = places[index % places.length]!
    return {
      number: String(740001 + index),
      creatorNo: people[by]!.customerNo,
      applicants: (who.match(/\d+\+?/g) ?? []).map((one) => ({
        customerNo: people[parseInt(one)]!.customerNo,
        selected: one.endsWith('+'),
      })),
      labelNoList: what.split(' ').map((label) => tags.find(({ name }) => name === label)!.number),
      startTime: daysAgo(-days, at),
      duration,
      unitPrice: price.toFixed(2),
      phone: people[by]!.phone,
      detailSite,
      region,
      inviteNumber: String(wanted),
      status: Number(days < 0),
      createTime: daysAgo(Math.max(0, -days) + 1 + index, '20:16'),
    }
  },
)
