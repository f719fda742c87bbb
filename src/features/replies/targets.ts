/*
 * Lists what a tapped piece of a smart text or a card can lead to, as rows that pair a code with a
 * function giving the form fields for it. The fields are built from the target that is being
 * edited, since the ones for opening an app depend on it. For cards, cardFields looks up the row
 * of the chosen code and puts its fields after those that cards have in common. Pages, pictures,
 * mini programs and apps take their fields from shared helpers, so both lists ask for them alike.
 */
import { rowOf, type Code, type CodeRow } from '@/common/codes'
import type { FormFields } from '@/components/znb-fields/fields'
import { line, lines, miniProgram, openApp, page, picture } from './destinations'
import type { ReplyTarget } from './reply'

/* What a tap on a text or a card in a message does. */

type Name = keyof ReplyTarget

export interface Target extends CodeRow {
  fields: (target: ReplyTarget) => FormFields<ReplyTarget>
}

/* ---- pieces of a smart text ---- */

const MOST = 600
/**
 * Sets keepsBlanks for content alone, the text shown in the message; links and automatic replies
 * go without it.
 */
const words = (name: Name, label: string, missing: string, maxlength?: number) =>
  lines(name, label, {
    required: true,
    missing,
    maxlength,
    placeholder: `请输入文字，最多不超过${MOST}字`,
    keepsBlanks: name === 'content',
  })
/**
 * One field object stands in the rows of several types, so changing it in place would change them
 * all.
 */
const shown = words('content', '显示文字', '请输入显示文字', MOST)
const ON_PAGE = '最多16字'

/**
 * The preview of smart texts compares with this code, too: pieces of other types are set off from
 * plain text there.
 */
export const PLAIN = '10'

export const segmentTypes: readonly Target[] = [
  { value: PLAIN, label: '普通文字', fields: () => [words('content', '文字', '请输入显示文字')] },
  {
    value: '9',
    label: '互动文字',
    fields: () => [
      words('content', '显示文字', '请输入显示文字'),
      words('autoReplyContent', '自动回复文字', '请输入回复内容', MOST),
    ],
  },
  { value: '2', label: '链接文字', fields: () => [shown, words('webLink', '链接', '请输入链接', MOST)] },
  {
    value: '4',
    label: '二维码页',
    fields: () => [
      shown,
      lines('qrCodeContent', '二维码内容', {
        placeholder: '请输入二维码',
        required: true,
        missing: '请输入二维码内容',
        scan: true,
      }),
      ...page(ON_PAGE),
    ],
  },
  {
    value: '3',
    label: '图片页',
    fields: () => [
      shown,
      picture('showImgUrl', '设置图片', { required: true, missing: '请输入图片链接' }),
      ...page(ON_PAGE),
    ],
  },
  {
    value: '7',
    label: '微信小程序',
    fields: () => [
      shown,
      ...miniProgram,
      { type: 'flag', name: 'tryRedirect', label: '尝试消息中直接跳转', on: '1', off: '0' },
    ],
  },
  { value: '11', label: '打开app', fields: (segment) => [shown, ...openApp(segment)] },
]

/** A new one: apps are found in their stores, unless said otherwise. */
export const newSegment = (type: Code): ReplyTarget => ({
  type,
  content: '',
  androidDownloadType: '0',
  iosDownloadType: '0',
})

/* ---- cards ---- */

const ON_CARD_PAGE = '页面中一行展示16个字，居中展示'

/**
 * These rows have no field for a shown text, as a card brings its own title and description.
 */
export const cardTargets: readonly Target[] = [
  {
    value: '2',
    label: '链接',
    fields: () => [
      lines('webLink', '输入链接', { placeholder: '请输入链接', required: true, missing: '请输入跳转链接' }),
    ],
  },
  {
    value: '4',
    label: '二维码',
    fields: () => [
      lines('qrCodeContent', '请扫描二维码', {
        placeholder: '请输入二维码文本内容或直接使用输入框右上角的扫一扫',
        required: true,
        missing: '请输入二维码内容',
        scan: true,
      }),
      ...page(ON_CARD_PAGE),
    ],
  },
  {
    value: '3',
    label: '图片',
    fields: () => [
      picture('showImgUrl', '设置图片', { required: true, missing: '请输入或者上传图片链接' }),
      ...page(ON_CARD_PAGE),
    ],
  },
  { value: '7', label: '微信小程序', fields: () => miniProgram },
  {
    value: '11',
    label: '打开App',
    /* Cards are saved without them, too. */
    fields: (card) => openApp(card).map((field) => ({ ...field, required: false })),
  },
]

/** What the page behind the card shows belongs to the target before. */
const startTarget = (card: ReplyTarget): void =>
  void Object.assign(card, {
    pageTitle: '',
    pageTextContent: '',
    showImgUrl: '',
    androidDownloadType: '0',
    iosDownloadType: '0',
  })

/**
 * The type chooser and the lookup share the same targets, so a caller that passes its own list
 * gets matching choices and fields. With type '2', the four common fields are followed by webLink;
 * with no type, or one that isn't in the list, they stand alone. The list has to be built again
 * when the type changes.
 */
export const cardFields = (card: ReplyTarget, targets = cardTargets): FormFields<ReplyTarget> => [
  line('title', '标题', { required: true, tips: '最多可输入25个汉字' }),
  lines('description', '描述', { required: true, tips: '最多可输入100个汉字' }),
  lines('imgUrl', '图片链接(选填)', {
    tips: '图片链接,支持JPG,PNG格式。较好的效果为大图360*200，小图200*200',
  }),
  {
    type: 'choice',
    name: 'type',
    label: '点击跳转目标',
    options: targets,
    changed: startTarget,
    required: true,
    missing: '请选择跳转目标类型',
  },
  ...(rowOf(targets, card.type)?.fields(card) ?? []),
]
