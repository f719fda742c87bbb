import { manifest } from '@/common/manifest'
import { settings } from '@/common/settings'
import { _transformParams, type Params } from '@/common/tools/utils'
import type { SharedItem } from '@/features/jump/send'
import { useInfoStore } from '@/store/modules/info'

/**
 * A page of the club for others, with the user as their inviter: by its link, and by its path inside the mini program.
 * `{ ...sharedPage('packageCustomer1/customer/Invitation/detail', { number }), title, imageUrl }`
 */
export function sharedPage(route: string, query?: Params) {
  const { appNo = '', userInfoForSeller } = useInfoStore()
  const sourceInviteCode = userInfoForSeller.inviteCode ?? ''
  const address = `${settings.clubHost}${manifest.base}/${route}`
  const link = _transformParams(address, { ...query, sourceInviteCode })
  return {
    path: _transformParams(route, { appNo, ...query, sourceInviteCode }),
    writing: link,
    shareUrl: link,
  } satisfies SharedItem
}
