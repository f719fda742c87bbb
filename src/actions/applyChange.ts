import { orReload } from '@/common/api/base'
import { $toast } from '@/common/tools/toast'

/**
 * For a change on the spot: says that it is done, and shows how things are then, changed or as the other side has left
 * them. Resolves with whether they are changed: `applyChange(post('/order/cancel', { number }), list.reload)`
 */
export async function applyChange(
  request: Promise<unknown>,
  reload: () => unknown,
  done = '操作成功',
): Promise<boolean> {
  if (!(await orReload(request, reload))) return false
  $toast(done)
  void reload()
  return true
}
