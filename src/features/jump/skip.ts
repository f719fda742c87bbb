import { rowOf, sameCode } from '@/common/codes'
import { party } from '@/common/tables'
import { later } from '@/common/tools/later'
import { $nRouter, type Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { isEmpty } from '@/common/tools/utils'
import { asSeller, currentSeller, openAs, operatorOf } from '@/store/acting'
import { openGoods } from '@/features/shopping/goods/openGoods'
import { beforeOpening, recordOf, topPage } from '@/platform/pages'
import { useInfoStore } from '@/store/modules/info'
import type { SharedItem } from './send'
import type { Target } from './target'

const targets = later(() => import('./targets'))

export interface SkipOptions {
  mode?: Mode
  /** What the host has to share, for targets that send or draw something. */
  shareInfo?: SharedItem
}

/** "空目标" */
const NOWHERE = 205

/** Whether a tap on it does anything: what has lost its target, or never had one, still has its text or picture. */
export function leads(target?: Target | null): target is Target {
  const { targetType = 0, pageConfigType } = target ?? {}
  return !isEmpty(sameCode(targetType, 0) ? pageConfigType : targetType) && !sameCode(targetType, NOWHERE)
}

/** Does what a tapped target means: opens its page, or shares, scans, calls, plays. */
export async function skip(tapped?: Target | null, { mode, shareInfo }: SkipOptions = {}): Promise<void> {
  if (!leads(tapped)) return
  const page = $nRouter.getCurrentPage()
  const target = { ...tapped, targetType: tapped.targetType ?? 0 }
  const { skipList } = await targets()
  const type = rowOf(skipList, target.targetType)
  if (type?.act) return void (await type.act(target, shareInfo))

  const route = typeof type?.path === 'function' ? await type.path(target) : type?.path
  if (!route) return $toast('该功能暂未开放')
  const info = useInfoStore()
  async function isForManagers(): Promise<boolean> {
    const { needsLogin, role } = (await recordOf(route!)) ?? {}
    // It acts for them, who may have got a seller since.
    if (needsLogin) await Promise.all([info.customerKnown(), info.sellerKnown({ fresh: !!role })])
    return !!role
  }
  const isConsole = await beforeOpening(isForManagers())
  if (page !== $nRouter.getCurrentPage()) return // the user has gone elsewhere
  const opening = type?.opening ? type.opening(target, shareInfo) : {}
  if (!opening) return

  const usual = {
    pageNo: target.pageNo,
    entityType: party.user,
    entityNo: info.userInfoForSeller.number,
    param: target.param,
  }
  const isSellers = isConsole && operatorOf(topPage()).isForThemselves() && currentSeller().entityNo
  const entity = opening.entity ?? (isSellers ? asSeller() : undefined)
  const query = { ...(opening.query ?? usual), ...opening.extra }
  await openAs({ entity, view: opening.view }, () => $nRouter.push(route, query, mode))
}

/** Opens an item of a goods list, by the platform it is sold on. Lists of blocks call its number `itemId`. */
export function goGoodsDetail(goods: {
  allianceType?: string | number
  productNo?: string
  externalProductNo?: string
  itemId?: string
  title?: string
  mainImageUrl?: string
  pictUrl?: string
  originalPrice?: number | string
  discountPrice?: number | string
  couponAmount?: number | string
}): void {
  if (sameCode(goods.allianceType, 8)) {
    const { productNo, itemId, mainImageUrl, pictUrl, originalPrice: price } = goods
    void openGoods(productNo ?? itemId, { ...goods, picture: mainImageUrl ?? pictUrl, price })
  } else {
    const query = { allianceType: goods.allianceType, itemId: goods.externalProductNo ?? goods.itemId }
    void $nRouter.push('packageCustomer2/shopping/goods-detail', query)
  }
}
