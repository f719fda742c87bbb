import { getRecord } from '@/common/api/base'
import { isOn, type Flag } from '@/common/codes'

/** How a payment ended, as far as anybody knows. */
export const resultTexts = { success: '支付成功', fail: '支付失败', processing: '支付处理中' }

const ORDER = '/userTradeOrder/paymentStatus'

/** Whether the server knows that an order is paid, or what else `path` tells of; without an answer, it doesn't. */
export async function isPaid(order: object, path = ORDER): Promise<boolean> {
  const status = await getRecord<{ paid: Flag }>(path, order, { background: true }).catch(() => undefined)
  return isOn(status?.paid)
}

/** Waits until the server knows of a payment in another app, which tells it by a way of its own. */
export async function askUntilPaid(order: object, path?: string): Promise<boolean> {
  for (const pause of [800, 1000, 1500]) {
    await new Promise((resolve) => setTimeout(resolve, pause))
    if (await isPaid(order, path)) return true
  }
  return false
}
