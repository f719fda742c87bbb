import { keep, topPage, type Page } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import type { OperateEntity } from '@/store/entities'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useUserInfoStore } from '@/store/modules/userInfo'

/**
 * On whose behalf the user acts, and in which role, belongs to a page: what was set when it opened holds whenever it
 * is shown. So an opener sets the entity, opens a console page, and needs not put anything back.
 */
export interface Acting {
  entity: OperateEntity
  view: number | string
}

const current = (): Acting => ({
  entity: useOperateEntityStore().operateEntityInfo,
  view: useUserInfoStore().userView,
})

export function rememberActing(page: Page): void {
  if (!page.kept.acting) keep(page, 'acting', current())
}

export function restoreActing(page: Page): void {
  const acting = page.kept.acting as Acting | undefined
  if (!acting) return
  const now = current()
  if (JSON.stringify(now.entity) !== JSON.stringify(acting.entity)) {
    useOperateEntityStore().setOperateEntityInfo(acting.entity)
  }
  if (String(now.view) !== String(acting.view)) useUserInfoStore().setView(acting.view)
}

/** Opens a page on behalf of somebody; when it doesn't open, the page on screen is left as it was. */
export async function openAs(acting: Partial<Acting>, open: () => Promise<void>): Promise<void> {
  if (acting.entity) useOperateEntityStore().setOperateEntityInfo(acting.entity)
  if (acting.view !== undefined) useUserInfoStore().setView(acting.view)
  try {
    await open()
  } catch (error) {
    const page = topPage()
    if (page) restoreActing(page)
    throw error
  }
}

/** For a page that changes by itself whom it acts for: `const { actFor } = useActing()`. */
export function useActing() {
  const { page } = usePage()

  function actFor(entity: OperateEntity, view: number | string = useUserInfoStore().userView): void {
    keep(page, 'acting', { entity, view } satisfies Acting)
    restoreActing(page)
  }

  return { actFor }
}
