import { manifest } from '@/common/manifest'
import { settings } from '@/common/settings'
import { _transformParams, type Params } from '@/common/tools/utils'
import { useInfoStore } from '@/store/selfShop/info'

/**
 * The address under which others open a page of the club, with the user as their inviter:
 * `clubLink('packageCustomer1/customer/Invitation/detail', { number })`
 */
export function clubLink(route: string, query?: Params): string {
  const sourceInviteCode = useInfoStore().userInfoForSeller.inviteCode ?? ''
  return _transformParams(`${settings.clubHost}${manifest.base}/${route}`, { ...query, sourceInviteCode })
}
