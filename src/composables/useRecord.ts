import { ref, toValue, type Ref } from 'vue'
import { get } from '@/common/api/base'
import { isRefusal } from '@/common/api/refusal'
import { usePage } from '@/platform/usePage'
import type { Conditions } from './listSource'
import { onOutdated, onReturn } from './onReturn'

/**
 * What a block, a control or a part of a page asks for by itself: `const { record: shop, load } = useAnswer(() => getShop())`,
 * with `<FirstLoad v-if="!shop" :load="load" />` where it belongs, or else `void load()`. It is asked for again once something
 * was sent.
 */
export function useAnswer<Found>(
  source: string | (() => Promise<Found | undefined>),
  conditions: Conditions = {},
  field?: string,
) {
  const record = ref() as Ref<Found | undefined>
  let turn = 0

  async function ask(): Promise<Found | undefined> {
    if (typeof source !== 'string') return source()
    const { mdata } = await get<{ mdata: Record<string, unknown> }>(source, toValue(conditions))
    const found = field ? mdata?.[field] : mdata
    const isNone = !found || !Object.keys(found).length
    return isNone ? undefined : (found as Found)
  }

  let together: Promise<void> | undefined
  /** Who asks at the same moment shares the answer, as the form does in which the record is edited. */
  function load(): Promise<void> {
    queueMicrotask(() => (together = undefined))
    return (together ??= fetchRecord())
  }
  async function fetchRecord(): Promise<void> {
    const mine = ++turn
    try {
      const found = await ask()
      if (mine === turn) record.value = found
    } catch (error) {
      // What can't be had any more isn't worked on: `FirstLoad` says why.
      if (mine === turn && isRefusal(error)) record.value = undefined
      throw error
    }
  }

  onOutdated(
    () => turn && load(),
    () => record.value,
  )
  return { record, load }
}

/**
 * The record that a page is about: `const { record: order, load } = useRecord<Order>('/order/info', { number })`, with
 * `<FirstLoad v-if="!order" :load="load" />` in its template, which loads it. Coming back to the page and pulling it
 * down bring it up to date. `field` is where `mdata` has the record, unless that is the record itself.
 */
export function useRecord<Found>(...asked: Parameters<typeof useAnswer<Found>>) {
  const { page, onPullDownRefresh } = usePage()
  const { record, load } = useAnswer(...asked)
  onReturn(() => page.updating ?? load())
  onPullDownRefresh(load)
  return { record, load }
}
