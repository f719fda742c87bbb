import { get } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { $storage, keepLists } from '@/common/storage'
import { $nRouter, Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { COMPLETE, gotoReg, openStep } from '@/store/registration'
import { useInfoStore } from '@/store/selfShop/info'
import { useStatusStore } from '@/store/selfShop/status'
import type { LoginAnswer } from './requestLogin'

const PAGES = '/packageCustomer1/login'

/** What a tenant asks of its users besides the login. */
export const PHONE = 0
export const INVITE_CODE = 1

export type Binding = 'required' | 'optional' | 'none'

export async function bindingOf(type: typeof PHONE | typeof INVITE_CODE): Promise<Binding> {
  const { mdata } = await get<{ mdata: { bindType?: string | number } }>('/loginConfig/bindDataConfig', {
    type,
  })
  if (sameCode(mdata?.bindType, 0)) return 'required'
  return sameCode(mdata?.bindType, 1) ? 'optional' : 'none'
}

export const relaunch = (route: string): Promise<void> => $nRouter.push(route, null, Mode.relaunch)

/** Opens the binding page that is due, if any. */
export async function openBinding(): Promise<boolean> {
  if ((await bindingOf(PHONE)) !== 'none') await relaunch(`${PAGES}/bind-phone`)
  else if ((await bindingOf(INVITE_CODE)) !== 'none') await relaunch(`${PAGES}/bind-code`)
  else return false
  return true
}

/** The user is in: the shop learns who they are. */
export async function enterShop(): Promise<void> {
  void useInfoStore()
    .getSellerShopUserInfo()
    .catch(() => {})
  await relaunch($nRouter.homePath)
}

function markLoggedIn(): void {
  const info = useInfoStore()
  useStatusStore().setLoginStatus(true)
  useUserInfoStore().updatedLoginStatus(true)
  if (info.sellerShopNo) info.setUseSelectShopFlag(true)
}

interface RegistrationState {
  mdata: { type?: number | string }
}

/** Nothing of the user before stays, but what belongs to the phone and the tenant. */
async function startSession(keep: readonly string[]): Promise<void> {
  $storage.clearAndRestore(keep)
  useOperateEntityStore().setOperateEntityInfo({})
  const info = useInfoStore()
  void info.getSellerShopUserInfo().catch(() => {})
  await info.getSellerInfoFunc()
}

/** From a successful login through what the tenant still asks for to the first page. */
export async function completeLogin({ mdata }: LoginAnswer): Promise<void> {
  markLoggedIn()
  if (mdata?.needVerifyPhone) return relaunch(`${PAGES}/check-phone`)
  if (await openBinding()) return
  const registration = await get<RegistrationState>('/bindDataConfig/detail')
  if (openStep(registration.mdata ? registration.mdata.type : registration.redirectPageType)) return
  await startSession(keepLists.login)
  $toast('登录成功', 1000)
  await new Promise((resolve) => setTimeout(resolve, 500))
  await relaunch($nRouter.homePath)
}

/** The same for the club, whose members go on with their registration or back to where they were. */
export async function completeMeetLogin({ welcome = true } = {}): Promise<void> {
  const { mdata, redirectPageType } = await get<RegistrationState>('/bindDataConfig/detail')
  const step = mdata?.type ?? redirectPageType
  if (sameCode(step, COMPLETE)) {
    markLoggedIn()
    await startSession(keepLists.meetLogin)
  }
  if (welcome) $toast({ title: '登录成功', icon: 'success', duration: 1000 })
  gotoReg(step)
}
