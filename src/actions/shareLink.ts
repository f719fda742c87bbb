import { manifest } from '@/common/manifest'
import { _transformParams, type Params } from '@/common/tools/utils'
import { useToolStore } from '@/store/modules/tool'
import { useInfoStore } from '@/store/modules/info'
import { currentCustomer } from '@/store/session'

/**
 * The query under which others open a page of ours: the page's own, the tenant, the user as their inviter, and what
 * the caller adds. What is undefined stays out.
 */
export async function sharedQuery(query: Params = {}, extra: Params = {}): Promise<Params> {
  const { inviteCode: sourceInviteCode } = await currentCustomer()
  const all = { ...query, appNo: useInfoStore().appNo, sourceInviteCode, ...extra }
  return Object.fromEntries(Object.entries(all).filter(([, value]) => value !== undefined))
}

/** The address of a page of ours on the web: `shareLink(page.route, await sharedQuery(page.query))`. */
export function shareLink(route: string, query?: Params): string {
  const domain = useToolStore().domain || `${location.origin}${manifest.base}/`
  return domain + _transformParams(route.replace(/^\//, ''), query)
}
