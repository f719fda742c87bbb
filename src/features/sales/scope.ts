import type { Code } from '@/common/codes'
import { readJson } from '@/common/tools/utils'
import { usePage } from '@/platform/usePage'

/** Whose records are asked for. */
export interface SalesOwner {
  entityType: Code
  entityNo: string
}
/** Those of all whom the user looks after. */
export const anyOwner: SalesOwner = { entityType: '', entityNo: '' }

/** For whom a page of the sales organisation is opened, as its address says. */
export function useSalesScope() {
  const { query } = usePage<{
    /** A `SalesOwner`. */
    entityInfo: string
    /** People look at their own team, and change nothing. */
    isUserType: string
  }>()
  const { entityInfo, isUserType } = query
  const { entityType = '', entityNo = '' } = readJson<Partial<SalesOwner>>(entityInfo) ?? anyOwner
  return {
    owner: { entityType, entityNo },
    isTeam: !!isUserType,
    /** The same for the pages that open from there. */
    scope: { entityInfo, isUserType },
  }
}
