/*
 * Turns the conditions of a plan from the server's form into an editable one and back. The
 * server's form has a property for each option in use, while the editable one keeps a value for
 * all options and a list of the ticked ones. The option table drives reading, writing and showing,
 * so a new option needs a row there and nothing else here.
 */
import { labelOf, type CodeTable } from '@/common/codes'

/** Who takes part in a plan, and by which orders. Of all options, only the ticked ones belong to a condition. */
export interface Condition {
  name: string
  /**
   * Keys of options, in no order that matters: what is written follows the option table.
   */
  ticked: string[]
  values: Record<string, string>
}

/** As the server has it: the name, and the values of ticked options. */
export type SavedCondition = Record<string, string | number | undefined>

export interface ConditionOption {
  /**
   * Also the property name in the saved condition, so changing it loses touch with saved plans.
   */
  key: string
  label: string
  /** To begin with. */
  value: string
  choices?: CodeTable
  /** Has room for many lines. */
  long?: boolean
  /** What the user can't change. */
  fixed?: 'tick' | 'value'
}

export const optionGroups: { title: string; options: ConditionOption[] }[] = [
  {
    title: '参与主体',
    options: [
      {
        key: 'entityType',
        label: '主体类型',
        value: '0',
        choices: { 0: '用户主体', 1: '业务主体' },
        fixed: 'tick',
      },
      { key: 'entityInviteCode', label: '主体邀请码', value: '', long: true },
      { key: 'bizInviteCode', label: '归属业务方', value: '' },
    ],
  },
  {
    title: '参与场景',
    options: [
      {
        key: 'incomeEntityOfTeamRelation',
        label: '该收益订单对应收益主体身份',
        value: '0',
        choices: { 0: '自购者', 1: '直接邀请人' },
      },
      { key: 'commissionLowerLimit', label: '该收益订单对应自购者的收益下限', value: '' },
      {
        key: 'validSelfOrderAmount',
        label: '该收益订单对应自购者的(待结算+已结算）状态下的自购订单数量上限',
        value: '0',
        fixed: 'value',
      },
    ],
  },
]
const options = optionGroups.flatMap((group) => group.options)

/**
 * entityType starts out ticked because its tick is fixed and the user couldn't set it.
 */
export const newCondition = (): Condition => ({
  name: '',
  ticked: ['entityType'],
  values: Object.fromEntries(options.map(({ key, value }) => [key, value])),
})

export function readCondition(saved: SavedCondition): Condition {
  // Being there is what ticks an option, so a saved 0 or empty text counts. { name: 'B',
  // validSelfOrderAmount: 5 } ticks that one option with '5', and entityType stays unticked.
  const held = options.filter(({ key }) => saved[key] !== undefined)
  const { values } = newCondition()
  for (const { key } of held) values[key] = String(saved[key])
  return { name: String(saved.name ?? ''), ticked: held.map(({ key }) => key), values }
}

const tickedOptions = ({ ticked }: Condition) => options.filter(({ key }) => ticked.includes(key))

export const writtenCondition = (condition: Condition): SavedCondition => ({
  name: condition.name,
  ...Object.fromEntries(tickedOptions(condition).map(({ key }) => [key, condition.values[key]])),
})

export const conditionLines = (condition: Condition): { label: string; value?: string }[] =>
  tickedOptions(condition).map(({ key, label, choices }) => {
    const value = condition.values[key]
    return { label, value: choices ? labelOf(choices, value) : value }
  })
