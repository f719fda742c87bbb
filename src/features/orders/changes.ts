import { orReload, postJson } from '@/common/api/base'
import { $toast } from '@/common/tools/toast'
import { operator } from '@/composables/acting'
import { chooseReason } from './popups'

/** Changes an order on the spot, and shows how it is then: changed, or as the other side has left it. */
export async function changeOrder(
  path: string,
  data: object,
  done: string,
  reload: () => unknown,
): Promise<boolean> {
  if (!(await orReload(postJson(path, { ...data, ...operator() }), reload))) return false
  $toast(done)
  void reload()
  return true
}

/** Cancels what isn't paid yet, for a reason of the group, if the user chooses one. */
export async function cancelOrder(
  order: { number?: string; sellerEntityNo?: string },
  group: number,
  reload: () => unknown,
): Promise<boolean> {
  const reason = await chooseReason(group)
  if (!reason) return false
  const change = { ...order, cancelReasonCode: reason.value }
  return changeOrder('/goodsTradeOrder/cancel', change, '取消成功', reload)
}
