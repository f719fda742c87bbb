import type { Code, Flag } from '@/common/codes'

/** An account to which withdrawals are paid. */
export interface PayeeAccount {
  number?: string
  /** "1" a payment platform, "0" a bank. */
  baseAccountType?: Code
  /** A code of `bankList`. */
  type?: Code
  payAccountName?: string
  payAccountNo?: string
  /** The bank's branch. */
  accountsBank?: string
  remark?: string
  defaultFlag?: Flag
  createTime?: string
}

export const PLATFORM = '1'
export const BANK = '0'
export const ALIPAY = '2'
export const WECHAT = '3'
