import { sameCode, type Code } from '@/common/codes'
import type { Checks } from '@/composables/checks'

/** The state of what hasn't passed its review. */
export const refused = '7'

/** Which orders are to be changed together, and how. */
export interface Batch extends Reasons {
  originalStatus: string
  /** Separated by commas; without any, the first `pageSize` orders in that state. */
  numbers: string
  pageSize: string
  /** Handed over beside the address, as the reasons are: a link decides nothing. */
  changedStatus: string
}

/** Handed over to the page that lists them. */
export interface Reasons {
  remark: string
  /** Why they are refused. */
  reason: string
}

/** People paste them in lines, and with the commas of their keyboard. */
export const numbersIn = (text: string): string =>
  text
    .split(/[\s,，、;；]+/)
    .filter(Boolean)
    .join(',')

/** Joined as `numbersIn` does it, in parts that a request can hold. */
export const inParts = (numbers: unknown[]): string[] =>
  numbers.length ? [numbers.slice(0, 100).join(), ...inParts(numbers.slice(100))] : []

/** What a review can change of an order or a bill. */
export interface Reviewed {
  /** The state that it is to have. */
  status?: Code
  /** The one that it has. */
  originalStatus?: Code
  changeStatusList?: { code: Code; label: string }[]
  remark?: string
  reason?: string
}

/** The states that need a reason, with what it is called. */
export type ReasonLabels = Readonly<Record<string, string>>

/** A row as its list begins: with the reasons that were given for all. */
export function begin<Row extends Reviewed>(row: Row, reasons: Reasons, labels: ReasonLabels): Row {
  return {
    ...row,
    originalStatus: row.originalStatus ?? row.status,
    remark: reasons.remark || row.remark,
    reason: (labels[String(row.status)] && reasons.reason) || row.reason,
  }
}

/** A reason belongs to the states that need one. */
export function turn(
  row: Reviewed,
  status: Code | undefined,
  { reason }: Reasons,
  labels: ReasonLabels,
): void {
  const [needed, needs] = [row.status, status].map((code) => !!labels[String(code)])
  if (!needs) row.reason = ''
  else if (!needed) row.reason = reason
  row.status = status
}

export const reasonChecks = (rows: Reviewed[], labels: ReasonLabels): Checks => [
  [rows.some(({ status, reason }) => labels[String(status)] && !reason?.trim()), '请输入原因!'],
]

export const changeOf = ({ status, remark, reason, originalStatus }: Reviewed) => ({
  changedStatus: status,
  remark,
  reason,
  originalStatus,
})

/** How many orders were changed, failed, or were left out. */
export interface Counts {
  successCount?: Code
  failCount?: Code
  invalidCount?: Code
}

export const countText = ({ successCount = 0, failCount = 0, invalidCount = 0 }: Counts): string =>
  `成功${successCount}条，失败${failCount}条，跳过${invalidCount}条`

export const isPartial = ({ failCount = 0, invalidCount = 0 }: Counts): boolean =>
  !sameCode(failCount, 0) || !sameCode(invalidCount, 0)
