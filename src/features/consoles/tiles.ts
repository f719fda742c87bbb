import type { Component } from 'vue'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'

/** A way from a console to one of its pages. */
export interface Tile {
  title: string
  icon: Component
  /** The server names the codes of those that an entity has. */
  code?: string
  /** Without one, customer service helps. */
  route?: string
  query?: Record<string, unknown>
  /** Why the page is not for this user, if it isn't. */
  refusal?: () => string | undefined
}

export function openTile(tile: Tile, about: object): unknown {
  const refusal = tile.route ? tile.refusal?.() : '请联系客服'
  if (refusal) return $toast(refusal)
  const query = { ...about, ...tile.query, handleTypeView: tile.code }
  return $nRouter.push(`/${tile.route}`, query)
}
