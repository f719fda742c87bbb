import { sameCode, type Code } from '@/common/codes'
import { $storage } from '@/common/storage'
import { keep, topPage, type Page } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import type { Entity, OperateEntity } from '@/store/entities'
import { useAppManageStore } from '@/store/modules/appManage'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { isOutdated } from '@/store/owner'
import { useInfoStore } from '@/store/selfShop/info'

/** The roles in which a user acts: `openAs({ view: role.seller }, …)`, `isRole(role.system)`. */
export const role = { user: 0, business: 1, system: 2, seller: 3 } as const

export const isRole = (...roles: number[]): boolean =>
  roles.some((code) => sameCode(useUserInfoStore().userView, code))

/* ---- for whom: `openAs({ entity: asCustomer() }, …)` ---- */

type Party = [number: unknown, type: Code | undefined]

/** Somebody who looks after another party, or after themselves. */
function acting(operator: Party, operated: Party = operator): OperateEntity {
  const [operateEntityNo, operateEntityType, operatedEntityNo, operatedEntityType] = [
    ...operator,
    ...operated,
  ].map((part) => String(part ?? ''))
  return { operateEntityNo, operateEntityType, operatedEntityNo, operatedEntityType }
}

const user = (): Party => [useInfoStore().userInfoForSeller.number, 0]
const customer = (): Party => [useInfoStore().userInfoForSeller.customerNo, 7]
const seller = (): Party => {
  const { entityNo, entityType } = useInfoStore().sellerUserInfo
  return [entityNo, entityType]
}

export const asUser = (): OperateEntity => acting(user())
export const asCustomer = (): OperateEntity => acting(customer())
/** As the user, for what is theirs as a customer of the shop. */
export const asUserForCustomer = (): OperateEntity => acting(user(), customer())
export const asSeller = (): OperateEntity => acting(seller())
export const asApp = (): OperateEntity => acting([useAppManageStore().selectAppInfo.entityNo, 8])
export const asShop = (): OperateEntity => acting([$storage.getRecord<Entity>('selectShopInfo')?.entityNo, 6])

/** As the seller: for one of their apps, or for all that is theirs. */
export const asSellerFor = (appNo?: string): OperateEntity =>
  acting(seller(), appNo ? [appNo, 8] : [useInfoStore().sellerUserInfo.entityNo, 3])

export function asSellerForDefaultApp(): OperateEntity {
  const { entityNo, entityType } = useInfoStore().sellerUserInfo.defaultAppInfo ?? {}
  return acting(seller(), [entityNo, entityType])
}

/** As a record says that names both parties, among other things. */
export const asNamed = (record: OperateEntity): OperateEntity => ({
  operateEntityNo: record.operateEntityNo,
  operateEntityType: record.operateEntityType,
  operatedEntityNo: record.operatedEntityNo,
  operatedEntityType: record.operatedEntityType,
})

/* ---- pages and whom they act for ---- */

/**
 * On whose behalf the user acts, and in which role, belongs to a page: what was set when it opened holds whenever it
 * is shown. So an opener sets the entity, opens a console page, and needs not put anything back.
 */
export interface Acting {
  entity: OperateEntity
  view: number | string
}

const current = (): Acting => ({
  entity: useOperateEntityStore().operateEntityInfo,
  view: useUserInfoStore().userView,
})

export function rememberActing(page: Page): void {
  if (!page.kept.acting) keep(page, 'acting', current())
}

export function restoreActing(page: Page): void {
  const acting = page.kept.acting as Acting | undefined
  if (!acting || isOutdated(page)) return
  const now = current()
  if (JSON.stringify(now.entity) !== JSON.stringify(acting.entity)) {
    useOperateEntityStore().setOperateEntityInfo(acting.entity)
  }
  if (String(now.view) !== String(acting.view)) useUserInfoStore().setView(acting.view)
}

/** Opens a page on behalf of somebody; when it doesn't open, the page on screen is left as it was. */
export async function openAs(acting: Partial<Acting>, open: () => Promise<void>): Promise<void> {
  if (acting.entity) useOperateEntityStore().setOperateEntityInfo(acting.entity)
  if (acting.view !== undefined) useUserInfoStore().setView(acting.view)
  try {
    await open()
  } catch (error) {
    const page = topPage()
    if (page) restoreActing(page)
    throw error
  }
}

/** For a page that changes by itself whom it acts for: `const { actFor } = useActing()`. */
export function useActing() {
  const { page } = usePage()

  function actFor(entity: OperateEntity, view: number | string = useUserInfoStore().userView): void {
    keep(page, 'acting', { entity, view } satisfies Acting)
    restoreActing(page)
  }

  return { actFor }
}

/**
 * For whom the page on screen acts, as console requests tell it: `getRows('/tag/list', { ...operator(), pageNo })`. What
 * isn't known leaves alone what stands before it.
 */
export const operator = (): OperateEntity => {
  const parties = Object.entries(asNamed(useOperateEntityStore().operateEntityInfo))
  return Object.fromEntries(parties.filter(([, party]) => party !== undefined))
}
