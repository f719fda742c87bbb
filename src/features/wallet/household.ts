import { getRows } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { $nRouter } from '@/common/tools/router'
import type { Page } from '@/platform/pages'
import { currentCustomer } from '@/store/session'

export interface Household {
  number: string
  name?: string
}

/** Opens the fee account of a household of the user. */
export const openHouseholdAccount = (household: Household): Promise<void> =>
  $nRouter.push(
    '/packageCustomer1/fund/account/index',
    { type: 'household', number: household.number },
    undefined,
    { household },
  )

/** The household whose fee account a page shows. */
export const householdOf = ({ kept }: Page): Household | undefined => kept.household

/** One of the user's own, by its number: a link could have others top up a stranger's. */
export async function getHousehold(number?: string): Promise<Household | undefined> {
  const { customerNo } = await currentCustomer()
  const asked = { customerNo, realEstateNo: '' }
  const own = await getRows<Household>('/buildingSystem/resident/getInfoByCustomer', asked)
  return own.find((one) => sameCode(one.number, number))
}
