import { computed, type ComputedRef, type Ref } from 'vue'
import { openChart, type Chart, type ChartBlock } from './chart'

/** What the editor of a dashboard block changes in place: all that its type has is there. */
export function useChart(block: Ref<ChartBlock>): ComputedRef<Required<Chart>> {
  block.value.chartBlock = openChart(block.value)
  return computed(() => block.value.chartBlock as Required<Chart>)
}
