import type { Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'

interface Owned {
  entityInfo?: NamedEntity
  ownerEntityNo?: string
  ownerEntityType?: Code
}

/** Whose a page, block or target is. */
export const ownerOf = ({ entityInfo, ownerEntityNo, ownerEntityType }: Owned): NamedEntity | undefined =>
  entityInfo ?? (ownerEntityNo ? { entityNo: ownerEntityNo, entityType: ownerEntityType } : undefined)

/** The owner of a page, block or target as it is saved. A record whose owner isn't known keeps them. */
export const ownerFields = (owner?: NamedEntity): object =>
  owner?.entityNo ? { ownerEntityNo: owner.entityNo, ownerEntityType: owner.entityType } : {}
