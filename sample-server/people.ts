import { hostOf, loginNeeded, nextNumber, type Call } from './api'
import { Collection } from './collection'
import { people, type Offer, type Person } from './data/people'
import { now } from './time'

export type { Offer, Person }

/** Users and their sessions. */
export class People extends Collection<Person> {
  private readonly sessions = new Map<string, Person>()
  private logins = 0

  constructor() {
    super('用户', people)
  }

  /** By phone or invitation code. */
  byAccount = (account: string): Person | undefined =>
    this.rows.find(({ phone, inviteCode }) => account !== '' && (phone === account || inviteCode === account))

  ofCustomer = (customerNo: string): Person | undefined =>
    this.rows.find((person) => person.customerNo === customerNo)

  /** All that belong to the same person, the first of them before the others. */
  accountsOf = ({ number, accountOf = number }: Person): Person[] => [
    this.get(accountOf),
    ...this.rows.filter((person) => person.accountOf === accountOf).reverse(),
  ]

  register(phone: string): Person {
    const person = this.add({
      avatarUrl: '',
      phone,
      password: '',
      city: '',
      invitedBy: '',
      distributionRole: '0',
      businessEntityNo: '',
      registerTime: now(),
      joinTime: '',
      lastActiveTime: now(),
      askPhone: !phone,
      askInviteCode: true,
      toldSteps: [],
    })
    const { number } = person
    return Object.assign(person, {
      customerNo: nextNumber(),
      inviteCode: number,
      nickname: `新朋友${number.slice(-3)}`,
    })
  }

  logIn(person: Person): string {
    const token = `session-${++this.logins}`
    this.sessions.set(token, person)
    return token
  }

  /** Nobody has to log in for a look: "sample-13900000000" is who has that phone, any other "sample-…" the first user. */
  of = ({ token }: Call): Person | undefined =>
    this.sessions.get(token) ??
    (token.startsWith('sample-')
      ? (this.byAccount(token.slice(7)) ?? this.byAccount('13800000000'))
      : undefined)

  /** The user of a call that needs a login. */
  loggedIn = (call: Call): Person => {
    const person = this.of(call)
    if (!person) throw loginNeeded()
    return person
  }

  /** A page of the app, to be copied or scanned: whoever asks for the address has invited those who open it. */
  linkTo = (call: Call, route: string, query: Record<string, string> = {}): string => {
    const { origin } = new URL(call.header('referer') || hostOf(call))
    const { inviteCode: sourceInviteCode = '' } = this.of(call) ?? {}
    return `${origin}/mweb/${route}?${new URLSearchParams({ sourceInviteCode, ...query })}`
  }
}
