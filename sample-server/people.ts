import { nextNumber, Refusal, type Call } from './api'
import { picture } from './pictures'

/** A user of the sample tenant. */
export interface Person {
  number: string
  customerNo: string
  nickname: string
  inviteCode: string
  avatarUrl: string
  phone: string
  password: string
  /** What the tenant still asks a new user for. */
  askPhone: boolean
  askInviteCode: boolean
  [field: string]: unknown
}

/** Accounts and sessions of one sample server. */
export class People {
  private readonly all: Person[] = [
    {
      number: '400001',
      customerNo: '300001',
      nickname: '林小满',
      inviteCode: '826601',
      avatarUrl: picture('avatar/1.svg'),
      phone: '13800000000',
      password: '123456',
      askPhone: false,
      askInviteCode: false,
      saleUnitLevel: 1,
      saleUnitLevelLabel: '高级合伙人',
      accountBalanceNo: '700001',
      accountBalanceAmount: '1286.50',
      pointAccountBalanceAmount: '3260',
      consumerAccountBalanceAmount: '500.00',
      resourcePackageCount: '2',
    },
  ]
  private readonly sessions = new Map<string, Person>()

  find = (account: string): Person | undefined =>
    this.all.find(({ phone, inviteCode }) => account !== '' && (phone === account || inviteCode === account))

  create(phone: string): Person {
    const number = nextNumber()
    const person: Person = {
      number,
      customerNo: nextNumber(),
      nickname: `新朋友${number.slice(-3)}`,
      inviteCode: number,
      avatarUrl: '',
      phone,
      password: '',
      askPhone: !phone,
      askInviteCode: true,
    }
    this.all.push(person)
    return person
  }

  logIn(person: Person): string {
    const token = `session-${nextNumber()}`
    this.sessions.set(token, person)
    return token
  }

  /** Any token that begins with "sample-" is the first user's: nobody has to log in for a look. */
  of = ({ token }: Call): Person | undefined =>
    this.sessions.get(token) ?? (token.startsWith('sample-') ? this.all[0] : undefined)

  /** The user of a call that needs a login. */
  loggedIn = (call: Call): Person => {
    const person = this.of(call)
    if (!person) throw new Refusal('请先登录')
    return person
  }
}
