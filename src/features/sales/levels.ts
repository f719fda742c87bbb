import type { NamedEntity } from '@/common/tools/entityText'
import type { FilterField } from '@/components/znb-filter/fields'

/** What an owner calls the levels of their sales organisation, by the codes of those. */
export interface LevelNames {
  number: string
  entityInfo?: NamedEntity
  levelInfo?: Record<string, string>
  createTime?: string
  updateTime?: string
}

/* Settings of which each owner has one are found by their owner. */
export const noOwnerFilter = () => ({ conditionType: '1', conditionValue: '' })
export const ownerFields: FilterField<ReturnType<typeof noOwnerFilter>>[] = [
  {
    type: 'search',
    name: 'conditionValue',
    kindName: 'conditionType',
    kinds: { 1: '归属主体编号', 2: '归属主体邀请码' },
  },
]
