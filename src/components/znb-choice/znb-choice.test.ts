/*
 * Taps one option of a choice for various values and checks the first update that is emitted, or
 * that there is none.
 */
import { tap } from '../testing'
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ZnbChoice from './znb-choice.vue'

const options = { 0: '离线', 1: '在线' }

// A new choice is emitted as a key of the table, so it is text: '0'. The number 0 still counts as
// that option, and tapping it again emits nothing unless clears is set. With multiple, null counts
// as an empty list, and what remains of a list keeps its type: [1, 0] becomes [0].
it.each([
  { modelValue: '', tapped: '离线', chosen: '0' },
  { modelValue: 0, tapped: '离线', chosen: undefined },
  { modelValue: 0, clears: true, tapped: '离线', chosen: '' },
  { modelValue: null, multiple: true, tapped: '在线', chosen: ['1'] },
  { modelValue: [1, 0], multiple: true, tapped: '在线', chosen: [0] },
])('$tapped on $modelValue gives $chosen', async ({ tapped, chosen, ...props }) => {
  const choice = mount(ZnbChoice, { props: { options, ...props } })
  await tap(choice, tapped)
  expect(choice.emitted('update:modelValue')?.[0]?.[0]).toEqual(chosen)
})
