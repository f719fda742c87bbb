/*
 * The couriers to choose from, and the name that goes with a chosen code.
 */
import { Refusal } from '../api'

/** "-1" is any other, whose name is typed. */
export const expressCompanies = [
  { value: 'SF', label: '顺丰速运' },
  { value: 'YTO', label: '圆通速递' },
  { value: 'ZTO', label: '中通快递' },
  { value: 'STO', label: '申通快递' },
  { value: 'YD', label: '韵达速递' },
  { value: 'JD', label: '京东物流' },
  { value: 'EMS', label: '中国邮政' },
  { value: '-1', label: '其他' },
]

/**
 * A typed name counts only with "-1"; an unknown code or an empty name is refused.
 */
export function expressCompanyName(code: string, typed: string): string {
  const name = code === '-1' ? typed : expressCompanies.find(({ value }) => value === code)?.label
  if (!name) throw new Refusal('请选择物流公司')
  return name
}
