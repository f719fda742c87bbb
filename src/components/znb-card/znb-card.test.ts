/*
 * Mounts a card with a copyable row and a button in its actions slot, and counts which handlers a
 * tap reaches. The copy action is mocked, so that it can be counted like the two handlers.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { copy } from '@/actions/copy'
import { tap } from '@/components/testing'
import ZnbRow from '@/components/znb-row/znb-row.vue'
import ZnbCard from './znb-card.vue'

vi.mock('@/actions/copy', () => ({ copy: vi.fn() }))

it('opens the record by a tap anywhere but on what has a purpose of its own', async () => {
  const open = vi.fn()
  const remove = vi.fn()
  const card = mount({
    components: { ZnbCard, ZnbRow },
    setup: () => ({ open, remove }),
    template: `<ZnbCard title="茶铺" @click="open">
      <ZnbRow label="编号" value="8821" copyable />
      <template #actions><button @click="remove">删除</button></template>
    </ZnbCard>`,
  })
  await tap(card, '删除')
  await card.get('[aria-label=复制]').trigger('click')
  // In the order remove, copy, open: the button and the copy icon both lie inside the card, yet
  // neither tap may reach the card's own click handler.
  expect([remove, copy, open].map((task) => vi.mocked(task).mock.calls.length)).toEqual([1, 1, 0])
  await card.get('.znb-row__value').trigger('click')
  expect(open).toHaveBeenCalledOnce()
})
