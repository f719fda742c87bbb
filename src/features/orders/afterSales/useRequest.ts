import { ref } from 'vue'
import { existing, getRecord } from '@/common/api/base'
import { useOperator } from '@/store/acting'
import type { AfterSales, Order } from '../order'

export interface Request {
  afterSalesOrder?: AfterSales
  goodsTradeOrder?: Order
}

/**
 * What a seller answers to, for `<RequestSummary :request="request" />`. What the form's `load` returns includes `await asked()`:
 * to a request that has changed meanwhile, nothing is answered. `answered` is why there is none to give, for its `gone`, once
 * the request isn't one that the page `takes`: the buyer has taken it back, or a colleague was quicker.
 */
export function useRequest(
  number: string | undefined,
  sellerEntityNo: string | undefined,
  takes: (request: AfterSales) => boolean,
) {
  const { operator } = useOperator()
  const request = ref<Request>()
  async function asked(): Promise<Pick<AfterSales, 'status' | 'type' | 'refundAmount'>> {
    const query = { number, sellerEntityNo, ...operator() }
    const { data } = await getRecord<{ data: Request }>('/afterSalesOrder/detail', query)
    const { status, type, refundAmount } = existing(data?.afterSalesOrder)
    request.value = data
    return { status, type, refundAmount }
  }
  const answered = () => !!request.value && !takes(request.value.afterSalesOrder!) && '该售后申请已处理'
  return { request, asked, answered }
}
