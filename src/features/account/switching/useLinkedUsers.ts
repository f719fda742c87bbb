/*
 * Loads the accounts linked to a user and offers the actions on them: choosing the default,
 * allowing login, setting the quota, and moving to another or a new account. The page calls load
 * first, which checks the login, keeps the codes for registering and fetches the groups. Choosing
 * the default and allowing login fetch the groups again, so the list shows what the server holds.
 * Switching and registering end the session and hand over to the login page.
 */
import { isOn, sameCode, type Flag } from '@/common/codes'
import { computed, reactive, ref, shallowRef } from 'vue'
import { getRecord, getRows, post } from '@/common/api/base'
import { $storage } from '@/common/storage'
import { Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { onOutdated } from '@/composables/onReturn'
import { useBusy } from '@/composables/useBusy'
import { endOnServer } from '@/features/account/login/logOut'
import type { LinkedLogin } from '@/features/account/login/useLogin'
import { openLogin } from '@/store/registration'
import { useInfoStore } from '@/store/modules/info'
import { endSession } from '@/store/session'

export interface LinkedUser {
  userNo: string
  nickName?: string
  selfSetNickname?: string
  displayNickname?: string
  registerTime?: string
  inviteCode?: string
  defaultLoginFlag?: Flag
  /** 0 may log in, 1 may not. */
  loginControlFlag?: number | string
  /** Off for the account in use. */
  switchUserFlag?: Flag
}

export interface LinkedGroup {
  title?: string
  name?: string
  maxRegisterNum?: number
  registerNum?: number
  userList?: LinkedUser[]
}

export const mayLogIn = (user: LinkedUser): boolean => sameCode(user.loginControlFlag, 0)

/** The accounts that belong to the same person: one's own, or those of the user whom the console shows. */
export function useLinkedUsers(userNo = '') {
  const groups = shallowRef<LinkedGroup[]>([])
  /** How many accounts the person may have; the same for all groups. */
  const quota = ref(0)
  const registered = ref(0)
  // Strictly greater: with 2 of 2 registered this is false. It follows the quota while that is
  // being edited, before it is saved.
  const canRegister = computed(() => quota.value > registered.value)
  // Filled by load and passed on by register; not reactive, since nothing displays it.
  let codes: LinkedLogin = {}

  async function loadGroups(): Promise<void> {
    const rows = await getRows<LinkedGroup>('/user/getSwitchUserList', { userNo })
    groups.value = rows
    // Quota and count come from the first group. With no groups both are 0, so nobody can
    // register.
    quota.value = Number(rows[0]?.maxRegisterNum ?? 0)
    registered.value = Number(rows[0]?.registerNum ?? 0)
  }

  async function load(): Promise<void> {
    const { loginFlag, encodeCode, encodeOpenId } = await getRecord<LinkedLogin & { loginFlag: Flag }>(
      '/user/getEncodeCodeForNewRegister',
    )
    // A set flag means that the login is no longer valid. The groups are then not requested, and
    // the login page replaces the open ones.
    if (isOn(loginFlag)) {
      $toast('登录失效，请重新登录')
      endSession()
      return openLogin(null, Mode.relaunch)
    }
    codes = { encodeCode, encodeOpenId }
    await loadGroups()
  }

  onOutdated(loadGroups, () => groups.value)

  const { run } = useBusy('正在切换中...')

  async function makeDefault(user: LinkedUser): Promise<void> {
    if (!(await $toast.ask('是否修改默认登录用户?'))) return
    // Asking comes before run, so a second tap is turned away only once a confirmed change is
    // under way.
    await run(async () => {
      const { mdata, message } = await post<{ mdata: { successFlag: Flag } }>(
        '/user/updateSwitchDefaultUser',
        { userNo: user.userNo },
      )
      const changed = isOn(mdata?.successFlag)
      if (changed) {
        useInfoStore().setSellerUserInfo()
        $storage.remove('sellerUser')
      }
      $toast(changed ? '切换成功' : message || '切换失败')
      // Also after a refusal, so that the list shows the default the server kept.
      await loadGroups()
    })
  }

  async function allowLogin(user: LinkedUser): Promise<void> {
    if (!(await $toast.ask('是否切换允许登录的状态?'))) return
    // Sends the opposite of the present state: 0 becomes 1, and what doesn't count as 0 becomes 0.
    const loginControlFlag = mayLogIn(user) ? 1 : 0
    await post('/systemBackground/updateLoginControlFlag', { userNo: user.userNo, loginControlFlag })
    await loadGroups()
  }

  async function saveQuota(): Promise<void> {
    if (!(await $toast.ask('保存可注册数量'))) return
    await post('/systemBackground/updateMaxRegisterNum', { userNo, weChatMaxRegisterNum: quota.value })
    $toast('保存成功')
  }

  /** The session ends before the next one begins: who comes back from the login page is logged out. */
  function logInAgain(linked: LinkedLogin): void {
    // Must start before endSession, which removes the token that this request carries. It isn't
    // awaited, so a slow server doesn't delay the login page.
    void endOnServer()
    endSession()
    void openLogin({ linked })
  }
  const switchTo = (user: LinkedUser): void => logInAgain({ userNo: user.userNo })
  const register = (): void => logInAgain({ newRegisterFlag: true, ...codes })

  return reactive({
    groups,
    quota,
    registered,
    canRegister,
    load,
    makeDefault,
    allowLogin,
    saveQuota,
    switchTo,
    register,
  })
}
