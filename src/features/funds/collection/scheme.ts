import { labelOf, type Code, type Flag } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { Operator } from '@/store/acting'

/** An account that can receive money, as the server describes it. */
export interface Receiver {
  accountNo: string
  accountInfo: string
}

/** Which account receives what is paid by each method. */
export interface CollectionScheme {
  number?: string
  title?: string
  remark?: string
  defaultFlag?: Flag
  /** The owner. */
  showEntityInfoDto?: NamedEntity
  relatedTerminalNo?: string
  relatedTerminalName?: string
  relatedTerminalType?: Code
  detailList?: (Partial<Receiver> & { type?: Code })[]
  createTime?: string
  updateTime?: string
}

/** The methods, with the codes that the cashier has for them; `name` is that of the field that is sent. */
export const methods = [
  { value: '1', label: '支付宝在线', name: 'alipayOnlineNo' },
  { value: '2', label: '支付宝转账', name: 'alipayTransferNo' },
  { value: '3', label: '微信在线', name: 'wechatOnlineNo' },
  { value: '4', label: '微信转账', name: 'wechatTransferNo' },
  { value: '6', label: '银行卡转账', name: 'bankTransferNo' },
]

export interface Terminal {
  number?: string
  name?: string
  type?: Code
}
const terminalInfo = { 0: '手机android', 1: '手机ios', 2: '网页网站', 3: '微信小程序' }
export const terminalText = ({ type, name, number }: Terminal): string =>
  [labelOf(terminalInfo, type), name, number].filter(Boolean).join('-')

/** Whose schemes the pages are about; without it, the system looks at all. */
export interface SchemeQuery {
  entityType: string
  entityNo: string
  /** "manage": only those of this owner. */
  handleType: string
}

/** What the calls for schemes have in common. */
export const asker = ({ entityType = '', entityNo = '' }: Partial<SchemeQuery>, { asRole }: Operator) => ({
  entityType,
  entityNo,
  ...asRole(),
})
