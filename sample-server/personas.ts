import { newNode, type SaleUnit } from './data/sales'
import type { Person } from './people'
import type { Records } from './records'

/** The names of an entity's tags. */
const tagsOf = ({ tags, taggedEntities }: Records, entityNo: string): string[] =>
  (taggedEntities.find(entityNo)?.labelNoList ?? []).flatMap((number) => tags.find(number)?.name ?? [])

/** What the owner of an organisation calls the level of a place in it. */
export const levelNameOf = ({ saleLevels }: Records, { ownerNo, level }: SaleUnit): string | undefined =>
  saleLevels.rows.find((names) => names.ownerNo === ownerNo)?.levelInfo[level]

/** How far somebody is in the sales organisation of the app. */
export function levelOf(records: Records, person?: Person) {
  const unit = records.saleUnits.rows.find(
    ({ customerNo, ownerNo }) => customerNo === person?.customerNo && ownerNo === newNode.ownerNo,
  )
  return { saleUnitLevel: unit?.level ?? '0', saleUnitLevelLabel: unit && levelNameOf(records, unit) }
}

/** A person as a customer, the way managers' lists and details tell it. */
export function customerRecord(records: Records, person: Person) {
  const { entities, people, ledger, saleUnits } = records
  const inviter = people.byAccount(person.invitedBy)
  const admin = inviter && { entityInviteCode: inviter.inviteCode, entityName: inviter.nickname }
  const unit = saleUnits.find(
    saleUnits.rows.find(({ customerNo }) => customerNo === person.customerNo)?.parentNo ?? '',
  )
  const manager = people.ofCustomer(unit?.customerNo ?? '')
  const balance = (code: string) => ledger.of(person.customerNo, code).amount
  return {
    number: person.customerNo,
    name: person.nickname,
    avatarUrl: person.avatarUrl,
    mobilePhone: person.phone,
    relatedUserInviteCode: person.inviteCode,
    relatedUserName: person.nickname,
    createTime: person.registerTime,
    entityInfo: entities.infoOf('100001'),
    fundAccount: balance('0').toFixed(2),
    pointAccountAmount: String(balance('1')),
    consumerCardAccountAmount: balance('2').toFixed(2),
    labelList: tagsOf(records, person.customerNo),
    invitor: admin,
    belongUnit: unit && {
      levelName: levelNameOf(records, unit),
      admin: manager && { entityInviteCode: manager.inviteCode, entityName: manager.nickname },
    },
    infoCollectAuditStatus: person.infoCollectAuditStatus,
    serviceStatus: person.serviceStatus,
  }
}

/** A person as a user, in lists, teams and details. */
export function userRecord({ people, businesses }: Records, person: Person): object {
  const inviter = people.byAccount(person.invitedBy)
  const business = businesses.find(person.businessEntityNo)
  return {
    userNo: person.number,
    avatarUrl: person.avatarUrl,
    nickName: person.nickname,
    mobilePhone: person.phone,
    distributionRole: person.distributionRole,
    preSetRole: person.preSetRole,
    preSetFlag: !!person.preSetRole,
    inviteCode: person.inviteCode,
    inviteUserNo: inviter?.number,
    inviteUser: inviter?.nickname,
    beInvitedCode: inviter?.inviteCode,
    businessEntityNo: business?.number,
    bizInviteCode: business?.inviteCode,
    businessEntityName: business?.name,
    registerTime: person.registerTime,
    registerOperationRecordNo: `88${person.number}`,
    joinTime: person.joinTime,
    validFlag: person.distributionRole !== '0',
    beValidCaptainTime: person.distributionRole === '0' ? '' : person.joinTime,
    lastActiveTime: person.lastActiveTime,
  }
}

/** Whom a person has invited, and whom those have. */
export const teamOf = (people: Person[], { inviteCode }: Person): Person[] =>
  people
    .filter((person) => person.invitedBy === inviteCode && person.inviteCode !== inviteCode)
    .flatMap((person) => [person, ...teamOf(people, person)])

/** The captains that somebody has: those they have invited, and all below them. */
export function progressOf(people: Person[], person: Person) {
  const captains = teamOf(people, person).filter(({ distributionRole }) => distributionRole !== '0')
  const own = captains.filter(({ invitedBy }) => invitedBy === person.inviteCode)
  return [
    { title: '直属有效队长', nowAmount: own.length, needAmount: 10, unit: '人' },
    { title: '团队有效队长', nowAmount: captains.length, needAmount: 50, unit: '人' },
  ]
}
