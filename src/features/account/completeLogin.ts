import { get } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { $storage, keepLists } from '@/common/storage'
import { $nRouter, Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { useLoginStore } from '@/store/modules/login'
import { useAppManageStore } from '@/store/modules/appManage'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { COMPLETE, gotoReg, openStep } from '@/store/registration'
import { useInfoStore } from '@/store/selfShop/info'
import { useStatusStore } from '@/store/selfShop/status'
import type { LoginAnswer, LoginRequest } from './requestLogin'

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

/** Loads who the user is, for all that shows them or acts for them. */
export function loadUser(): void {
  void useInfoStore().getSellerShopUserInfo()
  void useInfoStore().getBusinessInfoFunc()
  void useUserInfoStore().getInformation()
}

export async function enterShop(): Promise<void> {
  loadUser()
  await relaunch($nRouter.homePath)
}

/** Whoever logs in begins as a customer, whatever the user before was doing. */
function markLoggedIn(): void {
  const info = useInfoStore()
  useStatusStore().setLoginStatus(true)
  useUserInfoStore().updatedLoginStatus(true)
  useUserInfoStore().setView(0)
  useOperateEntityStore().setOperateEntityInfo({})
  useAppManageStore().forgetSelections()
  if (info.sellerShopNo) info.setUseSelectShopFlag(true)
}

/** The step at which the server sees the user's registration. */
async function registrationStep(): Promise<unknown> {
  const { mdata, redirectPageType } = await get<{ mdata: { type?: number | string } }>(
    '/bindDataConfig/detail',
  )
  return mdata?.type ?? redirectPageType
}

/** Nothing of the user before stays, but what belongs to the phone and the tenant. */
async function startSession(keep: readonly string[]): Promise<void> {
  $storage.clearAndRestore(keep)
  loadUser()
  await useInfoStore().getSellerInfoFunc()
}

/** From a successful login through what the tenant still asks for to the first page. */
export async function completeLogin({ mdata }: LoginAnswer, request?: LoginRequest): Promise<void> {
  markLoggedIn()
  if (mdata?.needVerifyPhone) {
    useLoginStore().setLoginParams(request)
    return relaunch(`${PAGES}/check-phone`)
  }
  if (await openBinding()) return
  if (openStep(await registrationStep())) return
  await startSession(keepLists.login)
  $toast('登录成功', 1000)
  await new Promise((resolve) => setTimeout(resolve, 500))
  await relaunch($nRouter.homePath)
}

/** The same for the club, whose members go on with their registration or back to where they were. */
export async function completeMeetLogin(): Promise<void> {
  const step = await registrationStep()
  if (sameCode(step, COMPLETE)) {
    markLoggedIn()
    await startSession(keepLists.meetLogin)
  }
  $toast({ title: '登录成功', icon: 'success', duration: 1000 })
  gotoReg(step)
}

/** For a member who is logged in already. */
export const resumeRegistration = async (): Promise<void> => gotoReg(await registrationStep())
