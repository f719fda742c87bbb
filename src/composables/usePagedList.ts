import { reactive, ref, shallowRef, type Ref } from 'vue'
import { usePage } from '@/platform/usePage'

/** `more`: there may be more. `empty`: there is nothing at all. */
export type ListStatus = 'more' | 'loading' | 'noMore' | 'empty'

export interface PagedListOptions<Row, Answer> {
  size?: number
  /** How the server calls the page number. */
  pageName?: string
  rows?: (answer: Answer) => Row[] | undefined
  /** Whether this was the last page; a short one is, unless said otherwise. */
  isLast?: (answer: Answer, rows: Row[], size: number) => boolean
  /**
   * The list belongs to the page: it loads at once, goes on when the bottom is reached and starts again when the
   * page is pulled down. Say false where something else decides.
   */
  auto?: boolean
}

type PageQuery = Record<string, number>

/** Where rows usually stand in an answer. */
export interface Rows<Row> {
  ldata?: Row[]
}

/**
 * A list that comes page by page. `load` gets the number and the size of the wanted page and asks the server;
 * rows are appended. A failure keeps what is there, and the same page is asked for again.
 */
export function usePagedList<Row, Answer = unknown>(
  load: (page: PageQuery) => Promise<Answer & Rows<Row>>,
  options: PagedListOptions<Row, Answer & Rows<Row>> = {},
) {
  const {
    size = 10,
    pageName = 'pageNo',
    rows: rowsOf = ({ ldata }) => ldata,
    isLast = (_, rows, size) => rows.length < size,
    auto = true,
  } = options

  const rows = ref([]) as Ref<Row[]>
  const status = ref<ListStatus>('more')
  /** The last load has failed: the user may want to try again. */
  const failed = ref(false)
  /** The last answer, for totals and whatever else stands beside the rows. */
  const answer = shallowRef<Answer & Rows<Row>>()
  let next = 1
  /** Of two loads, only the later one counts. */
  let turn = 0

  async function loadPage(): Promise<void> {
    const mine = ++turn
    status.value = 'loading'
    failed.value = false
    try {
      const page = await load({ [pageName]: next, pageSize: size })
      if (mine !== turn) return
      const added = rowsOf(page) ?? []
      answer.value = page
      rows.value = next === 1 ? added : [...rows.value, ...added]
      next++
      status.value = !rows.value.length ? 'empty' : isLast(page, added, size) ? 'noMore' : 'more'
    } catch (error) {
      if (mine !== turn) return
      status.value = 'more'
      failed.value = true
      throw error
    }
  }

  /** The next page, unless one is under way or there is none. */
  const loadMore = async (): Promise<void> => {
    if (status.value === 'more') await loadPage()
  }

  /** From the first page on; what is under way is dropped. */
  function reload({ keepRows = false } = {}): Promise<void> {
    next = 1
    if (!keepRows) rows.value = []
    return loadPage()
  }

  const list = reactive({ rows, status, failed, answer, loadMore, reload })
  if (auto) {
    const { onReachBottom, onPullDownRefresh } = usePage()
    onReachBottom(loadMore)
    onPullDownRefresh(() => reload({ keepRows: true }))
    void reload()
  }
  return list
}
