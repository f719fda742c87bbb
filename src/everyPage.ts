/*
 * Does the work that is due when a page loads or shows, when the app comes back and when a tab is
 * tapped. The tenant is asked for without waiting, so the rest of a handler runs before the answer
 * is there. Loading ties a page to whom it acts for and to the session; showing sets the acting
 * and the request target again. Taps and returns are counted in `globalData`.
 */
import { chosenOrigin } from '@/common/installation'
import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { appEvents } from '@/platform/events'
import type { Page } from '@/platform/pages'
import { globalData } from '@/store/globalData'
import { useAppManageStore } from '@/store/modules/appManage'
import { isOutdated, own, session } from '@/store/owner'
import { learn } from '@/store/session'
import { useInfoStore } from '@/store/modules/info'
import { setAppNoWithLocker } from '@/store/tenant'
import { act, markOf, readMark, startActing } from '@/store/acting'
import { pointRequestsAt } from '@/composables/pageConfig'

/* What every page does by itself: start-up hands these to the page runtime, no page calls them. */

export function restoreSelections(): void {
  useAppManageStore().setSelectAppInfoFunc()
  useAppManageStore().setSelectShopInfoFunc()
}

export function pageLoads(page: Page): void {
  const info = useInfoStore()
  const { appNo, livenumber, sourceInviteCode } = page.query
  if (isOutdated(page)) page.kept = readMark(markOf(page))
  startActing(page)
  own(page)
  // Noted before the tenant's answer can arrive, so that the callback can tell whether it is still
  // the same session.
  const opened = session()
  // The tenant may only be known now; a session that has ended meanwhile leaves nothing of the page.
  void setAppNoWithLocker({ queryAppNo: appNo }).then(() => void (session() === opened && own(page)))
  pointRequestsAt(page)
  if (livenumber) info.setLivenumber(livenumber)
  if (sourceInviteCode) info.setSourceInviteCode(sourceInviteCode)
  if (appNo) restoreSelections()
  learn(page.route)
}

export function pageShows(page: Page): void {
  appEvents.emit('pageOnShow', { type: 'pageOnShow' })
  act(page)
  pointRequestsAt(page)
  void setAppNoWithLocker()
  learn(page.route)
  anyShow()
}

export function appShows(queryAppNo?: string): void {
  void setAppNoWithLocker({ queryAppNo })
  countGesture('OnShow', 8000, 5)
  anyShow()
}

function anyShow(): void {
  const origin = $storage.get('origin')
  // Compared with the origin in force, so a stored address that `chosenOrigin` doesn't go by gives
  // no notice.
  if (origin && origin === chosenOrigin()) $toast(`注意:当前容器指定了API地址origin=${origin}`, 1000)
}

export function askForMissing(): void {
  void setAppNoWithLocker()
  learn()
}

export const tabTapped = (): void => countGesture('Tabbar', 10_000, 20)

/** So many taps or returns within a time lead to the environment page. */
function countGesture(kind: 'Tabbar' | 'OnShow', within: number, needed: number): void {
  const counters = globalData.appOnShowCountForEnterEnvironment
  const now = Date.now()
  // The window begins with its first gesture and doesn't slide. For taps, one at exactly 10 000 ms
  // still counts, one at 10 001 starts again at 1.
  if (now - counters[`startTime${kind}`] > within) {
    counters[`startTime${kind}`] = now
    counters[`count${kind}`] = 1
  } else if (++counters[`count${kind}`] >= needed) {
    // The start time stays, so a second opening within the same window takes the full number of
    // gestures again.
    counters[`count${kind}`] = 0
    void $nRouter.push('/packageCustomer1/mine-info/environment')
  }
}
