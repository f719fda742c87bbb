import { sameCode, type Code } from '@/common/codes'
import { newId } from '@/common/tools/utils'

/** As the server tells a kind of shop. */
export interface ShopTypeSetting {
  typeNo: string
  name: string
  /** 0 open, 1 closed. */
  status: Code
  defaultFlag: Code
  orderTaking?: Code
  infoList?: Item[]
}

interface Item {
  number: string
  /** 0: what an applicant has to bring, 1: a fee. */
  infoType: Code
  code: Code
  enable: Code
  attribute?: FeeAmounts
}

/** Amounts as they were typed, by who pays whom. */
export type FeeAmounts = Record<string, Code | null>

/** What the form changes: both kinds of items apart, and the fees there whether they are charged or not. */
export interface ShopTypeDraft extends Omit<ShopTypeSetting, 'infoList'> {
  key: string
  takesPawns: boolean
  papers: Item[]
  fees: (Item & { attribute: FeeAmounts })[]
}

export const paperGroups: { label: string; items: Record<string, string> }[] = [
  { label: '操作人员认证设定', items: { 0: '账户绑定手机号', 1: '账户人脸识别' } },
  { label: '登记信息设定', items: { 2: '信息登记（机构）', 3: '店铺基本信息', 4: '门店信息' } },
]

export const rateTypes = { 0: '按日费率', 1: '一次费率', 2: '固定额' }

/** A row has a base amount and a ratio, a fixed amount, or a penalty with its kind of rate. */
export interface FeeRow {
  title: string
  field: string
}
export interface Fee {
  label: string
  kind: 'ratio' | 'fixed' | 'penalty'
  rows: FeeRow[]
  note?: string
}

const shopToFacilitator = { title: '店铺=>服务商服务费', field: 'shopToFacilitator' }
const shopToPlatform = { title: '店铺=>平台服务费', field: 'shopToPlatform' }
const facilitatorToPlatform = { title: '服务商=>平台服务费', field: 'facilitatorToPlatform' }
const platformToFacilitator = { title: '平台=>服务商服务费', field: 'platformToFacilitator' }
const serviceRows = [
  { title: '申请者=>店铺服务费', field: 'applicantToShop' },
  shopToFacilitator,
  shopToPlatform,
  facilitatorToPlatform,
  platformToFacilitator,
]

/** By the codes of their items. */
export const fees: Fee[] = [
  { label: '需求申请费', kind: 'ratio', rows: serviceRows },
  {
    label: '需求接单费',
    kind: 'fixed',
    rows: [shopToPlatform, shopToFacilitator, facilitatorToPlatform, platformToFacilitator],
  },
  { label: '交易服务费', kind: 'ratio', rows: serviceRows },
  {
    label: '违约服务费',
    kind: 'penalty',
    rows: [
      { title: '店铺=>买家违约赔付费', field: 'shopToBuyer' },
      { title: '店铺=>服务商违约赔付费', field: 'shopToFacilitator' },
      { title: '店铺=>平台违约赔付费', field: 'shopToPlatform' },
    ],
    note: '店铺违约：取消订单/客户申请售后且选择了未发货（主要不是未收货）',
  },
  {
    label: '绝当品处置服务费（加价）',
    kind: 'ratio',
    rows: [{ title: '下游购买者=>店铺服务', field: 'buyerToShop' }],
  },
]

const fieldsOf = ({ kind, rows }: Fee): [field: string, value: string][] =>
  rows.flatMap(({ field }): [string, string][] => {
    if (kind === 'ratio')
      return [
        [`${field}Basic`, ''],
        [`${field}Ratio`, ''],
      ]
    return kind === 'fixed'
      ? [[field, '']]
      : [
          [field, ''],
          [`${field}RateType`, '0'],
        ]
  })

const isAmount = (field: string): boolean => field !== 'number' && !field.endsWith('RateType')

/** Zeros stand as empty fields in the form, and the other way round on the server. */
const changeAmounts = (attribute: FeeAmounts, change: (amount: Code | null) => Code | null): FeeAmounts =>
  Object.fromEntries(
    Object.entries(attribute).map(([field, value]) => [field, isAmount(field) ? change(value) : value]),
  )

const newItem = (infoType: number, code: number): Item => ({ number: '', infoType, code, enable: 0 })

export function readType({ infoList, ...type }: ShopTypeSetting): ShopTypeDraft {
  const known = (infoType: number, code: number) =>
    infoList?.find((item) => sameCode(item.infoType, infoType) && sameCode(item.code, code))
  return {
    ...type,
    key: String(type.typeNo || newId()),
    takesPawns: !!infoList?.some(({ infoType }) => sameCode(infoType, 1)),
    papers: [0, 1, 2, 3, 4].map((code) => known(0, code) ?? newItem(0, code)),
    fees: fees.map((fee, code) => {
      const item = known(1, code)
      const attribute = item?.attribute ?? { number: '', ...Object.fromEntries(fieldsOf(fee)) }
      const shown = changeAmounts(attribute, (amount) => (Number(amount) === 0 ? '' : amount))
      return { ...(item ?? newItem(1, code)), attribute: shown }
    }),
  }
}

export const newType = (isFirst: boolean): ShopTypeDraft =>
  readType({ typeNo: '', name: '', status: 0, defaultFlag: Number(isFirst) })

export const savedType = ({ key: _, takesPawns, papers, fees, ...type }: ShopTypeDraft) => ({
  ...type,
  orderTaking: takesPawns ? '1' : 0,
  infoList: [
    ...papers,
    ...(takesPawns ? fees : []).map((item) => ({
      ...item,
      attribute: JSON.stringify(changeAmounts(item.attribute, (amount) => amount || '0')),
    })),
  ],
})
