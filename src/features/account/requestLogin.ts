import { postJson, type Answer } from '@/common/api/base'
import { $storage } from '@/common/storage'

export type LoginAnswer = Answer<{
  mdata: { token?: string; needVerifyPhone?: boolean; noneSilentAuthFlag?: boolean }
}>

export type LoginRequest = Record<string, unknown>

/** Posts a login request and keeps the token of its answer, unless WeChat still has to ask the user. */
export async function requestLogin(params: LoginRequest): Promise<LoginAnswer> {
  const answer: LoginAnswer = await postJson('/loginForAllPlatform', params)
  const { token, noneSilentAuthFlag } = answer.mdata ?? {}
  if (token && !noneSilentAuthFlag) $storage.set('token', token)
  return answer
}
