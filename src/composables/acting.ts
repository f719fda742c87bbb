import { computed } from 'vue'
import { sameCode, type Code } from '@/common/codes'
import { party, type Role } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import { isNullOrUndefined } from '@/common/tools/utils'
import { keep, topPage, type Page } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import type { Entity, OperateEntity, SellerUser } from '@/store/entities'
import { useAppManageStore } from '@/store/modules/appManage'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { isOutdated } from '@/store/owner'
import { useInfoStore } from '@/store/selfShop/info'

/* ---- in which role: `openAs({ view: party.seller }, …)` ---- */

export const currentRole = (): Role => useUserInfoStore().userView

export const isRole = (...roles: Role[]): boolean => roles.includes(currentRole())

/** For requests that want to know the role, each under its own name for it: `{ ...asRole('visitType'), pageNo }`. */
export const asRole = <Field extends string = 'backgroundType'>(
  field = 'backgroundType' as Field,
): Record<Field, Role> => ({ [field]: currentRole() }) as Record<Field, Role>

/* ---- for whom: `openAs({ entity: asCustomer() }, …)` ---- */

type Party = [number: unknown, type: Code | undefined]

const known = (entity: OperateEntity): OperateEntity =>
  Object.fromEntries(Object.entries(entity).filter(([, part]) => !isNullOrUndefined(part)))

/** Somebody who looks after another party, or after themselves. */
function acting(operator: Party, operated: Party = operator): OperateEntity {
  const [operateEntityNo, operateEntityType, operatedEntityNo, operatedEntityType] = [
    ...operator,
    ...operated,
  ].map((part) => (isNullOrUndefined(part) ? undefined : String(part)))
  return known({ operateEntityNo, operateEntityType, operatedEntityNo, operatedEntityType })
}

/** The seller whose back office the user has entered, with what is known of them. */
export const currentSeller = (): Partial<SellerUser> => useInfoStore().sellerUserInfo

const user = (): Party => [useInfoStore().userInfoForSeller.number, party.user]
const customer = (): Party => [useInfoStore().userInfoForSeller.customerNo, party.customer]
const seller = (): Party => {
  const { entityNo, entityType } = currentSeller()
  return [entityNo, entityType]
}

export const asUser = (): OperateEntity => acting(user())
export const asCustomer = (): OperateEntity => acting(customer())
/** As the user, for what is theirs as a customer of the shop. */
export const asUserForCustomer = (): OperateEntity => acting(user(), customer())
export const asSeller = (): OperateEntity => acting(seller())
export const asApp = (): OperateEntity => acting([useAppManageStore().selectAppInfo.entityNo, party.app])
export const asShop = (): OperateEntity => acting([useAppManageStore().selectShopInfo.entityNo, party.shop])

/** As the seller: for one of their apps, or for all that is theirs. */
export const asSellerFor = (appNo?: string): OperateEntity =>
  acting(seller(), appNo ? [appNo, party.app] : [currentSeller().entityNo, party.seller])

/** What the address of a seller's console tells. */
export const ofSeller = (): OperateEntity & Partial<Entity> => {
  const { entityNo, entityType } = currentSeller()
  return { entityNo, entityType, ...asSeller() }
}

export function asSellerForDefaultApp(): OperateEntity {
  const { entityNo, entityType } = currentSeller().defaultAppInfo ?? {}
  return acting(seller(), [entityNo, entityType])
}

/** As any other party, who looks after themselves: `asEntity(customerNo, party.customer)`. */
export const asEntity = (number: unknown, type: Code | undefined): OperateEntity => acting([number, type])

/** In the user's role, for one entity; whoever runs the platform asks for all. */
export const asRoleFor = (number: unknown): OperateEntity =>
  asEntity(isRole(party.system) ? -1 : number, currentRole())

/** As whoever the page on screen acts for, to look after somebody else. */
export const asOperatorFor = (number: unknown, type: Code): OperateEntity => ({
  ...operator(),
  operatedEntityNo: String(number ?? ''),
  operatedEntityType: String(type),
})

/** As the party that the page on screen looks after, who do it themselves. */
export const asOperated = (): OperateEntity => {
  const { operatedEntityNo, operatedEntityType } = operator()
  return asEntity(operatedEntityNo, operatedEntityType)
}

/** As a record says that names both parties, among other things. */
export const asNamed = (record: OperateEntity): OperateEntity =>
  known({
    operateEntityNo: record.operateEntityNo,
    operateEntityType: record.operateEntityType,
    operatedEntityNo: record.operatedEntityNo,
    operatedEntityType: record.operatedEntityType,
  })

/* ---- pages and whom they act for ---- */

/**
 * On whose behalf the user acts, and in which role, belongs to a page: it gets both when the user taps what opens it,
 * and keeps them, also over a reload. What requests read is that of the page on screen.
 */
export interface Acting {
  entity: OperateEntity
  view: Role
  /** Whose console it was opened from. */
  within?: Console
}

/** That of an app, or of a shop, whose app may be known. */
export interface Console {
  app?: NamedEntity
  shop?: NamedEntity
}

const actingOf = (page?: Page) => page?.kept.acting as Acting | undefined

const current = (): Acting => ({
  entity: { ...useOperateEntityStore().operateEntityInfo },
  view: currentRole(),
})

/** The page on screen acts for whom it was opened for. */
export function act(page: Page): void {
  const acting = actingOf(page)
  if (!acting || isOutdated(page)) return
  const now = current()
  if (JSON.stringify(now.entity) !== JSON.stringify(acting.entity)) {
    useOperateEntityStore().setOperateEntityInfo(acting.entity)
  }
  if (now.view !== acting.view) useUserInfoStore().setView(acting.view)
  const { app, shop } = acting.within ?? {}
  if (app) useAppManageStore().setSelectAppInfoFunc(app as Entity)
  if (shop) useAppManageStore().setSelectShopInfoFunc(shop as Entity)
}

/** On customers' pages, until somebody says otherwise. */
const themselves: Acting = { entity: {}, view: party.user }
const isConsole = ({ route }: Page): boolean =>
  /^packageManager|^packageCustomer1\/audit|\/matter-category\//.test(route)

/** What is the user's own is shown to themselves. A console that nobody has opened goes on as the user last left it. */
export function startActing(page: Page): void {
  const acting = actingOf(page) ?? (isConsole(page) ? current() : themselves)
  const { number, customerNo } = useInfoStore().userInfoForSeller
  const isTheirs = [undefined, number, customerNo].includes(acting.entity.operateEntityNo)
  page.kept.acting = page.record.own && !isTheirs ? themselves : acting
  act(page)
}

const isWithin = ({ operatedEntityNo }: OperateEntity, { app, shop }: Console = {}): boolean =>
  [app, shop].some((one) => one && sameCode(one.entityNo, operatedEntityNo))

/** What `openAs` says, while it opens its page. */
let said: Partial<Acting> = {}

/** For the page that opens now: for whom `openAs` says, or else for whom the page on screen acts, unless it opens alone. */
export function inheritActing(alone: boolean): { acting?: Acting } {
  if (alone && !said.entity) return {}
  const { entity, view } = current()
  const here = actingOf(topPage())?.within
  return {
    acting: {
      entity: said.entity ?? entity,
      view: said.view ?? view,
      within: said.within ?? (!said.entity || isWithin(said.entity, here) ? here : undefined),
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

/** For a page that tells by itself for whom it acts: `const { actFor } = useActing()`. */
export function useActing() {
  const { page } = usePage()

  function change(acting: Acting): void {
    keep(page, 'acting', acting)
    if (page === topPage()) act(page)
  }

  return {
    actFor: (entity: OperateEntity, view = currentRole()) => change({ entity, view }),
    /** This page is the console of an app or a shop: what is made on those that open from here is theirs. */
    standIn: (within: Console) => change({ ...current(), ...actingOf(page), within }),
  }
}

/** Does the page on screen act for nobody but the user? */
export const isForThemselves = (): boolean => !Object.keys(useOperateEntityStore().operateEntityInfo).length

/**
 * For whom the page on screen acts, as requests tell it: `getRows('/tag/list', { ...operator(), pageNo })`. What
 * isn't known leaves alone what stands before it.
 */
export function operator(): OperateEntity {
  if (!isForThemselves()) return known({ ...useOperateEntityStore().operateEntityInfo })
  return useInfoStore().userInfoForSeller.number ? asUserForCustomer() : {}
}

/** The number of the seller for whom the page on screen acts, if it is one. */
export function sellerNo(): string {
  const { operateEntityNo = '', operateEntityType } = operator()
  return sameCode(operateEntityType, party.seller) ? operateEntityNo : ''
}
