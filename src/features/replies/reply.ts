import type { Code } from '@/common/codes'

/* What a WeChat account answers by itself: to somebody who scans a code of its, who begins to follow it, or who writes a
   keyword. */

/** Where a tap on a text or a card in a message leads. `type` says which of the rest count; the rest stays as it is. */
export interface ReplyTarget {
  type?: Code
  webLink?: string
  qrCodeContent?: string
  /** Of the page that it leads to, as are its title and text. */
  showImgUrl?: string
  pageTitle?: string
  pageTextContent?: string

  weChatMiniProgramAppId?: string
  weChatMiniProgramOriginalId?: string
  weChatMiniProgramName?: string
  weChatMiniProgramPath?: string
  weChatMiniProgramQRCode?: string
  weChatMiniProgramShortUrl?: string
  weChatMiniProgramImgUrl?: string
  /** "1": the message itself leads there, without a page in between. */
  tryRedirect?: Code

  appName?: string
  buttonText?: string
  /** "0" by a search in the store, "1" by a link. */
  androidDownloadType?: Code
  androidSearchKeyword?: string
  androidDownloadLink?: string
  iosDownloadType?: Code
  iosSearchKeyword?: string
  iosDownloadLink?: string
  appIcon?: string
  appSchema?: string

  /** The server's, for what it has stored. */
  accessHandleModeNo?: string | null
}

/** A piece of a smart text: plain, or to be tapped. */
export interface Segment extends ReplyTarget {
  content?: string
  /** Sent in the name of whoever taps it. */
  autoReplyContent?: string
}

/** A message with a picture, tapped as a whole. */
export interface Graphic extends ReplyTarget {
  title?: string
  description?: string
  imgUrl?: string
}

/** What is answered, by its type; see `replyTypes`. */
export interface ReplyContent {
  textContent?: string
  smartTextMsgList?: Segment[] | null
  /** One. */
  graphicTextMessageList?: Graphic[] | null
  /** A picture among the account's own material. */
  mediaUrl?: string
  mediaId?: string
}

export interface Reply extends ReplyContent {
  number?: string
  type: Code
  /** "1" on, "0" off. */
  status: Code
  keywords?: string[] | null
  /** In seconds. What the user has typed stays a text, so that "0" is a delay. */
  delayTime?: number | string | null
}

/** All replies of an account or a code, each list in the order in which they are sent. */
export interface Replies {
  replyMsgListAfterScanQRCode?: Reply[] | null
  replyMsgListAfterSubscribe?: Reply[] | null
  replyMsgListAfterKeywords?: Reply[] | null
}

/** The older kind, of which there is one for each occasion. */
export interface OlderReply extends ReplyContent {
  status: Code
  /** 1 after a scan, 0 after somebody has begun to follow. */
  eventType: Code
  replyMessageType: Code
}

export interface OlderReplies {
  replyAfterScanQRCode?: OlderReply
  replyAfterSubscribe?: OlderReply
}
