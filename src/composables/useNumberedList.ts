import { reactive, ref, shallowRef, type Ref } from 'vue'
import type { Rows } from './usePagedList'

export interface NumberedListOptions<Row, Answer> {
  size?: number
  pageName?: string
  rows?: (answer: Answer) => Row[] | undefined
  total: (answer: Answer) => number | string | undefined
}

/**
 * A list shown one page at a time, with `znb-pager` under it: `<ZnbPager :list="list" />`. It loads when told to:
 * `list.show()` is a new search, `list.show(list.page)` the same page again.
 */
export function useNumberedList<Row, Answer = unknown>(
  load: (page: Record<string, number>) => Promise<Answer & Rows<Row>>,
  {
    size = 10,
    pageName = 'pageNo',
    rows: rowsOf = ({ ldata }) => ldata,
    total: totalOf,
  }: NumberedListOptions<Row, Answer & Rows<Row>>,
) {
  const rows = ref([]) as Ref<Row[]>
  const ticked = ref([]) as Ref<Row[]>
  const answer = shallowRef<Answer & Rows<Row>>()
  const page = ref(1)
  const total = ref(0)
  const loading = ref(false)
  /** The page that the rows belong to. */
  let loaded = 1
  let turn = 0

  async function show(number = 1): Promise<void> {
    const mine = ++turn
    page.value = number
    loading.value = true
    try {
      const shown = await load({ [pageName]: number, pageSize: size })
      if (mine !== turn) return
      loaded = number
      answer.value = shown
      rows.value = rowsOf(shown) ?? []
      ticked.value = []
      total.value = Number(totalOf(shown)) || 0
      // The last row of the last page may be gone since.
      const last = Math.ceil(total.value / size)
      if (!rows.value.length && last && last < number) await show(last)
    } catch (error) {
      if (mine === turn) page.value = loaded
      throw error
    } finally {
      if (mine === turn) loading.value = false
    }
  }

  return reactive({ rows, ticked, answer, page, size, total, loading, show })
}
