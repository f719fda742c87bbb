import type { Code } from '@/common/codes'
import { party } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import { readJson } from '@/common/tools/utils'
import type { Operator } from '@/store/acting'
import { usePage } from '@/platform/usePage'
import { useInfoStore } from '@/store/modules/info'

/** Whose records are asked for. */
export interface SalesOwner {
  entityType: Code
  entityNo: string
}
/** Stands for the records of all whom the user looks after. */
export const anyOwner: SalesOwner = { entityType: '', entityNo: '' }

/** Whose a new record is, unless another owner is chosen: business parties have an organisation of their own. */
export function ownOrganisation({ isRole }: Operator): NamedEntity | undefined {
  const { entityNo, entityType, name: entityName } = useInfoStore().businessUserInfo
  return isRole(party.business) ? { entityNo, entityType, entityName } : undefined
}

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
