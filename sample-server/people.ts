import { hostOf, loginNeeded, nextNumber, type Call } from './api'
import { Collection } from './collection'
import { people, type Offer, type Person } from './data/people'
import type { Login } from './logins'
import { now } from './time'

export type { Offer, Person }

/** Users, and where they are logged in. */
export class People extends Collection<Person> {
  /** Set as soon as there are entities, which know who sees them. */
  logins!: Collection<Login>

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

  logIn({ number: entityNo }: Person, call?: Call, agentNo?: string): string {
    const userAgent = call?.header('user-agent') ?? ''
    const token = `session-${nextNumber()}`
    this.logins.add({ token, entityNo, agentNo, userAgent, status: 1 })
    return token
  }

  logOut = (login: Login): void => void this.logins.set(login, { status: 0, offlineTime: now() })

  /**
   * The login by which a call comes, as long as it lasts. Nobody has to log in for a look: "sample-13900000000" is always
   * who has that phone, any other "sample-…" the first user.
   */
  loginOf = ({ token }: Call): Login | undefined => {
    const find = (wanted: string) => this.logins.rows.find((login) => login.token === wanted)
    if (token.startsWith('sample-')) return find(token) ?? find('sample-13800000000')
    const login = find(token)
    return login?.status ? login : undefined
  }

  of = (call: Call): Person | undefined => this.find(this.loginOf(call)?.entityNo ?? '')

  /** The user of a call that needs a login. */
  loggedIn = (call: Call): Person => {
    const person = this.of(call)
    if (!person) throw loginNeeded()
    return person
  }

  /** Who asks for something, and by which login: it may be somebody else's. */
  askedBy = (call: Call) => ({ userNo: this.loggedIn(call).number, loginNo: this.loginOf(call)?.number })

  /** A page of the app, to be copied or scanned: whoever asks for the address has invited those who open it. */
  linkTo = (call: Call, route: string, query: Record<string, string> = {}): string => {
    const { origin } = new URL(call.header('referer') || hostOf(call))
    const { inviteCode: sourceInviteCode = '' } = this.of(call) ?? {}
    return `${origin}/mweb/${route}?${new URLSearchParams({ sourceInviteCode, ...query })}`
  }
}
