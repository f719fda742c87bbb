import { reactive, ref, shallowRef, type Ref } from 'vue'

export interface NumberedListOptions<Row, Answer> {
  size?: number
  pageName?: string
  rows?: (answer: Answer) => Row[] | undefined
  total: (answer: Answer) => number | string | undefined
}

/** A list shown one page at a time, with `znb-pager` under it: `<znb-pager :list="list" />`. */
export function useNumberedList<Row, Answer = { ldata?: Row[] }>(
  load: (page: Record<string, number>) => Promise<Answer>,
  { size = 10, pageName = 'pageNo', rows: rowsOf, total: totalOf }: NumberedListOptions<Row, Answer>,
) {
  const rows = ref([]) as Ref<Row[]>
  const ticked = ref([]) as Ref<Row[]>
  const answer = shallowRef<Answer>()
  const page = ref(1)
  const total = ref(0)
  const loading = ref(false)
  let turn = 0

  /** Shows a page; a new search is page 1. */
  async function show(number = 1): Promise<void> {
    const mine = ++turn
    page.value = number
    loading.value = true
    try {
      const shown = await load({ [pageName]: number, pageSize: size })
      if (mine !== turn) return
      answer.value = shown
      rows.value = (rowsOf ? rowsOf(shown) : (shown as { ldata?: Row[] }).ldata) ?? []
      ticked.value = []
      total.value = Number(totalOf(shown)) || 0
    } finally {
      if (mine === turn) loading.value = false
    }
  }

  return reactive({ rows, ticked, answer, page, size, total, loading, show })
}
