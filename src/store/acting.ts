import { computed, watch } from 'vue'
import { sameCode, type Code } from '@/common/codes'
import { party, type Role } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import { isNullOrUndefined } from '@/common/tools/utils'
import { keep, topPage, type Page } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import type { Entity, OperateEntity, SellerUser } from './entities'
import { useAppManageStore } from './modules/appManage'
import { useOperateEntityStore } from './modules/operateEntity'
import { useUserInfoStore } from './modules/userInfo'
import { isOutdated } from './owner'
import { useInfoStore } from './modules/info'

/* ---- in which role: `openAs({ view: party.seller }, …)` ---- */

export const currentRole = (): Role => useUserInfoStore().userView

export const isRole = (...roles: Role[]): boolean => roles.includes(currentRole())

/** For requests that want to know the role, each under its own name for it: `{ ...asRole('visitType'), pageNo }`. */
export const asRole = <Field extends string = 'backgroundType'>(
  field = 'backgroundType' as Field,
): Record<Field, Role> => ({ [field]: currentRole() }) as Record<Field, Role>

/* ---- for whom: `openAs({ entity: asCustomer() }, …)` ---- */

/** Only what is known: it leaves alone what stands before it. */
const known = (entity: Record<string, unknown>): OperateEntity =>
  Object.fromEntries(
    Object.entries(entity).flatMap(([name, part]) => (isNullOrUndefined(part) ? [] : [[name, String(part)]])),
  )

/** As a party that looks after itself: `asEntity(shopNo, party.shop)`. */
export const asEntity = (number: unknown, type: Code | undefined): OperateEntity =>
  known({
    operateEntityNo: number,
    operateEntityType: type,
    operatedEntityNo: number,
    operatedEntityType: type,
  })

/** The seller whose back office the user has entered, with what is known of them. */
export const currentSeller = (): Partial<SellerUser> => useInfoStore().sellerUserInfo

export const asUser = (): OperateEntity => asEntity(useInfoStore().userInfoForSeller.number, party.user)
export const asCustomer = (): OperateEntity =>
  asEntity(useInfoStore().userInfoForSeller.customerNo, party.customer)
export const asSeller = (): OperateEntity => asEntity(currentSeller().entityNo, currentSeller().entityType)
export const asApp = (): OperateEntity => asEntity(useAppManageStore().selectAppInfo.entityNo, party.app)
export const asShop = (): OperateEntity => asEntity(useAppManageStore().selectShopInfo.entityNo, party.shop)

/** What the address of a seller's console tells. */
export const ofSeller = (): OperateEntity & Partial<Entity> => {
  const { entityNo, entityType } = currentSeller()
  return { entityNo, entityType, ...asSeller() }
}

/** As the user, for what is theirs as a customer of the shop. */
export const asUserForCustomer = (): OperateEntity => {
  const { operatedEntityNo, operatedEntityType } = asCustomer()
  return known({ ...asUser(), operatedEntityNo, operatedEntityType })
}

/** In the user's role, for one entity; whoever runs the platform asks for all. */
export const asRoleFor = (number: unknown): OperateEntity =>
  asEntity(isRole(party.system) ? -1 : number, currentRole())

/** To look after somebody: as whoever the page on screen acts for; if that is nobody yet, as the party itself. */
export const asOperatorFor = (number: unknown, type: Code): OperateEntity => ({
  ...(isForThemselves() ? asEntity(number, type) : operator()),
  operatedEntityNo: String(number ?? ''),
  operatedEntityType: String(type),
})

/** As the party that the page on screen looks after, who do it themselves. */
export const asOperated = (): OperateEntity => {
  const { operatedEntityNo, operatedEntityType } = operator()
  return asEntity(operatedEntityNo, operatedEntityType)
}

/** As a record or an address says that names both parties, among other things. */
export const asNamed = (record: OperateEntity): OperateEntity =>
  known({
    operateEntityNo: record.operateEntityNo,
    operateEntityType: record.operateEntityType,
    operatedEntityNo: record.operatedEntityNo,
    operatedEntityType: record.operatedEntityType,
  })

/** Does the page on screen act for nobody but the user? */
export const isForThemselves = (): boolean => !Object.keys(useOperateEntityStore().operateEntityInfo).length

/** For whom the page on screen acts, as requests tell it: `getRows('/tag/list', { ...operator(), pageNo })`. */
export function operator(): OperateEntity {
  if (!isForThemselves()) return known(useOperateEntityStore().operateEntityInfo)
  return useInfoStore().userInfoForSeller.number ? asUserForCustomer() : {}
}

/** The number of the seller for whom the page on screen acts, if it is one. */
export function sellerNo(): string {
  const { operateEntityNo = '', operateEntityType } = operator()
  return sameCode(operateEntityType, party.seller) ? operateEntityNo : ''
}

/* ---- pages and whom they act for ---- */

/**
 * On whose behalf the user acts, and in which role, belongs to a page: it gets both when the user taps what opens it,
 * and keeps them, also over a reload. What requests read is that of the page on screen.
 */
export interface Acting {
  entity: OperateEntity
  view: Role
  /** A console acts for whoever opened it, and the pages that open from it for the party that it shows. */
  shows?: OperateEntity
  /** It is, or was opened from, the console of an app, or of a shop, whose app may be known. */
  within?: { app?: NamedEntity; shop?: NamedEntity }
}

/** As the user, for what is theirs as a customer of the shop: so customers' pages begin. */
export const themselves: Acting = { entity: {}, view: party.user }

const actingOf = (page?: Page) => page?.kept.acting as Acting | undefined

const current = (): Acting => ({
  entity: { ...useOperateEntityStore().operateEntityInfo },
  view: currentRole(),
})

/** The page on screen acts for whom it was opened for. */
export function act(page: Page): void {
  const acting = actingOf(page)
  if (!acting || isOutdated(page)) return
  const store = useOperateEntityStore()
  if (JSON.stringify(store.operateEntityInfo) !== JSON.stringify(acting.entity))
    store.setOperateEntityInfo(acting.entity)
  useUserInfoStore().setView(acting.view)
  const { app, shop } = acting.within ?? {}
  if (app) useAppManageStore().setSelectAppInfoFunc(app as Entity)
  if (shop) useAppManageStore().setSelectShopInfoFunc(shop as Entity)
}

/** Whether a page is for managers, who act there for a seller. */
export const isConsole = (route: string): boolean =>
  /^\/?packageManager|\/audit\/(index|apply-detail)|\/matter-category\//.test(route)

/** What is the user's own is shown to themselves. A console that nobody has opened goes on as the user last left it. */
export function startActing(page: Page): void {
  const acting = actingOf(page) ?? (isConsole(page.route) ? current() : themselves)
  const { number, customerNo } = useInfoStore().userInfoForSeller
  const isTheirs = [undefined, number, customerNo].includes(acting.entity.operateEntityNo)
  page.kept.acting = page.record.own && !isTheirs ? themselves : acting
  act(page)
}

const isWithin = ({ operatedEntityNo }: OperateEntity, { app, shop }: Acting['within'] = {}): boolean =>
  [app, shop].some((one) => one && sameCode(one.entityNo, operatedEntityNo))

/** What `openAs` says, while it opens its page. */
let said: Partial<Acting> = {}

/** For the page that opens now: for whom `openAs` says, or else as the page on screen does, unless it opens alone. */
export function inheritActing(alone: boolean): { acting?: Acting } {
  if (alone && !said.entity) return {}
  const { entity, view } = current()
  const { shows, within } = actingOf(topPage()) ?? {}
  return {
    acting: {
      entity: said.entity ?? shows ?? entity,
      view: said.view ?? view,
      within: said.within ?? (!said.entity || isWithin(said.entity, within) ? within : undefined),
    },
  }
}

/** Opens a page on behalf of somebody. What has to be waited for comes before: `open` opens the page at once. */
export function openAs(acting: Partial<Acting>, open: () => Promise<void>): Promise<void> {
  said = acting
  try {
    return open()
  } finally {
    said = {}
  }
}

/**
 * For a page that says by itself for whom it acts, however it was opened: `useActing(() => ({ entity: asUser() }))`, or, as a
 * console, whom it `shows`. `operator()` changes with the page on screen: what follows from it is worked out before.
 */
export function useActing(say: () => Partial<Acting>): void {
  const { page } = usePage()
  watch(
    say,
    (said) => {
      keep(page, 'acting', { ...current(), ...actingOf(page), ...said })
      if (page === topPage()) act(page)
    },
    { immediate: true },
  )
}

/**
 * Whose records a seller makes on this page: in the console of an app or a shop those of both, else those of the app that
 * they choose. Their first app may be proposed for that.
 */
export function useConsole() {
  const { app, shop } = actingOf(usePage().page)?.within ?? {}
  const { selectAppInfo, selectShopInfo } = useAppManageStore()
  const { operateEntityType, operatedEntityNo: entityNo, operatedEntityType: entityType } = operator()
  const isSeller = sameCode(operateEntityType, party.seller)
  const operated: NamedEntity = [app, shop, selectAppInfo, selectShopInfo, currentSeller()].find(
    (known) => entityNo && sameCode(known?.entityNo, entityNo),
  ) ?? { entityNo, entityType }
  const ownIf = (type: Code) => (isSeller && sameCode(entityType, type) ? operated : undefined)

  return {
    isSeller,
    /** Whom the page looks after, by name if that is known. */
    operated,
    app: ownIf(party.app) ?? (ownIf(party.shop) && app),
    shop: ownIf(party.shop),
    proposed: computed(() => (isSeller ? currentSeller().defaultAppInfo : undefined)),
  }
}
