import { isUnanswered } from '@/common/api/base'
import { $toast } from '@/common/tools/toast'
import { sending } from '@/platform/pages'

/**
 * Waits for a request that moves or settles money. Without an answer nobody knows whether it has: before the user
 * repeats it, they are told where to look, and `look` leads there.
 *
 * `await settle(postJson('/payment/transfer', draft), '资金订单', () => $nRouter.push('/packageManager1/fund/…'))`
 */
export async function settle<Answer>(
  request: Promise<Answer>,
  place: string,
  look: () => unknown,
): Promise<Answer> {
  try {
    return await sending(request)
  } catch (error) {
    if (isUnanswered(error)) void tell(place, look)
    throw error
  }
}

async function tell(place: string, look: () => unknown): Promise<void> {
  $toast.clear() // it says to try again
  const text = `操作可能已经成功。请先查看“${place}”，以免重复提交。`
  if (await $toast.ask(text, '暂未收到处理结果', { confirmText: '去查看', cancelText: '我知道了' }))
    await look()
}
