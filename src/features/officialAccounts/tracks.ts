import { sameCode } from '@/common/codes'
import { missingFields, type FormFields, type ValueField } from '@/components/znb-fields/fields'
import { type Secrets } from '@/components/znb-fields/secrets'
import type { Checks } from '@/composables/checks'
import type { Track } from './account'

/** What is told of an account in one of its tracks, as the server names it. */
export type TrackRecord = Record<string, unknown>

export interface TrackForm {
  empty: () => TrackRecord
  /** Fields that the server shows in part, such as "138****0000", or not at all. */
  secrets: string[]
  fields: (record: TrackRecord, secrets: Secrets) => FormFields<TrackRecord>
  /** Before the question what else is missing. */
  check?: (record: TrackRecord, secrets: Secrets) => Checks
}
export type TrackForms = Partial<Record<Track, TrackForm>>

export const trackChecks = (form: TrackForm, record: TrackRecord, secrets: Secrets): Checks => [
  ...(form.check?.(record, secrets) ?? []),
  ...missingFields(form.fields(record, secrets), record, secrets),
]

/* ---- rows that have to be filled in ---- */

type Field = ValueField<TrackRecord>
type More<Type extends Field['type']> = Partial<
  Omit<Extract<Field, { type: Type }>, 'type' | 'name' | 'label'>
>

export const text = (name: string, label: string, more: More<'text'> = {}): Field => ({
  type: 'text',
  name,
  label,
  required: true,
  ...more,
})

export const secret = (name: string, label: string, more: More<'secret'> = {}): Field => ({
  type: 'secret',
  name,
  label,
  required: true,
  ...more,
})

/** The mobile number of whoever runs the account. */
export const adminPhone = (placeholder: string, more: More<'secret'> = {}, label = '管理员手机号码'): Field =>
  secret('adminMobilePhone', label, {
    shown: true,
    inputmode: 'numeric',
    maxlength: 11,
    placeholder,
    ...more,
  })

/* ---- what official accounts and mini programs are both asked: who registers them, and their bank account ---- */

export const accountTypes = { 0: '服务号', 1: '订阅号' }
const applicants = { 0: '企业', 1: '其他组织' }
const enterprises = { 0: '企业', 1: '个体工商户' }
const banks = { 2: '中国工商银行', 1000: '其他银行' }

export const hints = {
  email: '作为登录帐号，请填写未被微信公众平台注册，未被微信开放平台注册，未被个人微信号绑定的邮箱',
  characters: '字母、数字或者英文符号，最短8位，区分大小写',
  enterprise:
    '需严格按照营业执照填写。如个体工商户营业执照无企业名称时（包括**、“无字号”或者空等情况），请以“个体户+经营者姓名”的形式填写。如：个体户张三',
  accountOwner: '开户名称和主体保持一致。 若有不一致情况，请选择微信认证',
  bank: '若开户银行为中国工商银行，请明确标示，用于验证成功后自动退款。',
  name: '4-30个字符（1个汉字算2个字符）',
}

export const emptyCompany = () => ({
  email: '',
  registerEntityType: '0',
  enterpriseType: '0',
  enterpriseName: '',
  businessLicenseNumber: '',
  bankAccountName: '',
  bankType: '2',
  bankAccountRegisterLocation: '',
})
export const secretsOfCompany = [
  'password',
  'passwordTwo',
  'confirmPassword',
  'bankAccountNumber',
  'adminName',
  'adminIDCard',
  'adminMobilePhone',
]

export const applicantKind = (tips?: string): Field => ({
  type: 'choice',
  name: 'registerEntityType',
  label: '主体类型',
  options: applicants,
  tips,
})

/** By the kind of applicant. */
export const applicantFields = (
  { registerEntityType }: TrackRecord,
  organizationName: More<'text'>,
): Field[] =>
  sameCode(registerEntityType, 1)
    ? [
        text('organizationName', '组织名称', organizationName),
        text('organizationCode', '组织机构代码', { tips: hints.characters }),
      ]
    : [
        { type: 'choice', name: 'enterpriseType', label: '企业类型', options: enterprises },
        text('enterpriseName', '企业名称', { tips: hints.enterprise }),
        text('businessLicenseNumber', '营业执照注册号'),
      ]

export const bankFields = (number: More<'secret'>, location: More<'text'>): Field[] => [
  text('bankAccountName', '开户名称', { tips: hints.accountOwner }),
  { type: 'choice', name: 'bankType', label: '开户银行', options: banks, tips: hints.bank },
  secret('bankAccountNumber', '对公账户', {
    shown: true,
    placeholder: '请务必正确填写企业对公账户号码',
    ...number,
  }),
  text('bankAccountRegisterLocation', '开户地点', location),
]
