import { defineStore, storeToRefs } from 'pinia'
import { get } from '@/common/api/base'
import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import { device } from '@/platform/app'
import type { SellerUser } from '../entities'
import { useLoginFlags } from '../loginFlags'
import { useUserInfoStore } from '../modules/userInfo'
import { field, shown } from '../state'
import { useInfoStore } from './info'

const LOGIN_PAGES = ['bind-code', 'bind-phone', 'check-phone', 'index'].map(
  (name) => `packageCustomer1/login/${name}`,
)

export const useStatusStore = defineStore('status', () => {
  const { loginStatus } = storeToRefs(useLoginFlags())
  const [showCommissionStatus, setShowCommissionStatus] = field(false)

  const setLoginStatus = (value: boolean) => void (loginStatus.value = value)
  const toLogin = (): Promise<void> => $nRouter.push('packageCustomer1/login/index')

  /** Asks the server whether the user is logged in, and then loads what a logged-in user needs. */
  async function isLogin({ needToLogin = false } = {}): Promise<boolean> {
    const { mdata } = await get<{ mdata: { loginStatus: unknown } }>('/getLoginStatus')
    const loggedIn = Number(mdata?.loginStatus) === 1
    setLoginStatus(loggedIn)
    if (LOGIN_PAGES.includes($nRouter.getCurrentPage()?.route ?? '')) return loggedIn

    const info = useInfoStore()
    void useUserInfoStore().checkLogin(loggedIn)
    if (!loggedIn) {
      if (needToLogin) void toLogin()
      info.setUserInfoForSeller()
      return false
    }
    await info.getSellerShopUserInfo()
    await info.getBusinessInfoFunc()
    const seller = $storage.getRecord<SellerUser>('sellerUser')
    if (seller?.entityNo) info.setSellerUserInfo(seller)
    else await info.getSellerInfoFunc()
    return true
  }

  return {
    loginStatus: shown(loginStatus),
    showCommissionStatus,
    isH5: false,
    isMpWeixin: false,
    isMpAlipay: false,
    isH5InWeChat: device.userAgent.includes('micromessenger'),
    isH5InAlipay: device.userAgent.includes('alipayclient'),
    setLoginStatus,
    setShowCommissionStatus,
    isLogin,
    toLogin,
  }
})
