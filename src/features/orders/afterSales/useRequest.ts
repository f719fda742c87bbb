import { computed, ref } from 'vue'
import { existing, getRecord } from '@/common/api/base'
import { useOperator } from '@/store/acting'
import type { Checks } from '@/composables/checks'
import { usePage } from '@/platform/usePage'
import { getShortAccount } from '../afterSales'
import type { AfterSales, Order } from '../order'

export interface Request {
  afterSalesOrder?: AfterSales
  goodsTradeOrder?: Order
}

/**
 * What a seller answers to, for `<RequestSummary :request="request" />`. The form's `load` waits for `loadRequest`, and it is `about`
 * the request's state and amount. `answered` is why there is no answer to give, for its `gone`, once the request isn't one that the
 * page `takes`: the buyer has taken it back, or a colleague was quicker.
 */
export function useRequest(
  number: string | undefined,
  sellerEntityNo: string | undefined,
  takes: (request: AfterSales) => boolean,
) {
  const { operator } = useOperator()
  const request = ref<Request>()
  async function loadRequest(): Promise<void> {
    const { data } = await getRecord<{ data: Request }>('/afterSalesOrder/detail', {
      number,
      sellerEntityNo,
      ...operator(),
    })
    existing(data?.afterSalesOrder)
    request.value = data
  }
  const status = computed(() => request.value?.afterSalesOrder?.status)
  const about = () => {
    const { type, refundAmount } = request.value?.afterSalesOrder ?? {}
    return [status.value, type, refundAmount]
  }
  const answered = () => !!request.value && !takes(request.value.afterSalesOrder!) && '该售后申请已处理'
  return { request, status, loadRequest, about, answered }
}

/**
 * How the seller goes on if the refund takes back more points than the customer has left in an `account`, for `<MissingPoints>`:
 * whoever wasn't asked where they came from is asked on the page.
 */
export function useMissingPoints(number?: string) {
  const { refundMethod } = usePage().page.kept
  const account = ref<string>()
  const method = ref(refundMethod ?? '')
  async function load(): Promise<void> {
    if (refundMethod === undefined) account.value = await getShortAccount(number)
  }
  const check = (): Checks => [[account.value !== undefined && !method.value, '请选择积分不足的处理方式']]
  return { account, method, load, check }
}
