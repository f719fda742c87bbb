import { get } from '@/common/api/base'
import { sameCode } from '@/common/codes'
import { $storage } from '@/common/storage'
import { pathInfo } from '@/common/tables'
import { makePhoneCall } from '@/common/tools/call'
import { openChat } from '@/actions/openChat'
import { $nRouter, isTabRoute, Mode } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import type { Params } from '@/common/tools/utils'
import { buyGoods } from '@/components/znb-buy-and-share/buying'
import {
  asApp,
  asCustomer,
  asNamed,
  asSeller,
  asSellerFor,
  asSellerForDefaultApp,
  asShop,
  asUser,
  openAs,
  role,
  type Acting,
} from '@/composables/acting'
import { overlay } from '@/platform/overlay'
import type { OperateEntity } from '@/store/entities'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useInfoStore } from '@/store/selfShop/info'
import { openBrowser, openInside } from './links'
import type { Target } from './target'
import { scan, openCode } from './scan'
import { NOTHING_TO_SHARE, send, type SharedItem } from './send'
import { skipList } from './targets'

const seller = () => useInfoStore().sellerUserInfo

/* ---- what a type of target opens, beyond its page ---- */

interface Opening extends Partial<Acting> {
  /** In place of the base query. */
  query?: Params
  /** Beside it. */
  extra?: Params
}

/** The consoles of a seller and its apps. */
const isConsole = (code: number) => (code >= 23 && code <= 65 && code !== 46) || code === 117 || code === 222

function consoleOpening(code: number, target: Target): Opening {
  const extra: Record<number, Params> = {
    35: { executionType: 1, type: 0 },
    36: { executionType: 1, type: 1 },
    37: { inviteCode: '' },
  }
  const entity = code === 44 ? asSeller() : asSellerFor(target.appNo)
  return { entity, view: role.seller, query: { ...seller(), ...asSeller(), ...extra[code] } }
}

/** Demands, tasks and dossiers: the page tells by the code whose they are. */
const workOf = (code: number, entity: OperateEntity, extra: Params = {}): Opening => ({
  entity,
  extra: { targetType: code, handleTypeView: code, ...extra },
})

const billOf = (billingType: number): Opening => ({ extra: { param: { billingType } } })

const openings: Record<number, (target: Target, code: number) => Opening> = {
  1: ({ shopCategoryNo }) => ({ query: { categoryNo: shopCategoryNo } }),
  2: ({ productNo, skuNo }) => ({ query: { productNo, skuNo } }),
  10: (target) => ({ entity: asUser(), view: role.seller, query: target }),
  15: () => ({ entity: asUser(), view: role.seller, query: { isUserType: true } }),
  16: () => ({ entity: asUser(), view: role.seller, query: { isUserType: true } }),
  17: ({ param }) => ({ entity: asUser(), view: role.seller, query: { isUserType: true, param } }),
  21: () => ({ view: role.business }),
  22: () => ({ view: role.system }),
  72: (target) => ({ entity: asNamed(target), view: role.seller, query: target }),
  73: () => ({ entity: asSellerForDefaultApp(), query: asSellerForDefaultApp() }),
  75: () => {
    const entity = { ...asCustomer(), type: 'user' }
    return { entity, query: entity }
  },
  76: () => ({ entity: asSeller(), query: {} }),
  78: () => ({ entity: asSeller(), query: {} }),
  80: ({ contentNo }) => ({ query: { number: contentNo } }),
  83: () => ({ entity: asSeller() }),
  84: () => ({ entity: asSeller() }),
  86: (_, code) => workOf(code, asCustomer(), { type: 0, handleTypeView: 89 }),
  87: (_, code) => workOf(code, asCustomer(), { type: 1, handleTypeView: 89 }),
  88: (_, code) => workOf(code, asCustomer(), { type: 2, handleTypeView: 89 }),
  89: (_, code) => workOf(code, asCustomer()),
  90: (_, code) => workOf(code, asCustomer()),
  91: (_, code) => workOf(code, asApp()),
  92: (_, code) => workOf(code, asSeller()),
  93: (_, code) => workOf(code, asCustomer()),
  94: (_, code) => workOf(code, asShop()),
  95: (_, code) => workOf(code, asApp()),
  96: (_, code) => workOf(code, asSeller()),
  97: (_, code) => workOf(code, asSeller()),
  98: (_, code) => workOf(code, asApp()),
  99: (_, code) => workOf(code, asCustomer()),
  100: () => ({ query: { operateEntityInfo: asApp(), type: '0' } }),
  103: () => ({ query: { operateEntityInfo: asApp(), type: '1' } }),
  109: (_, code) => workOf(code, asShop()),
  223: () => ({ entity: asSellerForDefaultApp() }),
  225: () => billOf(4),
  226: () => billOf(3),
  227: () => billOf(2),
  228: () => billOf(1),
  229: () => billOf(5),
  230: () => billOf(6),
  231: () => ({ query: { billingType: 4 } }),
  232: () => ({ query: { billingType: 3 } }),
}

/* ---- targets that open no page ---- */

async function openPopupBlock({ popupBlockNo }: Target): Promise<void> {
  const { mdata } = await get<{ mdata: { templateType?: string } }>('/appPageBlock/info', {
    number: popupBlockNo,
  })
  if (sameCode(mdata?.templateType, 36)) {
    const share = await overlay(() => import('@/components/shop-share/shop-share.vue'))
    share.open({ ...mdata }, 'shareTarget')
  }
  if (sameCode(mdata?.templateType, 37)) {
    const video = await overlay(() => import('@/components/znb-video-popup/znb-video-popup.vue'))
    video.open(mdata!)
  }
}

function call({ phoneNumber }: Target): Promise<void> | void {
  return phoneNumber ? makePhoneCall({ phoneNumber }) : $toast('尚未设置联系方式')
}

const actions: Record<number, (target: Target, item?: SharedItem) => unknown> = {
  4: ({ url }) => openInside(url),
  5: ({ url }) => openBrowser(url),
  11: () => openChat(),
  18: () => buyGoods({ allianceType: 5 }),
  19: () => buyGoods({ allianceType: 6 }),
  46: openPopupBlock,
  67: scan,
  68: openCode,
  81: call,
  205: () => {},
}

/* ---- the engine ---- */

async function routeOf(code: number, target: Target): Promise<string | undefined> {
  if (code === 0) return pathInfo[Number(target.pageConfigType)]
  if (code === 111) {
    const path = '/talentAuthAudit/realPersonaAuthdetail'
    const audit = await get<{ mdata: { status: unknown } }>(path).catch(() => undefined)
    const refused = !audit || sameCode(audit.mdata?.status, 1)
    return `/packageCustomer1/audit/${refused ? 'master-auth' : 'user-detail'}`
  }
  return skipList.find((row) => Number(row.value) === code)?.path
}

export interface SkipOptions {
  mode?: Mode
  /** What the host has to share, for targets that send or draw something. */
  shareInfo?: SharedItem
}

/** Does what a tapped target means: opens its page, or shares, scans, calls, plays. */
export async function skip(tapped: Target, { mode, shareInfo }: SkipOptions = {}): Promise<void> {
  const target = { ...tapped }
  const code = target.targetType === '' ? NaN : Number(target.targetType ?? 0)
  if (actions[code]) return void (await actions[code](target, shareInfo))
  if (code >= 210 && code <= 219) return send(code, target, shareInfo)

  const route = await routeOf(code, target)
  if (!route) return $toast('该功能暂未开放')
  const drawsItem = code === 220 || code === 221
  if (drawsItem && !shareInfo?.number) return $toast(NOTHING_TO_SHARE)

  const opening = isConsole(code) ? consoleOpening(code, target) : (openings[code]?.(target, code) ?? {})
  const base = {
    pageNo: target.pageNo,
    entityType: 0,
    entityNo: useInfoStore().userInfoForSeller.number,
    param: target.param,
  }
  const query = { ...(opening.query ?? base), ...opening.extra }
  if (drawsItem) Object.assign(query, { number: shareInfo!.number })
  if (code === 72) $storage.setRecord('vostrel', opening.entity!)

  const actsForNobody = !Object.keys(useOperateEntityStore().operateEntityInfo).length
  const entity = opening.entity ?? (actsForNobody && seller().entityNo ? asSeller() : undefined)
  const tab = isTabRoute(route.replace(/^\//, ''))
  const open = () => $nRouter.push(route, tab ? null : query, tab ? Mode.switchTab : mode)
  await openAs({ entity, view: opening.view }, open)
}

/** Opens an item of a goods list, by the platform it is sold on. */
export function goGoodsDetail(goods: {
  allianceType?: string | number
  productNo?: string
  externalProductNo?: string
}): void {
  if (sameCode(goods.allianceType, 8)) {
    void $nRouter.push('packageCustomer1/goods/pldProductDetail', { productNo: goods.productNo })
  } else {
    const query = { allianceType: goods.allianceType, itemId: goods.externalProductNo }
    void $nRouter.push('packageCustomer2/shopping/goods-detail', query)
  }
}
