import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { copy } from '@/actions/copy'
import ZnbRow from './znb-row.vue'

vi.mock('@/actions/copy', () => ({ copy: vi.fn() }))

it.each([
  { value: 8821, copyable: true, copied: '8821' },
  { value: '张三', copyText: '8821', copied: '8821' },
  { value: '张三', copyable: true, copyText: '', copied: undefined },
  { value: undefined, copyable: true, copied: undefined },
])('copies $copied of $value by its icon, which opens nothing', async ({ copied, ...props }) => {
  vi.mocked(copy).mockClear()
  const row = mount(ZnbRow, { props: { label: '编号', arrow: true, ...props } })
  const icon = row.find('[aria-label=复制]')
  if (icon.exists()) await icon.trigger('click')
  expect(vi.mocked(copy).mock.calls.flat()).toEqual(copied ? [copied] : [])
  expect(row.emitted('click')).toBeUndefined()
  await row.get('.znb-row__value').trigger('click')
  expect(row.emitted('click')).toEqual([[]])
})
