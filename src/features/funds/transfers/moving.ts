import { cents } from '@/common/tools/money'

/** Stands above the question whether to go on: it is for the server to decide. */
export const balanceWarning = (amount: string, balance?: string): string =>
  cents(amount) > cents(balance) ? '当前金额超出当前账户余额\n\n' : ''
