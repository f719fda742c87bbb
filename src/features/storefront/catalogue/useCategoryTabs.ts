import { computed, reactive, ref } from 'vue'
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
  /** The rows of tabs are there. */
  const complete = ref(false)
  let turn = 0
  /** The number of the category itself. */
  let whole = ''

  const childrenOf = async (categoryNo: string) => {
    const { categoryEntityType = '', categoryEntityNo = '' } = owner()
    const query = { categoryNo, categoryEntityType, categoryEntityNo }
    const { ldata, mdata } = await get<Children>('/category/portal/listChildren', query)
    return { children: ldata ?? [], parent: mdata?.parent }
  }

  async function load(): Promise<void> {
    const mine = ++turn
    const { categoryNo, categoryEntityNo } = owner()
    whole = categoryNo
    // Its items don't wait for the names of its children.
    const isKnown = withAll() && !!categoryNo
    if (isKnown) void choose({ number: categoryNo, name: '全部' })
    const { children, parent } = await childrenOf(categoryNo)
    if (mine !== turn) return
    whole ||= parent?.number ?? ''
    // Without a number, "all" of a shop would be the goods of every shop.
    const hasAll = withAll() && (whole || !categoryEntityNo)
    first.value = hasAll ? [{ number: whole, name: '全部' }, ...children] : children
    title.value = parent?.name ?? ''
    complete.value = true
    if (!isKnown) await choose(first.value[0] ?? parent)
  }

  /** A tab of the first row; "全部" is the category itself and has no row below. */
  async function choose(category?: Category): Promise<void> {
    chosen.value = [category]
    second.value = []
    if (category && category.number !== whole) {
      const { children } = await childrenOf(category.number)
      if (chosen.value[0]?.number !== category.number) return
      second.value = children
      chosen.value = [category, children[0]]
    }
    changed()
  }

  function chooseSecond(category: Category): void {
    chosen.value = [chosen.value[0], category]
    changed()
  }

  const current = computed(() => (chosen.value[1] ?? chosen.value[0])?.number ?? owner().categoryNo)
  return reactive({ first, second, chosen, title, complete, current, load, choose, chooseSecond })
}
