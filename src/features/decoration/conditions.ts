import type { Code, Flag } from '@/common/codes'
import { usePart } from '@/composables/usePart'

/** One criterion that a viewer meets or not. */
export interface ConditionRow {
  number?: string
  firstType: Code
  secondType: Code
  /** "0" one of the selected options, "1" none of them, "2" the regular expression. */
  judgeType: Code
  regex: string
  selectedList?: string[]
}
export type ConditionGroup = ConditionRow[]

/** To whom something is shown; the server decides. */
export interface ShowCondition {
  useConditionFlag: Flag
  conditions: ConditionGroup[]
}

export const always = (): ShowCondition => ({ useConditionFlag: '0', conditions: [] })
export const readCondition = (condition?: ShowCondition | null): ShowCondition => ({
  useConditionFlag: condition?.useConditionFlag ?? '0',
  conditions: condition?.conditions ?? [],
})

/** Opens the editor of conditions: `const editConditions = useConditions('block', (groups) => …)` */
export function useConditions(name: string, take: (groups: ConditionGroup[]) => unknown) {
  const edit = usePart<ConditionGroup[]>(`conditions ${name}`, take)
  return (groups?: ConditionGroup[] | null): Promise<void> =>
    edit('/packageManager1/app-decoration/page-block-manage/set-conditions', groups ?? [])
}
