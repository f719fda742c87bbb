import type { Code } from '@/common/codes'

/** What an entity has earned on outside platforms in a month, or owes for it. */
export interface SettlementBill {
  billNo: string
  status: Code
  statusStr?: string
  userName?: string
  inviteCode?: string
  amountStr?: string
  /** The month that it belongs to. */
  dateStr?: string
  settleTimeStr?: string
}

export const userBills = '3'

export const billTypeInfo = {
  0: '业务方代收账单',
  2: '系统费账单',
  [userBills]: '用户账单',
  4: '上游服务费',
  5: '税费账单',
}

/** The types of bills as the filter calls them. */
export const billChoices = { ...billTypeInfo, 0: '业务方代收方账单', 4: '上游服务费账单' }

/** Whose bills they are. */
export const entityTypeOf = (billType: string): string => (billType === userBills ? '0' : '1')

/** Several of these can be changed at once, while they await a person. */
export const canBatch = (billType: string, status: string): boolean =>
  status === '2' && ['0', '2', userBills].includes(billType)
