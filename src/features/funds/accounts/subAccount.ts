import type { Code } from '@/common/codes'
import type { Params } from '@/common/tools/utils'
import { usePick } from '@/composables/pick'

/** A part of a points or card account. */
export interface SubAccount {
  number?: string
  parValue?: string
  subBalanceType?: Code
  amount?: string
  createTime?: string
  /** "-1" is never. */
  expireTime?: string
  /** What a gift came with. */
  principalSubAccountBalanceNo?: string
}

/** `expireTime` */
export const NEVER = '-1'
/** The server has several ways to say that there is no end. */
export const hasEnd = (expireTime: unknown): boolean => /^\d{4}-\d/.test(String(expireTime ?? ''))

/**
 * A part of an account, chosen from its list: `pickSubAccount({ number, balanceTypeCode })`. With `selectType: '1'` it
 * shows those that a gift can come with.
 */
export function usePickSubAccount(name: string, take: (account: SubAccount) => unknown) {
  const pick = usePick<SubAccount>(name, take)
  return (query: Params) =>
    pick('/packageManager1/fund/account/child-account/index', { ...query, isSelect: true })
}
