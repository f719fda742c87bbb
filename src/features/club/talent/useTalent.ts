import { sameCode } from '@/common/codes'
import { readJson } from '@/common/tools/utils'
import { asEntity, useOperator } from '@/store/acting'
import { usePage } from '@/platform/usePage'
import { currentCustomer } from '@/store/session'

/**
 * Whose offer a page is about: that of the user, or, for a manager, of a customer. The page's `param` says so, and goes
 * on to the pages that it opens.
 */
export function useTalent() {
  const { isForThemselves, operator } = useOperator()
  const { param } = usePage<{ param: string }>().query
  const { isAdmin, number } = readJson<{ isAdmin?: boolean | string; number?: string }>(param) ?? {}
  const isManager = sameCode(isAdmin, true) && !isForThemselves()

  /** What each request says of it. */
  async function whose() {
    if (isManager) return { ...operator(), customerNo: number }
    const { customerNo } = await currentCustomer()
    return { ...asEntity(customerNo, 7), customerNo: number || customerNo }
  }

  return { param, isManager, whose }
}
