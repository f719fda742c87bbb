import { sameCode, type Code } from '@/common/codes'
import { bracketed } from '@/common/tools/entityText'

/** What residents pay their estate for. */
export const feeKinds = {
  1: '承租押金',
  2: '承租租金',
  3: '水费',
  4: '电费',
  5: '物业管理费',
  6: '物业能耗费',
  7: '其他',
}

/** What was paid, or paid back. */
export const feeRecordTypes = { 8: '付费', 9: '退费' }

interface Charged {
  billingSourceList?: { entityName?: string }[]
  deviceInfoList?: { typeName?: string; name?: string }[]
}

/** A bill. Its amounts are texts in yuan. */
export interface FeeBill extends Charged {
  number: string
  billingType?: Code
  billTypeName?: string
  paymentStatus?: Code
  paymentStatusName?: string
  accountsPayable?: string
  /** What is still to be paid. */
  obligation?: string
  paid?: string
  refund?: string
  /** The household. */
  ownerEntityName?: string
  beginTime?: string
  endTime?: string
  remark?: string
  /** The household's fee account. */
  accountBalanceNo?: string
  collectionSchemeNo?: string
}

/** A payment or a refund of a bill. */
export interface FeeRecord extends Charged {
  number: string
  billingNo?: string
  typeName?: string
  billTypeName?: string
  amount?: string
  createTime?: string
  ownerEntityName?: string
  ownerEntityNo?: string
}

const PAID = 3
export const isPaid = ({ paymentStatus }: FeeBill): boolean => sameCode(paymentStatus, PAID)

export const periodOf = ({ beginTime = '', endTime = '' }: FeeBill): string =>
  beginTime || endTime ? `${beginTime}~${endTime}` : ''

/** What the fee is for, and the meters that it was charged by, if need be with their kinds. */
export const sourceText = ({ billingSourceList, deviceInfoList }: Charged, withKinds = false): string =>
  [
    ...(billingSourceList ?? []).map(({ entityName }) => entityName),
    ...(deviceInfoList ?? []).map(({ typeName, name }) => (withKinds ? bracketed(typeName, name) : name)),
  ]
    .filter(Boolean)
    .join('、')

/** "-" for what the resident has paid. */
export const signed = ({ typeName, amount = '' }: FeeRecord): string =>
  `${typeName === feeRecordTypes[8] ? '-' : '+'}${amount}`
