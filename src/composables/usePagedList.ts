import { reactive, ref, shallowRef, type Ref } from 'vue'
import { isRefusal } from '@/common/api/refusal'
import { askAgain } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { listSource, type Conditions, type ListOptions, type ListSource, type Rows } from './listSource'
import { keepFresh, onOutdated } from './onReturn'

/** `more`: there may be more. `empty`: there is nothing at all. */
export type ListStatus = 'more' | 'loading' | 'noMore' | 'empty'

export interface PagedListOptions<Row, Answer> extends ListOptions<Row, Answer> {
  /** Whether this was the last page; a short one is, unless said otherwise. */
  isLast?: (answer: Answer, rows: Row[], size: number) => boolean
  /**
   * What tells rows apart, unless their number does: when others are added above while the user reads, one comes twice, and
   * is shown once.
   */
  keyOf?: (row: Row) => unknown
}

/** Rows without a number are told apart by all that they say. */
const numberOf = (row: unknown): unknown => {
  const { number, numberStr } = (row ?? {}) as Record<string, unknown>
  return number || numberStr || JSON.stringify(row)
}

/** Pages of a long list, each of which has to come in time. */
const AT_ONCE = 6

/**
 * A list that comes page by page (pagination, infinite scroll): `usePagedList<Order>('/order/list', filter)`. It goes on
 * when the bottom is reached and starts again when the page is pulled down. `reload()` searches with the conditions as
 * they are now: if they have changed, the old rows go; if not, all that is shown is brought up to date in its place.
 */
export function usePagedList<Row, Answer = unknown>(
  source: ListSource<Answer & Rows<Row>>,
  conditions: Conditions = {},
  options: PagedListOptions<Row, Answer & Rows<Row>> = {},
) {
  const {
    size = 10,
    pageName = 'pageNo',
    rows: rowsOf = ({ ldata }) => ldata,
    isLast = (_, rows, size) => rows.length < size,
    keyOf,
    auto = true,
    onReturn: returning = 'refresh',
  } = options
  const { page, search } = listSource(source, conditions, { size, pageName })

  const once = (all: Row[]) => [...new Map(all.map((row) => [keyOf?.(row) ?? numberOf(row), row])).values()]

  const rows = ref([]) as Ref<Row[]>
  const status = ref<ListStatus>('more')
  /** The last load has failed: `loadMore` tries it again. */
  const failed = ref(false)
  /** Why, if the server has said no. */
  const reason = ref<string>()
  /** The last answer, for totals and whatever else stands beside the rows. */
  const answer = shallowRef<Answer & Rows<Row>>()
  /** How many pages are shown. */
  let shown = 0
  /** Of two loads, only the later one counts. */
  let turn = 0
  let refreshing: Promise<void> | undefined
  let tryAgain: (() => Promise<void>) | undefined

  async function load(first: number, last: number): Promise<void> {
    const mine = ++turn
    failed.value = false
    tryAgain = undefined
    if (first > shown) status.value = 'loading'
    try {
      const answers: (Answer & Rows<Row>)[] = []
      while (answers.length <= last - first) {
        const next = first + answers.length
        const numbers = Array.from({ length: Math.min(AT_ONCE, last - next + 1) }, (_, index) => next + index)
        answers.push(...(await Promise.all(numbers.map(page))))
        if (mine !== turn) return
      }
      const pages = answers.map((one) => rowsOf(one) ?? [])
      const end = answers.findIndex((one, index) => isLast(one, pages[index]!, size))
      const added = pages.slice(0, end < 0 ? undefined : end + 1)
      answer.value = answers[added.length - 1]
      rows.value = once([...(first === 1 ? [] : rows.value), ...added.flat()] as Row[])
      shown = first - 1 + added.length
      status.value = !rows.value.length ? 'empty' : end < 0 ? 'more' : 'noMore'
    } catch (error) {
      if (mine !== turn) return
      status.value = 'more'
      failed.value = true
      reason.value = isRefusal(error) ? (error as { message?: string }).message : undefined
      tryAgain = () => load(first, last)
      throw error
    }
  }

  /** Also the page that is on its way. */
  function refresh(pages = shown + Number(status.value === 'loading') || 1): Promise<void> {
    const mine = load(1, pages).finally(() => {
      if (refreshing === mine) refreshing = undefined
    })
    return (refreshing = mine)
  }

  /** The next page, unless one is under way or there is none. */
  async function loadMore(): Promise<void> {
    if (refreshing && status.value !== 'loading') await refreshing
    if (failed.value) askAgain()
    if (status.value === 'more') await (tryAgain?.() ?? load(shown + 1, shown + 1))
  }

  function reload(): Promise<void> {
    if (search()) {
      rows.value = []
      shown = 0
    }
    return refresh()
  }

  const list = reactive({ rows, status, failed, reason, answer, loadMore, reload })
  if (auto) {
    const { onReachBottom, onPullDownRefresh } = usePage()
    const update = () => refresh()
    const bringAnew = returning === 'refresh' ? keepFresh : onOutdated
    bringAnew(update, () => rows.value)
    onReachBottom(loadMore)
    onPullDownRefresh(() => refresh(1))
    void reload()
  }
  return list
}
