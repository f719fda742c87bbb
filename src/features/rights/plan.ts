/*
 * Describes a reward plan as a form and translates it between what the server sends, what the form
 * edits and what is sent back. readPlan makes a draft of a received plan, and writtenPlan fills
 * its gaps from an empty one before renaming and joining the parts. noTerms is the common ground:
 * its keys decide the type of the draft, what is read and what is sent. Snapshots reuse the form's
 * fields, turned into plain statuses.
 */
import { sameCode, type Code, type CodeRow } from '@/common/codes'
import { settings } from '@/common/settings'
import { overEmpty, type Stored } from '@/common/tools/draft'
import { fieldsIn } from '@/common/tools/utils'
import { isValueField, type FormField } from '@/components/znb-fields/fields'
import { readCondition, writtenCondition, type Condition, type SavedCondition } from './condition'

export const planTypes = { 0: '新人奖励', 1: '邀请奖励', 2: `${settings.brand}佣金` }
export const ownerTypes = { 1: '业务主体', 2: '系统主体' }
/** Whose a plan is, where plans are listed. */
export const planOwners = { 0: '用户', 1: '业务方', 2: '系统方' }
/**
 * Rows keep 启用 first; an object with the keys 0 and 1 would always list 0 first.
 */
const planStatus: CodeRow[] = [
  { value: '1', label: '启用' },
  { value: '0', label: '停用' },
]
const yesNo: CodeRow[] = [
  { value: '1', label: '是' },
  { value: '0', label: '否' },
]

/** What stands in a plan as it is sent, but for its type, whose name is another one then. */
const noTerms = {
  ownerEntityType: '' as Code,
  ownerEntityInviteCode: '',
  type: '' as Code,
  name: '',
  priority: '',
  effectiveTimeStr: '',
  expireTimeStr: '',
  status: '' as Code,
  baseStartPointStr: '',
  ratioStr: '',
  uplimitAmountStr: '',
  certValidFlagAfterPlanStop: '' as Code,
  certInvalidFlagAfterOrderInvalid: '' as Code,
  certEffectiveTimeStr: '',
}
/**
 * Taken from the value, so a term added to noTerms is typed, read and sent without further
 * changes.
 */
type Terms = typeof noTerms

/** A plan by which the server rewards users, as it sends it. */
export type RightsPlan = Partial<Terms> & {
  /** "7,0,0": days, hours, minutes. */
  certValidPeriodStr?: string
  conditionList?: SavedCondition[]
  /** Of a snapshot: when it was taken. */
  createTime?: string
}

/**
 * Period and conditions are split up here for editing; the server has the period as one text and
 * wants the conditions as JSON.
 */
export interface PlanDraft extends Terms {
  /** Days, hours, minutes. */
  period: string[]
  conditions: Condition[]
  createTime?: string
}

/**
 * Both lists are made anew on each call, so that drafts don't share them.
 */
export const newPlan = (): PlanDraft => ({ ...noTerms, period: ['', '', ''], conditions: [] })

/** Plans used to be saved without a type. */
const NO_TYPE = 3

/**
 * The type is set after the copied terms and so wins over theirs: 3 becomes an empty choice, which
 * the required field then asks for. Padding before the cut gives the period three parts whatever
 * came: '7' turns into ['7', '', '']. A missing period or condition list stays undefined, to be
 * filled from an empty plan.
 */
export const readPlan = (plan: RightsPlan): Stored<PlanDraft> => ({
  ...fieldsIn(plan, Object.keys(noTerms)),
  type: sameCode(plan.type, NO_TYPE) ? '' : plan.type,
  createTime: plan.createTime,
  period: plan.certValidPeriodStr ? [...plan.certValidPeriodStr.split(','), '', ''].slice(0, 3) : undefined,
  conditions: plan.conditionList?.map(readCondition),
})

/** All of it is sent: what it doesn't have, as an empty text. */
export function writtenPlan(plan: PlanDraft): object {
  // type is taken out because it is sent as rightsPlanType, and createTime because it isn't sent
  // at all.
  const { type, period, conditions, createTime: _, ...terms } = overEmpty<PlanDraft>(newPlan(), plan)
  // An empty part of the period counts as zero, which keeps the places of the others: ['2', '',
  // '4'] is sent as '2,0,4', and an empty period as '0,0,0'.
  return {
    ...terms,
    rightsPlanType: type,
    certValidPeriodStr: period.map((part) => part || '0').join(),
    participateConditionStr: JSON.stringify(conditions.map(writtenCondition)),
  }
}

const TIME = 'YYYY-MM-DD HH:mm:ss'

/**
 * The slots are for values that no plain input can edit, the list of conditions and the three-part
 * period.
 */
export const planFields: FormField<PlanDraft>[] = [
  { type: 'choice', name: 'ownerEntityType', label: '归属主体类型', options: ownerTypes },
  { type: 'text', name: 'ownerEntityInviteCode', label: '归属主体邀请码' },
  { type: 'choice', name: 'type', label: '计划类型', options: planTypes, required: true },
  { type: 'text', name: 'name', label: '计划名称' },
  { type: 'number', name: 'priority', label: '优先级' },
  { type: 'date', name: 'effectiveTimeStr', label: '生效时间', format: TIME },
  { type: 'date', name: 'expireTimeStr', label: '失效时间', format: TIME },
  { type: 'choice', name: 'status', label: '状态', options: planStatus },
  { type: 'heading', label: '参与主体' },
  { type: 'slot', name: 'conditions', label: '参与条件' },
  { type: 'heading', label: '用量公式（常规）' },
  {
    type: 'number',
    name: 'baseStartPointStr',
    label: '基数起点',
    decimals: Infinity,
    required: true,
    missing: '基数起点不能为空',
  },
  { type: 'number', name: 'ratioStr', label: '单笔比例', decimals: Infinity, max: 100 },
  { type: 'number', name: 'uplimitAmountStr', label: '上限金额', decimals: Infinity },
  { type: 'heading', label: '权益凭证' },
  {
    type: 'choice',
    name: 'certValidFlagAfterPlanStop',
    label: '凭证在计划停止之后是否可用',
    options: yesNo,
  },
  {
    type: 'choice',
    name: 'certInvalidFlagAfterOrderInvalid',
    label: '凭证在用户退单后是否作废',
    options: yesNo,
  },
  { type: 'date', name: 'certEffectiveTimeStr', label: '凭证有效时间', format: TIME },
  { type: 'slot', name: 'period', label: '凭证有效时间长度' },
]

/** A plan as it was, which nobody can change. */
export const snapshotFields = planFields
  .filter(
    (field) =>
      !isValueField(field) ||
      !['baseStartPointStr', 'certInvalidFlagAfterOrderInvalid', 'certEffectiveTimeStr'].includes(field.name),
  )
  .map((field): FormField<PlanDraft> => {
    // Headings have no value to show, and slots are drawn by whoever uses the form, so both stay
    // as they are. Options are carried over from choices, whose codes would otherwise show without
    // labels.
    if (!isValueField(field) || field.type === 'slot') return field
    const { name, label } = field
    return { type: 'status', name, label, options: field.type === 'choice' ? field.options : undefined }
  })
