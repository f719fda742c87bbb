import type { Code } from '@/common/codes'
import { $nRouter, type Mode } from '@/common/tools/router'
import type { Page } from '@/platform/pages'

/** An order of the user that waits to be paid. */
export interface DueOrder {
  number?: string
  /** 1: a booking of the club. */
  sceneType?: Code
}

/** Opens the cashier for an order. It is handed over, and never part of the address: a link could have others pay for it. */
export const payOrder = (order: DueOrder, mode?: Mode): Promise<void> =>
  $nRouter.push('/packageCustomer1/fund/recharge/index', { showType: 'pay' }, mode, { order })

/** The order that is to be paid, for the cashier. */
export const dueOrderOf = ({ kept }: Page): DueOrder | undefined => kept.order
