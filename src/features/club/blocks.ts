/*
 * Maps block numbers to components that are loaded when first needed. Block 62 also tells when it
 * can be left out: when it has no number.
 */
import type { BlockTable } from '@/features/storefront/page/registry'

export default {
  60: () => import('./posts/PostWall.vue'),
  61: () => import('./posts/PostPublisher.vue'),
  62: {
    component: () => import('./talent/shop-meet-profile.vue'),
    needless: (_, { number }) => !number,
  },
  63: () => import('./invitations/shop-meet-square.vue'),
  64: () => import('./posts/ContestEntry.vue'),
  65: () => import('./posts/ContestRanking.vue'),
  66: () => import('./posts/ShowRoom.vue'),
} satisfies BlockTable
