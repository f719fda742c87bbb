import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { copy } from '@/actions/copy'
import ZnbRow from './znb-row.vue'

vi.mock('@/actions/copy', () => ({ copy: vi.fn() }))

it.each([
  { value: 8821, copyable: true, copied: '8821' },
  { value: '张三', copyText: '8821', copied: '8821' },
  { value: '张三', copyable: true, copyText: '', copied: undefined },
  { value: null, copyable: true, copied: undefined },
])('copies $copied of $value, and opens nothing by that', async ({ copied, ...props }) => {
  vi.mocked(copy).mockClear()
  const row = mount(ZnbRow, { props: { label: '编号', arrow: true, ...props } })
  const value = row.get('.znb-row__value')
  await value.trigger('click')
  expect(vi.mocked(copy).mock.calls.flat()).toEqual(copied ? [copied] : [])
  expect(row.emitted('click')).toEqual(copied ? undefined : [[]])
})
