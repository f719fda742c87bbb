import { manifest } from '../manifest'
import { $storage } from '../storage'
import { _transformParams, getQueryString, readJson, type Params } from './utils'
import {
  back as goBack,
  open,
  pageUrl,
  stack,
  topPage,
  type Kept,
  type OpenMode,
  type Page,
} from '@/platform/pages'
import { formatUrl, parseUrl } from '@/platform/query'
import { reported } from '@/platform/reported'
import { TAB_PAGES } from '@/platform/tabBar'

/** How a page opens: as a tab, on top of the others, in place of the top one, or alone. */
export const Mode = { switchTab: 2, navigate: 3, redirect: 4, relaunch: 5 } as const
export type Mode = (typeof Mode)[keyof typeof Mode]

const MODES: Record<Mode, OpenMode> = { 2: 'switchTab', 3: 'navigate', 4: 'redirect', 5: 'relaunch' }

/** The route table adds its routes. */
export interface Routes {}

type RouteOf<Url extends string> = Url extends `${infer Path}?${string}` ? Path : Url

/** How the compiler says that a route leads nowhere. */
interface NoPage<Route> {
  route: Route
}

/** An address that the code spells out has to lead to a page; one that is computed is any text. */
export type PageUrl<Url extends string> = string extends Url
  ? Url
  : RouteOf<Url> extends keyof Routes | `/${keyof Routes}`
    ? Url
    : Url & NoPage<RouteOf<Url>>

/** Says who opens a page, not what it is to show. */
const ABOUT_USER = ['entityType', 'entityNo']
/** The five tab pages exist once: their number or parameters choose nothing. */
const ABOUT_TAB = ['pageNo', 'param', ...ABOUT_USER]

/**
 * The address of the tab that an address means, if it means one: one of the five tab pages, or a page that the
 * tenant's tab bar names besides, unless it is to show something else than the tab does.
 */
function tabAddress(address: string): string | undefined {
  const { route, query } = parseUrl(address)
  const isTab = TAB_PAGES.includes(route)
  const needless = isTab ? ABOUT_TAB : ABOUT_USER
  const asked = Object.entries(query).filter(([name, value]) => value && !needless.includes(name))
  if (isTab) return formatUrl(route, Object.fromEntries(asked))
  const named = readJson<string[]>($storage.get('tabs'))
  return !asked.length && Array.isArray(named) && named.includes(`/${route}`) ? formatUrl(route) : undefined
}

/**
 * Opens a page. Values of the query travel encoded, records and lists as JSON text. A tab page is switched to,
 * unless it is to be relaunched. What may not stand in an address, or come with one from outside, is `handed` over:
 * the page finds it in `page.kept`.
 */
function push<Url extends string>(
  url: (Url & PageUrl<Url>) | null | undefined,
  query?: Params | null,
  mode: Mode = Mode.navigate,
  handed?: Kept,
): Promise<void> {
  if (!url) return Promise.reject(reported(new Error('检查一下地址')))
  const address = _transformParams(url.startsWith('/') ? url : `/${url}`, query)
  const tab = mode !== Mode.relaunch && tabAddress(address)
  return tab ? open('switchTab', tab) : open(MODES[mode], address, handed)
}

/** Goes back by so many pages; from the only page it leads home. */
const back = (delta: number | string = 1): Promise<void> => goBack(typeof delta === 'number' ? delta : 1)

/** The lowest page of a route, and how many pages there are from it up to the top. */
function findPage(route: string): { page: Page; index: number } | null {
  const at = stack.findIndex((page) => page.route === route)
  return at < 0 ? null : { page: stack[at]!, index: stack.length - at }
}

/** Goes back to the page of a route; where none lies below, one takes the place of this page. */
function backTo<Route extends string>(
  route: Route & PageUrl<Route>,
  query?: Params | null,
  mode: Mode = Mode.redirect,
): Promise<void> {
  const below = findPage(route)
  if (!below) return push<string>(route, query, mode)
  return below.index > 1 ? back(below.index - 1) : Promise.resolve()
}
const backHome = (): Promise<void> => backTo(manifest.homePath, null, Mode.relaunch)

/** Opens pages, and goes back: `$nRouter.push('/packageManager1/order-manage/index', { customerNo })` */
export const $nRouter = {
  push,
  back,
  backTo,
  backHome,
  findPage,
  getPages: (): readonly Page[] => stack,
  getCurrentPage: topPage,
  /** The address of the page on top, with its query. */
  currentUrl: (): string => (topPage() ? pageUrl(topPage()!) : ''),
  getQueryString,
  homePath: manifest.homePath,
}
