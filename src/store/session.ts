import type { CallOptions } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { $storage, keepLists } from '@/common/storage'
import { party } from '@/common/tables'
import { $nRouter, Mode } from '@/common/tools/router'
import type { ShopCustomer } from './entities'
import { useLoggedIn } from './loggedIn'
import { useAppManageStore } from './modules/appManage'
import { useLoginStore } from './modules/login'
import { useOperateEntityStore } from './modules/operateEntity'
import { useToolStore } from './modules/tool'
import { useUserInfoStore } from './modules/userInfo'
import { changeOwner } from './owner'
import { forgetPages } from './pagesConfig'
import { COMPLETE, isWayIn, openLogin, openStep } from './registration'
import { useInfoStore, type Shop } from './modules/info'

/* Who uses the app, and in which shop. Whoever needs it waits for it: it is asked once, and again after a failure. */

export const isLoggedIn = (): Promise<boolean> => useLoggedIn().isLoggedIn()

/**
 * For a tap that needs a login on a page that doesn't: `if (await askLogin()) buy()`. Whoever isn't logged in finds the
 * login; pages that need one ask by themselves.
 */
export async function askLogin(): Promise<boolean> {
  const yes = await isLoggedIn()
  if (!yes) void openLogin()
  return yes
}

/** The user as customer of the current shop; an empty record for nobody. */
export async function currentCustomer(): Promise<ShopCustomer> {
  const info = useInfoStore()
  await info.customerKnown()
  return info.userInfoForSeller
}

/** Who is paid for what is bought and shared: the customer, or whoever has invited this visitor. */
export const ownInviteCode = async (): Promise<string> =>
  (await currentCustomer()).inviteCode || useInfoStore().sourceInviteCode

export async function currentShop(): Promise<Shop> {
  const info = useInfoStore()
  await info.shopKnown()
  return info.shopInfo
}

export async function userKnown(options?: CallOptions): Promise<void> {
  const { customerKnown, sellerKnown, businessKnown } = useInfoStore()
  const { informationKnown } = useUserInfoStore()
  await Promise.all([customerKnown, sellerKnown, businessKnown, informationKnown].map((ask) => ask(options)))
}

/** Asks behind the user's back for everything that pages show of tenant, shop and user, unless it is known. */
export function learn(route = $nRouter.getCurrentPage()?.route ?? ''): void {
  const info = useInfoStore()
  const options = { background: true }
  void info.appKnown(options)
  void info.shopKnown(options)
  void useToolStore().getDomainFunc(options)
  if (!isWayIn(route)) void userKnown(options)
}

/* ---- a session begins and ends here ---- */

/** Nothing of the user stays, neither on the phone nor in the pages that are open. */
function forgetUser(keep: readonly string[], loggedIn?: boolean): void {
  useLoggedIn().loggedIn = loggedIn
  const info = useInfoStore()
  info.setSellerUserInfo()
  info.setUserInfoForSeller()
  info.setBusinessInfo()
  const user = useUserInfoStore()
  user.setUserInfo()
  user.setView(party.user)
  useLoginStore().setLoginParams()
  useOperateEntityStore().setOperateEntityInfo({})
  useAppManageStore().forgetSelections()
  forgetPages()
  $storage.clearAndRestore(keep)
  changeOwner()
}

/** The server has let somebody in. Who they are is asked when a page needs it. */
export function beginSession(token?: string): void {
  if (token) $storage.set('token', token) // first: other windows begin anew as soon as they hear of it
  forgetUser(keepLists.login)
}

/** The page that a member was last on, with the number of whoever was logged in there. */
export interface BackRoute {
  curRoute?: string
  options?: Record<string, string>
  userNo?: unknown
}

/** The next step of the registration; when it is complete, back to where the member came from, but not where others were. */
export async function gotoReg(step: unknown): Promise<void> {
  if (!sameCode(step, COMPLETE)) return void openStep(step)
  const { curRoute, options, userNo } = $storage.get<BackRoute | ''>('backRoute') || {}
  const isTheirs = !userNo || sameCode(userNo, (await currentCustomer().catch(() => undefined))?.number)
  if (curRoute && isTheirs) await $nRouter.push(curRoute, options, Mode.relaunch)
  else await $nRouter.push($nRouter.homePath, null, Mode.relaunch)
}

export function endSession(keep: readonly string[] = keepLists.logout): void {
  forgetUser(keep, false)
}
