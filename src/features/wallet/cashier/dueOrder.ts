import type { Code } from '@/common/codes'
import { $nRouter, type Mode } from '@/common/tools/router'
import type { Page } from '@/platform/pages'

/** An order of the user that waits to be paid. */
export interface DueOrder {
  number?: string
  /** 1: a booking of the club. */
  sceneType?: Code
}

/** Opens the cashier for an order. It is handed over: by the address alone, which a stranger can send, the order opens first. */
export const payOrder = (order: DueOrder, mode?: Mode): Promise<void> =>
  $nRouter.push(
    '/packageCustomer1/fund/recharge/index',
    { showType: 'pay', needPayOrderNo: order.number },
    mode,
    { order },
  )

/** The order that is to be paid, for the cashier. */
export const dueOrderOf = ({ kept }: Page): DueOrder | undefined => kept.order
