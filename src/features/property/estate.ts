import type { Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { ShopTerminal } from '@/features/shops/shop'

/** The types of the entities. */
export const ESTATE = '11'
export const HOUSEHOLD = '12'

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
