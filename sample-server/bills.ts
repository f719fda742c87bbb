import type { SettlementBill } from './data/business'
import { money } from './ledger'
import { monthsAgo } from './time'

export const billStates: Record<string, string> = {
  1: '待系统确认',
  2: '待人工确认',
  3: '人工已确认',
  4: '已结算',
}

/** What part of a bill comes from which platform; 10000 is all of them. */
export const platformShares: Record<string, number> = { 10000: 1, 0: 0.6, 2: 0.4 }

/** A bill, or what a platform has to do with it: told everywhere alike. */
export function billOf({ amount, month, status, settleTime }: SettlementBill, platform = '10000') {
  const part = amount * (platformShares[platform] ?? 0)
  const isSettled = status === '4'
  return {
    allianceType: Number(platform),
    dateStr: month,
    statusStr: isSettled ? '账单已结算' : '账单未结算',
    settleTimeStr: settleTime,
    payPredictFeeStr: money(part * 1.2),
    finishPredictFeeStr: money(part * 1.05),
    amountStr: money(part),
  }
}

/** A bill as its owner reads it, to whom only what has been settled is promised. */
export function incomeOf(bill: SettlementBill, platform: string) {
  const income = billOf(bill, platform)
  const isSettled = bill.status === '4'
  return {
    ...income,
    amountStr: isSettled ? income.amountStr : '',
    isShowDetail: isSettled,
    dtoList: [{ ...income, taxAmountFeeStr: '0.00' }],
  }
}

/** What somebody may expect of the bills of two months, as they and those above them see it. */
export function expectedOf(bills: SettlementBill[], userNo: string, platform?: string) {
  const [currentMonthPredictReceipt, lastMonthPredictReceipt] = [0, 1].map((months) => {
    const bill = bills.find(
      ({ type, ownerNo, month }) => type === '3' && ownerNo === userNo && month === monthsAgo(months),
    )
    return bill ? billOf(bill, platform).payPredictFeeStr : '0.00'
  })
  return {
    todayPredictReceipt: '0.00',
    yesterdayPredictReceipt: '0.00',
    currentMonthPredictReceipt,
    lastMonthPredictReceipt,
  }
}
