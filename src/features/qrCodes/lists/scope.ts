import { asNamed } from '@/store/acting'
import type { OperateEntity } from '@/store/entities'

/** Whose codes and visits a page shows, as its address says; every request of it passes this on. */
export interface Scope extends OperateEntity {
  entityNo?: string
  entityType?: string
}

export const scopeOf = (query: Scope): Scope => ({
  entityNo: query.entityNo,
  entityType: query.entityType,
  ...asNamed(query),
})
