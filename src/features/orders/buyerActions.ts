import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { payOrder } from '@/features/wallet/cashier/dueOrder'
import type { ActionContext, ActionHandlers, BuyerAction } from './actions'
import { REFUND_ONLY } from './afterSales'
import { cancelOrder, changeOrder } from './changes'
import { getOrder, isBooking, isPaid, reasonGroup } from './order'

const open = (page: string, query: object) =>
  $nRouter.push(`/packageCustomer2/order-manage/${page}`, query as Record<string, unknown>)

export function buyerActions({
  order,
  acting,
  refresh,
  isWaiting,
}: ActionContext): ActionHandlers<BuyerAction> {
  const { goodsTradeOrderNo: number, sceneType } = order
  const toPay = { orderType: '0', number, orderStatus: order.status }

  /** What is paid is asked back; the seller decides. */
  async function cancel() {
    if (isPaid(order.status)) {
      const query = { type: REFUND_ONLY, number, status: order.status, sceneType }
      return open('order-detail/after-sales/returns-and-refunds', query)
    }
    const group = isBooking(order) ? reasonGroup.meet : reasonGroup.buyerCancels
    await cancelOrder({ number, ...acting }, group, () => refresh('0'))
  }

  async function pay() {
    if (!isBooking(order)) return open('order-detail/index', toPay)
    const { userTradeOrder } = await getOrder({ ...toPay, ...acting })
    if (!userTradeOrder?.number) return refresh('0')
    if (!isWaiting()) return
    await payOrder({ number: userTradeOrder.number, sceneType })
  }

  return {
    cancel,
    pay,
    refund: () => open('order-detail/after-sales/select-after-sales', { number, sceneType }),
    receive: () =>
      void $toast.confirm(isBooking(order) ? '确认完成' : '确认收到该商品了吗', () =>
        changeOrder('/goodsTradeOrder/receipt', { number, ...acting }, '确认收货成功', () => refresh('0')),
      ),
    showAfterSales: () => open('after-sales-manage/after-sales', { goodsTradeOrderNo: number, sceneType }),
    cancelAfterSales: () =>
      void $toast.confirm('确认取消订单售后？', () => {
        const request = { number: order.afterSalesOrder?.number, ...acting }
        return changeOrder('/afterSalesOrder/cancel', request, '取消成功', () => refresh('1'))
      }),
    returnGoods: () => open('order-detail/after-sales/enter-return-info', { number }),
  }
}
