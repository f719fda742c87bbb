/*
 * Holds a table of the kinds of reply, where a row joins a code to its editor, its check and its
 * preview. Check and preview both read the same ReplyContent, but each row takes just its own part
 * of it. A check gives pairs of a condition that is true when something is wrong and the message
 * for it. Rows without an editor have neither check nor preview.
 */
import { h, type Component, type VNodeChild } from 'vue'
import { sameCode, type CodeRow } from '@/common/codes'
import ZnbThumb from '@/components/znb-thumb/znb-thumb.vue'
import type { Checks } from '@/composables/checks'
import CardContent from './CardContent.vue'
import { fieldChecks } from './destinations'
import PictureContent from './PictureContent.vue'
import type { ReplyContent } from './reply'
import SmartContent from './SmartContent.vue'
import { cardFields, PLAIN } from './targets'
import TextContent from './TextContent.vue'

export interface ReplyType extends CodeRow {
  /** Edits its part of the content; without one, the type is for customers who pay for it. */
  editor?: Component
  check?: (content: ReplyContent) => Checks
  /** What stands in the bubble, if there is anything. */
  preview?: (content: ReplyContent) => VNodeChild
}

/** What can be answered: whoever adds a type adds a row. */
export const replyTypes: readonly ReplyType[] = [
  {
    value: '0',
    label: '文字',
    editor: TextContent,
    check: ({ textContent }) => [[!textContent, '请输入内容']],
    preview: ({ textContent }) => textContent,
  },
  {
    value: '1',
    label: '智能文字',
    editor: SmartContent,
    // A missing list and an empty one fail alike.
    check: ({ smartTextMsgList }) => [[!smartTextMsgList?.length, '请输入内容']],
    // Pieces that do something when tapped are set in em, plain ones stay bare text.
    preview: ({ smartTextMsgList }) =>
      smartTextMsgList?.length &&
      smartTextMsgList.map(({ type, content }) => (sameCode(type, PLAIN) ? content : h('em', content))),
  },
  {
    value: '2',
    label: '图文',
    editor: CardContent,
    // Just the first card counts. Without one, an empty object is checked instead, so that the
    // required fields are found missing rather than the check breaking.
    check: ({ graphicTextMessageList }) => {
      const card = graphicTextMessageList?.[0] ?? {}
      return fieldChecks(cardFields(card), card)
    },
    // Taking the first of a slice gives undefined both for no list and for an empty one, so
    // nothing is drawn then. The i element stays without a picture.
    preview: ({ graphicTextMessageList }) =>
      graphicTextMessageList
        ?.slice(0, 1)
        .map(({ title, description, imgUrl }) => [
          h('strong', title),
          h('div', [h('p', description), h('i', imgUrl && h(ZnbThumb, { url: imgUrl }))]),
        ])[0],
  },
  {
    value: '3',
    label: '图片',
    editor: PictureContent,
    check: ({ mediaUrl }) => [[!mediaUrl, '请上传图片']],
  },
  { value: '4', label: '视频' },
  { value: '5', label: '音频' },
]
