import { $nRouter } from '@/common/tools/router'
import { overlay } from '@/platform/overlay'
import type { Kept } from '@/platform/pages'
import type { ActionContext, ActionHandlers, SellerAction } from './actions'
import { getShortAccount, needsReturnAddress } from './afterSales'
import { setAlarm } from './popups'

export function sellerActions({
  order,
  sellerNo,
  isWaiting,
  whileUnchanged,
}: ActionContext): ActionHandlers<SellerAction> {
  const { goodsTradeOrderNo: number, sceneType, deliveryType, afterSalesOrder: request } = order
  const open = (page: string, query: object, beside?: Kept) =>
    $nRouter.push(
      `/packageManager1/order-manage/${page}`,
      { sellerEntityNo: sellerNo, ...query },
      undefined,
      beside,
    )
  const openRequest = (page: string, query?: object, beside?: Kept) =>
    open(`order-detail/after-sales/${page}`, { number: request?.number, ...query }, beside)

  const deliver = (type: string) =>
    open('order-processing/deliver-goods', { number, type, deliveryType, sceneType })
  const reject = () => openRequest('review-rejected')

  async function approve() {
    const pass = (refundMethod: string) =>
      openRequest(
        needsReturnAddress(request ?? {}) ? 'returns-and-refunds' : 'enter-refund-info',
        { orderNumber: number },
        { refundMethod },
      )
    const tip = await getShortAccount(request?.number)
    if (!isWaiting()) return
    if (tip === undefined) return pass('')
    const dialog = await overlay(() => import('./popups/QuestionOrder.vue'))
    dialog.open({ tip, reject, approve: pass })
    whileUnchanged(dialog.close)
  }

  return {
    cancel: () => open('order-detail/after-sales/cancel-order', { number, sceneType }),
    split: () => open('split-order/split-order', { number }),
    deliver: () => deliver(''),
    changeExpress: () => deliver('modify'),
    alarm: () => setAlarm(number!),
    reject,
    approve,
    returnGoods: () => open('order-detail/after-sales/enter-return-info', { number }),
  }
}
