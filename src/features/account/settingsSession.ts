import { get } from '@/common/api/base'
import { $storage, keepLists } from '@/common/storage'
import { $nRouter, Mode } from '@/common/tools/router'
import { forgetUser } from '@/store/forgetUser'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { useUtilsStore } from '@/store/modules/utils'
import { useStatusStore } from '@/store/selfShop/status'

/** Lets the server end the session; whether it answers makes no difference. */
export const endOnServer = (): Promise<unknown> => get('/logout').catch(() => {})

/** Goes on without a login, and without the seller that was chosen with it. */
export function dropSession(): void {
  $storage.remove('sellerUser')
  $storage.remove('token')
  useUtilsStore().setNeedSession()
  useStatusStore().setLoginStatus(false)
  useUserInfoStore().updatedLoginStatus(false)
}

/** Nothing of the user stays, neither on the phone nor in the pages that are open. */
export async function logOut(): Promise<void> {
  await endOnServer()
  dropSession()
  forgetUser()
  $storage.clearAndRestore(keepLists.logout)
  await $nRouter.push($nRouter.homePath, null, Mode.relaunch)
}
