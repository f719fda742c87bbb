import { isOn, isOneOf, labelOf, sameCode, type Code, type Flag } from '@/common/codes'
import { missingFields, type ValueField } from '@/components/znb-fields/fields'
import type { Picture } from '@/components/znb-upload/upload'
import type { Checks } from '@/composables/checks'
import { incomingInfo, numbersOf, picturesOf, type Mark, type StoredImage } from './demand'
import { newId } from '@/common/tools/utils'

/* ---- what borrowers are asked for ---- */

/** By the codes of its settings. */
export const dossierParts = {
  information: { 0: '姓名', 1: '身份证', 2: '婚姻状态', 3: '手机号码', 4: '经营企业' },
  papers: { 5: '房产证', 6: '车辆证件', 7: '结婚证', 8: '身份证' },
}

export interface DossierSetting {
  code: Code
  enable?: Flag
}

/** All that isn't switched off. */
export function isAsked(settings: DossierSetting[], code: Code): boolean {
  const setting = settings.find((one) => sameCode(one.code, code))
  return !setting || isOn(setting.enable)
}

/* ---- borrowers ---- */

export interface Borrower {
  /** In the form, no more; the same each time that the record is fetched. */
  key: string
  /** -1 for the first, whom the others join. */
  masterNo: Code
  name: string
  idCard: string
  maritalStatus: Code
  mobilePhone: string
  enterprise: string
  houseCertificateNoList: Picture[]
  vehicleCertificateNoList: Picture[]
  marriageCertificateNoList: Picture[]
  /** The two sides of the identity card, one picture each. */
  portraitImgNoList: Picture[]
  nationalEmblemImgNoList: Picture[]
}

export const newBorrower = (masterNo: Code = '', key = newId()): Borrower => ({
  key,
  masterNo,
  name: '',
  idCard: '',
  maritalStatus: '0',
  mobilePhone: '',
  enterprise: '',
  houseCertificateNoList: [],
  vehicleCertificateNoList: [],
  marriageCertificateNoList: [],
  portraitImgNoList: [],
  nationalEmblemImgNoList: [],
})

/** As the server sends one. */
export interface StoredBorrower extends Partial<Borrower> {
  houseCertificateList?: StoredImage[]
  vehicleCertificateList?: StoredImage[]
  marriageCertificateList?: StoredImage[]
  portraitImgNo?: string
  portraitImgUrl?: string
  nationalEmblemImgNo?: string
  nationalEmblemImgUrl?: string
}

const side = (imgNo?: string, imgUrl = ''): Picture[] => picturesOf(imgNo ? [{ imgNo, imgUrl }] : [])

export const readBorrower = (stored: StoredBorrower, index: number): Borrower => ({
  ...(stored as Borrower),
  key: String(index),
  houseCertificateNoList: picturesOf(stored.houseCertificateList),
  vehicleCertificateNoList: picturesOf(stored.vehicleCertificateList),
  marriageCertificateNoList: picturesOf(stored.marriageCertificateList),
  portraitImgNoList: side(stored.portraitImgNo, stored.portraitImgUrl),
  nationalEmblemImgNoList: side(stored.nationalEmblemImgNo, stored.nationalEmblemImgUrl),
})

export const savedBorrower = ({ key: _, ...borrower }: Borrower) => ({
  ...borrower,
  houseCertificateNoList: numbersOf(borrower.houseCertificateNoList),
  vehicleCertificateNoList: numbersOf(borrower.vehicleCertificateNoList),
  marriageCertificateNoList: numbersOf(borrower.marriageCertificateNoList),
  portraitImgNo: borrower.portraitImgNoList[0]?.number ?? '',
  nationalEmblemImgNo: borrower.nationalEmblemImgNoList[0]?.number ?? '',
})

const papers = { type: 'pictures', required: true, max: 9 } as const

/** By the codes of its settings. */
const fields: Record<number, ValueField<Borrower>> = {
  0: { type: 'text', name: 'name', label: '姓名', placeholder: '请输入', required: true },
  1: { type: 'text', name: 'idCard', label: '身份证号', placeholder: '请输入', maxlength: 18 },
  2: {
    type: 'choice',
    name: 'maritalStatus',
    label: '婚姻状态',
    required: true,
    options: { 0: '未婚', 1: '已婚' },
  },
  3: {
    type: 'text',
    name: 'mobilePhone',
    label: '手机号码',
    placeholder: '请输入手机号',
    required: true,
    inputmode: 'numeric',
    maxlength: 11,
  },
  4: { type: 'text', name: 'enterprise', label: '经营企业(选填)', placeholder: '请输入' },
  5: { ...papers, name: 'houseCertificateNoList', label: '房产证件' },
  6: { ...papers, name: 'vehicleCertificateNoList', label: '车辆证件' },
  7: { ...papers, name: 'marriageCertificateNoList', label: '结婚证件' },
  8: {
    type: 'slot',
    name: 'portraitImgNoList',
    label: '借款人身份证',
    required: true,
    missing: '请上传借款人身份证人像面',
  },
}
const MARRIED = 1

/** For who only reads them. */
function asShown(field: ValueField<Borrower>): ValueField<Borrower> {
  const { name, label } = field
  if (field.type === 'pictures') return { ...field, required: false, disabled: true }
  if (field.type === 'slot') return { ...field, required: false }
  return { type: 'status', name, label, options: field.type === 'choice' ? field.options : undefined }
}

/** What a borrower is asked for. Only who is married has a certificate of it. */
export function fieldsOf(
  { maritalStatus }: Borrower,
  settings: DossierSetting[],
  readonly: boolean,
): ValueField<Borrower>[] {
  const asked = Object.entries(fields)
    .filter(([code]) => isAsked(settings, code))
    .map(([, field]) => field)
    .filter(({ name }) => name !== 'marriageCertificateNoList' || sameCode(maritalStatus, MARRIED))
  return readonly ? asked.map(asShown) : asked
}

/** What speaks against handing it in; `prefixOf` tells the fields of several borrowers apart. */
export const missingOf = (borrower: Borrower, settings: DossierSetting[]): Checks => {
  const asked = fieldsOf(borrower, settings, false)
  const identity = asked.find(({ name }) => name === 'portraitImgNoList')
  const checks: Checks = [
    ...missingFields(asked, borrower),
    [identity && !borrower.nationalEmblemImgNoList.length, '请上传借款人身份证国徽面', identity?.name],
  ]
  return checks.map(([failed, text, field]) => [failed, text, prefixOf(borrower) + field])
}
export const prefixOf = ({ key }: Borrower): string => `${key} `

/* ---- dossiers under audit ---- */

/** One in the list of the auditors. */
export interface Dossier {
  number: string
  relatedDemandNo?: string
  relatedDemandType?: Code
  auditStatus?: Code
  title?: string
  /** Of the borrower. */
  name?: string
  expectedPrice?: Code
  createTime?: string
  sellerShopName?: string
  deliveryOrderNo?: string
}

export const dossierMarks = ({ auditStatus }: Dossier): Mark[] => [
  { text: labelOf(incomingInfo, auditStatus), tone: 'strong' },
]

/** What an audit makes of a dossier. */
export const auditResults = [
  { value: '3', label: '审核通过' },
  { value: '1', label: '审核驳回待重新进件' },
  { value: '4', label: '审核驳回到未过' },
]

export type DossierAction = 'show' | 'fill' | 'audit' | 'reopen'

const rules: { name: DossierAction; text: string; states?: number[] }[] = [
  { name: 'show', text: '详情' },
  { name: 'fill', text: '帮申请者进件', states: [1] },
  { name: 'audit', text: '审核', states: [2] },
  { name: 'reopen', text: '退回到已进件', states: [3, 4] },
]
export const dossierActions = ({ auditStatus }: Dossier) =>
  rules.filter(({ states }) => !states || isOneOf(auditStatus, states))
