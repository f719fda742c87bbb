import type { Flag } from '@/common/codes'
import { moneyText } from '@/common/tools/money'

/** What can be settled together with others, whatever kind of bill or order it is. */
export interface Settleable {
  number: string
  name?: string
  state?: string
  /** It can be settled now. */
  isOpen: boolean
  /** What else is told of it. */
  lines: [label: string, value?: string][]
}

/** The paths of one kind, and how their rows are to be read. */
export interface SettlingKind<Row> {
  list: string
  count: string
  summary: string
  settle: string
  /** How the server calls the list of their numbers. */
  numbers: string
  read: (row: Row) => Settleable
}

export const settlingStates = {
  0: '全部',
  1: '待系统确认',
  2: '待人工确认',
  3: '人工已确认',
  4: '已结算',
}

const isSet = (flag: Flag) => !['', '0', 'false'].includes(String(flag ?? ''))

interface MonthlyBill {
  billNoStr: string
  statusStr?: string
  operatorName?: string
  moneyStr?: string
  settleTimeStr?: string
  settleStatus?: Flag
}

/** Monthly bills, to be paid into the accounts that collect for others. */
export const monthlyBills: SettlingKind<MonthlyBill> = {
  list: '/systemBackground/getSystemSettleToCollAccBill',
  count: '/systemBackground/getSystemSettleToCollAccBillCount',
  summary: '/distribution/getSettlementSummaryInfo',
  settle: '/distribution/settlement',
  numbers: 'billNoList',
  read: (bill) => ({
    number: bill.billNoStr,
    name: bill.operatorName,
    state: bill.statusStr,
    isOpen: isSet(bill.settleStatus),
    lines: [
      ['结算账单编号', bill.billNoStr],
      ['金额', moneyText(bill.moneyStr)],
      ['结算时间', bill.settleTimeStr],
    ],
  }),
}

interface FeeBill {
  billNoStr: string
  bizName?: string
  moneyStr?: string
  shouldSettleFeeStr?: string
  alreadySettleFeeStr?: string
  settleStatus?: Flag
}

/** What business parties owe the system. */
export const feeBills: SettlingKind<FeeBill> = {
  list: '/systemBackground/sysGetSystemCostBillList',
  count: '/systemBackground/sysGetSystemCostBillCount',
  summary: '/distribution/getSettlementSummaryInfo',
  settle: '/distribution/settlement',
  numbers: 'billNoList',
  read: (bill) => ({
    number: bill.billNoStr,
    name: bill.bizName,
    isOpen: isSet(bill.settleStatus),
    lines: [
      ['系统费账单编号', bill.billNoStr],
      ['金额', moneyText(bill.moneyStr)],
      ['应结算', moneyText(bill.shouldSettleFeeStr)],
      ['已结算', moneyText(bill.alreadySettleFeeStr)],
    ],
  }),
}

interface CollectionOrder {
  number: string
  status?: string
  name?: string
  amount?: string
  date?: string
  /** Here it says that the order has been carried over. */
  settleStatus?: Flag
}

/** What has been collected for others, to be carried over to their basic accounts. */
export const collectionOrders: SettlingKind<CollectionOrder> = {
  list: '/payment/getPaymentOrderRecord',
  count: '/payment/getPaymentOrderRecordCount',
  summary: '/payment/getCarryOverSummaryInfo',
  settle: '/payment/carryOver',
  numbers: 'paymentOrderNoList',
  read: (order) => ({
    number: order.number,
    name: order.name,
    state: order.status,
    isOpen: !isSet(order.settleStatus),
    lines: [
      ['转出订单编号', order.number],
      ['金额', moneyText(order.amount)],
      ['结算时间', order.date],
    ],
  }),
}
