import { sameCode } from '@/common/codes'
import { $toast } from '@/common/tools/toast'
import { useUserInfoStore } from '@/store/modules/userInfo'

/** Asks the server for a newer version. When there is none, the user is told so, unless the question itself failed. */
export async function findNewVersion(query?: { forceUpdateType: 0 | 1 }): Promise<boolean> {
  const user = useUserInfoStore()
  const before = user.updateInfo
  await user.versionUpdateStatus(query)
  const { updateType, isValid } = user.updateInfo
  const found = sameCode(isValid, 1) && !sameCode(updateType, 3) && !user.isCheck
  if (!found && user.updateInfo !== before) $toast('暂无新版本')
  return found
}
