import { computed, inject, watch } from 'vue'
import { sameCode, type Code } from '@/common/codes'
import { party, type Role } from '@/common/tables'
import { isSame } from '@/common/tools/draft'
import type { NamedEntity } from '@/common/tools/entityText'
import { isNullOrUndefined } from '@/common/tools/utils'
import { keep, topPage, type Page } from '@/platform/pages'
import { PAGE, usePage } from '@/platform/usePage'
import type { Entity, OperateEntity, SellerUser } from './entities'
import { useAppManageStore } from './modules/appManage'
import { useOperateEntityStore } from './modules/operateEntity'
import { useUserInfoStore } from './modules/userInfo'
import { isOutdated } from './owner'
import { useInfoStore } from './modules/info'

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
/** For QR codes: users without a seller have some, too. */
export const asSellerOrUser = (): OperateEntity => (currentSeller().entityNo ? asSeller() : asUser())
/** Whoever runs the platform. */
export const asSystem = (): OperateEntity => asEntity(-1, party.system)
export function asBusiness(): OperateEntity {
  const { entityNo } = useInfoStore().businessUserInfo
  return entityNo ? asEntity(entityNo, party.business) : {}
}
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

/** As a record or an address says that names both parties, among other things. */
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
 * and keeps them, also over a reload.
 */
export interface Acting {
  entity: OperateEntity
  view: Role
  /** A console acts for whoever opened it, and the pages that open from it for the party that it shows. */
  shows?: OperateEntity
  /** It is, or was opened from, the console of an app, or of a shop, whose app may be known. */
  within?: { app?: NamedEntity; shop?: NamedEntity }
}

declare module '@/platform/pages' {
  interface Kept {
    acting?: Acting
  }
}

/** As the user, for what is theirs as a customer of the shop: so customers' pages begin. */
export const themselves: Acting = { entity: {}, view: party.user }

const PARTIES = [
  ['operateEntityType', 'operateEntityNo'],
  ['operatedEntityType', 'operatedEntityNo'],
] as const

/** The number by which the user is known as a party of this type. */
function ownNumber(type?: string): string | undefined {
  const own = { [party.user]: asUser, [party.customer]: asCustomer }[type ?? '']
  return own?.().operateEntityNo
}

/** A user or a customer without a number is the user themselves, whoever that is by then: so pages keep them. */
function withoutOwn(entity: OperateEntity): OperateEntity {
  const kept = { ...entity }
  for (const [type, number] of PARTIES)
    if (kept[number] && kept[number] === ownNumber(kept[type])) delete kept[number]
  return kept
}

/** Where a page names nobody, it is for whomever its user runs in that role. None of them may be known yet. */
function entityOf({ entity, view }: Acting): OperateEntity {
  const runs = { [party.business]: asBusiness, [party.system]: asSystem, [party.seller]: asSeller }
  if (!Object.keys(entity).length) return view === party.user ? entity : runs[view]()
  const named = { ...entity }
  for (const [type, number] of PARTIES) named[number] ??= ownNumber(named[type])
  return known(named)
}

const actingOf = (page = topPage()): Acting => page?.kept.acting ?? themselves

/** For whom a page acts, as its requests tell it; without one, whichever is on screen. Its own code has `useOperator`. */
export function operatorOf(page?: Page) {
  const role = (): Role => String(actingOf(page).view) as Role
  const entity = () => entityOf(actingOf(page))
  /** Does it act for nobody but the user? */
  const isForThemselves = (): boolean => !Object.keys(entity()).length
  const operator = (): OperateEntity => {
    if (!isForThemselves()) return entity()
    return useInfoStore().userInfoForSeller.number && role() === party.user ? asUserForCustomer() : {}
  }
  const isRole = (...roles: Role[]): boolean => roles.includes(role())

  return {
    operator,
    isForThemselves,
    role,
    isRole,

    /** For requests that want to know the role, each under its own name for it: `{ ...asRole('visitType'), pageNo }`. */
    asRole: <Field extends string = 'backgroundType'>(field = 'backgroundType' as Field) =>
      ({ [field]: role() }) as Record<Field, Role>,

    /** In the user's role, for one entity; whoever runs the platform asks for all. */
    asRoleFor: (number: unknown): OperateEntity => asEntity(isRole(party.system) ? -1 : number, role()),

    /** To look after somebody: as whoever the page acts for; if that is nobody yet, as the party itself. */
    asOperatorFor: (number: unknown, type: Code): OperateEntity => ({
      ...(isForThemselves() ? asEntity(number, type) : operator()),
      operatedEntityNo: String(number ?? ''),
      operatedEntityType: String(type),
    }),

    /** As the party that the page looks after, who do it themselves. */
    asOperated(): OperateEntity {
      const { operatedEntityNo, operatedEntityType } = operator()
      return asEntity(operatedEntityNo, operatedEntityType)
    },

    /** The number of the seller for whom the page acts, if it is one. */
    sellerNo(): string {
      const { operateEntityNo = '', operateEntityType } = operator()
      return sameCode(operateEntityType, party.seller) ? operateEntityNo : ''
    },
  }
}
/** Such a page is another one's, once the user has entered another back office. */
export const isForSeller = (page: Page): boolean =>
  !!currentSeller().entityNo && sameCode(operatorOf(page).sellerNo(), currentSeller().entityNo)

export type Operator = ReturnType<typeof operatorOf>

/**
 * For whom and in which role the page acts that the calling component stands in, wherever the user is by then:
 * `const { operator, isRole } = useOperator()`, and `getRows('/tag/list', { ...operator(), pageNo })`.
 */
export const useOperator = (): Operator => operatorOf(inject(PAGE, () => topPage()!, true))

/* ---- its address says so: "/packageManager1/goods/index#3/3/800001/8/100001" ---- */

const NAMED = PARTIES.flat()

const roles = [party.user, party.business, party.system, party.seller] as const

/**
 * For whom a page acts whose address has nothing after the `#`: for whomever its user runs in its role. A console's address may
 * also come from elsewhere, and name them in its query; on the platform's pages, that is who the page is about.
 */
function unmarked({ query, record }: Page): Acting {
  const { operateEntityNo: number, operateEntityType: type, operatedEntityNo, operatedEntityType } = query
  const view = roles.find((role) => role === type)
  if (!record.role || record.role === party.system || !number || !view || view === party.user)
    return { entity: {}, view: (record.role ?? party.user) as Role }
  const named = operatedEntityNo && operatedEntityType && asNamed(query)
  return { entity: { ...asEntity(number, view), ...named }, view }
}

/** The role, and both parties. Users are never named to themselves, whoever reads the address. */
const markFor = ({ entity, view }: Acting): string =>
  [view, ...NAMED.map((name) => entity[name] ?? '')].join('/').replace(/\/+$/, '')

/** What stands after the `#`. */
export function markOf(page: Page): string {
  const mark = markFor(actingOf(page))
  return mark === markFor(unmarked(page)) ? '' : mark
}

export function readMark(mark: string): { acting?: Acting } {
  const [role, ...parts] = mark.split('/')
  const view = roles.find((one) => one === role)
  const entity = Object.fromEntries(NAMED.map((name, at) => [name, parts[at] || undefined]))
  return view ? { acting: { entity: known(entity), view } } : {}
}

/** Whoever a page was opened for, what is the user's own is shown to themselves. */
const beginningOf = (page: Page): Acting =>
  page.record.own ? themselves : (page.kept.acting ?? unmarked(page))

/** Is it known for whom a page is to act? If it never is, its user runs nothing of that kind. */
export function isForSomebody(page: Page): boolean {
  const acting = beginningOf(page)
  const entity = entityOf(acting)
  if (!Object.keys(entity).length) return acting.view === party.user
  return PARTIES.every(([type, number]) => !entity[type] || entity[number])
}

export function startActing(page: Page): void {
  const acting = beginningOf(page)
  page.kept.acting = { ...acting, entity: withoutOwn(entityOf(acting)) }
  act(page)
}

/** The selections follow the page on screen. */
export function act(page: Page): void {
  if (!page.kept.acting || isOutdated(page)) return
  const { entity, view, within: { app, shop } = {} } = actingOf(page)
  if (app) useAppManageStore().setSelectAppInfoFunc(app as Entity)
  if (shop) useAppManageStore().setSelectShopInfoFunc(shop as Entity)
  if (!page.record.role) return
  useOperateEntityStore().setOperateEntityInfo(entityOf({ entity, view }))
  useUserInfoStore().setView(view)
}

const isWithin = ({ operatedEntityNo }: OperateEntity, { app, shop }: Acting['within'] = {}): boolean =>
  [app, shop].some((one) => one && sameCode(one.entityNo, operatedEntityNo))

/** What `openAs` says, while it opens its page. */
let said: Partial<Acting> | undefined = {}

/** For the page that opens now: for whom `openAs` says, or else as the page on screen does, unless it opens alone. */
export function inheritActing(alone: boolean): { acting?: Acting } {
  if (!said || (alone && !said.entity)) return {}
  const { entity, view, shows, within } = actingOf(topPage())
  return {
    acting: {
      entity: said.entity ?? shows ?? entity,
      view: said.view ?? view,
      within: said.within ?? (!said.entity || isWithin(said.entity, within) ? within : undefined),
    },
  }
}

/**
 * Opens a page on behalf of somebody, or, with `undefined`, as its address says: a link is nobody's. What has to be waited for
 * comes before: `open` opens the page at once.
 */
export function openAs(acting: Partial<Acting> | undefined, open: () => Promise<void>): Promise<void> {
  said = acting
  try {
    return open()
  } finally {
    said = {}
  }
}

/**
 * For a page that says by itself for whom it acts, however it was opened: `useActing(() => ({ entity: asUser() }))`, or, as a
 * console, whom it `shows`.
 */
export function useActing(say: () => Partial<Acting>): void {
  const { page } = usePage()
  watch(
    say,
    (said) => {
      const acting = { ...actingOf(page), ...said }
      acting.entity = withoutOwn(acting.entity)
      if (isSame(page.kept.acting, acting)) return
      keep(page, 'acting', acting)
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
  const { page } = usePage()
  const { operator } = operatorOf(page)
  const { app, shop } = actingOf(page).within ?? {}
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
    proposed: computed(() => {
      const { entityNo, defaultAppInfo } = currentSeller()
      return isSeller && sameCode(operator().operateEntityNo, entityNo) ? defaultAppInfo : undefined
    }),
  }
}
