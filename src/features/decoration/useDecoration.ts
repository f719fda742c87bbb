import { inject, provide, ref, shallowRef, type InjectionKey, type Ref } from 'vue'
import { getRows } from '@/common/api/base'
import type { CodeRow } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import { keep } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { useAppDecorationStore } from '@/store/modules/appDecoration'

/** What the editors of blocks and targets know of the page they stand on. */
export interface Decoration {
  /** What a tap can do, on the kind of pages that is being edited. */
  targetTypes: Readonly<Ref<CodeRow[]>>
  /** Whose mall categories are offered. */
  shopNo: string
  /** Whose the block is. */
  owner: Ref<NamedEntity | undefined>
}

const DECORATION: InjectionKey<Decoration> = Symbol('decoration')

export const useDecoration = (): Decoration => inject(DECORATION)!

/** For the page itself: what stands on it has it from `useDecoration`. */
export function provideDecoration(shopNo = '', owner: Ref<NamedEntity | undefined> = ref()) {
  useDecorationMode()
  const targetTypes = shallowRef<CodeRow[]>([])
  let loading: Promise<CodeRow[]> | undefined
  /** The same ones each time, once they have come. */
  const loadTargetTypes = (): Promise<CodeRow[]> =>
    (loading ??= getTargetTypes().then(
      (types) => (targetTypes.value = types),
      (error) => {
        loading = undefined
        throw error
      },
    ))
  void loadTargetTypes()
  const decoration = { targetTypes, shopNo, owner }
  provide(DECORATION, decoration)
  return { ...decoration, loadTargetTypes }
}

/**
 * Which pages the console works on is remembered while the app runs. After a reload of the browser, each page still knows
 * on which it was opened.
 */
export function useDecorationMode() {
  const { page } = usePage()
  const store = useAppDecorationStore()
  const kept = page.kept.decoration
  if (kept) store.setDecorationType(kept.type)
  else keep(page, 'decoration', { type: store.decorationType })
  void store.needPageBlockTempList()
  return store
}

/** 1 for pages on computers, 0 for those on phones. */
export const decorationStyle = (): number => (useAppDecorationStore().isPC ? 1 : 0)

export async function getTargetTypes(style = decorationStyle()): Promise<CodeRow[]> {
  const rows = await getRows<CodeRow>('/appRenovationTarget/selectTargetTypeList', { style })
  return rows.map(({ label, value }) => ({ label, value: String(value) }))
}
