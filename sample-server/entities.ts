import { Refusal, type Call } from './api'
import { Collection, type Owners, type Row } from './collection'
import { apps, type Party } from './data/entities'
import { schemes } from './data/permissions'
import { ANY, BUSINESS, EVERYBODY, officeOf, OTHERS, SHOP, USERS } from './offices'
import type { People, Person } from './people'

/** Whoever can own records or be acted for. */
export interface Entity extends Row {
  /** "0" user, "1" business, "2" system, "3" seller, "6" shop, "7" customer, "8" app, "10" provider, "11" estate. */
  type: string
  name: string
  inviteCode?: string
  deleted?: boolean
}

export const SYSTEM = '-1'
/** The functions by which others look after all shops and customers of a seller. */
const [SHOPS, CUSTOMERS] = ['8005', '8007'] as const

/** Fields by which calls name whom they are about. */
const PARTIES = [
  ...['operatedEntityNo', 'ownerEntityNo', 'queryOwnerEntityNo', 'businessEntityNo', 'entityNo'],
  ...['customerNo', 'userNo'],
]

/** As whom the caller acts: the type of a party. Some calls say so in another way. */
const roleOf = ({ text }: Call): string =>
  ['operateEntityType', 'visitType', 'backgroundType'].map(text).find(Boolean) ?? ''

/** Some pages of a business party don't say that they are. */
const isBusiness = (call: Call): boolean =>
  roleOf(call) === BUSINESS || officeOf(call.path).whose.includes(BUSINESS)

/** Who acts, if the call says so. Some pages name the platform where they mean nobody. */
const operatorOf = (call: Call): string => {
  const operator = call.text('operateEntityNo')
  return operator === SYSTEM && roleOf(call) !== '2' ? '' : operator
}

/**
 * All entities, each below the one that it belongs to: the shops of an app of a seller of the system.
 *
 * Who may act for whom: everybody for themselves and for what they run or own; whom a seller's scheme names, or whose kind,
 * for the shops that are ticked there, and for the seller where a path is for a ticked function; all of them with what is
 * below. Sellers look after customers, too, and business parties after their members, with the sellers that these run.
 */
export class Entities implements Owners {
  /** All but people, by their types. */
  readonly parties: Record<string, Collection<Party>> = {}
  /** What sellers let others do for them. */
  readonly schemes = new Collection('权限方案', schemes, this)
  /** Who belongs to a kind of members that schemes can name, and by which party they do. */
  readonly kinds: Record<string, () => { customerNo?: string; party: string }[]> = {}

  constructor(private readonly people: People) {}

  get all(): Entity[] {
    return [
      ...Object.entries(this.parties).flatMap(([type, { rows }]) =>
        rows.map((party) => ({ ...party, type })),
      ),
      ...this.people.rows.flatMap(({ number, customerNo, nickname: name, inviteCode }) => [
        { number, type: '0', name, inviteCode, ownerNo: SYSTEM },
        { number: customerNo, type: '7', name, inviteCode, ownerNo: number },
      ]),
    ]
  }

  find = (number: string): Entity | undefined => this.all.find((entity) => entity.number === number)

  below = (number: string): Entity[] =>
    this.all.filter(({ ownerNo, deleted }) => ownerNo === number && !deleted)

  /** What somebody began with: an app, a shop. Those that are added later stand before it in lists. */
  oldest = (type: string, isMeant: (entity: Entity) => boolean): Entity | undefined =>
    this.all
      .filter((entity) => entity.type === type && !entity.deleted && isMeant(entity))
      .sort((one, other) => Number(one.number) - Number(other.number))[0]

  /** The nearest of a type, from an entity upwards: "3" finds the seller of a shop. */
  above = (number = '', type: string): Entity | undefined => {
    const entity = this.find(number)
    return !entity || entity.type === type ? entity : this.above(entity.ownerNo, type)
  }

  /** An entity as records name it. */
  nameOf = (number = ''): object | undefined => {
    const entity = this.find(number)
    return (
      entity && {
        entityNo: number,
        entityType: entity.type,
        entityName: entity.name,
        inviteCode: entity.inviteCode,
      }
    )
  }

  /** The same with those above it, for whose a record is. */
  infoOf = (number: string): object | undefined => {
    const above = this.find(number)?.ownerNo
    const named = this.nameOf(number)
    return above ? { ...named, parentEntityInfo: this.infoOf(above) } : named
  }

  /** A party with all that is below it. */
  private within = (number: string, all = this.all): string[] => [
    number,
    ...all.filter(({ ownerNo }) => ownerNo === number).flatMap((entity) => this.within(entity.number, all)),
  ]

  /** Whether one of two parties is above the other, or they are the same: shops use what their app has. */
  areInLine = (one: string, other: string): boolean =>
    this.within(one).includes(other) || this.within(other).includes(one)

  holds = (row: Row, entityNo: string): boolean =>
    Object.values(this.parties).some(({ rows }) => rows.includes(row as Party)) &&
    this.within(row.number).includes(entityNo)

  /** The parties of a type that somebody runs. */
  runBy = (person: Person | undefined, type: string): Party[] =>
    this.parties[type]?.rows.filter(({ managers }) => person && managers?.includes(person.number)) ?? []

  /** What makes somebody act for others: what they run or own, and what schemes let them do by these functions. */
  private roots({ number, customerNo }: Person, functions: string[]): string[] {
    const own = Object.values(this.parties).flatMap(({ rows }) =>
      rows.filter((party) => party.managers?.includes(number) || party.customerNo === customerNo),
    )
    const schemes = this.schemes.rows.filter(
      ({ memberNos, memberTypes = [], ownerNo = '' }) =>
        memberNos.includes(number) ||
        memberTypes
          .flatMap((kind) => this.kinds[kind]!())
          .some((one) => one.customerNo === customerNo && this.within(ownerNo).includes(one.party)),
    )
    return [
      ...own.map((party) => party.number),
      ...schemes.flatMap(({ ownerNo = '', allSelectedList }) => {
        const isAll = allSelectedList.includes(SHOPS)
        const shops = this.within(ownerNo).filter(
          (party) => allSelectedList.includes(party) || (isAll && this.parties[6]!.find(party)),
        )
        const isLet = allSelectedList.some(
          (ticked) => !shops.includes(ticked) && [ticked, ANY].some((one) => functions.includes(one)),
        )
        return isLet ? ownerNo : shops
      }),
    ]
  }

  /** Whether somebody may act for a party by a function. */
  may = (person: Person, party: string, code: string): boolean =>
    this.roots(person, [code]).some((root) => this.within(root).includes(party))

  /** The sellers whose consoles somebody finds: there is something to look after, more than their own home. */
  sellersOf = (person: Person): Party[] => {
    const roots = this.roots(person, [ANY]).filter((party) => !this.parties[12]!.find(party))
    return this.parties[3]!.rows.filter(({ number }) =>
      this.within(number).some((one) => roots.includes(one)),
    )
  }

  /** All for whom the caller may act, where they act for one seller: not for another as well. */
  theirs = (call: Call): string[] => {
    const person = this.people.loggedIn(call)
    const roots = this.roots(person, officeOf(call.path).functions)
    const seller = this.above(operatorOf(call), '3')
    const others = this.parties[3]!.rows.flatMap(({ number }) =>
      seller && number !== seller.number ? this.within(number) : [],
    )
    const parties = roots.flatMap((party) => this.within(party)).filter((party) => !others.includes(party))
    return [person.customerNo, person.number, ...new Set(parties)]
  }

  /** The shops that the caller can open. */
  shopsOf = (call: Call): Party[] => {
    const theirs = this.theirs(call)
    return this.parties[6]!.rows.filter(({ number, deleted }) => !deleted && theirs.includes(number))
  }

  /** Whom the caller looks after as a business party. */
  private members = (call: Call): Person[] => {
    const theirs = isBusiness(call) ? this.theirs(call) : []
    return this.people.rows.filter(({ businessEntityNo }) => theirs.includes(businessEntityNo))
  }

  /** Whether the caller looks after others: the customers of the app, or the members of a business party. */
  runs = (call: Call): boolean =>
    !!this.people.of(call) && (this.theirs(call).includes(apps[0]!.number) || this.members(call).length > 0)

  /** All for whom the caller may act, and whom they look after, with the sellers that members of a business party run. */
  served = (call: Call): string[] => {
    const theirs = this.theirs(call)
    const members = this.members(call)
    const person = this.people.loggedIn(call)
    const hasCustomers = theirs.includes(apps[0]!.number) || this.may(person, apps[0]!.number, CUSTOMERS)
    const known = hasCustomers ? this.people.rows : [...this.people.accountsOf(person), ...members]
    return [
      ...theirs,
      ...known.flatMap(({ number, customerNo }) => [number, customerNo]),
      ...members.flatMap((one) => this.runBy(one, '3')).flatMap(({ number }) => this.within(number)),
    ]
  }

  /** Whether the caller decides on what somebody asks for: the platform does, and a seller on what customers ask for. */
  decidesFor = (call: Call, number = ''): boolean => {
    const theirs = this.theirs(call)
    const isOfCustomer = ['0', '7'].includes(this.find(number)?.type ?? '') && !theirs.includes(number)
    return theirs.includes(SYSTEM) || (isOfCustomer && theirs.includes(apps[0]!.number))
  }

  /** Refuses whoever may not call a path, act as what they say that they are, or name whom they name. */
  admit = (call: Call): void => {
    const { whose } = officeOf(call.path)
    if (!whose.length) throw new Refusal(`offices.ts 没有写明谁可以调用 ${call.path}`)
    if (whose.includes(EVERYBODY)) return
    const person = this.people.loggedIn(call)
    const [theirs, served, role] = [this.theirs(call), this.served(call), roleOf(call)]
    const has = (type: string) => this.parties[type]?.rows.some(({ number }) => theirs.includes(number))
    const mayCall = whose.includes(USERS) || whose.some(has)
    /* The platform does for business parties what they can do themselves. */
    const mayAct = !['1', '2'].includes(role) || [role, '2'].some((type) => this.runBy(person, type).length)
    /* Users and shops can name the whole of what they have a part of, or whose customers they look after. */
    const hasPart = (party: string) =>
      this.within(party).some((part) => served.includes(part)) || this.may(person, party, CUSTOMERS)
    const willPartDo = whose.includes(USERS) || whose.includes(SHOP)
    const mayName = (party: string) =>
      served.includes(party) || (willPartDo && party !== SYSTEM && hasPart(party))
    const named = [operatorOf(call), ...(whose.includes(OTHERS) ? [] : PARTIES.map(call.text))]
    if (!mayCall || !mayAct || !named.filter(Boolean).every(mayName))
      throw new Refusal('你没有权限为该主体操作')
  }

  /**
   * Whom a call is about, with all that is below: who is named in the field `by`, if a path has one for that, or else who is
   * operated, who operates, whom the user runs of the type that they act as or that alone may call the path, or the customer
   * who asks.
   */
  of = (call: Call, by = ''): string[] => {
    const person = this.people.loggedIn(call)
    const named = call.text(by) || call.text('operatedEntityNo') || operatorOf(call)
    const { whose } = officeOf(call.path)
    const role = roleOf(call) || (whose.length === 1 ? whose[0]! : '')
    const run = this.runBy(person, role).map(({ number }) => number)
    const served = this.served(call)
    const about = (named ? [named] : run).flatMap((party) => this.within(party))
    return about.length ? about.filter((party) => served.includes(party)) : [person.customerNo, person.number]
  }
}
