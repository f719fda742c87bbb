import { applyChange } from '@/actions/applyChange'
import { postJson } from '@/common/api/base'
import { chooseReason } from './popups'

/** Changes an order on the spot. */
export const changeOrder = (path: string, data: object, done: string, reload: () => unknown): Promise<void> =>
  applyChange(postJson(path, data), reload, done)

/** Cancels what isn't paid yet, for a reason of the group, if the user chooses one. */
export async function cancelOrder(order: object, group: number, reload: () => unknown): Promise<boolean> {
  const reason = await chooseReason(group)
  if (!reason) return false
  await changeOrder(
    '/goodsTradeOrder/cancel',
    { ...order, cancelReasonCode: reason.value },
    '取消成功',
    reload,
  )
  return true
}
