import { get, getRecord } from '@/common/api/base'
import { sameCode, type Code } from '@/common/codes'
import { $nRouter, Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { showAnew } from '@/platform/pages'
import { useLoggedIn } from '@/store/loggedIn'
import { useLoginStore } from '@/store/modules/login'
import { COMPLETE, isWayIn, openStep } from '@/store/registration'
import { useInfoStore } from '@/store/modules/info'
import { gotoReg, userKnown } from '@/store/session'
import type { LoginAnswer, LoginRequest } from './requestLogin'

const PAGES = '/packageCustomer1/login'

/** What a tenant asks of its users besides the login. */
export const PHONE = 0
export const INVITE_CODE = 1

export type Binding = 'required' | 'optional' | 'none'

export async function bindingOf(type: typeof PHONE | typeof INVITE_CODE): Promise<Binding> {
  const { bindType } = await getRecord<{ bindType: Code }>('/loginConfig/bindDataConfig', { type })
  if (sameCode(bindType, 0)) return 'required'
  return sameCode(bindType, 1) ? 'optional' : 'none'
}

/** Whoever has gone back from the login while it was on its way stays where they are. */
const isOnWayIn = (): boolean => $nRouter.getPages().some(({ route }) => isWayIn(route))

/** On from there. */
export async function relaunch(route: string): Promise<void> {
  if (isOnWayIn()) await $nRouter.push(route, null, Mode.relaunch)
  else showAnew()
}

/** Opens the binding page that is due, if any. */
export async function openBinding(): Promise<boolean> {
  if ((await bindingOf(PHONE)) !== 'none') await relaunch(`${PAGES}/bind-phone`)
  else if ((await bindingOf(INVITE_CODE)) !== 'none') await relaunch(`${PAGES}/bind-code`)
  else return false
  return true
}

/** The first page asks for what belongs to the user's seller. What doesn't come now is asked for there. */
export async function enterShop(): Promise<void> {
  await userKnown().catch(() => {})
  await relaunch($nRouter.homePath)
}

function markLoggedIn(): void {
  const info = useInfoStore()
  useLoggedIn().loggedIn = true
  if (info.sellerShopNo) info.setUseSelectShopFlag(true)
}

/** The step at which the server sees the user's registration. */
async function registrationStep(): Promise<unknown> {
  const { mdata, redirectPageType } = await get<{ mdata: { type?: Code } }>('/bindDataConfig/detail')
  return mdata?.type ?? redirectPageType
}

/** From a successful login through what the tenant still asks for to the first page. */
export async function completeLogin({ mdata }: LoginAnswer, request?: LoginRequest): Promise<void> {
  markLoggedIn()
  if (mdata?.needVerifyPhone) {
    useLoginStore().setLoginParams(request)
    return relaunch(`${PAGES}/check-phone`)
  }
  if (await openBinding()) return
  const step = await registrationStep()
  if (isOnWayIn() && openStep(step)) return
  $toast('登录成功', 1000)
  await Promise.all([userKnown().catch(() => {}), new Promise((resolve) => setTimeout(resolve, 500))])
  await relaunch($nRouter.homePath)
}

/** After a successful login to the club, members go on with their registration or back to where they were. */
export async function completeMeetLogin(_: LoginAnswer, request?: LoginRequest): Promise<void> {
  const step = await registrationStep()
  if (sameCode(step, COMPLETE)) {
    markLoggedIn()
    await userKnown().catch(() => {})
  } else useLoginStore().setLoginParams(request) // the phone check repeats it
  $toast({ title: '登录成功', icon: 'success', duration: 1000 })
  if (isOnWayIn()) await gotoReg(step)
  else showAnew()
}

/** For a member who is logged in already. */
export const resumeRegistration = async (): Promise<void> => gotoReg(await registrationStep())
