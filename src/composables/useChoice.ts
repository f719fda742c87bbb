import { computed, reactive, ref } from 'vue'
import { sameCode, type Code } from '@/common/codes'

/**
 * One row of a list: `const choice = useChoice(() => list.rows)`. Cards show `:ticked="choice.is(row)"`, and a tap is
 * `choice.take(row)`. `choice.row` is the chosen one as the list has it now: what a filter hides isn't chosen.
 * The one that was chosen `earlier` stays until another is, whether or not its row is there: `isEarlier`. Several rows: `useTicks`.
 */
export function useChoice<Row extends { number?: Code }>(rows: () => Row[], earlier?: Code) {
  const number = ref(earlier)
  const is = (row: Row): boolean => sameCode(row.number, number.value)
  const row = computed(() => (number.value === undefined ? undefined : rows().find(is)))
  const isEarlier = ref(!!earlier)
  function take(row: Row): void {
    number.value = row.number
    isEarlier.value = false
  }
  return reactive({ row, is, take, isEarlier })
}
