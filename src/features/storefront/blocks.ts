import { isOn } from '@/common/codes'
import { isEmpty } from '@/common/tools/utils'
import type { BlockTable } from './page/registry'

export default {
  11: {
    load: () => import('./blocks/shop-search.vue'),
    pinned: (block) => isOn(block.fixedFlag as string),
  },
  12: () => import('./blocks/shop-img-search.vue'),
  15: {
    load: () => import('./blocks/shop-carousel.vue'),
    needless: ({ imgTargets }) => isEmpty(imgTargets),
  },
  16: () => import('./blocks/shop-classify-nav.vue'),
  17: () => import('./blocks/shop-standard-goods.vue'),
  21: () => import('./blocks/shop-specify-category.vue'),
  22: () => import('./blocks/shop-all-category.vue'),
  25: () => import('./blocks/shop-page-cart.vue'),
  27: () => import('./blocks/shop-custom-main-info.vue'),
  28: () => import('./blocks/shop-custom-asset.vue'),
  30: () => import('./blocks/shop-page-share.vue'),
  32: {
    load: () => import('./blocks/shop-multi-line-text.vue'),
    needless: ({ text, leftTitle }) => isEmpty(text) && !Object.values(leftTitle ?? {}).some(Boolean),
  },
  33: () => import('./blocks/shop-common-code.vue'),
  34: () => import('./blocks/shop-notice.vue'),
  35: () => import('./blocks/shop-event.vue'),
  56: {
    load: () => import('./blocks/shop-shop-page.vue'),
    needless: (block, query) => !query.sellerShopNo && !block.sellerShopNo,
  },
  57: () => import('./blocks/shop-card.vue'),
  69: () => import('./blocks/shop-switch-entity.vue'),
} satisfies BlockTable
