import { useAppDecorationStore } from './modules/appDecoration'
import { useAppManageStore } from './modules/appManage'
import { useAppPermissionsStore } from './modules/appPermissions'
import { useCopyStore } from './modules/copy'
import { useEnvStore } from './modules/env'
import { useLoginStore } from './modules/login'
import { useOperateEntityStore } from './modules/operateEntity'
import { useSellerStore } from './modules/seller'
import { useToolStore } from './modules/tool'
import { useUserInfoStore } from './modules/userInfo'
import { useUtilsStore } from './modules/utils'
import { useWeappStore } from './modules/weapp'
import { useGoodsStore } from './modules/goods'
import { useInfoStore } from './modules/info'
import { useStatusStore } from './modules/status'

const modules = {
  userInfo: useUserInfoStore,
  env: useEnvStore,
  copy: useCopyStore,
  weapp: useWeappStore,
  utils: useUtilsStore,
  appPermissions: useAppPermissionsStore,
  seller: useSellerStore,
  info: useInfoStore,
  goods: useGoodsStore,
  status: useStatusStore,
  operateEntity: useOperateEntityStore,
  login: useLoginStore,
  appManage: useAppManageStore,
  tool: useToolStore,
  appDecoration: useAppDecorationStore,
}

type Modules = { readonly [Name in keyof typeof modules]: ReturnType<(typeof modules)[Name]> }

/** All modules by namespace, to look at the whole state. Everybody else imports the one they need. */
export const $store = Object.defineProperties(
  {},
  Object.fromEntries(
    Object.entries(modules).map(([name, use]) => [name, { get: () => use(), enumerable: true }]),
  ),
) as Modules
