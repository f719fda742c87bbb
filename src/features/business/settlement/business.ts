import { getExisting } from '@/common/api/base'
import { sameCode, type Code } from '@/common/codes'

/** A business party, as the system's managers see it. */
export interface Business {
  number: string
  name?: string
  inviteCode?: string
  joinTime?: string
  collectionType?: Code
  withdrawPaymentType?: Code
  /** Only in details. */
  ownerList?: Owner[]
}

export interface Owner {
  /** Of the user. */
  number: string
  nickname?: string
  inviteCode?: string
}

/** A business party with its owners. */
export async function getBusiness(businessEntityNo: string): Promise<Business> {
  const path = '/systemBackground/getBusinessEntityInfo'
  const answer = await getExisting<Business & { businessEntityDto: Business }>(path, { businessEntityNo })
  return answer.businessEntityDto ?? (answer as Business)
}

/** Whether the system collects the income for the party, or the party does so itself. */
export const collectionMode = ({ collectionType }: Business): string =>
  sameCode(collectionType, 0) ? '代收' : '自收'
