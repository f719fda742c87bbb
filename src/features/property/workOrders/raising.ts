import { get, getRows, postJson } from '@/common/api/base'
import { sameCode, type CodeTable } from '@/common/codes'
import { party } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import { $toast } from '@/common/tools/toast'
import type { FormField } from '@/components/znb-fields/fields'
import type { CategoryNode } from '@/features/categories/categories'
import { newAnnex, numbersOf, type Annex } from './annex'
import { isRequired, ROOT, rule, statesFrom, workTypes, type FieldSetting } from './workOrder'

/** A work order before it is raised. What its category asks for besides stands in `values`, by the names of the fields. */
export interface RaisedOrder {
  entityNo: string
  entityType: string
  categoryNo: string
  description: string
  values: Record<string, unknown>
}

const annexes = ['demandAnnex', 'executeAnnex', 'acceptAnnex']
export const isAnnex = (key: string): boolean => annexes.includes(key)

export const newOrder = (): RaisedOrder => ({
  entityNo: '',
  entityType: party.estate,
  categoryNo: '',
  description: '',
  values: Object.fromEntries(annexes.map((key) => [key, newAnnex()])),
})

/** The category under which those of an estate stand. */
export interface OfferedCategory {
  entityNo?: string
  categoryNo?: string
}

async function getDefaultCategory({ entityNo, entityType }: NamedEntity): Promise<string | undefined> {
  const { mdata, message } = await get<{ mdata?: OfferedCategory }>(`${ROOT}/defaultCategoryNo`, {
    queryOwnerEntityNo: entityNo,
    queryOwnerEntityType: entityType,
  })
  $toast(message)
  return mdata?.categoryNo
}

export async function getCategories(
  estate: NamedEntity,
  offered: OfferedCategory[],
): Promise<CategoryNode[]> {
  const own = offered.find(({ entityNo }) => sameCode(entityNo, estate.entityNo))?.categoryNo
  return getRows<CategoryNode>(`${ROOT}/categoryTree`, {
    categoryNo: own || (await getDefaultCategory(estate)),
  })
}

type Values = RaisedOrder['values']
type Control =
  | { type: 'text'; inputmode?: 'tel'; placeholder: string }
  | { type: 'number'; decimals: number; unit: string; placeholder: string }
  | { type: 'textarea'; placeholder: string }
  | { type: 'select'; options: CodeTable }
  | { type: 'date' }
  | { type: 'slot' }

const text: Control = { type: 'text', placeholder: '请输入' }
const area: Control = { type: 'textarea', placeholder: '请输入' }
const days: Control = { type: 'number', decimals: Infinity, unit: '天', placeholder: '请输入' }
const date: Control = { type: 'date' }
const slot: Control = { type: 'slot' }
const select = (options: CodeTable): Control => ({ type: 'select', options })

/** How each field is filled in; the server sets the others. */
const controls: Record<string, Control> = {
  demanderPosition: text,
  demanderPhone: { ...text, inputmode: 'tel' },
  demandDetails: area,
  distributionRemark: area,
  postponeRemark: area,
  executeRemark: area,
  acceptRemark: area,
  workType: select({ ...workTypes, 5: '开发产品' }),
  executeStatus: select(statesFrom(1, 'execute')),
  executeLastStatus: select(statesFrom(1, 'execute')),
  acceptStatus: select({ ...statesFrom(1, 'accept'), 4: '验收成功' }),
  createTime: date,
  executeStartTime: date,
  acceptStartTime: date,
  plannedDuration: days,
  actualDuration: days,
  demandAnnex: slot,
  executeAnnex: slot,
  acceptAnnex: slot,
}

const isShown = ({ required }: FieldSetting) =>
  !sameCode(required, rule.hidden) && !sameCode(required, rule.notWhenRaised)

export const shownSettings = (settings: FieldSetting[]): FieldSetting[] => settings.filter(isShown)

/** Can the one who raises an order fill it in? */
export const isOpen = ({ fieldKey, required }: FieldSetting): boolean =>
  Object.hasOwn(controls, fieldKey) && !sameCode(required, rule.readOnly)

/** Which of them have to be there, the server decides. */
export const fieldOf = (setting: FieldSetting): FormField<Values> => ({
  ...(isOpen(setting) ? controls[setting.fieldKey]! : slot),
  name: setting.fieldKey,
  label: setting.fieldShowName ?? '',
  required: isRequired(setting),
  missing: false,
})

const CODES = ['workType', 'executeStatus', 'executeLastStatus', 'acceptStatus']

/** Values of another category, which the form doesn't show any more, stay behind. */
export function raiseOrder({ values, ...order }: RaisedOrder, settings: FieldSetting[]): Promise<unknown> {
  const shown = settings.filter(isOpen).map(({ fieldKey }) => fieldKey)
  const told = Object.entries({
    ...order,
    ...Object.fromEntries(shown.filter((key) => !isAnnex(key)).map((key) => [key, values[key]])),
  }).filter(([, value]) => value !== '' && value !== undefined)
  return postJson(`${ROOT}/save`, {
    ...Object.fromEntries(told.map(([key, value]) => [key, CODES.includes(key) ? Number(value) : value])),
    viewType: 1,
    demandImageNoList: [],
    demandVideoNoList: [],
    demandFileNoList: [],
    ...Object.fromEntries(
      annexes.map((key) => [key, numbersOf(shown.includes(key) ? (values[key] as Annex) : newAnnex())]),
    ),
  })
}
