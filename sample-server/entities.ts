import { Refusal, type Call } from './api'
import { Collection, type Owners, type Row } from './collection'
import { systemManagers, type Party } from './data/entities'
import { schemes } from './data/permissions'
import type { People } from './people'

/** Whoever can own records or be acted for. */
export interface Entity extends Row {
  /** "0" user, "1" business, "2" system, "3" seller, "6" shop, "7" customer, "8" app. */
  type: string
  name: string
  inviteCode?: string
}

export const SYSTEM = '-1'

/** All entities, each below the one that it belongs to: the shops of an app of a seller of the system. */
export class Entities implements Owners {
  /** What sellers let others do for them. */
  readonly schemes = new Collection('权限方案', schemes, this)

  constructor(
    private readonly people: People,
    private readonly parties: Record<string, Collection<Party>>,
  ) {}

  get all(): Entity[] {
    return [
      { number: SYSTEM, type: '2', name: '系统', inviteCode: '8000' },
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

  below = (number: string): Entity[] => this.all.filter(({ ownerNo }) => ownerNo === number)

  /** What somebody began with: an app, a shop. Those that are added later stand before it in lists. */
  oldest = (type: string, isMeant: (entity: Entity) => boolean): Entity | undefined =>
    this.all
      .filter((entity) => entity.type === type && isMeant(entity))
      .sort((one, other) => Number(one.number) - Number(other.number))[0]

  /** The nearest of a type, from an entity upwards: "3" finds the seller of a shop. */
  above = (number = '', type: string): Entity | undefined => {
    const entity = this.find(number)
    return !entity || entity.type === type ? entity : this.above(entity.ownerNo, type)
  }

  /** An entity as records name it, with those above it. */
  infoOf = (number: string): object | undefined => {
    const entity = this.find(number)
    return (
      entity && {
        entityNo: entity.number,
        entityType: entity.type,
        entityName: entity.name,
        inviteCode: entity.inviteCode,
        ...(entity.ownerNo && { parentEntityInfo: this.infoOf(entity.ownerNo) }),
      }
    )
  }

  /** A party with all that is below it. */
  private within = (number: string, all = this.all): string[] => [
    number,
    ...all.filter(({ ownerNo }) => ownerNo === number).flatMap((entity) => this.within(entity.number, all)),
  ]

  /** Themselves, what they run, and what a seller's scheme lets them do. */
  theirs = (call: Call): string[] => {
    const { number, customerNo } = this.people.loggedIn(call)
    if (systemManagers.includes(number)) return this.all.map((entity) => entity.number)
    const run = Object.values(this.parties)
      .flatMap(({ rows }) => rows)
      .filter((party) => party.managers?.includes(number) || party.customerNo === customerNo)
    const granted = this.schemes.rows.filter(({ memberNos }) => memberNos.includes(number))
    const parties = [...run.map((party) => party.number), ...granted.map(({ ownerNo = '' }) => ownerNo)]
    return [customerNo, number, ...parties.flatMap((party) => this.within(party))]
  }

  /** Whether the caller looks after customers: those of a seller, or, while they act as one, of a business party. */
  runs = (call: Call): boolean => {
    const theirs = this.people.of(call) ? this.theirs(call) : []
    const types = call.text('operateEntityType') === '1' ? ['1', '3'] : ['3']
    return types.some((type) => this.parties[type]!.rows.some(({ number }) => theirs.includes(number)))
  }

  /** Whether the caller may act for a party, or looks after it. */
  serves = (call: Call, number: string): boolean => this.servedBy(call)(number)
  servedBy(call: Call): (number: string) => boolean {
    const theirs = this.theirs(call)
    const customers = this.runs(call) ? ['0', '7'] : []
    return (number) => theirs.includes(number) || customers.includes(this.find(number)?.type ?? '')
  }

  /** Refuses whoever isn't logged in, or acts for others than theirs. */
  admit = (call: Call): void => {
    const theirs = this.theirs(call)
    const [operator, type] = [call.text('operateEntityNo'), call.text('operateEntityType')]
    const isNobody = operator === SYSTEM && type !== '2' // some pages name no party
    const isAllowed = !operator || isNobody || theirs.includes(operator)
    // Business parties make things for the sellers that they look after.
    const served = type === '1' ? ['operatedEntityNo'] : ['operatedEntityNo', 'ownerEntityNo']
    if (!isAllowed || !served.map(call.text).every((number) => !number || this.serves(call, number)))
      throw new Refusal('你没有权限为该主体操作')
  }

  /**
   * Whom a call is about, with all that is below: who is operated, or whom the user manages by the type that they act
   * as, or else the customer who asks. What isn't theirs is no more than a condition.
   */
  of = (call: Call): string[] => {
    this.admit(call)
    const { number, customerNo } = this.people.loggedIn(call)
    const named = ['entityNo', 'operatedEntityNo', 'operateEntityNo', 'sellerEntityNo']
      .map(call.text)
      .find((party) => party && this.serves(call, party))
    const type = call.text('operateEntityType')
    const managed = (this.parties[type]?.rows ?? []).filter(({ managers }) => managers?.includes(number))
    const isSystem = type === '2' && systemManagers.includes(number)
    const about = named ? [named] : isSystem ? [SYSTEM] : managed.map((party) => party.number)
    return about.length ? about.flatMap((party) => this.within(party)) : [customerNo, number]
  }
}
