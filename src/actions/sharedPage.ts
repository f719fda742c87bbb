import { $nRouter } from '@/common/tools/router'
import type { ShareContent } from '@/platform/pages'
import { formatQuery, parseUrl, type Query } from '@/platform/query'
import { useInfoStore } from '@/store/selfShop/info'

/* What a page hands out when it is shared. */

export const $miniShareInfo = { pageRouter: '', pageQuery: {} as Query, mpShare: {} as ShareContent }

/** Starts anew, for the page on top. */
export function renewShareInfo(): void {
  const { appNo, shopInfo } = useInfoStore()
  $miniShareInfo.pageQuery = { appNo: appNo ?? '', ...(shopInfo.number && { shopNumber: shopInfo.number }) }
  $miniShareInfo.mpShare = { title: '', path: '', imageUrl: '' }
  const page = $nRouter.getCurrentPage()
  if (!page) return
  $miniShareInfo.pageRouter = page.route
  setMiniProgramShareInfo()
}

/** Lays a page's own title, picture, path or query over the share record. */
export function setMiniProgramShareInfo(options: ShareContent & { query?: Query } = {}): ShareContent {
  const { route, query } = parseUrl(options.path ?? '')
  if (route) $miniShareInfo.pageRouter = route
  Object.assign($miniShareInfo.pageQuery, query, options.query)
  const inviteCode = useInfoStore().userInfoForSeller.inviteCode
  const shared = { ...$miniShareInfo.pageQuery }
  if (!shared.sourceInviteCode && inviteCode) shared.sourceInviteCode = inviteCode
  const path = `/${$miniShareInfo.pageRouter}?${formatQuery(shared)}`
  return Object.assign($miniShareInfo.mpShare, options, { path })
}

/** The page on top, as it wants to be shared: for a container that has a share menu of its own. */
export function shareContent(): ShareContent {
  const own = $nRouter.getCurrentPage()?.share?.()
  return own ? setMiniProgramShareInfo(own) : $miniShareInfo.mpShare
}
