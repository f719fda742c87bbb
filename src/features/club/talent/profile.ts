import { sameCode, type Code } from '@/common/codes'
import type { Periods } from './scheme'

/** What customers get to know of a talent. */
export interface TalentProfile {
  avatarUrl?: string
  inviteCode?: string
  nickName?: string
  /** 0 female, 1 male. */
  sex?: Code
  /** "95后" */
  afterFewYear?: string
  constellation?: string
  description?: string
  height?: Code
  weight?: Code
  chestSize?: Code
  waistSize?: Code
  hipSize?: Code
  wechatId?: string
  douyinId?: string
  /** 1 accepts bookings, 2 rests. */
  serviceStatus?: Code
  labelList?: ProfileLabel[]
}

export interface ProfileLabel {
  /** 0 how friends see the talent; any other, what they can be booked for. */
  type: Code
  number: Code
  name: string
  /** In hours; no booking is shorter. */
  duration?: Code
  /** Yuan an hour. */
  unitPrice?: Code
  servicePeriodInfo?: Periods
}

export const isTrait = ({ type }: ProfileLabel): boolean => sameCode(type, 0)

/** A label has its colour wherever it stands. */
export function colourOf(number: Code, colours: readonly string[]): string {
  const sum = [...String(number)].reduce((sum, sign) => sum + sign.charCodeAt(0), 0)
  return colours[sum % colours.length]!
}
export const profileColours = ['#d88cfb', '#ff7c7c', '#5bc7ff', '#84ec82']
