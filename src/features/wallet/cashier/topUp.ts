import { $nRouter } from '@/common/tools/router'
import type { Code } from '@/common/codes'
import type { Page } from '@/platform/pages'
import type { Household } from '../household'

/** What the cashier tops up in place of the user's own account. */
export interface TopUp {
  /** Tells the user whose account it is, or which bill. */
  name: string
  balanceNo?: string
  operateEntityType?: Code
  operateEntityNo?: string
  /** As its page calls it; without it, it is the basic account. */
  type?: string
  /** Whose fee account it is. */
  household?: Household
  /** It pays this bill. */
  bill?: { number: string; obligation?: string; collectionSchemeNo?: string }
}

type Cashier = '/packageCustomer1/fund/recharge/index' | '/packageManager1/fund/recharge/index-new'

/**
 * Opens the customers' cashier, or that of fund managers, for an account or a bill. It is handed over: by the address alone,
 * which could name a stranger's, the account or the bills open first.
 */
export function openTopUp(
  topUp: TopUp,
  cashier: Cashier = '/packageCustomer1/fund/recharge/index',
): Promise<void> {
  const { balanceNo, type, operateEntityType, operateEntityNo, bill, household } = topUp
  const query = {
    showType: bill ? 'billPayment' : 'recharge',
    balanceNo,
    type,
    operateEntityType,
    operateEntityNo,
    billnumber: bill?.number,
    number: household?.number,
  }
  return $nRouter.push(cashier, query, undefined, { topUp })
}

/** What is to be topped up, for the cashiers. */
export const topUpOf = ({ kept }: Page): TopUp | undefined => kept.topUp
