import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { appEvents } from '@/platform/events'
import type { Page } from '@/platform/pages'
import { globalData } from '@/store/globalData'
import { useAppManageStore } from '@/store/modules/appManage'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useToolStore } from '@/store/modules/tool'
import { useInfoStore } from '@/store/selfShop/info'
import { useStatusStore } from '@/store/selfShop/status'
import { setAppNoWithLocker } from '@/store/tenant'
import { rememberActing, restoreActing } from './acting'
import { pointRequestsAt } from './pageConfig'

/* What every page does by itself: start-up hands these to the page runtime, no page calls them. */

export function restoreSelections(): void {
  useOperateEntityStore().setOperateEntityInfo()
  useAppManageStore().setSelectAppInfoFunc()
  useAppManageStore().setSelectShopInfoFunc()
}

export function pageLoads(page: Page): void {
  const info = useInfoStore()
  const status = useStatusStore()
  const { appNo, livenumber, sourceInviteCode } = page.query
  rememberActing(page)

  const { appNo: tenantBefore, appInfo } = info
  const tenant = setAppNoWithLocker({ queryAppNo: appNo })
  void tenant.then(() => (appInfo.number && info.appNo !== tenantBefore ? info.getAppInfo() : undefined))
  pointRequestsAt(page)
  if (livenumber) info.setLivenumber(livenumber)
  if (sourceInviteCode) info.setSourceInviteCode(sourceInviteCode)
  if (appNo || !Object.keys(info.shopInfo).length) {
    void info.getSellerShopInfo()
    void status.isLogin()
  }
  if (appNo) restoreSelections()
  if (!appInfo.number) void info.getAppInfo()
  void useToolStore().getDomainFunc()
}

export function pageShows(page: Page): void {
  appEvents.emit('pageOnShow', { type: 'pageOnShow' })
  restoreActing(page)
  pointRequestsAt(page)
  void setAppNoWithLocker()
  anyShow()
}

export function appShows(queryAppNo?: string): void {
  void setAppNoWithLocker({ queryAppNo })
  countGesture('OnShow', 8000, 5)
  anyShow()
}

function anyShow(): void {
  const origin = $storage.get('origin')
  if (origin) $toast(`注意:当前容器指定了API地址origin=${origin}`, 1000)
}

export const pagePulledDown = (): void => void setAppNoWithLocker()
export const tabTapped = (): void => countGesture('Tabbar', 10_000, 20)

/** So many taps or returns within a time lead to the environment page. */
function countGesture(kind: 'Tabbar' | 'OnShow', within: number, needed: number): void {
  const counters = globalData.appOnShowCountForEnterEnvironment
  const now = Date.now()
  if (now - counters[`startTime${kind}`] > within) {
    counters[`startTime${kind}`] = now
    counters[`count${kind}`] = 1
  } else if (++counters[`count${kind}`] >= needed) {
    counters[`count${kind}`] = 0
    void $nRouter.push('/packageCustomer1/mine-info/environment')
  }
}
