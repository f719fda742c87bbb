import { pageOfGood } from './goods'
import { picture } from './pictures'
import { matches } from './matches'
import { now } from './time'
import type { WebPage } from './webPage'

/** What the page of a scanned code shows, or the address to which it leads at once. */
export interface CodePage extends WebPage {
  link?: string
  /** What stands in a code that is shown. */
  code?: unknown
  /** The number of the contact that is shown. */
  contactNo?: string
}

interface Deed {
  targetType: string
  [field: string]: unknown
}
interface Step extends Deed {
  qrCodePreconditionList?: { type: string; variablesKey: string; variablesValue: string }[]
}
interface Contact {
  /** New ones have none yet. */
  number?: string
  /** How many have come through it, and how many may. */
  scanQRCodeRecordCount?: number
  maxScanUserCount: string
  /** Of a group. */
  expireTime?: string
  name: string
  qrCodeUrl: string
  pageTitle?: string
  pageTextContent?: string
}
interface Kind {
  name: string
  /** What says most about one. */
  summary?: (deed: Deed) => unknown
  /** Without one, the next step follows at once. `turn` tells how often the code has been scanned before. */
  page?: (deed: Deed, turn: number) => CodePage
}

const list = <Item>(items: unknown): Item[] => (items as Item[] | undefined) ?? []
const stepsOf = (deed: Deed): Step[] => list(deed.qrCodeActionDtoList)
/** The WeChat IDs and groups that a scan can show. */
export const contactsOf = (deed: Deed): Contact[] =>
  [deed, ...stepsOf(deed)].flatMap(({ accountList }) => list<Contact>(accountList))

const link: Omit<Kind, 'name'> = {
  summary: ({ webLink }) => webLink,
  page: ({ webLink }) => ({ link: String(webLink) }),
}
const account: Omit<Kind, 'name'> = {
  summary: ({ accountName }) => accountName,
  page: ({ accountName }) => ({
    title: accountName,
    text: `请在微信中关注“${String(accountName)}”`,
    pictures: [picture('logo.svg')],
  }),
}
const program = (name: string): Omit<Kind, 'name'> => ({
  summary: (deed) => deed[name],
  page: (deed) => ({ title: deed[name], text: '请在小程序中继续' }),
})
const contacts: Omit<Kind, 'name'> = {
  summary: ({ accountList }) => list<Contact>(accountList).map(({ name }) => name),
  page({ accountList, showInTurn }, turn) {
    const open = list<Contact>(accountList).filter(
      ({ scanQRCodeRecordCount = 0, maxScanUserCount, expireTime }) =>
        scanQRCodeRecordCount < Number(maxScanUserCount) && (!expireTime || expireTime > now()),
    )
    const shown = open[showInTurn === '1' ? turn % open.length : 0]
    if (!shown) return { title: '暂时不能添加', text: '请过几天再来。' }
    const { number, name, pageTitle, pageTextContent, qrCodeUrl } = shown
    return { title: pageTitle || name, text: pageTextContent, code: qrCodeUrl, contactNo: number }
  },
}
/** "0" by a search in the store, "1" by a link. */
const download = (deed: Deed, system: 'android' | 'ios'): [unknown, unknown] =>
  String(deed[`${system}DownloadType`]) === '1'
    ? [deed.buttonText, deed[`${system}DownloadLink`]]
    : [`在应用商店搜索“${String(deed[`${system}SearchKeyword`])}”`, '']

/** What a scan can do, by its `targetType`. */
export const deeds: Record<string, Kind | undefined> = {
  0: { name: '打开微信公众号', ...account },
  1: { name: '打开企业微信账号', ...account },
  2: { name: '打开链接(短链)', ...link },
  3: {
    name: '显示图片',
    summary: ({ showImgUrl }) => showImgUrl,
    page: ({ showImgUrl }) => ({ pictures: [showImgUrl] }),
  },
  4: {
    name: '显示二维码',
    summary: ({ qrCodeContent }) => qrCodeContent,
    page: ({ qrCodeContent }) => ({ code: qrCodeContent }),
  },
  6: {
    name: '高级功能',
    summary: (deed) => stepsOf(deed).map(({ targetType }) => deeds[targetType]?.name),
  },
  7: { name: '打开微信小程序', ...program('weChatMiniProgramName') },
  8: {
    name: '显示文字',
    summary: ({ pageTextContent }) => pageTextContent,
    page: ({ textCopyButtonFlag, textCopyButtonDescription }) => ({
      copyText: String(textCopyButtonFlag) === '1' && (textCopyButtonDescription || '复制'),
    }),
  },
  11: {
    name: '打开APP',
    summary: ({ appName }) => appName,
    page: (deed) => ({
      title: deed.appName,
      pictures: [deed.appIcon, deed.showImgUrl],
      buttons: [download(deed, 'android'), download(deed, 'ios')],
    }),
  },
  12: { name: '身份识别(微信公众号授权)' },
  14: { name: '调用第三方' },
  15: {
    name: '打开商品',
    summary: ({ sellerProductTitle }) => sellerProductTitle,
    page: ({ sellerProductNo }) => ({ link: pageOfGood(sellerProductNo) }),
  },
  16: {
    name: '打开单选页',
    page: ({ singlePageOptionList }) => ({
      buttons: list<{ optionName: string; optionCode: string }>(singlePageOptionList).map(
        ({ optionName, optionCode }) => [optionName, optionCode],
      ),
    }),
  },
  17: { name: '打开支付宝小程序', ...program('name') },
  18: { name: '授权审批' },
  19: { name: '关闭页面' },
  20: { name: '微信中打开链接', ...link },
  21: { name: '支付宝打开链接', ...link },
  22: { name: '打开微信号/企业微信号', ...contacts },
  23: { name: '打开微信群/企业微信群', ...contacts },
}

/**
 * The page of a code, for whoever has chosen `chosen` so far. Steps come one after the other: those whose variables have
 * other values are left out.
 */
export function pageOf(deed: Deed, turn: number, chosen: URLSearchParams): CodePage {
  if (deed.targetType !== '6') {
    const page = deeds[deed.targetType]?.page?.(deed, turn)
    return { ...page, title: deed.pageTitle || page?.title, text: deed.pageTextContent || page?.text }
  }
  const isNext = ({ targetType, qrCodePreconditionList = [] }: Step) =>
    !!deeds[targetType]?.page &&
    qrCodePreconditionList.every(
      ({ type, variablesKey, variablesValue }) =>
        type !== '1' || matches(chosen.get(variablesKey) ?? '', variablesValue),
    )
  const steps = stepsOf(deed)
  const done = Number(chosen.get('step'))
  const at = steps.findIndex((step, index) => index >= done && isNext(step))
  if (at < 0) return { title: '已完成' }
  const page = pageOf(steps[at]!, turn, chosen)
  const next = (more: Record<string, string> = {}) =>
    `?${new URLSearchParams({ ...Object.fromEntries(chosen), ...more, step: String(at + 1) })}`
  if (steps[at]!.targetType === '16')
    page.buttons = page.buttons?.map(([label, option]) => [label, next({ option: String(option) })])
  else if (at + 1 < steps.length) page.buttons = [...(page.buttons ?? []), ['继续', next()]]
  return page
}
