import type { Code } from '@/common/codes'
import type { Destination } from './destinations'

/* What a WeChat account answers by itself: to somebody who scans a code of its, who begins to follow it, or who writes a
   keyword. */

/** A piece of a smart text, or a card. `type` says where a tap on it leads, and which fields count; the rest stays. */
export interface ReplyTarget extends Destination {
  type?: Code
  /** What stands in the text. */
  content?: string
  /** Sent in the name of whoever taps it. */
  autoReplyContent?: string

  /* Of a card. */
  title?: string
  description?: string
  imgUrl?: string

  /** "1": the message itself leads there, without a page in between. */
  tryRedirect?: Code
  /** The server's, for what it has stored. */
  accessHandleModeNo?: string | null
}

/** What is answered, by its type; see `replyTypes`. */
export interface ReplyContent {
  textContent?: string
  smartTextMsgList?: ReplyTarget[]
  /** One. */
  graphicTextMessageList?: ReplyTarget[]
  /** A picture among the account's own material. */
  mediaUrl?: string
  mediaId?: string
}

export interface Reply extends ReplyContent {
  number?: string
  type: Code
  /** "1" on, "0" off. */
  status: Code
  keywords?: string[]
  /** In seconds. What the user has typed stays a text, so that "0" is a delay. */
  delayTime?: number | string
}

/** All replies of an account or a code, each list in the order in which they are sent. */
export interface Replies {
  replyMsgListAfterScanQRCode?: Reply[]
  replyMsgListAfterSubscribe?: Reply[]
  replyMsgListAfterKeywords?: Reply[]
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
