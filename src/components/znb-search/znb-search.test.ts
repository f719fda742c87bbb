import { tap } from '../testing'
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ZnbSearch from './znb-search.vue'

it.each([
  { text: ' 茶 ', button: [' 茶 '], keyboard: [' 茶 '] },
  { text: '  ', button: undefined, keyboard: undefined },
  { text: '', button: undefined, keyboard: undefined },
  { text: '', needNull: true, button: [''], keyboard: [''] },
])('searches for "$text" (needNull: $needNull)', async ({ text, needNull, button, keyboard }) => {
  const props = { modelValue: text, needNull }
  const tapped = mount(ZnbSearch, { props })
  await tap(tapped, '搜索')
  expect(tapped.emitted('search')?.[0]).toEqual(button)
  const typed = mount(ZnbSearch, { props })
  await typed.get('form').trigger('submit')
  expect(typed.emitted('search')?.[0]).toEqual(keyboard)
})

it('is empty before it says that it was cleared', async () => {
  const texts: string[] = []
  const search = mount(ZnbSearch, {
    props: {
      modelValue: '茶',
      'onUpdate:modelValue': (text) => texts.push(text),
      onClear: () => texts.push('cleared'),
    },
  })
  await tap(search, '清除')
  expect(texts).toEqual(['', 'cleared'])
})
