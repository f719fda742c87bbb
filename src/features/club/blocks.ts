import type { BlockTable } from '@/features/storefront/page/registry'

export default {
  62: {
    load: () => import('./talent/shop-meet-profile.vue'),
    needless: (_, { number }) => !number,
  },
  63: () => import('./invitations/shop-meet-square.vue'),
} satisfies BlockTable
