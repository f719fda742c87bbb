import { party } from '@/common/tables'
import type { Operator } from '@/store/acting'

export interface SellerQuery {
  /** How sellers themselves are named; others say `sellerEntityNo`. */
  entityNo: string
  sellerEntityNo: string
}

/** Whose orders a console shows: the same seller for the list, its cards and all that they open. */
export function sellerOf(
  { entityNo, sellerEntityNo }: Partial<SellerQuery>,
  { isRole, sellerNo }: Operator,
): string {
  if (isRole(party.business, party.system)) return sellerEntityNo ?? ''
  return entityNo || sellerNo()
}
