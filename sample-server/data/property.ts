import dayjs from 'dayjs'
import { daysAgo, monthsAgo } from '../time'
import type { Row } from '../collection'
import type { Party } from './entities'

/** A home or an office of an estate. */
export interface Household extends Party {
  customerNo: string
  ownFlag: number
  manageFlag: number
  /** Buildings that it owns, and those that it rents. */
  owned: string[]
  rented: string[]
}

export const households: Household[] = [
  {
    number: '241001',
    name: '3幢1202室',
    ownerNo: '240001',
    customerNo: '300001',
    ownFlag: 1,
    manageFlag: 1,
    owned: ['3幢1202室', '地下车位B086'],
    rented: [],
  },
  {
    number: '241002',
    name: '小满工作室',
    ownerNo: '240001',
    customerNo: '300001',
    ownFlag: 0,
    manageFlag: 1,
    owned: [],
    rented: ['创意楼206室'],
  },
  {
    number: '241003',
    name: '5幢301室',
    ownerNo: '240002',
    customerNo: '300001',
    ownFlag: 1,
    manageFlag: 0,
    owned: ['5幢301室'],
    rented: [],
  },
]

/** What a household owes its estate. */
export interface FeeBill extends Row {
  billingType: string
  /** In yuan. */
  payable: number
  source: string
  /** The meter that it was charged by. */
  device?: string
  beginTime: string
  endTime: string
  remark: string
}

export const feeKinds: Record<string, string> = {
  1: '承租押金',
  2: '承租租金',
  3: '水费',
  4: '电费',
  5: '物业管理费',
  6: '物业能耗费',
  7: '其他',
}

/** A bill with what has been paid for it and given back, which its records tell. */
interface ToldBill extends FeeBill {
  paid: number
  refund: number
}

const HOME = { ownerNo: '241001', source: '3幢1202室' }
const STUDIO = { ownerNo: '241002', source: '创意楼206室' }
const bill = (
  of: { ownerNo: string; source: string },
  billingType: string,
  amount: number,
  months: number,
  about: Partial<ToldBill> = {},
): Omit<ToldBill, 'number'> => {
  const month = monthsAgo(months)
  const payable = Number(amount.toFixed(2)) // what is paid has to come to the same
  return {
    ...of,
    customerNo: '300001',
    billingType,
    payable,
    refund: 0,
    remark: '',
    // The latest month is still to be paid.
    paid: months > 1 ? payable : 0,
    beginTime: `${month}-01`,
    endTime: dayjs(`${month}-01`).endOf('month').format('YYYY-MM-DD'),
    ...about,
  }
}

const told: ToldBill[] = [
  ...[1, 2, 3, 4].flatMap((months) => [
    bill(HOME, '4', 186.4 + months * 12.5, months, { device: '电表 E-1202' }),
    bill(HOME, '3', 42.6 + months * 3.2, months, { device: '水表 W-1202' }),
    bill(HOME, '5', 268, months),
    bill(STUDIO, '2', 3200, months),
    bill(STUDIO, '4', 312.8 + months * 9.6, months, { device: '电表 E-206' }),
  ]),
  bill(STUDIO, '6', 96.5, 1, { remark: '公共区域空调与照明分摊' }),
  bill(STUDIO, '1', 6400, 6, { refund: 400, remark: '续租时按新合同退还部分押金' }),
  bill(HOME, '7', 50, 3, { remark: '门禁卡补办' }),
].map((one, index) => ({ ...one, number: String(242001 + index) }))
export const feeBills: FeeBill[] = told.map(({ paid: _, refund: __, ...bill }) => bill)

/** A payment or a refund. */
export interface FeeRecord extends Row {
  billingNo: string
  /** "8" paid, "9" refunded. */
  type: string
  amount: number
  createTime: string
}

export const feeRecords: FeeRecord[] = told
  .flatMap(({ number: billingNo, ownerNo, customerNo, paid, refund, endTime }) => [
    { billingNo, ownerNo, customerNo, type: '9', amount: refund, createTime: daysAgo(12, '15:30') },
    { billingNo, ownerNo, customerNo, type: '8', amount: paid, createTime: `${endTime} 20:16:00` },
  ])
  .filter(({ amount }) => amount)
  .map((record, index) => ({ ...record, number: String(243001 + index) }))

/** What the use of a meter is charged by. */
export interface BillingSetting extends Row {
  billingType: string
}
export const billingSettings: BillingSetting[] = [
  { number: '244001', ownerNo: '241001', customerNo: '300001', billingType: '4' },
  { number: '244002', ownerNo: '241002', customerNo: '300001', billingType: '4' },
  { number: '244003', ownerNo: '241001', customerNo: '300001', billingType: '3' },
]
