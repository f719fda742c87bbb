import { usePart } from '@/composables/usePart'
import type { OlderReplies, Replies } from './reply'

const PAGES = '/packageManager1/publicAccount/auto-reply'

/**
 * What an account answers, on its page: `const editReplies = useReplies((replies) => …)`, and then
 * `editReplies(account.replies, account.number)`. Also known as the store `autoReply`.
 */
export function useReplies<About = undefined>(take: (replies: Replies, about: About) => unknown) {
  const edit = usePart<Replies, About>('replies', take)
  return (replies?: Replies | null, publicAccountNo?: string, about?: About): Promise<void> => {
    const {
      replyMsgListAfterScanQRCode = [],
      replyMsgListAfterSubscribe = [],
      replyMsgListAfterKeywords = [],
    } = replies ?? {}
    const all = { replyMsgListAfterScanQRCode, replyMsgListAfterSubscribe, replyMsgListAfterKeywords }
    return edit(`${PAGES}/index`, all, { publicAccountNo }, about)
  }
}

/**
 * The same for a code, which answers to scans only. Its account must not be a subscription account. `whose` tells the codes
 * on a page apart.
 */
export function useScanReplies(take: (replies: Replies) => unknown, whose = '') {
  const edit = usePart<Replies>(`scan replies ${whose}`, take)
  return (replies?: Replies | null, publicAccountNo?: string): Promise<void> => {
    const { replyMsgListAfterScanQRCode = [] } = replies ?? {}
    const query = {
      publicAccountNo,
      needShowReplyTypeValueList: 'replyMsgListAfterScanQRCode',
      replyTypeOption: { replyMsgListAfterScanQRCode: { defaultShowType: 'list' } },
    }
    return edit(`${PAGES}/index`, { replyMsgListAfterScanQRCode }, query)
  }
}

/**
 * The older replies of a code or of one of its actions. For one that opens a link in WeChat, `link` is where to: the
 * reply has it, too.
 */
export function useOlderReplies(take: (replies: OlderReplies) => unknown, whose = '') {
  const edit = usePart<OlderReplies>(`older replies ${whose}`, take)
  return (replies: OlderReplies, link?: string): Promise<void> => {
    const { replyAfterScanQRCode, replyAfterSubscribe } = replies
    const query = link === undefined ? {} : { type: 'openLinkWithWechat', url: link }
    return edit(`${PAGES}/auto-response`, { replyAfterScanQRCode, replyAfterSubscribe }, query)
  }
}
