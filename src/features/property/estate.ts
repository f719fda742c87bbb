import type { Code } from '@/common/codes'
import { party } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import type { ShopTerminal } from '@/features/shops/shop'
import { currentCustomer } from '@/store/session'

/** For requests that want to know whose it is: the customer's own. */
export async function ofCustomer() {
  const { customerNo } = await currentCustomer()
  return { queryOwnerEntityNo: customerNo, queryOwnerEntityType: party.customer }
}

export interface Estate {
  number: string
  name?: string
  logo?: string
  clientList?: ShopTerminal[]
  /** The owner, and whoever is above them. */
  entityList?: NamedEntity[]
  sellerEntityNo?: string
  chatEntityType?: Code
}
