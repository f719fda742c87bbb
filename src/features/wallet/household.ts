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

/** The user's own, in one estate or in all. */
export async function getHouseholds<Row extends Household>(realEstateNo = ''): Promise<Row[]> {
  const { customerNo } = await currentCustomer()
  return getRows('/buildingSystem/resident/getInfoByCustomer', { customerNo, realEstateNo })
}

/** One of them, by its number: a link could have others top up a stranger's. */
export const getHousehold = async (number?: string): Promise<Household | undefined> =>
  (await getHouseholds()).find((one) => sameCode(one.number, number))
