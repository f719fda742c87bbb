import { rowOf, sameCode, type Code, type CodeRow } from '@/common/codes'
import { settings } from '@/common/settings'
import { deepClone } from '@/common/tools/utils'
import { isValueField } from '@/components/znb-fields/fields'
import type { Checks } from '@/composables/checks'
import type { OlderReplies, OlderReply, ReplyContent, ReplyTarget } from './reply'
import { segmentTypes } from './targets'
import { replyTypes } from './types'

/* The older kind of replies: one after a scan and one for new followers, each of them a text, a smart text or a card. */

export const olderOccasions: CodeRow[] = [
  { value: '1', label: '扫码后回复' },
  { value: '0', label: '关注后回复' },
]

export const nameOf = (eventType: Code): keyof OlderReplies =>
  sameCode(eventType, 0) ? 'replyAfterSubscribe' : 'replyAfterScanQRCode'

/** Types that were announced and never came have no editor here. */
export const olderTypes = replyTypes.slice(0, 5)
export const isWritable = (type: Code): boolean => ['0', '1', '2'].includes(String(type))

/** The segments of older replies, which never lead anywhere by themselves. */
export const olderSegmentTypes = segmentTypes.map((type) => ({
  ...type,
  fields: (segment: ReplyTarget) =>
    type.fields(segment).filter((field) => !isValueField(field) || field.name !== 'tryRedirect'),
}))

const SITE = 'https://www.example.com'
const plain = (content: string): ReplyTarget => ({ type: '10', content })

/** Shows what a smart text can do. */
const sample = (): ReplyTarget[] => [
  plain('这里是普通文字，可输入文字\n文字可换行'),
  plain('\n点击打开👉'),
  { type: '2', content: '示例网站', webLink: SITE },
  plain('\n点击显示👉'),
  { type: '4', content: '示例二维码', qrCodeContent: `${SITE}/code` },
  plain('\n点击显示👉'),
  { type: '3', content: '示例图标', showImgUrl: `${SITE}/icon.png` },
  plain('\n点击打开👉'),
  {
    type: '7',
    content: '示例小程序',
    weChatMiniProgramName: settings.brand,
    weChatMiniProgramOriginalId: 'gh_000000000000',
    weChatMiniProgramAppId: 'wx0000000000000000',
  },
  plain('\n点击打开👉'),
  {
    type: '11',
    content: '示例app',
    appName: settings.brand,
    buttonText: `点击打开${settings.brand}`,
    androidDownloadType: '1',
    androidDownloadLink: `${SITE}/app.apk`,
    iosDownloadType: '1',
    iosDownloadLink: `${SITE}/ios`,
  },
  plain('\n点击👉'),
  { type: '9', content: '互动文字', autoReplyContent: '示例留言' },
  plain('，可自动留言'),
]

/** With a link, a smart text that leads there. */
export const firstSegments = (link?: string): ReplyTarget[] =>
  link === undefined ? sample() : [{ type: '2', content: '点击打开', webLink: link }]

/** What in a reply opens a link. */
export function linkIn(reply?: OlderReply): ReplyTarget | undefined {
  const { replyMessageType, smartTextMsgList, graphicTextMessageList } = reply ?? {}
  const lists = { 1: smartTextMsgList, 2: graphicTextMessageList } as Record<string, ReplyTarget[] | null>
  return lists[String(replyMessageType)]?.find(({ type }) => sameCode(type, 2))
}

/** The draft of a reply. If a scan opens a link in WeChat, its reply leads there, too. */
export function olderDraft(replies: OlderReplies, eventType: Code, link?: string): OlderReply {
  const known = deepClone(replies[nameOf(eventType)])
  const draft: OlderReply = {
    replyMessageType: link === undefined ? '0' : '1',
    ...known,
    textContent: known?.textContent ?? '',
    smartTextMsgList: known ? (known.smartTextMsgList ?? []) : firstSegments(link),
    graphicTextMessageList: known?.graphicTextMessageList?.length
      ? known.graphicTextMessageList
      : [{ type: '2' }],
    status: known ? (known.status ?? 0) : 1,
    eventType: Number(eventType),
  }
  const target = link && sameCode(eventType, 1) && linkIn(draft)
  if (target) target.webLink = link
  return draft
}

/** What the server has made of the parts counts only as long as they stay as they were `before`. */
export function olderReplyOf(draft: OlderReply, before?: ReplyContent): OlderReply {
  const { status, eventType, replyMessageType, textContent } = draft
  const partOf = (type: number, name: 'smartTextMsgList' | 'graphicTextMessageList') => {
    const list = sameCode(replyMessageType, type) ? (draft[name] ?? []) : []
    const isSame = JSON.stringify(list) === JSON.stringify(before?.[name])
    return isSame ? list : list.map((part) => ({ ...part, accessHandleModeNo: null }))
  }
  return {
    status,
    eventType,
    replyMessageType,
    ...(sameCode(replyMessageType, 0) && { textContent }),
    smartTextMsgList: partOf(1, 'smartTextMsgList'),
    graphicTextMessageList: partOf(2, 'graphicTextMessageList'),
  }
}

export const olderChecks = (reply: OlderReply): Checks => [
  [!isWritable(reply.replyMessageType), '请联系客服升级高级功能！'],
  [sameCode(reply.replyMessageType, 1) && !reply.smartTextMsgList?.length, '请添加内容'],
  ...(rowOf(replyTypes, reply.replyMessageType)?.check?.(reply) ?? []),
]
