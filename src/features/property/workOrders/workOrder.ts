import { getExisting, getRows } from '@/common/api/base'
import { sameCode, type Code, type CodeRow, type CodeTable, type Flag } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import { currentCustomer } from '@/store/session'

/**
 * Something that is to be done in an estate. A dispatcher hands it to who carries it out and to who accepts the result;
 * the server decides who may do what, by the side from which they look at it: `viewType`.
 */
export interface WorkOrder {
  number: string
  description?: string
  categoryNo?: string
  createTime?: Code
  executeStatus?: Code
  acceptStatus?: Code
  /** Set by who raised it. */
  executeStartTime?: string
  acceptStartTime?: string
  executorCustomerNo?: string
  executorCustomerName?: string
  acceptorCustomerNo?: string
  acceptorCustomerName?: string
  /** The estate. */
  entityInfo?: NamedEntity
  showExecuteReceiveOrderButton?: Flag
  showAcceptReceiveOrderButton?: Flag
  showAcceptButton?: Flag
  /** What else there is, its category's settings tell. */
  [field: string]: unknown
}

export const ROOT = '/buildingSystem/itemWorkOrder'
export const PAGES = '/packageCustomer3/building/matter-category'

/** The side that hands orders out; any other works on them. */
export const DISPATCHER = 0

/** Each order goes along two tracks. Their names begin those of its fields: `executeStatus`, `acceptRemark`. */
export type Track = 'execute' | 'accept'
export const tracks = {
  execute: {
    code: 1,
    name: '实施',
    states: { 0: '未分配', 1: '待接受', 2: '待实施', 3: '实施中', 4: '实施成功', 5: '实施失败' },
  },
  accept: {
    code: 2,
    name: '验收',
    states: { 0: '未分配', 1: '待接受', 2: '待验收', 3: '验收中', 4: '验收通过', 5: '验收未过' },
  },
} as const satisfies Record<Track, { code: number; name: string; states: CodeTable }>

/** The states from one on: those that can be looked for, or set. */
export const statesFrom = (first: number, track: Track): Record<string, string> =>
  Object.fromEntries(Object.entries(tracks[track].states).filter(([code]) => Number(code) >= first))

export const workTypes = { 0: '开发', 1: '管家', 2: '维修', 3: '保洁', 4: '物业经理', 5: '产品' }

export const getOrder = async (number: unknown, viewType: unknown): Promise<WorkOrder> =>
  (await getExisting<WorkOrder>(`${ROOT}/detail`, { number, viewType })) as WorkOrder

/* ---- what a category asks for ---- */

export interface FieldSetting {
  /** The field of the order. */
  fieldKey: string
  fieldName?: string
  fieldShowName?: string
  sort?: Code
  showFlag?: Code
  required?: Code
}
/** Codes of `required`; with any other, the field may stay empty. */
export const rule = { required: 1, hidden: 2, readOnly: 3, notWhenRaised: 4 }

export const isRequired = ({ required }: FieldSetting): boolean => sameCode(required, rule.required)

/** The fields that a category of work orders asks for, in the order shown. */
export async function getSettings(viewType: unknown, categoryNo: unknown): Promise<FieldSetting[]> {
  const settings = await getRows<FieldSetting>(`${ROOT}/setting`, { viewType, categoryNo })
  return settings
    .filter(({ fieldKey }) => fieldKey)
    .sort((one, other) => Number(one.sort ?? 0) - Number(other.sort ?? 0))
}

/* ---- whose it can be ---- */

/** The estates of the customer. */
export async function getEstates(): Promise<NamedEntity[]> {
  const { customerNo } = await currentCustomer()
  return getRows<NamedEntity>('/buildingSystem/realEstate/getEntityByCustomer', { customerNo })
}

/** The estates of the customer, to choose one. */
export const estateOptions = (estates: NamedEntity[]): CodeRow[] =>
  estates.map(({ entityNo = '', entityName = '' }) => ({ value: entityNo, label: entityName }))
