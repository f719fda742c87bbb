import type { UploadWatch } from '@/common/api/files'
import { rowOf, sameCode, type Code, type CodeRow } from '@/common/codes'
import { isOnTheWeb, isWebAddress } from '@/common/tools/webView'
import { isValueField, missingFields, type FormField, type FormFields } from '@/components/znb-fields/fields'
import { uploadPublicPicture } from '@/components/znb-upload/upload'
import type { Checks } from '@/composables/useForm'
import type { ReplyTarget } from './reply'

/* What a tap on a text or a card in a message does: the fields that each target wants. */

type Field = FormField<ReplyTarget>
type Name = keyof ReplyTarget
type More = Partial<Extract<Field, { type: 'textarea' }>>

const line = (name: Name, label: string, more: More = {}) =>
  ({ type: 'text', name, label, placeholder: `请输入${label.replace('(选填)', '')}`, ...more }) as Field
const lines = (name: Name, label: string, more: More = {}) =>
  ({ ...line(name, label, more), type: 'textarea' }) as Field

const anySize = (file: File, watch: UploadWatch) => uploadPublicPicture(file, { ...watch, limit: Infinity })
const picture = (name: Name, label: string, more: Partial<Extract<Field, { type: 'picture' }>> = {}) =>
  ({ type: 'picture', linkable: true, upload: anySize, name, label, ...more }) as Field

const page = (tips: string): Field[] => [
  line('pageTitle', '页面标题(选填)'),
  lines('pageTextContent', '页面文案(选填)', { tips }),
]

const HELP = '如果不知道如何填写，请联系客服'
const miniProgram: Field[] = [
  line('weChatMiniProgramAppId', '微信小程序APPID', {
    required: true,
    missing: '请输入小程序APPID',
    help: HELP,
  }),
  line('weChatMiniProgramOriginalId', '微信小程序账号原始ID', {
    ...{ placeholder: '请输入微信小程序原始ID', required: true, missing: '请输入小程序原始ID', help: HELP },
  }),
  line('weChatMiniProgramName', '微信小程序名称', { required: true, missing: '请输入小程序名称' }),
  line('weChatMiniProgramPath', '微信小程序路径(选填)', { help: HELP }),
  lines('weChatMiniProgramQRCode', '微信小程序二维码(选填)', { scan: true }),
  lines('weChatMiniProgramShortUrl', '微信小程序短链(选填)', { help: HELP }),
  lines('weChatMiniProgramImgUrl', '微信小程序图片链接(选填)'),
]

const systems = {
  android: {
    label: 'Android下载方式',
    store: '应用商店搜索',
    search: '请输入Android应用商店搜索关键词',
    link: '请输入Android下载链接',
  },
  ios: {
    label: 'iOS下载方式',
    store: 'App Store搜索',
    search: '请输入IOS AppStore搜索关键词',
    link: '请输入IOS下载链接',
  },
}
function download(target: ReplyTarget, system: keyof typeof systems): (Field | false)[] {
  const { label, store, search, link } = systems[system]
  const way = target[`${system}DownloadType`]
  const options = { 0: store, 1: '链接下载' }
  return [
    { type: 'choice', name: `${system}DownloadType`, label, options, required: true, missing: false },
    sameCode(way, 0) &&
      line(`${system}SearchKeyword`, '搜索关键词', {
        placeholder: '请输入搜索关键词',
        required: true,
        missing: search,
      }),
    sameCode(way, 1) && lines(`${system}DownloadLink`, '下载链接', { required: true, missing: link }),
  ]
}
const openApp = (target: ReplyTarget): (Field | false)[] => [
  line('appName', 'APP名称', { required: true, missing: '请输入App名字' }),
  line('buttonText', '按钮文字', {
    ...{ placeholder: '最多可输入14个字', required: true, missing: '请输入按钮名字' },
  }),
  ...download(target, 'android'),
  ...download(target, 'ios'),
  picture('appIcon', 'APP图标(选填)', { upload: uploadPublicPicture }),
  ...page(''),
  picture('showImgUrl', '正文图片(选填)', { upload: uploadPublicPicture }),
  line('appSchema', 'APP自动唤起scheme路径(选填)', { placeholder: '请输入scheme路径' }),
]

export interface Target extends CodeRow {
  fields: (target: ReplyTarget) => FormFields<ReplyTarget>
}

/* ---- pieces of a smart text ---- */

const MOST = 600
const words = (name: Name, label: string, missing: string, maxlength?: number) =>
  lines(name, label, { required: true, missing, maxlength, placeholder: `请输入文字，最多不超过${MOST}字` })
const shown = words('content', '显示文字', '请输入显示文字', MOST)
const ON_PAGE = '最多16字'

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
        ...{ placeholder: '请输入二维码', required: true, missing: '请输入二维码内容', scan: true },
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
        ...{ required: true, missing: '请输入二维码内容', scan: true },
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
    /* Marked, no more: cards are saved without them, too. */
    fields: (card) => openApp(card).map((field) => field && ({ ...field, missing: false } as Field)),
  },
]

/** What the page behind the card shows belongs to the target before. */
const startTarget = (card: ReplyTarget): void =>
  void Object.assign(card, {
    ...{ pageTitle: '', pageTextContent: '', showImgUrl: '' },
    ...{ androidDownloadType: '0', iosDownloadType: '0' },
  })

export const cardFields = (card: ReplyTarget, targets = cardTargets): FormFields<ReplyTarget> => [
  line('title', '标题', { required: true, tips: '最多可输入25个汉字' }),
  lines('description', '描述', { required: true, tips: '最多可输入100个汉字' }),
  lines('imgUrl', '图片链接(选填)', {
    tips: '图片链接,支持JPG,PNG格式。较好的效果为大图360*200，小图200*200',
  }),
  {
    ...{ type: 'choice', name: 'type', label: '点击跳转目标', options: targets, changed: startTarget },
    ...{ required: true, missing: '请选择跳转目标类型' },
  },
  ...(rowOf(targets, card.type)?.fields(card) ?? []),
]

/* ---- what is wrong with them ---- */

const LINKS: Name[] = ['webLink', 'androidDownloadLink', 'iosDownloadLink']
const PICTURES: Name[] = ['imgUrl', 'showImgUrl', 'appIcon', 'weChatMiniProgramImgUrl']

/** What is missing, and addresses that lead to no page of the web: strangers will open them. */
export const fieldChecks = <Values extends object>(fields: FormFields<Values>, values: Values): Checks => [
  ...missingFields(fields, values),
  ...fields.filter(isValueField).map(({ name, label }): Checks[number] => {
    const address = values[name] as string | undefined
    const isBad =
      (LINKS.includes(name as Name) && !isWebAddress(address)) ||
      (PICTURES.includes(name as Name) && !isOnTheWeb(address))
    return [address && isBad, `${label.replace('(选填)', '')}不是正确的网址`]
  }),
]
