import { post } from '@/common/api/base'
import { isOn, type Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { GoodsRelation, RelatedGoods } from '@/features/goods/goodsRelations'

/** What every plan has: for some goods, for a time, it can be switched off. */
export interface Plan {
  number: string
  /** "3" commissions of goods; "4" to "6", see `cardPlan.ts`. */
  type?: Code
  status?: Code
  /** See `runningInfo`. */
  runningStatus?: Code
  startTime?: string
  endTime?: string
  priority?: Code
  createTime?: string
  updateTime?: string
  entityInfo?: NamedEntity
}

/** Commissions of goods, as ratios by cost type. */
export interface CommissionPlan extends Plan {
  name?: string
  /** In hours, from the confirmation of the order until the commission is paid. */
  releaseTime?: Code
  serviceFeeRatioConfig?: Record<string, string>
  relations?: RelatedGoods | GoodsRelation[]
}

export const switchInfo = { 1: '已启用', 0: '已停用' }
export const runningInfo = { 0: '未开始', 1: '进行中', 2: '已结束' }
export const runningTones = ['warn', 'good', 'off'] as const

/** Switches a plan on or off. */
export async function switchPlan({ number, status }: Plan, about: object): Promise<void> {
  const next = isOn(status as string) ? '0' : '1'
  await post('/commissionPlan/editStatus', { number, status: next, ...about })
}

/** A day without a time is meant whole, and a time may come without seconds. */
const withTime = (time: string, ofDay: string): string =>
  time.length > 10 ? time.padEnd(19, ':00') : time && `${time} ${ofDay}`
export const fromStart = (time: string): string => withTime(time, '00:00:00')
export const toEnd = (time: string): string => withTime(time, '23:59:59')
/** Commissions that end at midnight are meant until the end of that day. */
export const toCommissionEnd = (time: string): string =>
  toEnd(time.slice(11, 16) === '00:00' ? time.slice(0, 10) : time)
