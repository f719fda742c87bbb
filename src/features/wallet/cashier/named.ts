import { $nRouter, Mode } from '@/common/tools/router'
import type { Params } from '@/common/tools/utils'
import { pageOf } from '@/features/orders/order'
import type { Page } from '@/platform/pages'
import { asNamed, openAs } from '@/store/acting'

/**
 * For whoever comes to the customers' cashier by its address alone: opens what that names, to be paid from there. A link could
 * have others pay. Nothing is named where the user tops up their own account.
 */
export function wayToNamed({ query }: Page): (() => Promise<void>) | undefined {
  const { showType, needPayOrderNo, billnumber, balanceNo, number, operatedEntityNo } = query
  const type = query.type ?? (number ? 'household' : 'base')
  // The account may be a shop's.
  const entity = operatedEntityNo ? asNamed(query) : undefined
  const to = (route: string, about?: Params) => () =>
    openAs({ entity }, () => $nRouter.push(route, about, Mode.redirect))

  if (showType === 'pay')
    return needPayOrderNo
      ? to(pageOf('buyer', 'order-detail/index'), { number: needPayOrderNo })
      : to(pageOf('buyer', 'index'))
  if (billnumber) return to('/packageCustomer1/bill/list', { number: billnumber })
  return balanceNo || number ? to('/packageCustomer1/fund/account/index', { type, number }) : undefined
}
