import type { BlockTable } from '@/features/storefront/page/registry'

export default { 25: () => import('./cart/shop-page-cart.vue') } satisfies BlockTable
