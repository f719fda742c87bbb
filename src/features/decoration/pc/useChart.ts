import { computed, type ComputedRef, type Ref } from 'vue'
import type { Chart, ChartBlock } from './chart'

/** What the editor of a dashboard block changes in place: all that its type has is there. */
export const useChart = (block: Ref<ChartBlock>): ComputedRef<Required<Chart>> =>
  computed(() => block.value.chartBlock as Required<Chart>)
