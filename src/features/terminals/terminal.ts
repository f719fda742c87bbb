/*
 * Describes a terminal and builds the form that edits it. The type of the terminal selects the one
 * identifying field that is shown, and the redirect flag decides whether the redirect conditions
 * and target appear. `terminalFields` derives this list from the current values, so it has to be
 * called again when they change. `fieldsInUse` goes by the same list to leave out values whose
 * fields are not shown, which keeps form and data in step.
 */
import { isOn, rowOf, type Code, type Flag } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import { isValueField, type FormFields } from '@/components/znb-fields/fields'

/** A program through which people reach the tenants' apps. */
export interface Terminal {
  /**
   * Absent in an empty terminal.
   */
  number?: string
  name: string
  type: Code
  createTime?: string
  /** Whose it is. */
  entityInfo: NamedEntity
  /* What it is known by: one of these, by its type. */
  appNativePackageName: string
  pageLocationHost: string
  miniProgramAppId: string
  /** Who collects payments: "0" the app in use, "1" the terminal's owner. */
  payConfigSource: Code
  allowPayWhenDifferentApp: Flag
  /** Whoever meets all conditions gets to another app. */
  redirectFlag: Flag
  redirectVersionRegex: string
  redirectDeviceBrandRegex: string
  redirectDistributionChannelRegex: string
  redirectAppNo: string
  publicTerminalForBusiness: Flag
  publicTerminalForSystem: Flag
  enableSwitchAppByQueryParam: Flag
}

/**
 * Returns a new object at each call, so that forms don't share `entityInfo`. With no type chosen
 * yet, the form shows no identifying field.
 */
export const emptyTerminal = (): Terminal => ({
  name: '',
  type: '',
  entityInfo: {},
  appNativePackageName: '',
  pageLocationHost: '',
  miniProgramAppId: '',
  payConfigSource: '',
  allowPayWhenDifferentApp: '0',
  redirectFlag: '0',
  redirectVersionRegex: '',
  redirectDeviceBrandRegex: '',
  redirectDistributionChannelRegex: '',
  redirectAppNo: '',
  publicTerminalForBusiness: '0',
  publicTerminalForSystem: '0',
  enableSwitchAppByQueryParam: '1',
})

/**
 * `as const` keeps `name` a literal key of Terminal instead of any string. `terminalFields`
 * compares with this very object, so the types below must refer to it and not to a copy.
 */
const container = { name: 'appNativePackageName', label: '程序包名', placeholder: '请输入包名' } as const
const site = { name: 'pageLocationHost', label: '页面域名', placeholder: '请输入域名' } as const
const program = { name: 'miniProgramAppId', label: 'appid', placeholder: '请输入appid' } as const

/** With what each is known by. */
export const terminalTypes = [
  { value: '0', label: '手机android', mark: container },
  { value: '1', label: '手机ios', mark: container },
  { value: '2', label: '网页网站', mark: site },
  { value: '3', label: '微信小程序', mark: program },
  { value: '4', label: '支付宝小程序', mark: program },
]
/**
 * Undefined while the type matches no row; `terminalFields` then leaves the field out.
 */
export const markOf = ({ type }: Terminal) => rowOf(terminalTypes, type)?.mark

/**
 * Spread after the other properties of a field, so its label wins over one given before: the
 * package name field reads 容器包名 and not 程序包名.
 */
const needed = (label: string) => ({ label, required: true, missing: `请设置${label}` })
const flag = (name: keyof Terminal, label: string) => ({
  type: 'flag' as const,
  name,
  label,
  on: '1',
  off: '0',
})
/**
 * `label` is only the middle part: 容器版本 becomes 重定向容器版本条件. The tip tells the user that a condition
 * left empty counts as met.
 */
const condition = (name: keyof Terminal, label: string, what: string, example: string) => ({
  type: 'text' as const,
  name,
  label: `重定向${label}条件`,
  placeholder: `输入${what}或正则(和其他条件同时满足)`,
  tips: `比如 ${example} 留空判定为符合`,
  stacked: true,
})
/**
 * Serves as the example for both the brand and the channel condition.
 */
const BRANDS = 'xiaomi|huawei 或 ^(vivo|oppo|apple)$'

/**
 * The list may hold undefined or false where a field doesn't apply, so whoever walks through it
 * has to skip those entries.
 */
export function terminalFields(terminal: Terminal): FormFields<Terminal> {
  const mark = markOf(terminal)
  const redirects = isOn(terminal.redirectFlag)
  return [
    { type: 'status', name: 'number', label: '终端编号', copyable: true },
    { type: 'text', name: 'name', placeholder: '请输入名称', ...needed('终端名称') },
    { type: 'choice', name: 'type', options: terminalTypes, ...needed('终端类型') },
    mark && { type: 'text', ...mark, ...needed(mark === container ? '容器包名' : mark.label) },
    { type: 'heading', label: '收款' },
    {
      type: 'choice',
      name: 'payConfigSource',
      options: { 0: '当前应用', 1: '终端归属应用' },
      ...needed('收款方案确定方式'),
    },
    flag('allowPayWhenDifferentApp', '当前应用非终端归属应用允许收款'),
    { type: 'heading', label: '重定向' },
    flag('redirectFlag', '重定向启停'),
    redirects && condition('redirectVersionRegex', '容器版本', '版本号', '1120|1121 或 ^(1120|1121)$'),
    redirects && condition('redirectDeviceBrandRegex', '设备品牌', '品牌名', BRANDS),
    redirects && condition('redirectDistributionChannelRegex', '渠道标识', '标识', BRANDS),
    redirects && { type: 'text', name: 'redirectAppNo', placeholder: '请输入AppNo', ...needed('重定向目标') },
    { type: 'heading', label: '使用范围' },
    flag('publicTerminalForBusiness', '业务公共端'),
    flag('publicTerminalForSystem', '系统公共端'),
    flag('enableSwitchAppByQueryParam', '允许查询参数切换应用'),
  ]
}

/** These count as long as the form shows them. */
const CONDITIONAL = /^(appNativePackageName|pageLocationHost|miniProgramAppId|redirect.+(Regex|No))$/

/**
 * For type "2" with the redirect off, `pageLocationHost` stays, while the package name, the appid,
 * the three redirect patterns and `redirectAppNo` are left out. `redirectFlag` doesn't match the
 * pattern and is kept, as are values without a field, such as `createTime`. The terminal itself
 * isn't changed, so hidden values come back in the form when their field does.
 */
export function fieldsInUse(terminal: Terminal): Partial<Terminal> {
  // Gaps and headings go first, since only fields that hold a value have a name to compare.
  const shown = terminalFields(terminal).filter((field) => !!field && isValueField(field))
  const isShown = (name: string) => shown.some((field) => field.name === name)
  return Object.fromEntries(
    Object.entries(terminal).filter(([name]) => !CONDITIONAL.test(name) || isShown(name)),
  )
}
