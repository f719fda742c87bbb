import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { tap } from '@/components/testing'
import { PAGE } from '@/platform/usePage'
import { standOn, startTestApp } from '@/testing'
import ZnbNav from './znb-nav.vue'

const back = vi.spyOn($nRouter, 'back').mockResolvedValue()
beforeEach(() => {
  back.mockClear()
  startTestApp()
})

function draw(props: object, slots = {}) {
  const page = standOn('a')
  return { page, bar: mount(ZnbNav, { props, slots, global: { provide: { [PAGE as symbol]: page } } }) }
}

it('leads back, unless the page answers the back icon itself', async () => {
  const { bar } = draw({ title: '订单' })
  await tap(bar, '返回')
  expect(back).toHaveBeenCalledOnce()
  const onBack = vi.fn()
  await bar.setProps({ onBack })
  await tap(bar, '返回')
  expect([back.mock.calls.length, onBack.mock.calls.length]).toEqual([1, 1])
})

it('names the page, which keeps its name when the bar falls silent', async () => {
  const { page, bar } = draw({ title: '订单' })
  expect([page.title, page.bars, bar.text()]).toEqual(['订单', 1, '订单'])
  await bar.setProps({ title: '' })
  expect(page.title).toBe('订单')
})

it('has a row of the page in place of its own', () => {
  expect(draw({ title: '订单' }, { row: 'own row' }).bar.text()).toBe('own row')
})
