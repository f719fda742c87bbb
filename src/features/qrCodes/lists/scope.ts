/** Whose codes and visits a page shows, as its address says; every request of it passes this on. */
export interface Scope {
  entityNo?: string
  entityType?: string
  operateEntityNo?: string
  operateEntityType?: string
  operatedEntityNo?: string
  operatedEntityType?: string
}

export function scopeOf(query: Scope): Scope {
  const { entityNo, entityType, operateEntityNo, operateEntityType, operatedEntityNo, operatedEntityType } =
    query
  return { entityNo, entityType, operateEntityNo, operateEntityType, operatedEntityNo, operatedEntityType }
}
