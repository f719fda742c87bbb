import { postJson, type Answer } from '@/common/api/base'
import { $storage } from '@/common/storage'

export type LoginAnswer = Answer<{
  mdata: { token?: string; needVerifyPhone?: boolean; noneSilentAuthFlag?: boolean }
}>

/** Posts a login request and keeps the token of its answer. */
export async function requestLogin(params: object): Promise<LoginAnswer> {
  const answer: LoginAnswer = await postJson('/loginForAllPlatform', params)
  if (answer.mdata?.token) $storage.set('token', answer.mdata.token)
  return answer
}
