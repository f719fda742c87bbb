import { defineStore, storeToRefs } from 'pinia'
import { computed } from 'vue'
import { $nRouter } from '@/common/tools/router'
import { device } from '@/platform/app'
import { useLoggedIn } from '../loggedIn'
import { isWayIn, openLogin } from '../registration'
import { userKnown } from '../session'
import { field } from '../state'

export const useStatusStore = defineStore('status', () => {
  const login = useLoggedIn()
  const { loggedIn } = storeToRefs(login)
  /** Whether cards of goods say what sharing them earns. The app itself never turns it on. */
  const [showCommissionStatus, setShowCommissionStatus] = field(false)

  const setLoginStatus = (value: boolean) => void (loggedIn.value = value)
  const toLogin = (): Promise<void> => openLogin()

  /** Whether the user is logged in; then everything about them is known too. */
  async function isLogin({ needToLogin = false } = {}): Promise<boolean> {
    const yes = await login.isLoggedIn()
    if (isWayIn($nRouter.getCurrentPage()?.route ?? '')) return yes
    if (yes) await userKnown()
    else if (needToLogin) void toLogin()
    return yes
  }

  return {
    showCommissionStatus,
    isH5InWeChat: device.userAgent.includes('micromessenger'),

    /* For others. */
    loginStatus: computed(() => loggedIn.value === true),
    setLoginStatus,
    isLogin,
    toLogin,
    setShowCommissionStatus,
    isH5: false,
    isMpWeixin: false,
    isMpAlipay: false,
    isH5InAlipay: device.userAgent.includes('alipayclient'),
  }
})
