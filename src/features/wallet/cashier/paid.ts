import { getRecord } from '@/common/api/base'
import { isOn, type Flag } from '@/common/codes'

/** How a payment ended, as far as anybody knows. */
export const resultTexts = { success: '支付成功', fail: '支付失败', processing: '支付处理中' }

/** Whether the server knows that an order is paid; a question that gets no answer counts as a no. */
export async function isPaid(number: string | undefined): Promise<boolean> {
  const path = '/userTradeOrder/paymentStatus'
  const status = await getRecord<{ paid: Flag }>(path, { number }, { background: true }).catch(
    () => undefined,
  )
  return isOn(status?.paid)
}

/** The other app tells the server by a way of its own, which takes a moment. */
export async function askUntilPaid(number: string | undefined): Promise<boolean> {
  for (const pause of [800, 1000, 1500]) {
    await new Promise((resolve) => setTimeout(resolve, pause))
    if (await isPaid(number)) return true
  }
  return false
}
