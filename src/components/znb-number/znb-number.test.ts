import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { standOn } from '@/testing'
import ZnbNumber from './znb-number.vue'

it.each([
  ['12,5', 2, '12.5'],
  ['12,000', 2, '12000'],
  ['12，000', 2, '12000'],
  ['12,000.5', 2, '12000.5'],
  ['0,125', Infinity, '0.125'],
  ['1,000', 0, '1000'],
])('takes "%s", key by key with %s decimals, for %s', async (text, decimals, number) => {
  standOn('/edit')
  const field = mount(ZnbNumber, { props: { decimals } })
  const input = field.get('input')
  for (const key of text) {
    input.element.value += key
    await input.trigger('input')
  }
  expect(field.emitted('update:modelValue')!.at(-1)).toEqual([number])
})
