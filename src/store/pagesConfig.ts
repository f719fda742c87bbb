import { entryOf } from '@/common/codes'
import { $storage } from '@/common/storage'
import { deepClone, readJson } from '@/common/tools/utils'
import type { Page } from '@/platform/pages'
import { globalData, type PageConfig, type PagesConfig, type TenantPages } from './globalData'
import { isOutdated } from './owner'

const KEY = 'pagesConfigSimple'

/** What a page needs to look right before its own answer arrives. */
const SLIM = [
  'type',
  'pageNo',
  'title',
  'backgroundColorType',
  'backgroundColor',
  'firstBackGroundColor',
  'secondBackGroundColor',
  'background-repeat',
  'background-size',
  'otherConfigInfo',
]

const usable = (code: unknown): boolean => !!code && Number(code) >= 0

export function parseOtherConfig(config: PageConfig): PageConfig {
  config.otherConfigInfo = readJson<Record<string, unknown>>(config.otherConfig) ?? {}
  return config
}

const tenantPages = (appNo: string): TenantPages =>
  entryOf(globalData.pagesConfig, appNo) ?? (globalData.pagesConfig[appNo] = { byType: {}, byNumber: {} })

export function cachePageConfigs(appNo: string, configs: PageConfig[]): void {
  for (const config of configs) {
    const { byType, byNumber } = tenantPages(appNo)
    parseOtherConfig(config)._updateTime = Date.now()
    if (usable(config.type)) byType[String(config.type)] = config
    if (usable(config.pageNo)) byNumber[String(config.pageNo)] = config
  }
  $storage.setRecord(KEY, slimCopy())
}

function slimCopy(): PagesConfig {
  const slim = (pages: Record<string, PageConfig>) =>
    Object.fromEntries(
      Object.entries(pages).map(([key, page]) => [
        key,
        Object.fromEntries(SLIM.map((field) => [field, page[field]])),
      ]),
    )
  return Object.fromEntries(
    Object.entries(globalData.pagesConfig).map(([appNo, { byType, byNumber }]) => [
      appNo,
      { byType: slim(byType), byNumber: slim(byNumber) },
    ]),
  )
}

export function restorePageConfigs(): void {
  globalData.pagesConfig = $storage.getRecord<PagesConfig>(KEY) ?? {}
}

/** The last known configuration, by number if one is given. One restored from storage has no `_updateTime`. */
export function knownPageConfig(appNo: string, pageNo: string, pageType: string): PageConfig | undefined {
  const pages = entryOf(globalData.pagesConfig, appNo)
  return pageNo ? entryOf(pages?.byNumber, pageNo) : entryOf(pages?.byType, pageType)
}

/** A copy of a configuration that is no older than so many ms. */
export function freshPageConfig(
  config: PageConfig | undefined,
  maxAge: number | undefined,
): PageConfig | undefined {
  if (!config?._updateTime || !maxAge || Date.now() - config._updateTime > maxAge) return undefined
  return deepClone(config)
}

/* ---- how pages looked when they were last seen ---- */

export interface BlockShape {
  type: string
  height: number
}

/** A page stands there at once, its blocks empty, until it has come again. */
export interface RememberedPage<Config extends PageConfig = PageConfig> {
  /** Everything around the blocks: title, header, tab bar, background. */
  frame?: Config
  blocks: BlockShape[]
}

const LOOKS = 'pagesLayout'
const MOST = 30
type Looks = Record<string, RememberedPage>

export const rememberedPage = <Config extends PageConfig>(name: string): RememberedPage<Config> =>
  ($storage.getRecord<Looks>(LOOKS)?.[name] as RememberedPage<Config> | undefined) ?? { blocks: [] }

/** What a user who is gone has seen is nobody's business. */
export function rememberPage(page: Page, name: string, look: RememberedPage): void {
  if (isOutdated(page)) return
  const { [name]: _, ...others } = $storage.getRecord<Looks>(LOOKS) ?? {}
  const latest = Object.entries(others).slice(1 - MOST)
  $storage.setRecord(LOOKS, Object.fromEntries([...latest, [name, look]]))
}

export function forgetPages(): void {
  globalData.pagesConfig = {}
  $storage.remove(KEY)
  $storage.remove(LOOKS)
}
