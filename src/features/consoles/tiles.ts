import type { Component } from 'vue'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { openAs } from '@/composables/acting'
import type { OperateEntity } from '@/store/entities'

/** A way from a console to one of its pages. */
export interface Tile {
  title: string
  icon: Component
  /** The server names the codes of those that an entity has. */
  code?: string
  /** Without one, customer service helps. */
  route?: string
  query?: Record<string, unknown>
}

/** Opens a tile's page, which acts for the entity; the console itself goes on as before. */
export function openTile({ route, query, code }: Tile, entity: OperateEntity): unknown {
  if (!route) return $toast('请联系客服')
  const about = { ...query, ...entity, handleTypeView: code }
  return openAs({ entity }, () => $nRouter.push(`/${route}`, about))
}
