import { isRefusal, postJson } from '@/common/api/base'
import { $toast } from '@/common/tools/toast'
import { operator } from '@/composables/acting'
import { chooseReason } from './popups'

/**
 * Changes an order on the spot. The other side may have been quicker: then the server has said so, and this resolves
 * with false, for the page to show the order as it is now.
 */
export async function changeOrder(path: string, data: object, done: string): Promise<boolean> {
  try {
    await postJson(path, { ...data, ...operator() })
    $toast(done)
    return true
  } catch (error) {
    if (!isRefusal(error)) throw error
    return false
  }
}

/** Cancels what isn't paid yet, for a reason of the group; resolves with nothing when the user chooses none. */
export async function cancelOrder(order: { number?: string; sellerEntityNo?: string }, group: number) {
  const reason = await chooseReason(group)
  if (!reason) return undefined
  return changeOrder('/goodsTradeOrder/cancel', { ...order, cancelReasonCode: reason.value }, '取消成功')
}
