import type { UploadWatch } from '@/common/api/files'
import type { Code } from '@/common/codes'
import { isOnTheWeb, isWebAddress } from '@/common/tools/webView'
import { isValueField, missingFields, type FormField, type FormFields } from '@/components/znb-fields/fields'
import { uploadPublicPicture } from '@/components/znb-upload/upload'
import type { Checks } from '@/composables/checks'

/* Where a tap on a message leads, or the scan of a code: the fields of each destination. */

export interface Destination {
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
}

/** A field of every record that has one of this name. */
type FieldOf<Name extends string> = FormField<{ [name in Name]?: unknown }>
type Field = FieldOf<keyof Destination>
type More = Partial<Extract<FormField<object>, { type: 'text' }>>

export const line = <Name extends string>(name: Name, label: string, more: More = {}) =>
  ({
    type: 'text',
    name,
    label,
    placeholder: `请输入${label.replace('(选填)', '')}`,
    ...more,
  }) as FieldOf<Name>
export const lines = <Name extends string>(
  name: Name,
  label: string,
  more: More & { keepsBlanks?: boolean } = {},
) => ({ ...line(name, label, more), type: 'textarea' }) as FieldOf<Name>

export const anySize = (file: File, watch: UploadWatch): Promise<{ url: string }> =>
  uploadPublicPicture(file, { ...watch, limit: Infinity })
export const picture = <Name extends string>(
  name: Name,
  label: string,
  more: Partial<Extract<FormField<object>, { type: 'picture' }>> = {},
) => ({ type: 'picture', linkable: true, upload: anySize, name, label, ...more }) as FieldOf<Name>

/** What its page says. */
export const page = (tips = ''): Field[] => [
  line('pageTitle', '页面标题(选填)'),
  lines('pageTextContent', '页面文案(选填)', { tips }),
]

const HELP = '如果不知道如何填写，请联系客服'
export const miniProgram: Field[] = [
  line('weChatMiniProgramAppId', '微信小程序APPID', {
    required: true,
    missing: '请输入小程序APPID',
    help: HELP,
  }),
  line('weChatMiniProgramOriginalId', '微信小程序账号原始ID', {
    placeholder: '请输入微信小程序原始ID',
    required: true,
    missing: '请输入小程序原始ID',
    help: HELP,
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
function download(target: Destination, system: keyof typeof systems): Field[] {
  const { label, store, search, link } = systems[system]
  const name = `${system}DownloadType` as const
  const fields: Record<string, Field> = {
    0: line(`${system}SearchKeyword`, '搜索关键词', {
      placeholder: '请输入搜索关键词',
      required: true,
      missing: search,
    }),
    1: lines(`${system}DownloadLink`, '下载链接', { required: true, missing: link }),
  }
  const field = fields[String(target[name])]
  const options = { 0: store, 1: '链接下载' }
  return [{ type: 'choice', name, label, options }, ...(field ? [field] : [])]
}
export const openApp = (
  target: Destination,
  [appName, buttonText] = ['请输入App名字', '请输入按钮名字'],
): Field[] => [
  line('appName', 'APP名称', { required: true, missing: appName }),
  line('buttonText', '按钮文字', { placeholder: '最多可输入14个字', required: true, missing: buttonText }),
  ...download(target, 'android'),
  ...download(target, 'ios'),
  picture('appIcon', 'APP图标(选填)', { upload: uploadPublicPicture }),
  ...page(),
  picture('showImgUrl', '正文图片(选填)', { upload: uploadPublicPicture }),
  line('appSchema', 'APP自动唤起scheme路径(选填)', { placeholder: '请输入scheme路径' }),
]

/* ---- what is wrong with them ---- */

const LINKS = ['webLink', 'androidDownloadLink', 'iosDownloadLink', 'thirdPartyUrl']
const PICTURES = ['imgUrl', 'showImgUrl', 'appIcon', 'weChatMiniProgramImgUrl', 'avatarUrl']

/** Each sub-code can have an address of its own: the server puts its attribute "${_p1}" there. */
const isAttribute = (address: string) => address.startsWith('${')

/** What is missing, and addresses that lead to no page of the web: strangers will open them. `isLink` allows others. */
export const fieldChecks = <Values extends object>(
  fields: FormFields<Values>,
  values: Values,
  isLink: (address?: string) => boolean = isWebAddress,
): Checks => [
  ...missingFields(fields, values),
  ...fields.filter(isValueField).map(({ name, label }): Checks[number] => {
    const address = values[name] as string | undefined
    const isBad =
      (LINKS.includes(name) && !isLink(address)) || (PICTURES.includes(name) && !isOnTheWeb(address))
    return [address && isBad && !isAttribute(address), `${label.replace('(选填)', '')}不是正确的网址`, name]
  }),
]
