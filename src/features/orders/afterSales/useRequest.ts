import { getRecord } from '@/common/api/base'
import { isOneOf } from '@/common/codes'
import { useOperator } from '@/store/acting'
import { useRecord } from '@/composables/useRecord'
import { afterSalesStatus } from '../afterSales'
import type { AfterSales, Order } from '../order'

export interface Request {
  afterSalesOrder?: AfterSales
  goodsTradeOrder?: Order
}

/**
 * What a seller answers to, for `<RequestSummary :request="request" />`. The answer can be given without it. What the form's
 * `load` returns includes `await asked()`: to a request that has changed meanwhile, nothing is answered.
 */
export function useRequest(number?: string, sellerEntityNo?: string) {
  const { operator } = useOperator()
  const { record: request, load } = useRecord<Request>(async () => {
    if (!number) return undefined
    const query = { number, sellerEntityNo, ...operator() }
    return (await getRecord<{ data: Request }>('/afterSalesOrder/detail', query, { background: true })).data
  })
  async function asked(): Promise<object> {
    await load().catch(() => {})
    const { status, type, refundAmount } = request.value?.afterSalesOrder ?? {}
    return { status, type, refundAmount }
  }

  /** The buyer has taken it back, or somebody else has answered. */
  function answered(): string | false {
    const status = request.value?.afterSalesOrder?.status
    const open = [afterSalesStatus.asked, afterSalesStatus.returning]
    return status !== undefined && !isOneOf(status, open) && '该售后申请已处理'
  }
  return { request, asked, answered }
}
