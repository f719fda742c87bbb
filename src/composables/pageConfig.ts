import { get } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { $nRouter, Mode } from '@/common/tools/router'
import { pageOnTop, type Page } from '@/platform/pages'
import { reported } from '@/platform/reported'
import { useUtilsStore } from '@/store/modules/utils'
import type { PageConfig } from '@/store/globalData'
import { freshPageConfig, knownPageConfig, parseOtherConfig } from '@/store/pagesConfig'
import { openLogin } from '@/store/registration'
import { useInfoStore } from '@/store/modules/info'
import { isLoggedIn } from '@/store/session'

/* Pages that the tenant configures on the server. In a component: usePageConfig. */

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
export function pointRequestsAt(page: Page): void {
  const bare = { mdata: { type: pageTypeOf(page), pageNo: page.query.pageNo } }
  useUtilsStore().setCurrentPageConfig(configs.get(page) ?? bare)
}

export interface PageConfigRequest {
  pageNo?: string
  pageType?: string
  sellerEntityNo?: string
  /** In ms; without it the server is always asked. */
  cacheExpireTime?: number
}

/** Loads the configuration of a page, if it has one, and makes it the one that requests name. */
export async function loadPageConfig(
  page: Page,
  request: PageConfigRequest,
): Promise<{ mdata?: PageConfig }> {
  const { pageNo = '', pageType: type = '', sellerEntityNo = '', cacheExpireTime } = request
  const known = knownPageConfig(useInfoStore().appNo ?? '', pageNo, type)
  let mdata = freshPageConfig(known, cacheExpireTime)
  if (!mdata) {
    const answer = await get<{ mdata: PageConfig }>('/page/config', { pageNo, type, sellerEntityNo })
    if (!answer.mdata) return {}
    mdata = parseOtherConfig(answer.mdata)
  }
  if (sameCode(mdata.otherConfigInfo?.needLoginFlag, 1)) await demandLogin(page)
  const config = { mdata }
  configs.set(page, config)
  if (page === $nRouter.getCurrentPage()) useUtilsStore().setCurrentPageConfig(config)
  return config
}

async function demandLogin(page: Page): Promise<void> {
  if (await isLoggedIn()) return
  await pageOnTop(page)
  if (await isLoggedIn()) return
  void openLogin(null, Mode.redirect)
  throw reported(new Error('login needed'))
}
