import { manifest } from '../manifest'
import { $storage } from '../storage'
import { _transformParams, getQueryString, readJson, type Params } from './utils'
import { back as goBack, open, pageUrl, stack, topPage, type OpenMode, type Page } from '@/platform/pages'
import { parseUrl } from '@/platform/query'
import { reported } from '@/platform/reported'
import { TAB_PAGES } from '@/platform/tabBar'

/** How a page opens: as a tab, on top of the others, in place of the top one, or alone. */
export const Mode = { switchTab: 2, navigate: 3, redirect: 4, relaunch: 5 } as const
export type Mode = (typeof Mode)[keyof typeof Mode]

const MODES: Record<Mode, OpenMode> = { 2: 'switchTab', 3: 'navigate', 4: 'redirect', 5: 'relaunch' }

/** The five tab pages, and what the tenant's tab bar has named besides. */
export function isTabRoute(route: string): boolean {
  const stored = readJson<string[]>($storage.get('tabs'))
  return TAB_PAGES.includes(route) || (Array.isArray(stored) && stored.includes(`/${route}`))
}

/** A page that the tab bar names besides the five is a page like others when it is opened with a query. */
function namesTab(address: string): boolean {
  const { route, query } = parseUrl(address)
  return TAB_PAGES.includes(route) || (isTabRoute(route) && !Object.keys(query).length)
}

/**
 * Opens a page. Values of the query travel encoded, records and lists as JSON text. A tab page is switched to,
 * unless it is to be relaunched.
 */
function push(url: string | null, query?: Params | null, mode: Mode = Mode.navigate): Promise<void> {
  if (url === null) return Promise.reject(reported(new Error('检查一下地址')))
  const address = _transformParams(url.startsWith('/') ? url : `/${url}`, query)
  return open(mode !== Mode.relaunch && namesTab(address) ? 'switchTab' : MODES[mode], address)
}

/** Goes back by so many pages; from the only page it leads home. */
const back = (delta: number | string = 1): Promise<void> => goBack(typeof delta === 'number' ? delta : 1)

/** The lowest page of a route, and how many pages there are from it up to the top. */
function findPage(route: string): { page: Page; index: number } | null {
  const at = stack.findIndex((page) => page.route === route)
  return at < 0 ? null : { page: stack[at]!, index: stack.length - at }
}

function backHome(): Promise<void> {
  const home = findPage(manifest.homePath)
  if (!home) return push(manifest.homePath, null, Mode.relaunch)
  return home.index > 1 ? back(home.index - 1) : Promise.resolve()
}

export const $nRouter = {
  push,
  back,
  backHome,
  findPage,
  getPages: (): readonly Page[] => stack,
  getCurrentPage: topPage,
  /** The address of the page on top, with its query. */
  currentUrl: (): string => (topPage() ? pageUrl(topPage()!) : ''),
  getQueryString,
  homePath: manifest.homePath,
}
