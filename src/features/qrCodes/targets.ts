import { sameCode, type Code, type CodeRow } from '@/common/codes'
import { settings } from '@/common/settings'
import { useInfoStore } from '@/store/modules/info'

/** What a scan can do, by `targetType`. */
export const targetInfo = {
  0: '打开微信公众号',
  1: '打开企业微信账号',
  2: '打开链接(短链)',
  3: '显示图片',
  4: '显示二维码',
  6: '高级功能',
  7: '打开微信小程序',
  8: '显示文字',
  11: '打开APP',
  12: '身份识别(微信公众号授权)',
  14: '调用第三方',
  15: '打开商品',
  16: '打开单选页',
  17: '打开支付宝小程序',
  18: '授权审批',
  19: '关闭页面',
  20: '微信中打开链接',
  21: '支付宝打开链接',
  22: '打开微信号/企业微信号',
  23: '打开微信群/企业微信群',
}

/** The functions that the app's own code asks for, by name. */
export const target = {
  link: '2',
  steps: '6',
  text: '8',
  thirdParty: '14',
  goods: '15',
  toWeChat: '20',
} as const

/** By which sellers look for their codes. */
export const sellerTargets = {
  0: '打开微信公众号',
  1: '打开企业微信',
  2: '打开链接(短链)',
  3: '显示图片',
  4: '显示二维码',
  5: '显示二维码信息',
  6: '授权后条件处理',
}

type TargetType = keyof typeof targetInfo

interface Place extends CodeRow {
  /** What a code can do there, in the order of choice, … */
  targets: TargetType[]
  /** … and as a step of 高级功能. */
  steps: TargetType[]
}

const [BROWSER, OWN_APP] = ['2', '3'] as const
export const isBrowser = (place: string): boolean => place === BROWSER
export const isOwnApp = (place: string): boolean => place === OWN_APP

/** Where a code is scanned (`conditionType`), in the order shown. */
export const places: readonly Place[] = [
  {
    value: '0',
    label: '微信',
    targets: [0, 2, 3, 4, 7, 8, 11, 15, 22, 23, 6],
    steps: [0, 2, 3, 4, 7, 8, 11, 12, 14, 15, 16, 18, 19, 22, 23],
  },
  {
    value: '1',
    label: '支付宝',
    targets: [2, 3, 4, 8, 11, 15, 17, 6],
    steps: [2, 3, 4, 11, 8, 15, 16, 17, 18, 19],
  },
  {
    value: OWN_APP,
    label: settings.brand,
    targets: [2, 3, 4, 7, 8, 11, 15, 20, 21, 17, 6],
    steps: [8, 7, 3, 2, 4, 11, 15, 16, 17, 18, 19, 20, 21],
  },
  {
    value: BROWSER,
    label: '浏览器及其他',
    targets: [2, 3, 4, 8, 11, 15, 20, 6],
    steps: [2, 3, 4, 11, 15, 8, 16, 18, 19, 20],
  },
]

/** The name of a place where codes are scanned; this app goes by the tenant's. */
export const placeName = ({ value, label }: CodeRow): string =>
  (isOwnApp(value) && (useInfoStore().appInfo.name as string)) || label

const rows = (types: TargetType[] = []): CodeRow[] =>
  types.map((type) => ({ value: String(type), label: targetInfo[type] }))

const placeOf = (conditionType?: Code) => places.find(({ value }) => sameCode(value, conditionType))

/** What a code can do in this app. */
export const targetsIn = (conditionType?: Code): CodeRow[] => rows(placeOf(conditionType)?.targets)

/** What a step of 高级功能 can do there. */
export const stepsIn = (conditionType?: Code): CodeRow[] => rows((placeOf(conditionType) ?? places[0]!).steps)
