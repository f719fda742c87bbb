import { sameCode } from '@/common/codes'
import { overlay } from '@/platform/overlay'
import { useUserInfoStore } from '@/store/modules/userInfo'

/** Offers the newer version that the server has named, if it has. */
export async function offerNewVersion(): Promise<void> {
  if (!sameCode(useUserInfoStore().updateInfo.isValid, 1)) return
  ;(await overlay(() => import('./znb-new-version.vue'))).open()
}
