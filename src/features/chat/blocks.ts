/*
 * Loads the chat component only when block 26 is needed.
 */
import type { BlockTable } from '@/features/storefront/page/registry'

export default { 26: () => import('./shop-page-chat.vue') } satisfies BlockTable
