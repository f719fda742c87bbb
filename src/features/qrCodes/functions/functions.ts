import { isOn, sameCode, type CodeRow } from '@/common/codes'
import { isAlipayLink, isWebAddress } from '@/common/tools/webView'
import { overEmpty } from '@/common/tools/draft'
import { settings } from '@/common/settings'
import { missingFields, type FormField, type FormFields } from '@/components/znb-fields/fields'
import { uploadPublicPicture } from '@/components/znb-upload/upload'
import {
  anySize,
  fieldChecks,
  line,
  lines,
  miniProgram,
  openApp,
  page,
  picture,
} from '@/features/replies/destinations'
import { firstFault, type Checks } from '@/composables/checks'
import type { Deed, Option, Step } from '../code'
import { isBrowser, target } from '../targets'
import { noGoods } from './goods'

/* What each function needs, be it all that a code does in an app or a step of 高级功能. */

interface Host {
  /** Where the code is scanned (`conditionType`). */
  place: string
  step: boolean
}
interface CodeFunction {
  fields?: (deed: Deed, host: Host) => FormFields<Deed>
  /** What tells it from others of its kind, in a list. */
  summary?: (deed: Deed) => string | undefined
  /** What its links may be, besides pages of the web. */
  isLink?: (address?: string) => boolean
  /** Has no safety check to show: ever, or as a step. */
  unchecked?: true | 'step'
  /** Keeps its contacts while those of the other kind are shown. */
  keeper?: 'accountListForPeople' | 'accountListForGroup'
}

/** Drawn by a component of its own, see `DeedFields`. */
const part = (name: keyof Deed, label: string, missing?: string): FormField<Deed> => ({
  type: 'slot',
  name,
  label,
  ...(missing && needed(missing)),
})
const needed = (missing: string) => ({ required: true, missing })

const link = lines('webLink', '输入链接', { placeholder: '请输入链接', ...needed('请输入链接') })
const registration: FormField<Deed> = {
  type: 'choice',
  name: 'registerUserType',
  label: '注册用户选项',
  required: true,
  options: { 1: '不注册', 2: '注册用户' },
}
const textsOfAccount: FormField<Deed>[] = [
  line('pageTitle', '页面标题(选填)'),
  lines('pageTextContent', '页面文案“已关注”(选填)'),
  lines('pageTextContentOther', '页面文案“未关注”(选填)'),
]
const scanReplies = ({ publicAccountType }: Deed) =>
  !sameCode(publicAccountType, 1) && part('replyMsgConfig', '扫码后回复(可选)')

const transferModes: CodeRow[] = [
  { value: '0', label: '高级中转' },
  { value: '1', label: '普通中转' },
]
const TRANSFERS = `高级中转：高级跳转支持任何域名且功能不设限

普通中转：
1)该链接的域名已添加到中转小程序的业务域名列表中(链接中的图片不支持长按识别)
或者
2)该链接是公众号文章且公众号已绑定中转小程序(链接中的图片可支持长按识别)`

const toLink: CodeFunction = { fields: () => [link], summary: ({ webLink }) => webLink, unchecked: true }

const contacts = (what: string): CodeFunction => ({
  fields: () => [
    part('accountList', `${what}列表`),
    {
      type: 'choice',
      name: 'preventDuplicateAdd',
      label: '防止重复添加',
      options: { 0: '关闭', 1: '打开' },
      ...needed('请选择重复添加类型'),
    },
    {
      type: 'choice',
      name: 'showInTurn',
      label: '展示模式',
      options: { 0: '优先模式', 1: '循环展示' },
      ...needed('请选择展示模式'),
    },
  ],
  summary: ({ accountList = [] }) => `${accountList.length}个${what}`,
})

/** By `targetType`. Their names, and where there are which, stand in `targets`. */
export const functions: Record<string, CodeFunction | undefined> = {
  0: {
    fields: (deed, { step }) => [
      part('accountNo', step ? '选择微信公众号' : '选择公众号', '请选择公众号'),
      scanReplies(deed),
      ...textsOfAccount,
      step && registration,
    ],
    summary: ({ accountName }) => accountName,
  },
  1: {
    fields: (deed, { step }) => [
      part('accountNo', '选择企业微信账号', step ? '请选择企业微信账号' : undefined),
      ...(step ? [part('replyAfterScanQRCode', '自动回复(可选)')] : [scanReplies(deed), ...textsOfAccount]),
    ],
    summary: ({ accountName }) => accountName,
  },
  2: toLink,
  3: {
    fields: () => [picture('showImgUrl', '设置图片', needed('请上传图片')), ...page()],
    summary: ({ showImgUrl }) => showImgUrl,
  },
  4: {
    fields: () => [
      lines('qrCodeContent', '输入二维码文本', {
        placeholder: '请输入二维码内容，或者直接使用右上角的扫一扫',
        scan: true,
        ...needed('请输入二维码文本'),
      }),
      ...page(),
    ],
    summary: ({ qrCodeContent }) => qrCodeContent,
  },
  6: {
    fields: (_, { step }) => [!step && part('qrCodeActionDtoList', '动作', '请添加动作')],
    unchecked: true,
  },
  7: {
    fields: (_, { step }) => [
      ...miniProgram.filter(
        (field) =>
          !('name' in field) ||
          (field.name !== 'weChatMiniProgramAppId' && (step || field.name !== 'weChatMiniProgramShortUrl')),
      ),
      line('pageTitle', '页面标题(选填)'),
      line('buttonText', '页面按钮文字(选填)'),
      lines('pageTextContent', '页面文案(选填)'),
    ],
    summary: ({ weChatMiniProgramName }) => weChatMiniProgramName,
  },
  8: {
    fields: ({ textCopyButtonFlag, textCopyButtonDescription = '' }) => [
      ...page(),
      { type: 'flag', name: 'textCopyButtonFlag', label: '显示复制按钮' },
      isOn(textCopyButtonFlag) &&
        line('textCopyButtonDescription', '按钮文案', {
          placeholder: '最多20个字',
          maxlength: 20,
          tips: `${textCopyButtonDescription.length}/20`,
        }),
    ],
    summary: ({ pageTextContent }) => pageTextContent,
  },
  11: {
    fields: (deed) => openApp(deed, ['请输入APP名称', '请输入按钮文案']),
    summary: ({ appName }) => appName,
  },
  12: {
    fields: () => [
      part('accountNo', '选择微信公众号', '请选择公众号'),
      {
        type: 'choice',
        name: 'weChatPublicAuthorizationType',
        label: '授权模式',
        options: { 0: '静默授权', 1: '非静默授权', 2: '老用户静默授权新用户非静默授权' },
      },
      registration,
    ],
    summary: ({ accountName }) => accountName,
  },
  14: {
    fields: () => [
      part('thirdPartyToken', '令牌token'),
      lines('thirdPartyUrl', '网址URL', { placeholder: '请输入第三方URL', ...needed('请输入第三方URL') }),
    ],
    summary: ({ thirdPartyUrl }) => thirdPartyUrl,
  },
  15: {
    fields: (_, { step }) => [
      part('sellerProductNo', '选择商品', step ? undefined : '请选择商品'),
      part('shopClientNo', '显示店铺端', step ? undefined : '请选择显示店铺端'),
    ],
    summary: ({ sellerProductTitle }) => sellerProductTitle,
    unchecked: true,
  },
  16: {
    fields: () => [part('singlePageOptionList', '选项列表'), ...page()],
    summary: ({ singlePageOptionList = [] }) =>
      singlePageOptionList.map(({ optionName }) => optionName).join(),
  },
  17: {
    fields: ({ configType }) => [
      {
        type: 'choice',
        name: 'configType',
        label: '配置方式',
        options: { 0: 'APPID', 1: '二维码' },
      },
      ...(sameCode(configType, 0)
        ? [
            line('appId', '支付宝小程序APPID'),
            line('name', '支付宝小程序名称'),
            lines('pagePath', '支付宝小程序page(选填)'),
            lines('query', '支付宝小程序路径query(选填)'),
          ]
        : []),
      sameCode(configType, 1) && lines('qrCode', '支付宝小程序二维码', { scan: true }),
    ],
    summary: ({ name }) => name,
    unchecked: 'step',
  },
  18: {},
  19: {},
  20: {
    fields: ({ transferMode }, { place }) => [
      link,
      {
        type: 'choice',
        name: 'transferMode',
        label: '跳转方式',
        help: TRANSFERS,
        options: transferModes.slice(Number(isBrowser(place))),
      },
      {
        type: 'select',
        name: 'transferMiniProgramNo',
        label: '中转小程序',
        options: settings.transitMiniPrograms,
        ...needed('请选择中转小程序'),
        changed: (deed) =>
          (deed.transferMiniProgramName = settings.transitMiniPrograms.find(
            ({ value }) => value === deed.transferMiniProgramNo,
          )?.label),
      },
      ...(sameCode(transferMode, 0)
        ? [
            part('transferArticleNo', '中转文章', '请选择中转文章'),
            part('accountNo', '中转公众号', '请选择中转公众号'),
            part('replyAfterScanQRCode', '更多设置'),
          ]
        : []),
    ],
    summary: ({ webLink }) => webLink,
    unchecked: true,
  },
  21: { ...toLink, isLink: (address) => isWebAddress(address) || isAlipayLink(address) },
  22: { ...contacts('微信号'), keeper: 'accountListForPeople' },
  23: { ...contacts('微信群'), keeper: 'accountListForGroup' },
}

/** What they have from the owner of the code, who is the only one to have it. */
const ofOwner: Partial<Deed> = {
  accountNo: '',
  accountName: '',
  publicAccountName: '',
  memberAccountName: '',
  publicAccountType: '',
  ...noGoods,
  shopClientNo: '',
  shopClientName: '',
}
export const owned = [...Object.keys(ofOwner), 'qrCodeActionDtoList']
export function forgetOwned(deed: Deed): void {
  for (const [name, none] of Object.entries(ofOwner)) if (name in deed) Object.assign(deed, { [name]: none })
  deed.qrCodeActionDtoList?.forEach(forgetOwned)
}

const verification: FormField<Deed> = {
  type: 'flag',
  name: 'safetyVerificationFlag',
  label: '显示安全验证',
  on: '1',
  off: '2',
}

export function fieldsOf(deed: Deed, host: Host): FormFields<Deed> {
  const { fields, unchecked } = functions[deed.targetType] ?? {}
  const isChecked = host.step ? !unchecked : unchecked !== true
  const upload = host.step ? anySize : uploadPublicPicture
  return [...(fields?.(deed, host) ?? []), isChecked && verification].map((field) =>
    field && field.type === 'picture' ? { ...field, upload } : field,
  )
}

/** A step without fields stays as it is, unseen: it has no function, or one with steps of its own. */
export const isShown = ({ targetType }: Step): boolean =>
  !!functions[targetType] && !sameCode(targetType, target.steps)

/** Tells the deeds on one page apart. */
export const idOf = (deed: Deed, place: string): string => `${place} ${(deed as Step).actionNo ?? ''}`

/** What keeps a deed from being saved, if anything does. */
export function deedCheck(deed: Deed, place: string, step = false): Checks[number] {
  const fields = fieldsOf(deed, { place, step })
  const missing = step && firstFault(missingFields(fields, deed))
  const { text = '', field = '' } =
    missing || (firstFault(fieldChecks(fields, deed, functions[deed.targetType]?.isLink)) ?? {})
  return [text, missing ? '请完成必填项操作' : text, `${idOf(deed, place)} ${field}`]
}

/* ---- new ones ---- */

/** Links to WeChat go through the mini program only, when a browser opens them. */
export const waysOf = (place: string) => (isBrowser(place) ? { transferMode: '1' } : {})

/** What a code begins with when it is new or does something else, whatever that is. */
export const usualDeed = (): Partial<Deed> => ({
  safetyVerificationFlag: '1',
  pageTitle: '',
  pageTextContent: '',
  pageTextContentOther: '',
  buttonText: '',
  showImgUrl: '',
  webLink: '',
  qrCodeContent: '',
  accountList: [],
  qrCodeActionDtoList: [],
  ...noGoods,
  transferMode: '0',
  transferMiniProgramNo: '',
  transferArticleNo: '',
  transferArticleName: '',
  androidDownloadType: '0',
  iosDownloadType: '0',
  configType: '0',
  preventDuplicateAdd: '0',
  showInTurn: '0',
})

/** Does something else from now on. What its page showed goes; all else is still there, should the user come back to it. */
export function changeTarget(deed: Deed, targetType: string, place: string): void {
  const [before, now] = [deed.targetType, targetType].map((type) => functions[type]?.keeper)
  if (before) deed[before] = deed.accountList
  if (now) deed.accountList = deed[now] ?? []
  const shown = { showImgUrl: '', pageTitle: '', pageTextContent: '' }
  Object.assign(deed, overEmpty(usualDeed(), deed), { targetType, ...shown, ...waysOf(place) })
}

/** For an outside service, to tell the calls of this code from others. */
export const newToken = (): string =>
  Date.now() + Array.from(crypto.getRandomValues(new Uint32Array(5)), (number) => number % 10).join('')

export const newStep = (targetType: string, place: string): Step => ({
  targetType,
  actionNo: Date.now(),
  qrCodePreconditionList: [],
  accountNo: '',
  weChatPublicAuthorizationType: '0',
  registerUserType: '2',
  appName: '',
  androidDownloadType: '0',
  iosDownloadType: '0',
  configType: '0',
  thirdPartyToken: targetType === target.thirdParty ? newToken() : '',
  singlePageOptionList: [],
  ...waysOf(place),
})

export const newOption = (): Option => ({
  optionName: '',
  optionCode: '',
  fillColor: '#fff',
  borderColor: '#ebebeb',
  textColor: '#222',
})
