import { get } from '@/common/api/base'
import type { Code, Flag } from '@/common/codes'
import { copy } from '@/actions/copy'
import type { Destination } from '@/features/replies/destinations'
import type { OlderReply, Replies } from '@/features/replies/reply'

/* A flexible code does something of its own in each app that scans it; an ordinary one only holds a content. */

export const codeKinds = { 0: '灵活码', 1: '普通码' }

/** A WeChat ID or group, of which a code shows one after the other. */
export interface Contact {
  /** The server's; a new one has none. */
  number?: string
  /** What its own code holds. */
  qrCodeUrl: string
  name: string
  /** "0" personal, "1" enterprise. */
  type: string
  avatarUrl?: string
  gender?: string
  expireTime?: string
  maxScanUserCount: string
  /** By kind: "1" a WeChat ID, "2" a phone number, "0" none. */
  contactMap?: Record<string, string>
  pageTitle?: string
  pageTextContent?: string
  /** How many people have come through it. */
  scanQRCodeRecordCount?: number
}

/** One of the buttons of 单选页. */
export interface Option {
  optionName: string
  optionCode: string
  fillColor: string
  borderColor: string
  textColor: string
}

/**
 * What a scan does (`targetType`, see `targets`), with what the different targets need for it. What belongs to another
 * target stays in the record.
 */
export interface Deed extends Destination {
  targetType: string
  /** "1" on, "2" off. */
  safetyVerificationFlag?: string
  textCopyButtonFlag?: number
  textCopyButtonDescription?: string

  accountNo?: string
  accountName?: string
  publicAccountName?: string
  memberAccountName?: string
  /** "1" a subscription account, which can't reply to scans. */
  publicAccountType?: string
  /** What the account answers to a scan. */
  replyMsgConfig?: Replies | null
  /* The same, as older replies. */
  replyAfterScanQRCode?: OlderReply
  replyAfterSubscribe?: OlderReply
  autoReplyDtoList?: OlderReply[]
  /** For those who don't follow the account yet. */
  pageTextContentOther?: string
  /** "1": whoever scans doesn't become a user. */
  registerUserType?: string
  weChatPublicAuthorizationType?: string

  /** An Alipay mini program: "0" by its id, "1" by its code. */
  configType?: string
  appId?: string
  name?: string
  pagePath?: string
  query?: string
  qrCode?: string

  sellerProductNo?: string
  sellerProductImgUrl?: string
  sellerProductTitle?: string
  sellerProductAmount?: Code
  sellerProductSkuCommentList?: string[]
  sellerProductSkuNo?: string
  shopClientNo?: string
  shopClientName?: string

  /** "0" through a mini program, an article and an account, "1" through the mini program only. */
  transferMode?: string
  transferMiniProgramNo?: string
  transferMiniProgramName?: string
  transferArticleNo?: string
  transferArticleName?: string

  accountList?: Contact[]
  /* The other kind, while the one is chosen. */
  accountListForPeople?: Contact[]
  accountListForGroup?: Contact[]
  preventDuplicateAdd?: string
  showInTurn?: string

  thirdPartyToken?: string
  thirdPartyUrl?: string
  singlePageOptionList?: Option[]

  /** The steps of 高级功能. */
  qrCodeActionDtoList?: Step[]
}

/** Without it, a step is left out. */
export interface Precondition {
  /** "0" whether the user follows the account, "1" a variable. */
  type: string
  /** "0" they don't, "1" either. */
  status?: string
  variablesKey: string
  /** A pattern. */
  variablesValue: string
}

export interface Step extends Deed {
  actionNo: number
  qrCodePreconditionList?: Precondition[]
}

/** Of a code's owner, as the code tells it. */
export interface CodeOwner {
  entityType?: string
  entityNo?: string
  inviteCode?: string
  entityInviteCode?: string
  entityNickname?: string
}

/** What a flexible code does in one app (`conditionType`, see `places`). */
export interface Configuration extends Deed, CodeOwner {
  conditionType: string
  needConfirm?: boolean
  terminalType?: string
  createType?: number
  remark?: string
  numberStr?: string
  /** The short number that its address ends with. */
  code?: string
  qrCodeUrl?: string
  qrCodeImageUrl?: string
  createTimeStr?: string
  updateTimeStr?: string
  createUserInviteCode?: string
  createUserNickname?: string
}

/** What belongs to the code as a whole. */
export interface CodeInfo extends CodeOwner {
  remark?: string
  /** On in the recycle bin. */
  recycleFlag?: Flag
  childQRCodeAmount?: number
  latestRecordTime?: string
  recordCount?: number
}

const logged = { pictureLink: 0, picture: 1, link: 2 }

/** The server counts what leaves a code: `code` is its short number. */
export const logDownload = (what: keyof typeof logged, code?: string): unknown =>
  get('/qrCode/recordDownloadQRCodeLog', { qrCodeNo: code, type: String(logged[what]) }, { background: true })

/** Copies the address of a code, or of its picture. */
export function copyLink(link: string, code?: string, what: 'link' | 'pictureLink' = 'link'): void {
  void copy(link)
  void logDownload(what, code)
}
