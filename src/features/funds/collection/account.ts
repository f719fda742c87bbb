import { sameCode, type Code, type CodeRow, type CodeTable, type Flag } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { ValueField } from '@/components/znb-fields/fields'
import { uploadPublicPicture } from '@/components/znb-upload/upload'

/** What is asked for about whoever receives the money; which of it depends on the kind of account. */
export interface Payee {
  /** A bank, in the account of one. */
  accountChannelType?: Code
  personName?: string
  accountNo?: string
  accountsBank?: string
  appId?: string
  aliPayPublicKey?: string
  /** Only ever sent, and never kept in a draft. */
  appPrivateKey?: string
  mchId?: string
  qrCode?: string
}

/** An account that receives what is paid to an entity. */
export interface CollectionAccount extends NamedEntity, Payee {
  number?: string
  /** In lists, the owner. */
  entityInfo?: NamedEntity
  status?: Flag
  defaultFlag?: Flag
  baseAccountChannelType?: Code
  paymentType?: Code
  phone?: string
  remark?: string
  createTime?: string
  updateTime?: string
}

export const institution = { bank: '0', platform: '1', system: '2', cash: '3' } as const
export const channel = { alipay: '2', weChat: '3', household: '6', cash: '7' } as const
export const payment = { online: '0', transfer: '1', cash: '3' } as const

export const platformInfo = { [channel.alipay]: '支付宝', [channel.weChat]: '微信' }
export const bankInfo = {
  100: '中国银行',
  101: '中国农业银行',
  102: '中国工商银行',
  103: '中国建设银行',
  104: '招商银行',
  113: '浦发银行',
}
export const channelInfo = { ...platformInfo, ...bankInfo }
export const paymentInfo = { [payment.online]: '在线支付', [payment.transfer]: '转账' }
export const statusInfo = { 1: '启用', 0: '停用' }

export const institutions: CodeRow[] = [
  { value: institution.platform, label: '第三方机构' },
  { value: institution.bank, label: '银行' },
  { value: institution.system, label: '系统内资金户' },
  { value: institution.cash, label: '现金' },
]

/** What there is to choose at each institution; which bank it is stands among the payee's fields. */
export const channelsOf: Record<string, CodeTable> = {
  [institution.platform]: platformInfo,
  [institution.system]: { [channel.household]: '住户费用户' },
  [institution.cash]: { [channel.cash]: '现金' },
}
export const paymentsOf: Record<string, CodeTable> = {
  [institution.platform]: paymentInfo,
  [institution.bank]: paymentInfo,
  [institution.system]: { [payment.online]: '在线支付' },
  [institution.cash]: { [payment.cash]: '现金' },
}

/** What a change of the institution brings along. */
export const startsWith: Record<string, Partial<CollectionAccount>> = {
  [institution.platform]: { paymentType: payment.online },
  [institution.bank]: { paymentType: payment.transfer },
  [institution.system]: { accountChannelType: channel.household, paymentType: payment.online },
  [institution.cash]: { accountChannelType: channel.cash, paymentType: payment.cash },
}

/* ---- the fields of a payee ---- */

const qrCode = {
  name: 'qrCode',
  type: 'picture',
  upload: uploadPublicPicture,
} as const satisfies Partial<ValueField<Payee>>
const text = (name: keyof Payee, label: string) =>
  ({ name, label, type: 'text', required: true }) satisfies ValueField<Payee>
const personName = text('personName', '收款户名')
const accountNo = text('accountNo', '收款户号')

export type PayeeKind = 'bank' | 'alipayOnline' | 'alipayTransfer' | 'weChatOnline' | 'weChatTransfer'

export const payeeFields: Record<PayeeKind, ValueField<Payee>[]> = {
  bank: [
    {
      name: 'accountChannelType',
      label: '收款机构名称',
      type: 'select',
      options: bankInfo,
      placeholder: '请选择银行',
      required: true,
    },
    personName,
    accountNo,
    { name: 'accountsBank', label: '开户支行', type: 'textarea' },
  ],
  alipayOnline: [
    text('appId', 'appid'),
    text('aliPayPublicKey', '支付宝公钥'),
    { name: 'appPrivateKey', label: '应用密钥', type: 'secret', required: true },
  ],
  alipayTransfer: [{ ...qrCode, label: '收款二维码(可选)' }, personName, accountNo],
  weChatOnline: [text('appId', '子商户appid'), text('mchId', '子商户商户号')],
  weChatTransfer: [
    { ...qrCode, label: '收款二维码', required: true, missing: '请上传二维码' },
    personName,
    { ...text('accountNo', '收款手机号'), inputmode: 'numeric', maxlength: 11 },
  ],
}

/** Nothing is asked for about the system's own accounts and cash. */
export function payeeKind(account: CollectionAccount): PayeeKind | undefined {
  const { baseAccountChannelType, accountChannelType, paymentType } = account
  if (sameCode(baseAccountChannelType, institution.bank)) return 'bank'
  if (!sameCode(baseAccountChannelType, institution.platform)) return undefined
  const kinds: Record<string, PayeeKind> = {
    [channel.alipay + payment.online]: 'alipayOnline',
    [channel.alipay + payment.transfer]: 'alipayTransfer',
    [channel.weChat + payment.online]: 'weChatOnline',
    [channel.weChat + payment.transfer]: 'weChatTransfer',
  }
  return kinds[`${accountChannelType}${paymentType}`]
}

/** What an account tells of its payee, but for the key. */
export function payeesOf(account: CollectionAccount): Partial<Record<PayeeKind, Payee>> {
  const kind = payeeKind(account)
  if (!kind) return {}
  const told = payeeFields[kind].filter(({ type }) => type !== 'secret')
  return { [kind]: Object.fromEntries(told.map(({ name }) => [name, account[name]])) }
}
