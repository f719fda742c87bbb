import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ZnbFlag from './znb-flag.vue'

it.each([
  [{ modelValue: '1' }, true, 0],
  [{ modelValue: 0 }, false, 1],
  [{ modelValue: 2, off: 2 }, false, 1],
  [{ modelValue: '2', on: '1', off: '2' }, false, '1'],
  [{ modelValue: 1, on: true, off: false }, true, false],
  [{ on: true, off: false }, false, true],
])('%j is on: %s, and becomes %s', async (props, isOn, next) => {
  const row = mount(ZnbFlag, { props: { label: '启停状态', ...props } })
  const button = row.get('[role=switch]')
  expect(button.attributes('aria-checked')).toBe(String(isOn))
  await button.trigger('click')
  expect(row.emitted('update:modelValue')).toEqual([[next]])
})
