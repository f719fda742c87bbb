import { isOneOf, labelOf, sameCode, type Code } from '@/common/codes'
import { isWebAddress } from '@/common/tools/webView'
import { codeText, contentChecks, emptyContent, type QrContent } from '@/components/ordinary-qrcode/content'
import type { Checks } from '@/composables/useForm'
import type { CodeInfo, CodeOwner, Configuration, Deed } from '@/features/qrCodes/code'
import { deedCheck, readSteps, waysOf } from '@/features/qrCodes/functions/functions'
import { placeName, places } from '@/features/qrCodes/targets'
import type { BoundCode } from './boundCode'
import { overEmpty } from '@/common/tools/draft'
import { deepClone } from '@/common/tools/utils'

/**
 * What the editor of a code works on. Either kind keeps what was entered while the other is chosen. `type`, beside it, is
 * one of `codeKinds`.
 */
export interface CodeDraft {
  owner: CodeOwner
  remark: string
  /** Of a flexible code: what it does in each of `places`, in the order of their numbers. */
  configurations: Configuration[]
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
  targetType: '8',
  safetyVerificationFlag: '1',
  pageTitle: '',
  pageTextContent: '',
  pageTextContentOther: '',
  buttonText: '',
  showImgUrl: '',
  webLink: '',
  needConfirm: false,
  qrCodeContent: '',
  accountList: [],
  qrCodeActionDtoList: [],
  sellerProductNo: '',
  sellerProductImgUrl: '',
  sellerProductTitle: '',
  sellerProductAmount: '',
  sellerProductSkuCommentList: [],
  terminalType: '',
  transferMode: '0',
  transferMiniProgramNo: '',
  transferArticleNo: '',
  transferArticleName: '',
  androidDownloadType: '0',
  iosDownloadType: '0',
  configType: '0',
  preventDuplicateAdd: '0',
  showInTurn: '0',
  ...deed,
  ...waysOf(conditionType),
})

const numbers = places.map(({ value }) => value).sort()

/** For a new code; it may begin with a text that was scanned. */
export function newDraft(owner: CodeOwner, text = ''): CodeDraft {
  const isLink = isWebAddress(text)
  const deed = isLink ? { targetType: '2', webLink: text } : { pageTextContent: text }
  return {
    remark: '',
    owner: ownerOf(owner),
    configurations: numbers.map((place) => newConfiguration(place, deed)),
    contentDto: { ...emptyContent(isLink ? '3' : '0'), text },
  }
}

/** Of an ordinary code, the server may tell it all in its only record. */
export const infoOf = (type: string, { mdata, ldata }: CodeDetail): CodeInfo => ({
  ...(type === '1' && ldata?.[0]),
  ...mdata?.qrCodeBaseInfo,
})

/** An app for which the server has nothing begins with a text page. */
export function draftOf(type: string, { mdata, ldata = [] }: CodeDetail): CodeDraft {
  const [first] = ldata
  const info = infoOf(type, { mdata, ldata })
  return {
    remark: info.remark ?? '',
    owner: ownerOf({ ...info, inviteCode: info.entityInviteCode ?? info.inviteCode }),
    configurations: numbers.map((place) => {
      const found = ldata.find(({ conditionType }) => sameCode(conditionType, place))
      return found
        ? {
            ...overEmpty(newConfiguration(place), found),
            conditionType: place,
            targetType: String(found.targetType),
            qrCodeActionDtoList: readSteps(found.qrCodeActionDtoList, place),
            ...waysOf(place),
          }
        : newConfiguration(place)
    }),
    contentDto: first?.contentDto ?? { ...emptyContent(), text: first?.qrCodeContent ?? '' },
  }
}

/** What both kinds of codes send of their own. */
export function bodyOf(type: string, draft: CodeDraft): object {
  const { owner, remark, configurations, contentDto, bound } = draft
  const info = { ...owner, remark }
  if (type === '1') return { ...owner, contentDto, qrCodeContent: codeText(contentDto) }
  return {
    ...info,
    ...(bound && { createType: 2, qrCodeUrl: bound.qrCodeUrl }),
    configurationList: configurations.map((configuration) => ({
      ...configuration,
      ...info,
      qrCodeActionDtoList: configuration.targetType === '6' ? configuration.qrCodeActionDtoList : [],
    })),
  }
}

/** In each app. What they say is about fields whose names begin with its number. */
export const codeChecks = (type: string, { configurations, contentDto }: CodeDraft): Checks =>
  type === '1'
    ? contentChecks(contentDto)
    : configurations.map((configuration) => {
        const { conditionType: value } = configuration
        const [failed, text, field] = deedCheck(configuration, value)
        return [failed, `${placeName({ value, label: labelOf(places, value) })}：${text}`, field]
      })

/** Where else a code could do the same. A link to WeChat goes another way from each app. */
export const placesFor = ({ conditionType, targetType, qrCodeActionDtoList = [] }: Configuration) =>
  places
    .filter(({ value }) => value !== conditionType)
    .filter(({ targets, steps }) =>
      targetType === '6'
        ? qrCodeActionDtoList.every((step) => isOneOf(step.targetType, steps))
        : targetType !== '20' && isOneOf(targetType, targets),
    )
    .map((place) => ({ ...place, label: placeName(place) }))

/** Lets a code do the same in other apps. */
export function copyTo(chosen: Code[], from: Configuration, configurations: Configuration[]): void {
  for (const configuration of configurations) {
    const { conditionType, createType } = configuration
    if (!isOneOf(conditionType, chosen)) continue
    const copy = deepClone(from)
    const ways = waysOf(conditionType)
    copy.qrCodeActionDtoList?.forEach((step) => Object.assign(step, ways))
    Object.assign(configuration, copy, { conditionType, createType, ...ways })
  }
}
