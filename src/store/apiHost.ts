import type { ApiHost, ResponseEnvelope, Verdict } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { TENANT_PATH } from '@/common/installation'
import { $storage, keepLists } from '@/common/storage'
import { $nRouter, Mode } from '@/common/tools/router'
import { isEmpty } from '@/common/tools/utils'
import { globalData, type PageConfig } from './globalData'
import { follow } from './lasting'
import { useLoggedIn } from './loggedIn'
import { useAppManageStore } from './modules/appManage'
import { useInfoStore } from './modules/info'
import { useEnvStore } from './modules/env'
import { useUtilsStore } from './modules/utils'
import { cachePageConfigs } from './pagesConfig'
import { COMPLETE, isWayIn, openLogin, openStep, takesSteps } from './registration'
import { endSession, type BackRoute } from './session'
import { switchedEntity } from './switchedEntity'

const BIND_CODE = 'packageCustomer1/login/bind-code'
const BIND_PHONE = 'packageCustomer1/login/bind-phone'

/** Where the user is and what they have chosen. The entity that they have switched to stands above the other selections. */
function context(): Record<string, unknown> {
  const page = useUtilsStore().currentPageConfig?.mdata
  const { selectAppInfo, selectShopInfo } = useAppManageStore()
  const chosen = {
    _currentPageType: page?.type,
    _currentPageNo: page?.pageNo,
    _selectSellerNo: useInfoStore().sellerUserInfo.entityNo,
    _selectAppNo: selectAppInfo.entityNo,
    _selectShopNo: selectShopInfo.entityNo,
  }
  const switched = switchedEntity()
  return {
    ...Object.fromEntries(Object.entries(chosen).filter(([, value]) => !isEmpty(value))),
    _selectRealEstateNo: $storage.get('selectRealEstateNo') ?? '',
    ...(switched && {
      _selectSellerNo: switched.entityNo,
      _selectAppNo: switched.selectAppNo,
      _selectRealEstateNo: switched.selectRealEstateNo,
      _selectShopNo: switched.selectShopNo,
    }),
  }
}

/** Answers may bring page configurations along; those of a user who is gone are nobody's. */
const onAnswer: ApiHost['onAnswer'] = (path, { appNo, token }, answer) => {
  if (token !== ($storage.get('token') || '')) return
  const { mdata } = answer as { mdata?: PageConfig & { finalAppNo?: string; pagesConfig?: PageConfig[] } }
  if (path === '/page/config' && appNo) cachePageConfigs(appNo, mdata ? [mdata] : [])
  if (path === TENANT_PATH && mdata?.finalAppNo) cachePageConfigs(mdata.finalAppNo, mdata.pagesConfig ?? [])
  if (path === '/session/reportInteract' && appNo) cachePageConfigs(appNo, mdata?.pagesConfig ?? [])
}

/** Who comes back from the login to a page that asks for it by itself isn't sent there again until they tap something. */
let sentFrom = ''
const forgive = () => void (sentFrom === $nRouter.currentUrl() && (sentFrom = ''))
document.addEventListener('click', forgive, { capture: true })

function loginDemanded(token: string): void {
  // An answer to an older session must not end the one that has begun since.
  if (token !== ($storage.get('token') || '')) return
  if (token) endSession(keepLists.sessionEnd)
  else useLoggedIn().loggedIn = false
  const page = $nRouter.currentUrl()
  if (page && page === sentFrom) return
  if (!isWayIn($nRouter.getCurrentPage()?.route ?? '')) sentFrom = page
  void openLogin()
}

function openUnlessThere(route: string): void {
  const page = $nRouter.getCurrentPage()
  if (page && page.route !== route) void $nRouter.push(route)
}

/** A member whose registration is complete gets the current page anew. */
function openRegistrationStep(step: unknown): void {
  if (sameCode(step, COMPLETE)) void $nRouter.push($nRouter.currentUrl(), null, Mode.relaunch)
  else openStep(step)
}

function onDemand({ frameworkResultType, redirectPageType }: ResponseEnvelope, token: string): Verdict {
  const loginDemand = sameCode(frameworkResultType, 1) ? redirectPageType : undefined
  if (loginDemand === 0) {
    loginDemanded(token)
    return 'end'
  }
  if (loginDemand === 2) {
    openUnlessThere(BIND_PHONE)
    return 'end'
  }
  if (loginDemand === 1) openUnlessThere(BIND_CODE)

  const page = $nRouter.getCurrentPage()
  if (page && takesSteps(page.route)) {
    // What lies over a login page or a step, like an agreement or the choice of a place, is no place to return to; its
    // user is on the way already.
    const isInside = !$nRouter.getPages().some(({ route }) => isWayIn(route))
    const { number: userNo } = useInfoStore().userInfoForSeller
    const back: BackRoute = { curRoute: page.route, options: page.query, userNo }
    if (isInside) $storage.set('backRoute', back)
    if (isInside && sameCode(frameworkResultType, 2) && !isEmpty(redirectPageType))
      openRegistrationStep(redirectPageType)
  }
  return loginDemand === 1 ? 'reject' : 'judge'
}

/** What the request client needs of the store and the router. */
export const apiHost: ApiHost = {
  origin: () => useEnvStore().origin,
  context,
  tenant: () => globalData.tenantAwaited,
  onAnswer,
  onDemand,
  follow,
}
