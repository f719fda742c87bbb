import { get } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { reported } from '@/common/reported'
import { $storage } from '@/common/storage'
import { $nRouter, Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { appEvents } from '@/platform/events'
import { rememberActing, restoreActing } from './acting'
import type { Page, ShareContent } from '@/platform/pages'
import { formatQuery, parseUrl, type Query } from '@/platform/query'
import { globalData } from '@/store/globalData'
import { useAppManageStore } from '@/store/modules/appManage'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useToolStore } from '@/store/modules/tool'
import { useUtilsStore } from '@/store/modules/utils'
import { freshPageConfig, knownPageConfig, parseOtherConfig, type PageConfig } from '@/store/pagesConfig'
import { useInfoStore } from '@/store/selfShop/info'
import { useStatusStore } from '@/store/selfShop/status'
import { setAppNoWithLocker } from '@/store/tenant'

/** What every page does by itself: start-up hands these to the page runtime, no page calls them. */

declare module 'vue' {
  interface ComponentCustomOptions {
    /** The type by which the server knows this page: `defineOptions({ pageType: '28' })`. */
    pageType?: string
  }
}

/** The last configuration answer of a page that has one. */
const configs = new WeakMap<Page, { mdata: PageConfig }>()

export const pageTypeOf = (page: Page): string =>
  (page.component as { pageType?: string } | undefined)?.pageType ?? ''

/** Requests name the page that is on top. */
function pointAt(page: Page): void {
  const bare = { mdata: { type: pageTypeOf(page), pageNo: page.query.pageNo } }
  useUtilsStore().setCurrentPageConfig(configs.get(page) ?? bare)
}

/** A failure here has been shown, and the page goes on without. */
const start = (...calls: Promise<unknown>[]): void => calls.forEach((call) => void call.catch(() => {}))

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
  start(tenant.then(() => (appInfo.number && info.appNo !== tenantBefore ? info.getAppInfo() : undefined)))
  pointAt(page)
  if (livenumber) info.setLivenumber(livenumber)
  if (sourceInviteCode) info.setSourceInviteCode(sourceInviteCode)
  if (appNo || !Object.keys(info.shopInfo).length) start(info.getSellerShopInfo(), status.isLogin())
  if (appNo) restoreSelections()
  if (!appInfo.number) start(info.getAppInfo())
  start(useToolStore().getDomainFunc())
}

export function pageShows(page: Page): void {
  appEvents.emit('pageOnShow', { type: 'pageOnShow' })
  restoreActing(page)
  pointAt(page)
  start(setAppNoWithLocker())
  anyShow()
}

export function appShows(queryAppNo?: string): void {
  start(setAppNoWithLocker({ queryAppNo }))
  countGesture('OnShow', 8000, 5)
  anyShow()
}

function anyShow(): void {
  renewShareInfo()
  const origin = $storage.get('origin')
  if (origin) $toast(`注意:当前容器指定了API地址origin=${origin}`, 1000)
}

export const pagePulledDown = (): void => start(setAppNoWithLocker())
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

/* ---- what a page hands out when it is shared ---- */

export const $miniShareInfo = { pageRouter: '', pageQuery: {} as Query, mpShare: {} as ShareContent }

function renewShareInfo(): void {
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

/** The page on top, as it wants to be shared. */
export function shareContent(): ShareContent {
  const own = $nRouter.getCurrentPage()?.share?.()
  return own ? setMiniProgramShareInfo(own) : $miniShareInfo.mpShare
}

/* ---- configured pages ---- */

export interface PageConfigRequest {
  pageNo?: string
  pageType?: string
  sellerEntityNo?: string
  /** In ms; without it the server is always asked. */
  cacheExpireTime?: number
}

/** Loads the configuration of a page and makes it the one that requests name. */
export async function loadPageConfig(page: Page, request: PageConfigRequest): Promise<{ mdata: PageConfig }> {
  const { pageNo = '', pageType: type = '', sellerEntityNo = '', cacheExpireTime } = request
  const known = knownPageConfig(useInfoStore().appNo ?? '', pageNo, type)
  let mdata = freshPageConfig(known, cacheExpireTime)
  if (!mdata) {
    const answer = await get<{ mdata: PageConfig }>('/page/config', { pageNo, type, sellerEntityNo })
    if (!answer.mdata) throw new Error('page without configuration')
    mdata = parseOtherConfig(answer.mdata)
  }
  if (sameCode(mdata.otherConfigInfo?.needLoginFlag, 1)) await demandLogin()
  const config = { mdata }
  configs.set(page, config)
  if (page === $nRouter.getCurrentPage()) useUtilsStore().setCurrentPageConfig(config)
  return config
}

async function demandLogin(): Promise<void> {
  const status = useStatusStore()
  if (status.loginStatus || (await status.isLogin())) return
  void $nRouter.push('/packageCustomer1/login/index', null, Mode.redirect)
  throw reported(new Error('login needed'))
}
