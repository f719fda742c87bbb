import type { Code, CodeRow, Flag } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { Ground } from '@/features/storefront/page/records'
import { always, readCondition, type ShowCondition } from './conditions'

/**
 * A block as the console keeps it: one flat record for all types, of which each type uses some fields and sends the
 * others back as they came. Editors describe their fields in types of their own. Flags come as texts and as numbers.
 */
export interface AppPageBlock extends Ground {
  number?: string
  name: string
  /** "备注". */
  description: string
  templateType: Code
  templateNo?: string
  templateName?: string
  condition: ShowCondition
  /** For a part of the block. */
  innerCondition: ShowCondition
  residentInfoShowFlag?: Flag
  targetTypeList?: CodeRow[]
  entityInfo?: NamedEntity
  ownerEntityNo?: string
  ownerEntityType?: Code
  [field: string]: unknown
}

/** What the form of any block binds to. */
export const emptyBlock = (): AppPageBlock => ({
  number: '',
  name: '',
  description: '',
  templateType: '',
  condition: always(),
  innerCondition: always(),
})

const isHex = (colour: unknown) => String(colour ?? '').length === 7

/** A stored block. Those of older days have colours that the editors can't show. */
export function readBlock(block: Partial<AppPageBlock>) {
  const { condition, innerCondition, firstBackGroundColor, secondBackGroundColor } = block
  return {
    ...block,
    ...(condition && { condition: readCondition(condition) }),
    ...(innerCondition && { innerCondition: readCondition(innerCondition) }),
    ...(isHex(firstBackGroundColor) && { firstBackGroundColor: rgba(firstBackGroundColor!) }),
    ...(isHex(secondBackGroundColor) && { secondBackGroundColor: rgba(secondBackGroundColor!) }),
  } as AppPageBlock
}

function rgba(hex: string): string {
  const [r, g, b] = [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16))
  return `rgba(${r},${g},${b},1)`
}
