import { getRecord } from '@/common/api/base'
import { entryOf, isOn, sameCode, type Code, type Flag } from '@/common/codes'
import { cents, yuan } from '@/common/tools/money'
import { $toast } from '@/common/tools/toast'
import { isWebAddress } from '@/common/tools/webView'
import { phone, type AppName } from '@/platform/phone'
import { useWeappStore } from '@/store/modules/weapp'
import { ownInviteCode } from '@/store/session'
import { openLink } from './openLink'
import { openMiniProgram } from './openMiniProgram'

type Amount = number | string

/** Goods of an outside platform, as every list of the server brings them. Amounts are in yuan. */
export interface AllianceGoods {
  /** A code of `allianceTypeInfo`, or 8 for goods of the app's own shops. */
  allianceType?: Code
  itemId?: string
  /** What the server wants back with the item id. */
  itemParam?: string
  title?: string
  pictUrl?: string
  allianceLogoUrl?: string
  allianceTypeLogoUrl?: string
  shopTitle?: string
  originalPrice?: Amount
  discountPrice?: Amount
  couponAmount?: Amount
  /** What the customer probably gets back: in lists, and in single records. */
  incomeAmount?: Amount
  redEnvelope?: Amount
  monthlySales?: number | string
  monthlySaleShowFlag?: Flag
  noPrice?: Flag
  /** Bought now, it might count as bought after comparing prices, which earns next to nothing. */
  priceComparisonFlag?: Flag
  /** Taobao's own links, without a protocol. */
  couponShareUrl?: string
  externalUrl?: string
  recordType?: Code
  [field: string]: unknown
}

/** Ways into a platform; the first that the phone has is taken. */
export interface PlatformLinks {
  /** For the platform's app. */
  url?: string
  weAppOriginalId?: string
  weChatMiniProgramUrl?: string
  h5PageUrl?: string
}

/** The tenant's link to goods, among the facts about them: by their own `url`, nobody earns anything. */
export interface Promotion extends PlatformLinks {
  forwardUrl?: string
  /** Of take-out offers, in place of `forwardUrl`. */
  linkUrl?: string
  /** The text by which Taobao finds the goods in its clipboard. */
  tbPassword?: string
}

interface Platform {
  /** The app that takes its links, and the form in which it does. */
  app: AppName
  linkOf: (url: string) => string
  /** Its web pages want to be in a browser of their own. */
  browser?: boolean
}

const PROTOCOL = /^https?:\/\//

function jdLink(url: string): string {
  const params = { category: 'jump', des: 'getCoupon', url: url.replace(PROTOCOL, '') }
  return `openApp.jdMobile://virtual?params=${encodeURI(JSON.stringify(params))}`
}

const taobao: Platform = {
  app: 'taobao',
  linkOf: (url) => url.replace(PROTOCOL, 'taobao://'),
  browser: true,
}

const platforms: Record<string, Platform> = {
  0: taobao,
  1: taobao,
  2: { app: 'jd', linkOf: jdLink },
  3: { app: 'pinduoduo', linkOf: (url) => `pinduoduo://com.xunmeng.pinduoduo/${url}` },
  5: { app: 'meituan', linkOf: (url) => url, browser: true },
  6: taobao,
}

/** Links of other apps than these are not opened. */
const KNOWN_LINK = /^(https?|taobao|tbopen|openapp\.jdmobile|pinduoduo|imeituan):/i

/**
 * Hands the customer over to a platform: to its app, else to its mini program in WeChat, else to its web page.
 * Says so when there is no way, and answers whether there was one.
 */
export async function openPlatform(code: Code | undefined, links: PlatformLinks): Promise<boolean> {
  const platform = entryOf(platforms, code)
  const { url, weAppOriginalId: appId, weChatMiniProgramUrl: path, h5PageUrl: page = url } = links
  const appLink = platform && url ? platform.linkOf(url) : ''
  try {
    if (KNOWN_LINK.test(appLink) && (await phone.isInstalled(platform!.app))) await phone.openUrl(appLink)
    else if (appId && (await phone.isInstalled('weChat'))) await openMiniProgram({ appId, path })
    else if (!isWebAddress(page)) throw new Error('暂时无法打开该商品，请稍后再试')
    else await (platform?.browser ? phone.openUrl(page) : openLink(page))
    return true
  } catch (error) {
    $toast((error as Error).message)
    return false
  }
}

/** Asks for the tenant's link to goods; a take-out platform as a whole has one too. */
export async function promote({ allianceType, itemId, itemParam }: AllianceGoods): Promise<Promotion> {
  return getRecord<Promotion>('/product/getPromoteUrl', {
    allianceType,
    itemId: itemId || undefined,
    itemParam,
    inviteCode: await ownInviteCode(),
  })
}

type Priced = Pick<AllianceGoods, 'allianceType' | 'originalPrice' | 'couponAmount' | 'incomeAmount'>

const isOwn = ({ allianceType }: Priced): boolean => sameCode(allianceType, 8)

/** What goods cost whoever buys them. Outside platforms give them the rebate; that of own goods is for who shares them. */
export const priceFor = (goods: Priced, withRebate: boolean): string =>
  yuan(
    Math.max(
      cents(goods.originalPrice) -
        cents(goods.couponAmount) -
        (withRebate && !isOwn(goods) ? cents(goods.incomeAmount) : 0),
      0,
    ),
  )

export const rebateOf = (goods: Priced): string =>
  cents(goods.incomeAmount) > 0 ? `${isOwn(goods) ? '分享返' : '约返'}${goods.incomeAmount}` : ''

const switches: Record<string, 'tb' | 'jd' | 'pdd'> = { 0: 'tb', 2: 'jd', 3: 'pdd' }

/** What the app may offer for goods just now. Platforms without switches of their own are always open. */
export function offersFor({ allianceType }: AllianceGoods) {
  const { weappInfo } = useWeappStore()
  const name = entryOf(switches, allianceType)
  return {
    buy: !name || isOn(weappInfo[`${name}PurchaseFlag`]),
    share: !name || isOn(weappInfo[`${name}ShareFlag`]),
    discounts: !name || isOn(weappInfo.productSearchFlag),
  }
}

/** Platforms that a block of a configured page searches, by the block's own codes; `value` is the platform. */
const blockPlatforms: Record<string, { value: string; label: string; tip?: string }> = {
  1: { value: '8', label: '平台内' },
  2: { value: '0', label: '淘宝', tip: '口令/文字' },
  3: { value: '2', label: '京东', tip: '标题/文字' },
  4: { value: '3', label: '拼多多', tip: '标题/文字' },
}

export interface BlockPlatforms {
  defaultPlatformType?: Code
  platformTypes?: Code[]
}

/** The platforms of a block: its codes, a tab for each, and the platform to begin with. */
export function platformsOf({ defaultPlatformType: first, platformTypes }: BlockPlatforms) {
  const all = [first, ...(platformTypes ?? [])].map(Number).filter(Boolean)
  const codes = [...new Set(all)].sort((one, other) => one - other)
  return {
    codes,
    tabs: codes.flatMap((code) => blockPlatforms[code] ?? []),
    first: blockPlatforms[String(first)]?.value,
  }
}
