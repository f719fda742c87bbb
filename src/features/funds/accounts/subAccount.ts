import { getRows } from '@/common/api/base'
import { sameCode, type Code } from '@/common/codes'
import type { Params } from '@/common/tools/utils'
import { usePick } from '@/composables/pick'
import { cardAccountType } from '../codes'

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

/** By what the server lists the parts of an account. */
export const partsOf = (accountBalanceNo: string | undefined, balanceTypeCode: Code | undefined) => ({
  accountBalanceNo,
  balanceTypeCode,
  balanceType: cardAccountType(balanceTypeCode),
})

/** Whether an account has this part; `about` says which account, and who asks. */
export async function hasPart(number: string | undefined, about: object): Promise<boolean> {
  const asked = { searchType: '0', searchContent: number, ...about, pageNo: 1, pageSize: 10 }
  const parts = await getRows<SubAccount>('/subAccountBalance/list', asked, { background: true })
  return parts.some((part) => sameCode(part.number, number))
}

/**
 * A part of an account, chosen from its list: `pickSubAccount({ number, balanceTypeCode })`. With `selectType: '1'` it
 * shows those that a gift can come with.
 */
export function usePickSubAccount(name: string, take: (account: SubAccount) => unknown) {
  const pick = usePick<SubAccount>(name, take)
  return (query: Params) =>
    pick('/packageManager1/fund/account/child-account/index', { ...query, isSelect: true })
}
