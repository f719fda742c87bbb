import { useLoginFlags } from './loginFlags'
import { useAppManageStore } from './modules/appManage'
import { useOperateEntityStore } from './modules/operateEntity'
import { useUserInfoStore } from './modules/userInfo'
import { useInfoStore } from './selfShop/info'

/** Who the user was, whom they acted for and what they had chosen. Storage is cleared by the caller, afterwards. */
export function forgetUser(): void {
  const info = useInfoStore()
  info.setSellerUserInfo()
  info.setUserInfoForSeller()
  info.setBusinessInfo()
  const user = useUserInfoStore()
  user.setUserInfo()
  user.setView(0)
  useOperateEntityStore().setOperateEntityInfo({})
  useAppManageStore().forgetSelections()
  Object.assign(useLoginFlags(), { loginStatus: false, isLogin: false })
}
