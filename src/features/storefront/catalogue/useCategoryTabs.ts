import { computed, reactive, ref, watch } from 'vue'
import { get } from '@/common/api/base'
import type { Category } from './portal'

export interface CategoryOwner {
  categoryNo: string
  /** Whose tree it is, where it isn't the tenant's: "6" and the number of a shop. */
  categoryEntityType?: string
  categoryEntityNo?: string
}

interface Children {
  ldata: Category[]
  mdata: { parent?: Category }
}

/**
 * Up to two rows of tabs over a list: the children of a category, and the children of the chosen one. `current` is
 * the category whose items are shown.
 */
export function useCategoryTabs(owner: () => CategoryOwner, withAll: () => boolean, changed: () => void) {
  const first = ref<Category[]>([])
  const second = ref<Category[]>([])
  const chosen = ref<[Category?, Category?]>([])
  /** The name of the category itself. */
  const title = ref('')
  /** All tabs that lead to the chosen category are there; else `load` brings them, once for each `turn`. */
  const complete = ref(false)
  const turn = ref(0)
  /** The number of the category itself. */
  let whole = ''

  const childrenOf = async (categoryNo: string) => {
    const { categoryEntityType = '', categoryEntityNo = '' } = owner()
    const query = { categoryNo, categoryEntityType, categoryEntityNo }
    const { ldata, mdata } = await get<Children>('/category/portal/listChildren', query)
    return { children: ldata ?? [], parent: mdata?.parent }
  }

  async function load(): Promise<void> {
    const mine = turn.value
    const { categoryNo, categoryEntityNo } = owner()
    const isFirst = !chosen.value.length
    // What "全部" shows doesn't wait for the names of the children.
    const isAsked = isFirst && withAll() && !!categoryNo
    if (isAsked) changed()
    if (isFirst) {
      const { children, parent } = await childrenOf(categoryNo)
      if (mine !== turn.value) return
      whole = categoryNo || parent?.number || ''
      // Without a number, "all" of a shop would be the goods of every shop.
      const hasAll = withAll() && (whole || !categoryEntityNo)
      first.value = hasAll ? [{ number: whole, name: '全部' }, ...children] : children
      title.value = parent?.name ?? ''
      chosen.value = [first.value[0] ?? parent]
    }
    const [category] = chosen.value
    if (category && category.number !== whole) {
      const { children } = await childrenOf(category.number)
      if (mine !== turn.value) return
      second.value = children
      chosen.value = [category, children[0]]
    }
    complete.value = true
    if (!isAsked) changed()
  }

  /** A tab of the first row; "全部" is the category itself and has no row below. */
  function choose(category?: Category): void {
    turn.value++
    chosen.value = category ? [category] : []
    second.value = []
    complete.value = !!category && category.number === whole
    if (complete.value) changed()
  }

  function chooseSecond(category: Category): void {
    chosen.value = [chosen.value[0], category]
    changed()
  }

  watch(owner, () => {
    first.value = []
    choose()
  })

  const current = computed(() => (chosen.value[1] ?? chosen.value[0])?.number ?? owner().categoryNo)
  return reactive({ first, second, chosen, title, complete, turn, current, load, choose, chooseSecond })
}
