import type { Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { Consultant } from './consultants'

/** A condition of a level; what the server says besides goes back as it came. */
export interface Condition {
  /** "1" it counts, "2" it doesn't. */
  status?: Code
  quantity?: Code
  dateRange?: Code
  amount?: Code
  [field: string]: unknown
}

/** When nodes of an owner rise to the next level, and for whom the server creates them by itself. */
export interface Examination {
  number?: string
  type?: Code
  unitType?: Code
  defaultFlag?: Code
  entityInfo?: NamedEntity
  /** By level, and there by type: each level has conditions of its own. */
  configLevelInfo?: Record<
    string,
    { level?: Code; levelName?: string; configTypeInfo?: Record<string, Condition> }
  >
  salesConsultantConfigList?: Consultant[]
  createTime?: string
  updateTime?: string
}

type Amount = 'quantity' | 'dateRange' | 'amount'
/** Texts, with the names of what is typed between them. */
type Sentence = [text: string, ...rest: string[]]

const within = (what: string): Sentence => ['连续', 'dateRange', `天，累计${what}达到`, 'amount', '元']
/** All conditions by their type, in the order shown. */
export const conditionGroups: { title: string; conditions: [type: string, sentence: Sentence][] }[] = [
  {
    title: '自动升级条件',
    conditions: [
      ['2', ['业绩达标的同等级的下游培养对象数量达到', 'quantity']],
      ['3', ['业绩达标的同等级的下下游培养对象达标数量达到', 'quantity']],
      ['4', ['业绩达标的同等级的下游+下下游培养对象达标数量达到', 'quantity']],
      ['1', ['自身业绩达标']],
    ],
  },
  {
    title: '业绩达标条件',
    conditions: [
      ['101', within('待结算+已结算净成交额')],
      ['102', within('待结算+已结算净收益额')],
      ['103', within('已结算净成交额')],
      ['104', within('已结算净收益额')],
    ],
  },
  {
    title: '自动为客户创建该级别节点的条件',
    conditions: [
      ['201', ['客户注册']],
      ['202', ['客户累计待结算+已结算净成交额达到', 'amount', '元']],
      ['204', ['客户累计已结算净成交额达到', 'amount', '元']],
      ['203', ['下游邀请的客户数量达到', 'quantity']],
    ],
  },
]

const decimals: Record<Amount, number> = { quantity: 0, dateRange: 0, amount: 2 }
/** The decimals of what is typed there; nothing for a text. */
export const typedAt = (part: string): number | undefined => decimals[part as Amount]
