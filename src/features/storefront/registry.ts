import { isOn } from '@/common/codes'
import { defineAsyncComponent, type Component } from 'vue'
import type { Query } from '@/platform/query'
import { type Block } from './records'

/** Loads the component that draws a block; see useBlockPage for what it is given and may offer. */
type Load = () => Promise<{ default: Component }>

interface BlockKind {
  load: Load
  /** Stands under the header and doesn't scroll; only the first such block does. */
  pinned?: (block: Block) => boolean
  /** A block that has nothing to show on this page. */
  needless?: (block: Block, query: Query) => boolean
}

const kinds = new Map<string, BlockKind & { component: Component }>()

/** Says which component draws a type of block. */
export function registerBlocks(table: Record<number, Load | BlockKind>): void {
  for (const [type, entry] of Object.entries(table)) {
    const kind = typeof entry === 'function' ? { load: entry } : entry
    kinds.set(type, { ...kind, component: defineAsyncComponent(kind.load) })
  }
}

export const kindOf = (block: Block) => kinds.get(String(block.templateType))

/** Fetches the code of blocks that will probably be drawn. */
export const preload = (types: string[]): void => types.forEach((type) => void kinds.get(type)?.load())

registerBlocks({
  11: {
    load: () => import('./blocks/shop-search.vue'),
    pinned: (block) => isOn(block.fixedFlag as string),
  },
  12: () => import('./blocks/shop-img-search.vue'),
  15: () => import('./blocks/shop-carousel.vue'),
  16: () => import('./blocks/shop-classify-nav.vue'),
  17: () => import('./blocks/shop-standard-goods.vue'),
  21: () => import('./blocks/shop-specify-category.vue'),
  22: () => import('./blocks/shop-all-category.vue'),
  25: () => import('./blocks/shop-page-cart.vue'),
  26: () => import('./blocks/shop-page-chat.vue'),
  27: () => import('./blocks/shop-custom-main-info.vue'),
  28: () => import('./blocks/shop-custom-asset.vue'),
  30: () => import('./blocks/shop-page-share.vue'),
  32: () => import('./blocks/shop-multi-line-text.vue'),
  33: () => import('./blocks/shop-common-code.vue'),
  34: () => import('./blocks/shop-notice.vue'),
  35: () => import('./blocks/shop-event.vue'),
  56: {
    load: () => import('./blocks/shop-shop-page.vue'),
    needless: (block, query) => !query.sellerShopNo && !block.sellerShopNo,
  },
  57: () => import('./blocks/shop-card.vue'),
  69: () => import('./blocks/shop-switch-entity.vue'),
})
