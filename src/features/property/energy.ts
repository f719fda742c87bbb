import dayjs from 'dayjs'
import { askJson } from '@/common/api/base'
import type { Point } from '@/components/znb-chart/points'
import type { OperateEntity } from '@/store/entities'
import { ofCustomer } from './estate'

const USED = { usedTotal: '用量' }
const ofWater = { noun: '用水量', unit: '吨', measure: '吨', columns: USED }
const ofElectricity = {
  noun: '用电量',
  unit: 'kw/h',
  measure: '千瓦时',
  /** What was used in all, and at which price of the day. */
  columns: { ...USED, highestUsed: '尖', highUsed: '峰', middleUsed: '平', lowestUsed: '谷' },
}

const ELECTRICITY = '4'
/** How the use of what a bill of this kind is for is told. */
export const energyOf = (billingType: string) => (billingType === ELECTRICITY ? ofElectricity : ofWater)

/** What was used on a day, or in a month. */
export interface Usage {
  date?: string
  data?: { [field: string]: string | number | undefined }
}

export interface UsageAnswer {
  ldata?: Usage[]
  /** By day. */
  mdata?: { usedTotal?: Record<string, string | number> }
}

export const monthOf = ({ date = '' }: Usage): string => date.split('-')[1] ?? ''

/** Where the server has no number, nothing was used. */
const amountOf = (used: string | number | undefined): number => Number(used) || 0

/** The days up to yesterday. */
export function daily({ mdata }: UsageAnswer, count: number): Point[] {
  const today = dayjs()
  return Array.from({ length: count }, (_, index) => {
    const day = today.subtract(count - index, 'day')
    return { name: day.format('M.D'), value: amountOf(mdata?.usedTotal?.[day.format('YYYY-MM-DD')]) }
  })
}

export const monthly = ({ ldata = [] }: UsageAnswer): Point[] =>
  Array.from({ length: 12 }, (_, index) => {
    const usage = ldata.find((row) => Number(monthOf(row)) === index + 1)
    return { name: `${index + 1}月`, value: amountOf(usage?.data?.usedTotal) }
  })

export const totalOf = (rows: Usage[], field: string): string =>
  rows.reduce((sum, { data }) => sum + amountOf(data?.[field]), 0).toFixed(2)

/** What a customer's use is charged by. */
export interface BillingSetting {
  number: string
}

export async function billingSettings(
  billingType: string,
  pageSize: number,
  acting: OperateEntity,
): Promise<BillingSetting[]> {
  const asked = { ...(await ofCustomer()), billingType, pageNo: 1, pageSize, ...acting }
  const { ldata } = await askJson<{ ldata: BillingSetting[] }>(
    '/buildingSystem/billingSettings/listByCustomer',
    asked,
  )
  return ldata ?? []
}
