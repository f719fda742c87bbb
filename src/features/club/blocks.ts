import type { BlockTable } from '@/features/storefront/page/registry'

export default {
  62: () => import('./talent/shop-meet-profile.vue'),
  63: () => import('./invitations/shop-meet-square.vue'),
} satisfies BlockTable
