import { sameCode, type Code } from '@/common/codes'
import type { Query } from '@/platform/query'
import { useInfoStore } from '@/store/selfShop/info'

/** A tab over the posts of a category. */
export interface Screening {
  name?: string
  /** Whose posts it shows: 0 the user's own, 1 those of the member whom the page is about; else everybody's. */
  markNoType?: Code
}

export const isOwn = (screening?: Screening): boolean => sameCode(screening?.markNoType, 0)

export function whose(screening: Screening | undefined, { number }: Query): { customerNo?: string } {
  if (isOwn(screening)) return { customerNo: useInfoStore().userInfoForSeller.customerNo }
  return sameCode(screening?.markNoType, 1) && number ? { customerNo: number } : {}
}
