/*
 * Maps the type numbers of blocks to the components that draw them. An entry is a component, a
 * loader that fetches it on demand, or an object that adds rules to either. The rules judge by the
 * block's data, and some also by a query, whether the block is pinned or needless.
 */
import { isOn } from '@/common/codes'
import { later } from '@/common/tools/later'
import { isEmpty } from '@/common/tools/utils'
import Search from './blocks/shop-search.vue'
import Carousel from './blocks/shop-carousel.vue'
import ClassifyNav from './blocks/shop-classify-nav.vue'
import MultiLineText from './blocks/shop-multi-line-text.vue'
import StandardGoods from './blocks/shop-standard-goods.vue'
import SpecifyCategory from './blocks/shop-specify-category.vue'
import MainInfo from './blocks/shop-custom-main-info.vue'
import Assets from './blocks/shop-custom-asset.vue'
import type { BlockTable } from './page/registry'

/** What nearly everybody sees first comes with the app itself. */
export default {
  11: {
    component: Search,
    pinned: (block) => isOn(block.fixedFlag as string),
  },
  12: () => import('./blocks/shop-img-search.vue'),
  15: {
    component: Carousel,
    needless: ({ imgTargets }) => isEmpty(imgTargets),
  },
  16: ClassifyNav,
  17: StandardGoods,
  21: SpecifyCategory,
  22: () => import('./blocks/shop-all-category.vue'),
  25: () => import('./blocks/shop-page-cart.vue'),
  27: MainInfo,
  28: Assets,
  30: () => import('./blocks/shop-page-share.vue'),
  32: {
    component: MultiLineText,
    // A title whose parts are all empty counts as none: without text, `{ main: '' }` makes the
    // block needless, while `{ main: 'T' }` keeps it.
    needless: ({ text, leftTitle }) => isEmpty(text) && !Object.values(leftTitle ?? {}).some(Boolean),
  },
  33: () => import('./blocks/shop-common-code.vue'),
  34: () => import('./blocks/shop-notice.vue'),
  35: () => import('./blocks/shop-event.vue'),
  56: {
    component: later(() => import('./blocks/shop-shop-page.vue')), // at the head of its page
    // A shop number from either side is enough to keep the block.
    needless: (block, query) => !query.sellerShopNo && !block.sellerShopNo,
  },
  57: {
    component: () => import('./blocks/shop-card.vue'),
    needless: (block, query) => !query.cardNo && !block.sellerShopNo,
  },
  69: () => import('./blocks/shop-switch-entity.vue'),
} satisfies BlockTable
