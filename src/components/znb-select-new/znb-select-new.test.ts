import { isShown, tap } from '../testing'
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ZnbSelectNew from './znb-select-new.vue'

const list = [
  { number: 0, name: '一号店' },
  { number: 1, name: '二号店' },
]
const mountSelect = (props: object) =>
  mount(ZnbSelectNew, { props: { list, valueKey: 'number', labelKey: 'name', ...props } })

it.each([
  { value: '', tapped: '二号店', chosen: 1, text: '二号店' },
  { value: '0', tapped: '一号店', chosen: '', text: '' },
  { value: '0', tapped: '一号店', cancelType: false, chosen: 0, text: '一号店' },
  { value: ['1'], tapped: '一号店', multiple: true, chosen: ['1', 0], text: '二号店,一号店' },
  { value: ['1'], tapped: '二号店', multiple: true, chosen: [], text: '' },
])('$tapped on $value gives $chosen', async ({ value, tapped, chosen, text, ...props }) => {
  const select = mountSelect({ modelValue: value, isShowInput: false, ...props })
  select.vm.open()
  await flushPromises()
  await tap(select, tapped)
  expect(select.emitted('update:modelValue')).toBeUndefined()
  await tap(select, '确定')
  expect(select.emitted('update:modelValue')).toEqual([[chosen]])
  expect(select.emitted('confirm')).toEqual([[chosen, text]])
})

it('forgets what was ticked when it is cancelled', async () => {
  const select = mountSelect({ modelValue: '0', isShowInput: false })
  for (const button of ['取消', '确定']) {
    select.vm.open()
    await flushPromises()
    if (button === '取消') await tap(select, '二号店')
    await tap(select, button)
  }
  expect(select.emitted('update:modelValue')).toEqual([['0']])
})

it('does not open while disabled', async () => {
  const select = mountSelect({ disabled: true })
  select.vm.open()
  await select.get('.znb-select-new').trigger('click')
  expect(select.findAll('.znb-sheet').some(isShown)).toBe(false)
})
