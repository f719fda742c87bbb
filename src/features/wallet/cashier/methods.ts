import { sameCode, type Code, type Flag } from '@/common/codes'

/** How something can be paid, as the server offers it. */
export interface PayMethod extends Payee {
  type: Code
  title?: string
  icon?: string
  tips?: string
  /** What an account still holds. */
  balance?: string | number
  checked?: Flag
  /** The share of the amount that this method pays. */
  payAmount?: string | number
  disabled?: Flag
  /** Paid outside the app. */
  transfer?: Flag
  /** The account that receives it. */
  accountNo?: string
}

/** Who receives what is transferred outside the app. */
export interface Payee {
  type?: Code
  collectTypeName?: string
  collectAccountName?: string
  collectAccountNo?: string
  collectBankName?: string
  remark?: string
  qrCodeUrl?: string
  collectPhone?: string
}

export const payType = {
  balance: '0',
  alipay: '1',
  alipayTransfer: '2',
  weChat: '3',
  weChatTransfer: '4',
  bankTransfer: '6',
  residentBill: '9',
} as const

/** Whether another app pays, after the server has answered. All other methods the server settles as it is asked. */
export const isElsewhere = (code: unknown): boolean =>
  [payType.alipay, payType.weChat].some((one) => sameCode(one, code as Code))

const transfers: string[] = [payType.alipayTransfer, payType.weChatTransfer, payType.bankTransfer]
export const isTransfer = (code: unknown): boolean => transfers.includes(String(code))
