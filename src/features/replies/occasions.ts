import { rowOf, type CodeRow } from '@/common/codes'
import type { Checks } from '@/composables/checks'
import type { Replies, Reply } from './reply'
import { replyTypes } from './types'
import { overEmpty } from '@/common/tools/draft'
import { deepClone } from '@/common/tools/utils'

/** When an account answers: a list of its replies, as the page of replies shows it in a tab. */
export interface Occasion extends CodeRow {
  value: keyof Replies
  hasKeywords?: boolean
  /** In seconds. */
  maxDelayTime?: number
  /** How many take effect; more can be written. */
  maxReplyLength?: number
  /** The tab begins with the list of its replies, or else in the first of them. */
  defaultShowType?: 'list' | 'detail'
  /** Which one that is. */
  showDetailIndex?: number
}

export const occasions: readonly Occasion[] = [
  {
    value: 'replyMsgListAfterScanQRCode',
    label: '扫码后回复',
    maxDelayTime: 60,
    maxReplyLength: 4,
    defaultShowType: 'detail',
  },
  {
    value: 'replyMsgListAfterSubscribe',
    label: '关注后回复',
    maxDelayTime: 60,
    defaultShowType: 'detail',
  },
  {
    value: 'replyMsgListAfterKeywords',
    label: '关键词回复',
    hasKeywords: true,
    maxDelayTime: 48 * 3600,
    defaultShowType: 'list',
  },
]

export const MOST_KEYWORDS = 20

export const isDelayed = ({ delayTime }: Reply): boolean => ![0, '', null, undefined].includes(delayTime)

const newReply = (): Reply => ({
  type: '0',
  status: '1',
  keywords: [],
  textContent: '',
  smartTextMsgList: [],
  graphicTextMessageList: [],
  mediaUrl: '',
  mediaId: '',
})

/** A copy to edit. */
export const draftOf = (reply?: Reply): Reply => ({
  ...overEmpty(newReply(), deepClone(reply)),
  delayTime: reply && isDelayed(reply) ? reply.delayTime : 0,
})

export function replyChecks(reply: Reply, { hasKeywords, maxDelayTime = 24 * 3600 }: Occasion): Checks {
  const type = rowOf(replyTypes, reply.type)
  const most = maxDelayTime > 3600 ? `${maxDelayTime / 3600}小时` : `${maxDelayTime}秒`
  return [
    [!type, '请选择类型'],
    [!type?.editor, '选择的类型暂不支持'],
    [hasKeywords && !reply.keywords?.length, '请输入关键词'],
    [hasKeywords && reply.keywords?.some((word) => !word), '请输入正确的关键词'],
    [reply.delayTime === '', '请输入回复时间', 'delay'],
    [Number(reply.delayTime) > maxDelayTime, `最多不超过${most}`, 'delay'],
    [Number(reply.delayTime) < 0, '请输入正确的回复时间', 'delay'],
    ...(type?.check?.(reply) ?? []),
  ]
}
