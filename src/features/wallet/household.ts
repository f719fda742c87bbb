import { $nRouter } from '@/common/tools/router'
import type { Page } from '@/platform/pages'

export interface Household {
  number: string
  name?: string
}

/** Opens the fee account of a household of the user. It is handed over: a link could have others top up a stranger's. */
export const openHouseholdAccount = (household: Household): Promise<void> =>
  $nRouter.push('/packageCustomer1/fund/account/index', { type: 'household' }, undefined, { household })

/** The household whose fee account a page shows. */
export const householdOf = ({ kept }: Page): Household | undefined => kept.household
