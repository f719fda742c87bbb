import { existing, get } from '@/common/api/base'
import { usePart } from '@/composables/usePart'
import type { OlderReplies, Replies } from './reply'

/** The replies of an account, which may have none yet; an answer that doesn't say so is none. */
export async function getReplies<All extends object>(conditions: object): Promise<All> {
  const path = '/weChatAccount/getPublicAccountReplyMessageDetail'
  const { mdata } = await get<{ mdata?: All }>(path, conditions)
  return mdata ?? existing<All>(mdata)
}

const PAGES = '/packageManager1/publicAccount/auto-reply'

/**
 * What a code answers, to scans only: `const editReplies = useScanReplies((replies) => …)`, and then
 * `editReplies(code.replies, account.number)`. Its account must not be a subscription account. `whose` tells the codes on a
 * page apart.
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
