import { sameCode, type Code } from '@/common/codes'
import type { Query } from '@/platform/query'
import { currentCustomer, isLoggedIn } from '@/store/session'

/** A tab over the posts of a category. */
export interface Screening {
  name?: string
  /** Whose posts it shows: 0 the user's own, 1 those of the member whom the page is about; else everybody's. */
  markNoType?: Code
}

export const isOwn = (screening?: Screening): boolean => sameCode(screening?.markNoType, 0)

/** How requests say whose posts; nothing for the own ones of somebody who isn't logged in. */
export async function whose(
  screening: Screening | undefined,
  { number }: Query,
): Promise<{ customerNo?: string } | undefined> {
  if (isOwn(screening))
    return (await isLoggedIn()) ? { customerNo: (await currentCustomer()).customerNo } : undefined
  return sameCode(screening?.markNoType, 1) && number ? { customerNo: number } : {}
}
