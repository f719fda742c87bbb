/*
 * Mounts the select over a small tree, taps one name and checks which node is chosen and whether
 * the branch unfolds. Each row holds the options for `useTree` and what the tap should lead to.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { useTree } from './useTree'
import ZnbTreeSelect from './znb-tree-select.vue'

const nodes = [
  { number: '1', name: '茶器', children: [{ number: '2', name: '茶杯' }] },
  { number: '3', name: '香器' },
]

it.each([
  { choice: 'one' as const, tapped: '茶器', chosen: '1', open: false },
  { choice: 'one' as const, disabled: (node: object) => 'children' in node, tapped: '茶器', open: true },
  { choice: 'many' as const, tapped: '茶器', open: true },
  { choice: 'many' as const, tapped: '香器', chosen: '3', open: false },
  { tapped: '茶器', open: true },
])('a tap on the name $tapped chooses $chosen, or opens (choice: $choice)', async (case_) => {
  const { tapped, chosen, open, ...options } = case_
  const tree = useTree<{ number: string }>(options)
  tree.nodes = nodes
  const drawn = mount(ZnbTreeSelect<{ number: string }>, { props: { tree } })
  await drawn
    .findAll('.name')
    .find((name) => name.text() === tapped)!
    .trigger('click')
  // Only the child is called 茶杯, so its name in the text shows that 茶器 is open.
  expect([tree.chosen?.number, drawn.text().includes('茶杯')]).toEqual([chosen, open])
  // An event that never came is undefined in `emitted`, so `chosen && 1` expects one change for a
  // choice and none otherwise.
  expect(drawn.emitted('change')?.length).toBe(chosen && 1)
})
