import { postJson, type Answer } from '@/common/api/base'
import { beginSession } from '@/store/session'

export type LoginAnswer = Answer<{
  mdata: { token?: string; needVerifyPhone?: boolean; noneSilentAuthFlag?: boolean }
}>

export type LoginRequest = Record<string, unknown>

/** Posts a login request. Its answer begins a session, unless WeChat still has to ask the user. */
export async function requestLogin(params: LoginRequest): Promise<LoginAnswer> {
  const answer: LoginAnswer = await postJson('/loginForAllPlatform', params)
  const { token, noneSilentAuthFlag } = answer.mdata ?? {}
  if (!noneSilentAuthFlag) beginSession(token)
  return answer
}
