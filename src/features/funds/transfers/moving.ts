import { settle } from '@/actions/settle'
import { post } from '@/common/api/base'
import { cents } from '@/common/tools/money'
import { $nRouter } from '@/common/tools/router'
import { orderKinds } from '../orders/order'

/** Asks the server to move money, which makes an order of this type. */
export function moveMoney(type: keyof typeof orderKinds, path: string, fields: object) {
  const { name, page } = orderKinds[type]
  return settle(post(path, fields), `${name}管理`, () => $nRouter.push(`/packageManager1/fund/${page}`))
}

/** Stands above the question whether to go on: it is for the server to decide. */
export const balanceWarning = (amount: string, balance?: string): string =>
  cents(amount) > cents(balance) ? '当前金额超出当前账户余额\n\n' : ''
