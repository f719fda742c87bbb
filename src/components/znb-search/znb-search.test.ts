import { tap } from '../testing'
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ZnbSearch from './znb-search.vue'

it.each(['茶', ''])('searches for "%s", from the button and the keyboard', async (text) => {
  const search = mount(ZnbSearch, { props: { modelValue: text } })
  await tap(search, '搜索')
  await search.get('form').trigger('submit')
  expect(search.emitted('search')).toEqual([[text], [text]])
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
