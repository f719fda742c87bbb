import { inject, provide, type InjectionKey, type Ref } from 'vue'
import { getRows } from '@/common/api/base'
import type { CodeRow } from '@/common/codes'
import { useAppDecorationStore } from '@/store/modules/appDecoration'

/** What the editors of blocks and targets know of the page they stand on. */
export interface Decoration {
  /** What a tap can do, on the kind of pages that is being edited. */
  targetTypes: Readonly<Ref<CodeRow[]>>
  /** Whose mall categories are offered. */
  shopNo: string
}

const DECORATION: InjectionKey<Decoration> = Symbol('decoration')

export const provideDecoration = (decoration: Decoration): void => provide(DECORATION, decoration)
export const useDecoration = (): Decoration => inject(DECORATION)!

/** 1 for pages on computers, 0 for those on phones. */
export const decorationStyle = (): number => (useAppDecorationStore().isPC ? 1 : 0)

export async function getTargetTypes(style = decorationStyle()): Promise<CodeRow[]> {
  const rows = await getRows<CodeRow>('/appRenovationTarget/selectTargetTypeList', { style })
  return rows.map(({ label, value }) => ({ label, value: String(value) }))
}
