import { labelOf, type Code, type CodeRow } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import { isEmpty } from '@/common/tools/utils'
import { usePick } from '@/composables/pick'
import { usePart } from '@/composables/usePart'
import type { IconText } from '@/features/jump/target'
import type { ShowCondition } from './conditions'
import { codeAndName, openModeList } from './tables'

/** What a tap does, as the console keeps it. Pages get it in another shape, that of `features/jump`. */
export interface AppRenovationTarget {
  number?: string
  name?: string
  description?: string
  nameColor?: string
  /** "1": the icon is `iconText`, else the picture `iconUrl`. */
  iconMode?: Code
  iconUrl?: string
  iconMaterialFileNo?: string
  iconText?: IconText
  targetType?: Code
  /** JSON text; the keys depend on the type. */
  targetParam?: string
  targetJsonParam?: string
  /** Of PC pages: a code of `openModeList`. */
  openMode?: Code
  refreshInterval?: Code
  /** The mark at the icon's corner, as JSON text. */
  cornerParam?: string
  /** Window, type code and type name, as the target list shows them. */
  typeText?: string
  entityInfo?: NamedEntity
  ownerEntityNo?: string
  ownerEntityType?: Code
  [field: string]: unknown
}

/** When a target counts as the one that is open. */
export interface HighlightRule {
  /** "0" whatever its parameters are, "1" with all of them, "2" with those that `specifyParam` names. */
  matchType: Code
  specifyParam: string
  /** Others that make it count as open, too. */
  targetList?: (AppRenovationTarget & { highlight?: HighlightRule })[]
}

/** A target in its place on a block. */
export interface TargetEntry extends AppRenovationTarget {
  condition?: ShowCondition
  rewriteName?: string
  rewriteLogoUrl?: string
  rewriteLogoNo?: string
  highlight?: HighlightRule
}

/** A text that leads somewhere. */
export interface Caption extends TargetEntry {
  text?: string
}

/** Opens the list of targets: `const pickTarget = usePickTarget('caption', (target) => …)` */
export function usePickTarget<About = undefined>(
  name: string,
  take: (target: AppRenovationTarget, about: About) => unknown,
) {
  const pick = usePick<AppRenovationTarget, About>(`target ${name}`, take)
  return (query?: object, about?: About): Promise<void> =>
    pick('/packageManager1/app-decoration/target-manage/index', { ...query }, about)
}

/** "本窗口打开-0-跳转到内部页面-指定页面" */
export function typeTextOf({ openMode, targetType }: AppRenovationTarget, types: CodeRow[]): string {
  const type = codeAndName({ value: targetType, label: labelOf(types, targetType) })
  return isEmpty(openMode) ? type : `${labelOf(openModeList, openMode)}-${type}`
}

export const noRule = (): HighlightRule => ({ matchType: '0', specifyParam: '' })

/** Opens the editor of a highlight rule. */
export function useHighlight(name: string, take: (rule: HighlightRule, index: number) => unknown) {
  const edit = usePart<HighlightRule, number>(`highlight ${name}`, take)
  return ({ highlight }: TargetEntry, index: number): Promise<void> =>
    edit('/packageManager1/app-decoration/page-block-manage/high-light-set', highlight ?? noRule(), {}, index)
}
