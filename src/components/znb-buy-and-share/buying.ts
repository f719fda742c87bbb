import { getRecord } from '@/common/api/base'
import { isOn, isOneOf, sameCode, type Code } from '@/common/codes'
import { settings } from '@/common/settings'
import { PINDUODUO } from '@/common/tables'
import { $toast } from '@/common/tools/toast'
import { isWebAddress } from '@/common/tools/webView'
import {
  openPlatform,
  promote,
  type AllianceGoods,
  type PlatformLinks,
  type Promotion,
} from '@/actions/allianceBuying'
import { useBusy } from '@/composables/useBusy'
import { overlay } from '@/platform/overlay'
import { topPage } from '@/platform/pages'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { isLoggedIn } from '@/store/session'

/* Buying and sharing goods of outside platforms. Nothing has to stand in a template. */

const SHARED = 0
const BOUGHT = 1

const prompt = () => overlay(() => import('./znb-buy-and-share.vue'))

/** The server counts what is bought and shared; nobody has to wait for it. */
function record({ itemId, allianceType }: AllianceGoods, recordType: Code, superRecordType: number): void {
  const operation = { externalItemId: itemId || '', recordType, superRecordType, allianceType }
  void useUserInfoStore().recordHandle(operation)
}

/** Pinduoduo pays only for customers who are logged in and bound to the tenant; others are told what is missing. */
async function isReadyFor(platform?: Code): Promise<boolean> {
  if (!sameCode(platform, PINDUODUO)) return true
  const loggedIn = await isLoggedIn()
  const user = useUserInfoStore()
  if (loggedIn) await user.judgePddAuthorizationStatus()
  if (loggedIn && !user.isPddAuth) return true
  void (await prompt()).open(loggedIn ? 'binding' : 'login')
  return false
}

/** Taobao's goods bring their own link along; nothing has to be asked for them. */
const isTaobao = ({ allianceType }: AllianceGoods): boolean => isOneOf(allianceType, ['0', '1'])

function linksOf(goods: AllianceGoods, { forwardUrl, linkUrl, ...others }: Promotion): PlatformLinks {
  const own = goods.couponShareUrl || goods.externalUrl
  if (isTaobao(goods)) return { url: own?.replace(/^\/\//, 'https://') }
  return { ...others, url: isOneOf(goods.allianceType, ['5', '6']) ? linkUrl || own : forwardUrl }
}

const enter = async (platform: Code | undefined, links: PlatformLinks): Promise<boolean> =>
  (await isReadyFor(platform)) && openPlatform(platform, links)

const buying = useBusy('正在跳转中...')
const sharing = useBusy('正在跳转分享页面...')

/** The second of two quick taps may come when the first has already handed the customer over. */
const DOUBLE_TAP = 1000
let handedOver = 0

/**
 * Buys goods on their platform, through the tenant's link. A take-out platform needs nothing but its code. Answers
 * whether the customer was handed over; nothing while another tap sees to it.
 */
export async function buyGoods(goods: AllianceGoods, recordType: Code = 1): Promise<boolean | undefined> {
  if (Date.now() - handedOver < DOUBLE_TAP) return undefined
  const page = topPage()
  return buying.run(async () => {
    const promotion = isTaobao(goods) ? {} : await promote(goods)
    if (topPage() !== page) return undefined // the customer has gone on
    void useUserInfoStore().clearPanel() // or the copied link would be offered again
    record(goods, recordType, BOUGHT)
    if (isOn(goods.priceComparisonFlag) && sameCode(goods.allianceType, PINDUODUO)) {
      const choice = await (await prompt()).open('comparison')
      if (choice === 'share') await shareGoods(goods)
      if (choice !== 'buy') return false
    }
    const opened = await enter(goods.allianceType, linksOf(goods, promotion))
    if (opened) handedOver = Date.now()
    return opened
  })
}

export async function shareGoods(goods: AllianceGoods, recordType: Code = 0): Promise<void> {
  const page = topPage()
  await sharing.run(async () => {
    const { allianceType, itemId, title, pictUrl } = goods
    if (!(await isReadyFor(allianceType))) return
    record(goods, goods.recordType || recordType, SHARED)
    const answer = await getRecord<{ url?: string }>('/product/share', { allianceType, itemId })
    if (topPage() !== page) return
    if (!isWebAddress(answer.url)) return $toast('该商品暂时无法分享')
    const share = await overlay(() => import('@/components/znb-share/znb-share.vue'))
    void share.open({
      type: 0,
      href: answer.url,
      title: title || `【${settings.brand}】买前收优惠，买后收红包`,
      summary: '海量优惠券，随心搜索，购物下单，领大额红包',
      imageUrl: pictUrl,
    })
  })
}
