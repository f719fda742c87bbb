import type { BlockTable } from '@/features/storefront/page/registry'

export default { 62: () => import('./talent/shop-meet-profile.vue') } satisfies BlockTable
