/*
 * Enters the same text into the field at once and key by key, and expects the same number both
 * ways.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ZnbDigits from './znb-digits.vue'

// The country code goes when a whole number of 11 digits follows it. In "86139 123" only 6 digits
// follow, so 86 stays; 12 digits without a code are cut to 11.
it.each([
  ['+86 139-1234-5678', '13912345678'],
  ['008613912345678', '13912345678'],
  ['86139 123', '86139123'],
  ['139123456789', '13912345678'],
])('keeps the digits that belong to a number, whether they are typed or pasted: %s', async (text, number) => {
  const input = mount(ZnbDigits, { props: { modelValue: '' } }).get('input')
  await input.setValue(text)
  expect(input.element.value).toBe(number)
  await input.setValue('')
  // Each key is added to what the field has made of the keys before it, as in real typing.
  for (const key of text) await input.setValue(input.element.value + key)
  expect(input.element.value).toBe(number)
})
