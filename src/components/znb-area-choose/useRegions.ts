import { reactive, ref } from 'vue'
import type { Region, RegionSource } from './regions'

/** A way down the levels of a source, drawn by `region-levels`. `last` is the level that ends it. */
export function useRegions(source: RegionSource, last = 3) {
  const path = ref<Region[]>([])
  const levels = ref<Region[][]>([])
  /** The tab on screen: a level, or the name of a tab that the page has added. */
  const tab = ref<number | string>(0)
  /** Whose sub-levels are on their way. */
  const loading = ref<Region>()
  let turn = 0

  /** Shows the provinces; an earlier choice stays marked. */
  async function start(): Promise<void> {
    turn++
    loading.value = undefined
    tab.value = 0
    if (!levels.value.length) levels.value = [await source()]
  }

  /** Goes on below a region of the level `index`. Resolves with true when there is nothing more to choose. */
  async function choose(region: Region, index: number): Promise<boolean> {
    const mine = ++turn
    path.value = [...path.value.slice(0, index), region]
    levels.value = levels.value.slice(0, index + 1)
    loading.value = region
    try {
      const below = region.level < last ? await source(region) : []
      if (mine !== turn) return false
      if (!below.length) return true
      levels.value = [...levels.value, below]
      tab.value = index + 1
      return false
    } finally {
      if (mine === turn) loading.value = undefined
    }
  }

  return reactive({ last, path, levels, tab, loading, start, choose })
}

export type Regions = ReturnType<typeof useRegions>
