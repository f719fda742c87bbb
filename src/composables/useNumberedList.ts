import { computed, reactive, ref, shallowRef, toValue, type MaybeRefOrGetter, type Ref } from 'vue'
import { usePage } from '@/platform/usePage'
import { listSource, type Conditions, type ListOptions, type ListSource, type Rows } from './listSource'
import { keepFresh, onOutdated } from './onReturn'
import type { ListStatus } from './usePagedList'

export interface NumberedListOptions<Row, Answer> extends Omit<ListOptions<Row, Answer>, 'size'> {
  /** The user may choose it in the filter. */
  size?: MaybeRefOrGetter<number>
  total?: (answer: Answer) => number | string | undefined
}

/** Where the number of all rows usually stands in an answer. */
interface Totals {
  mdata?: { total?: number | string; totalCount?: number | string }
}

/**
 * A list shown one page at a time (pagination), with `<ZnbPager :list="list" />` under it. `reload()` searches with the
 * conditions as they are now; if they are still the same, it brings the page that is shown up to date.
 */
export function useNumberedList<Row, Answer = unknown>(
  source: ListSource<Answer & Rows<Row>>,
  conditions: Conditions = {},
  options: NumberedListOptions<Row, Answer & Rows<Row>> = {},
) {
  const {
    size = 10,
    pageName = 'pageNo',
    rows: rowsOf = ({ ldata }) => ldata,
    total: totalOf = ({ mdata }: Totals) => mdata?.total ?? mdata?.totalCount,
    auto = true,
    onReturn: returning = 'refresh',
  } = options
  const { page: load, search } = listSource(source, conditions, { size, pageName })

  const rows = ref([]) as Ref<Row[]>
  const ticked = ref([]) as Ref<Row[]>
  const answer = shallowRef<Answer & Rows<Row>>()
  const page = ref(1)
  const total = ref(0)
  const loading = ref(false)
  const failed = ref(false)
  /** The page that the rows belong to. */
  let loaded = 1
  let turn = 0

  async function show(number: number): Promise<void> {
    const mine = ++turn
    page.value = number
    loading.value = true
    failed.value = false
    try {
      const shown = await load(number)
      if (mine !== turn) return
      loaded = number
      answer.value = shown
      rows.value = rowsOf(shown) ?? []
      ticked.value = []
      total.value = Number(totalOf(shown)) || 0
      // The last row of the last page may be gone since.
      const last = Math.ceil(total.value / toValue(size))
      if (!rows.value.length && last && last < number) await show(last)
    } catch (error) {
      if (mine === turn) {
        page.value = loaded
        failed.value = true
      }
      throw error
    } finally {
      if (mine === turn) loading.value = false
    }
  }

  function reload(): Promise<void> {
    if (!search()) return show(page.value)
    rows.value = []
    loaded = 1
    return show(1)
  }

  const status = computed<ListStatus>(() =>
    loading.value ? 'loading' : failed.value ? 'more' : rows.value.length ? 'noMore' : 'empty',
  )
  const loadMore = () => show(page.value)

  const list = reactive({
    rows,
    ticked,
    answer,
    page,
    size: computed(() => toValue(size)),
    total,
    loading,
    status,
    failed,
    show,
    reload,
    loadMore,
  })
  if (auto) {
    const update = () => show(page.value)
    const bringAnew = returning === 'refresh' ? keepFresh : onOutdated
    bringAnew(update, () => rows.value)
    usePage().onPullDownRefresh(update)
    void reload()
  }
  return list
}
