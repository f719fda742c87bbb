import { isShown, tap } from '../testing'
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import ZnbTreePanel from './znb-tree-panel.vue'

interface Shop {
  number: string
  name: string
}
const shops = (...names: string[]): Shop[] => names.map((name) => ({ number: name, name }))

async function openPanel(props: object = {}) {
  const load = vi.fn<(search: string) => Promise<Shop[]>>().mockResolvedValueOnce(shops('茶室', '花间'))
  const panel = mount(ZnbTreePanel<Shop>, {
    props: { title: '选择店铺', search: '请输入店铺名称', load, ...props },
    global: { config: { errorHandler: () => {} } },
  })
  await panel.vm.open()
  const names = () => panel.findAll('[role=radio]').map((radio) => radio.attributes('aria-label'))
  return { panel, load, names }
}

it('searches without the choice before, and shows what was searched for last', async () => {
  const { panel, load, names } = await openPanel()
  await tap(panel, '茶室')
  let answerFirst = (_: Shop[]) => {}
  load.mockReturnValueOnce(new Promise((resolve) => (answerFirst = resolve)))
  load.mockResolvedValueOnce(shops('花间'))
  for (const text of ['茶', '花']) {
    await panel.get('input').setValue(text)
    await tap(panel, '搜索')
  }
  answerFirst(shops('茶室'))
  await flushPromises()
  expect(load.mock.calls).toEqual([[''], ['茶'], ['花']])
  expect(names()).toEqual(['花间'])

  load.mockRejectedValueOnce(new Error())
  await tap(panel, '搜索')
  await flushPromises()
  expect(names()).toEqual(['花间'])
  await tap(panel, '确认')
  await flushPromises()
  expect(panel.emitted('confirm')).toEqual([[undefined, '']])
})

it('stays open while a choice is refused, by a request too', async () => {
  const check = vi.fn().mockRejectedValueOnce(new Error()).mockResolvedValueOnce(undefined)
  const { panel } = await openPanel({ check })
  await tap(panel, '花间')
  for (const open of [true, false]) {
    await tap(panel, '确认')
    await flushPromises()
    expect(isShown(panel.get('.znb-side-panel'))).toBe(open)
  }
  expect(panel.emitted('confirm')).toEqual([[shops('花间')[0], '花间']])
})
