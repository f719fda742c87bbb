import { isOneOf, labelOf, sameCode, type Code } from '@/common/codes'
import { isWebAddress } from '@/common/tools/webView'
import { codeText, contentChecks, emptyContent, type QrContent } from '@/components/ordinary-qrcode/content'
import type { Checks } from '@/composables/checks'
import type { CodeInfo, CodeOwner, Configuration, Deed } from '@/features/qrCodes/code'
import { deedCheck, usualDeed, waysOf } from '@/features/qrCodes/functions/functions'
import { placeName, places, target } from '@/features/qrCodes/targets'
import type { BoundCode } from './boundCode'
import type { Stored } from '@/common/tools/draft'
import { deepClone } from '@/common/tools/utils'

/**
 * What the editor of a code works on. Either kind keeps what was entered while the other is chosen. `type`, beside it, is
 * one of `codeKinds`.
 */
export interface CodeDraft {
  /** All that the server says of the code as a whole. */
  info: CodeInfo
  owner: CodeOwner
  remark: string
  /** Of a flexible code: what it does in each of `places`, by their numbers. */
  configurations: Record<string, Configuration>
  /** Of an ordinary code. */
  contentDto: QrContent
  /** Only a new code can take over a printed one. */
  bound?: BoundCode
}

export interface CodeDetail {
  mdata?: { qrCodeBaseInfo?: CodeInfo; attributeInfo?: string }
  ldata?: (Configuration & { contentDto?: QrContent })[]
}

const ownerOf = ({ entityType, entityNo, inviteCode, entityNickname }: CodeOwner): CodeOwner => ({
  entityType,
  entityNo,
  inviteCode,
  entityNickname,
})

/** A text page, unless said otherwise. */
const newConfiguration = (conditionType: string, deed: Partial<Deed> = {}): Configuration => ({
  conditionType,
  createType: 1,
  targetType: target.text,
  needConfirm: false,
  terminalType: '',
  ...usualDeed(),
  ...deed,
  ...waysOf(conditionType),
})
const everywhere = (configurationIn: (place: string) => Configuration) =>
  Object.fromEntries(places.map(({ value }) => [value, configurationIn(value)]))

/** Before a stored code is there. */
export const noCode = (): CodeDraft => ({
  info: {},
  owner: {},
  remark: '',
  configurations: everywhere((conditionType) => ({ conditionType, targetType: '' })),
  contentDto: emptyContent(),
})

/** For a new code; it may begin with a text that was scanned. */
export function newDraft(owner: CodeOwner, text = ''): CodeDraft {
  const isLink = isWebAddress(text)
  const deed = isLink ? { targetType: target.link, webLink: text } : { pageTextContent: text }
  return {
    ...noCode(),
    owner: ownerOf(owner),
    configurations: everywhere((place) => newConfiguration(place, deed)),
    contentDto: { ...emptyContent(isLink ? '3' : '0'), text },
  }
}

/** Of `codeKinds`, if the answer tells. */
export function kindOf({ ldata = [] }: CodeDetail): string | undefined {
  if (ldata.some(({ contentDto }) => contentDto)) return '1'
  return ldata.some(({ conditionType }) => conditionType !== undefined) ? '0' : undefined
}

/** Of an ordinary code, the server may tell it all in its only record. */
export const infoOf = (type: string, { mdata, ldata }: CodeDetail): CodeInfo => ({
  ...(type === '1' && ldata?.[0]),
  ...mdata?.qrCodeBaseInfo,
})

/**
 * How many people have come through each contact, by its number, as the page has shown it first: what is counted while the
 * page is open is no change of the code.
 */
export type Visits = Map<string | undefined, number | undefined>

const withVisits = <Scanned extends Deed>(deed: Scanned, visits: Visits): Scanned => ({
  ...deed,
  accountList: deed.accountList?.map((contact) => {
    const { number, scanQRCodeRecordCount } = contact
    if (!visits.has(number)) visits.set(number, scanQRCodeRecordCount)
    return { ...contact, scanQRCodeRecordCount: visits.get(number) }
  }),
  qrCodeActionDtoList: deed.qrCodeActionDtoList?.map((step) => withVisits(step, visits)),
})

/** An app for which the server has nothing begins with a text page. */
export function draftOf(type: string, detail: CodeDetail, visits: Visits): Stored<CodeDraft> {
  const { ldata = [] } = detail
  const info = infoOf(type, detail)
  return {
    info,
    owner: ownerOf({ ...info, inviteCode: info.entityInviteCode ?? info.inviteCode }),
    remark: info.remark,
    configurations: everywhere((place) => {
      const found = ldata.find(({ conditionType }) => sameCode(conditionType, place))
      if (!found) return newConfiguration(place)
      const targetType = String(found.targetType ?? target.text)
      return { ...withVisits(found, visits), conditionType: place, targetType, ...waysOf(place) }
    }),
    contentDto: ldata[0]?.contentDto ?? { text: ldata[0]?.qrCodeContent },
  }
}

/** What both kinds of codes send of their own. */
export function bodyOf(type: string, draft: CodeDraft): object {
  const { owner, remark, configurations, contentDto, bound } = draft
  if (type === '1')
    return { ...owner, contentDto, qrCodeContent: codeText({ ...emptyContent(), ...contentDto }) }
  const info = { ...owner, remark }
  return {
    ...info,
    ...(bound && { createType: 2, qrCodeUrl: bound.qrCodeUrl }),
    configurationList: Object.values(configurations).map((configuration) => ({
      ...configuration,
      ...info,
      qrCodeActionDtoList: configuration.targetType === target.steps ? configuration.qrCodeActionDtoList : [],
    })),
  }
}

/** In each app. What they say is about fields whose names begin with its number. */
export const codeChecks = (type: string, { configurations, contentDto }: CodeDraft): Checks =>
  type === '1'
    ? contentChecks(contentDto)
    : Object.values(configurations).map((configuration) => {
        const { conditionType: value } = configuration
        const [failed, text, field] = deedCheck(configuration, value)
        return [failed, `${placeName({ value, label: labelOf(places, value) })}：${text}`, field]
      })

/** Where else a code could do the same. A link to WeChat goes another way from each app. */
export const placesFor = ({ conditionType, targetType, qrCodeActionDtoList = [] }: Configuration) =>
  places
    .filter(({ value }) => value !== conditionType)
    .filter(({ targets, steps }) =>
      targetType === target.steps
        ? qrCodeActionDtoList.every((step) => isOneOf(step.targetType, steps))
        : targetType !== target.toWeChat && isOneOf(targetType, targets),
    )
    .map((place) => ({ ...place, label: placeName(place) }))

/** Lets a code do the same in other apps. */
export function copyTo(
  chosen: Code[],
  from: Configuration,
  configurations: CodeDraft['configurations'],
): void {
  for (const configuration of Object.values(configurations)) {
    const { conditionType, createType } = configuration
    if (!isOneOf(conditionType, chosen)) continue
    const copy = deepClone(from)
    const ways = waysOf(conditionType)
    copy.qrCodeActionDtoList?.forEach((step) => Object.assign(step, ways))
    Object.assign(configuration, copy, { conditionType, createType, ...ways })
  }
}
