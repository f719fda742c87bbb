import { $toast } from '@/common/tools/toast'

/**
 * For a change on the spot: says that it is done, and shows how things are then.
 * `applyChange(post('/order/cancel', { number }), list.reload)`
 */
export async function applyChange(
  request: Promise<unknown>,
  reload: () => unknown,
  done = '操作成功',
): Promise<void> {
  await request
  $toast(done)
  void reload()
}
