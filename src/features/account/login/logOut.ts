import { get } from '@/common/api/base'
import { $nRouter, Mode } from '@/common/tools/router'
import { endSession } from '@/store/session'

/** Lets the server end the session; whether it answers makes no difference. */
export const endOnServer = (): Promise<unknown> => get('/logout').catch(() => {})

export async function logOut(): Promise<void> {
  await endOnServer()
  endSession()
  await $nRouter.push($nRouter.homePath, null, Mode.relaunch)
}
