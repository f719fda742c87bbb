import { getRecord } from '@/common/api/base'

/** Counts and amounts, as texts. */
export type Figures = Record<string, string | undefined>

/** How many captains a business party may make in advance; with `type` 1, of the party `bizNo`. */
export async function getBusinessQuota(query: { type: 0 | 1; bizNo?: string }): Promise<Figures> {
  const path = '/preSetDistRole/showPreSetDistRoleAmount'
  const answer = await getRecord<{ bizPreSetRoleAmountDto: Figures }>(path, query)
  return answer.bizPreSetRoleAmountDto ?? {}
}

/** How many captains a captain may make. */
export async function getCaptainQuota(userNo?: string): Promise<Figures> {
  const path = '/preSetDistRole/showPreSetSeniorCaptRoleAmount'
  const answer = await getRecord<{ preSetSeniorCaptRoleAmountDto: Figures }>(path, { type: 0, userNo })
  return answer.preSetSeniorCaptRoleAmountDto ?? {}
}
