import type { Component } from 'vue'
import { $nRouter, type Routes } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'

/** `'goods/index'` of `PageIn<'packageManager1'>` */
export type PageIn<Folder extends string, Route = keyof Routes> = Route extends `${Folder}/${infer Page}`
  ? Page
  : never

/** A way from a console to one of its pages. */
export interface Tile {
  title: string
  icon: Component
  /** The server names the codes of those that an entity has. */
  code?: string
  /** Without one, customer service helps. */
  route?: keyof Routes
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
