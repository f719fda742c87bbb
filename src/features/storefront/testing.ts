/*
 * Mounts a single block component for a test, with its record as `info` and a minimal page
 * provided under the key that `useBlockPage` injects.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { ref, type Component } from 'vue'
import type { Query } from '@/platform/query'
import type { Block } from './page/records'
import { BLOCK_PAGE } from './page/useBlockPage'

/** Draws a block as a configured page does. */
export async function drawBlock(component: Component, info: Partial<Block> = {}, query: Query = {}) {
  const page = {
    pageType: '0',
    query,
    otherConfig: ref(''),
    headerTitle: ref(''),
    titled: ref(false),
    cardLoaded: () => {},
  }
  const wrapper = mount(component, {
    props: { info },
    global: { provide: { [BLOCK_PAGE as symbol]: page }, config: { errorHandler: () => {} } },
  })
  // Lets pending promises settle, so that the caller gets the block with its first answers drawn.
  await flushPromises()
  return wrapper
}
