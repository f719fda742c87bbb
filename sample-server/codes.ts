import { hostOf, nextNumber, Refusal, type Call } from './api'
import { Collection } from './collection'
import { codes, visits, type Code, type Configuration, type Visit } from './data/codes'
import { contactsOf, deeds } from './deeds'
import type { Entities } from './entities'
import { minutesAgo, now } from './time'

export type { Code, Configuration, Visit }

/** Lists name the four environments in their own way. */
const fields: Record<string, [type: string, comment: string, info: string]> = {
  0: ['targetType', 'targetTypeComment', 'listInfo'],
  1: ['alipayType', 'alipayTypeComment', 'alipayListInfo'],
  2: ['otherPlatformType', 'otherPlatformTypeComment', 'otherPlatformListInfo'],
  3: ['pldType', 'pldTypeComment', 'pldListInfo'],
}

/** The address that stands in the picture of a code. */
export const addressOf = (call: Call, { code, boundUrl }: Code): string =>
  boundUrl ?? `${hostOf(call)}/api/q/${code}`
export const pictureOf = (call: Call, content: string): string =>
  `${hostOf(call)}/api/qrCode/image/create?content=${encodeURIComponent(content)}`

/** QR codes with their sub-codes, and who has scanned them. */
export class Codes extends Collection<Code> {
  readonly visits: Collection<Visit>

  constructor(private readonly entities: Entities) {
    super('二维码', codes, entities, { listedBy: 'entityNo' })
    this.visits = new Collection('访问记录', visits)
  }

  below = (parentNo: string): Code[] => this.rows.filter((code) => code.parentNo === parentNo)

  /** The code that a scanned text belongs to. */
  scanned = (text: string): Code | undefined => {
    const name = /\/q\/(\w+)\/?(?:[?#]|$)/.exec(text)?.[1]
    return this.rows.find(
      ({ code, number, boundUrl, contents }) =>
        code === name ||
        number === name ||
        boundUrl === text ||
        contents.some(({ content }) => text.startsWith(content)),
    )
  }

  /** Whether it is deleted, or what it belongs to. */
  isDeleted = ({ recycleFlag, parentNo = '' }: Code): boolean =>
    [recycleFlag, this.find(parentNo)?.recycleFlag].includes('1')

  /** What it does, and how many have come through each contact; sub-codes do what their parent does. */
  configurations = (code: Code): Configuration[] => {
    const { configurationList } = this.find(code.parentNo ?? '') ?? code
    for (const contact of configurationList.flatMap(contactsOf)) {
      contact.number ??= nextNumber()
      contact.scanQRCodeRecordCount = this.visits.rows.filter(
        ({ qrCodeDisplayContentNo }) => qrCodeDisplayContentNo === contact.number,
      ).length
    }
    return configurationList
  }

  /** What it does in one environment. */
  configuration = (code: Code, environment: string): Configuration | undefined =>
    this.configurations(code).find(({ conditionType }) => String(conditionType) === environment)

  /** Counts a scan. Whoever is led from one page to the next has scanned once, and sees one contact. */
  visit = (code: Code, visit: Partial<Visit>): void => {
    const { userNo = '', scanApp = '3', ip = '', qrCodeDisplayContentNo: contactNo } = visit
    const known = this.visits.rows.find(
      (one) =>
        one.createTime >= minutesAgo(1) &&
        one.qrCodeNo === code.number &&
        one.scanApp === scanApp &&
        one.ip === ip &&
        // Pages outside the app don't know who it is.
        (!userNo || one.userNo === userNo) &&
        (!contactNo || [undefined, contactNo].includes(one.qrCodeDisplayContentNo)),
    )
    if (known) {
      known.qrCodeDisplayContentNo ??= contactNo
      return
    }
    this.visits.rows.unshift({
      deviceType: '0',
      deviceName: '',
      deviceModel: '',
      osType: '3',
      terminalType: '2',
      brandType: '0',
      userAgent: '',
      sessionId: `S${userNo || nextNumber()}`,
      ...visit,
      userNo,
      scanApp,
      ip,
      number: nextNumber(),
      qrCodeNo: code.number,
      createTime: now(),
    })
  }

  visitsOf = ({ number }: Code): Visit[] => this.visits.rows.filter(({ qrCodeNo }) => qrCodeNo === number)

  /** What a printed text may be bound to: nothing yet. */
  free = (text: string): string => {
    if (!text || this.scanned(text)) throw new Refusal('该二维码已被绑定')
    return text.split('/').pop()!.slice(-12)
  }

  /** Who made it and when, and how to get it. */
  facts = (call: Call, code: Code) => {
    const creator = this.entities.find(code.creatorNo)
    const qrCodeUrl = addressOf(call, code)
    const of = this.visitsOf(code)
    return {
      code: code.code,
      remark: code.remark,
      qrCodeUrl,
      qrCodeImageUrl: pictureOf(call, qrCodeUrl),
      createTimeStr: code.createTime,
      updateTimeStr: code.updateTime,
      createUserInviteCode: creator?.inviteCode,
      createUserNickname: creator?.name,
      latestRecordTime: of[0]?.createTime ?? '',
      recordCount: of.length,
      attributeInfo: code.attributes.map(({ attributeValue }) => attributeValue).join('、'),
      ...this.owner(code),
    }
  }

  private owner({ ownerNo = '' }: Code): object {
    const entity = this.entities.find(ownerNo)
    return {
      entityNo: ownerNo,
      entityType: entity?.type,
      entityInviteCode: entity?.inviteCode,
      entityNickname: entity?.name,
    }
  }

  /** A code in lists, and after a scan. */
  listed = (call: Call, code: Code): Record<string, unknown> => {
    const isOrdinary = code.type === '1'
    const owner = this.entities.find(this.ownersOwner(code.ownerNo))
    const configurations = isOrdinary ? [] : Object.keys(fields).map((one) => this.configuration(code, one))
    const shown = configurations.flatMap((configuration) => {
      if (!configuration) return []
      const { conditionType, targetType } = configuration
      const [type, comment, info] = fields[String(conditionType)]!
      return [
        [type, targetType],
        [comment, deeds[targetType]?.name],
        [info, [deeds[targetType]?.summary?.(configuration) ?? ''].flat().join('、')],
      ]
    })
    return {
      ...this.facts(call, code),
      numberStr: code.number,
      type: code.type,
      typeComment: isOrdinary ? '普通码' : '灵活码',
      qrCodeFlag: code.parentNo ? '1' : '0',
      ownerEntityType: owner?.type,
      ownerEntityNo: owner?.number,
      ownerEntityInviteCode: owner?.inviteCode,
      ownerEntityNickname: owner?.name,
      ...Object.fromEntries(shown),
      ...(isOrdinary && { listInfo: code.qrCodeContent }),
    }
  }

  /** The user behind an entity. */
  private ownersOwner(number = ''): string {
    const entity = this.entities.find(number) as { managers?: string[]; type: string } | undefined
    return entity?.type === '0' ? number : (entity?.managers?.[0] ?? '')
  }
}
