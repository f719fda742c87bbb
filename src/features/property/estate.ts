import type { Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { ShopTerminal } from '@/features/shops/shop'
import { currentCustomer } from '@/store/session'

/** The types of the entities. */
export const ESTATE = '11'
export const HOUSEHOLD = '12'

/** For requests that want to know whose it is: the customer's own. */
export async function ofCustomer() {
  const { customerNo } = await currentCustomer()
  return { queryOwnerEntityNo: customerNo, queryOwnerEntityType: '7' }
}

export interface Estate {
  number: string
  name?: string
  logo?: string
  clientList?: ShopTerminal[] | null
  /** The owner, and whoever is above them. */
  entityList?: NamedEntity[] | null
  sellerEntityNo?: string
  chatEntityType?: Code
}
