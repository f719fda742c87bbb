import { ref } from 'vue'
import { useOperator } from '@/store/acting'
import { useNumberedList } from '@/composables/useNumberedList'
import { usePage } from '@/platform/usePage'
import type { VisitConditions } from './visit'

/** Which visits a page is about: its address says it, and a `<VisitFilter @confirm="…" />` over that. */
export function useVisitConditions() {
  const { asRole } = useOperator()
  const { query } = usePage()
  const filter = ref<VisitConditions>({})
  const shown = () => ({ ...query, ...filter.value })
  const conditions = () => ({ ...shown(), ...asRole('operateEntityType') })
  return { query, filter, shown, conditions }
}

/** A page of visits, or of those who have made them. `always` is asked for, also where the address has nothing of it. */
export function useVisits<Row>(path: string, always: VisitConditions = {}) {
  const { query, filter, shown, conditions } = useVisitConditions()
  const list = useNumberedList<Row, { mdata?: { totalUserCount?: number | string } }>(
    path,
    () => ({ ...always, ...conditions() }),
    { size: () => Number(filter.value.pageSize ?? 10) },
  )
  function narrow(chosen: VisitConditions) {
    filter.value = chosen
    void list.reload()
  }
  return { query, list, shown, narrow }
}
