import { onUnmounted } from 'vue'
import { usePage } from '@/platform/usePage'
import type { OperateEntity } from '@/store/entities'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { useOperateEntityStore } from '@/store/modules/operateEntity'

/**
 * For a page that works, or opens others, on behalf of an entity. Whom the user acted for before is put back when
 * the page is left, and this page's own entity when it is shown again.
 *
 * `const { actFor } = useOperateEntity()`; then `actFor({ operateEntityNo, operateEntityType: '3' })` before
 * loading or opening something.
 */
export function useOperateEntity() {
  const store = useOperateEntityStore()
  const user = useUserInfoStore()
  const { onShow } = usePage()

  const now = () => ({ entity: store.operateEntityInfo, view: user.userView })
  const set = ({ entity, view }: ReturnType<typeof now>) => {
    store.setOperateEntityInfo(entity)
    if (view !== user.userView) user.setView(view)
  }

  const before = now()
  let own = before

  /** `view` is the role in which the user acts, if that changes too. */
  function actFor(entity: OperateEntity, view: number | string = user.userView): void {
    own = { entity: { ...entity }, view }
    set(own)
  }

  onShow(() => set(own))
  onUnmounted(() => set(before))
  return { actFor }
}
