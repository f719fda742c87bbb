import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import ShopNav from '@/components/shop-nav/shop-nav.vue'
import { tap } from '@/components/testing'
import { PAGE } from '@/platform/usePage'
import { standOn, startTestApp } from '@/testing'
import ZnbNav from './znb-nav.vue'

const back = vi.spyOn($nRouter, 'back').mockResolvedValue()
beforeEach(() => {
  back.mockClear()
  startTestApp()
})

function draw(bar: typeof ZnbNav | typeof ShopNav, props: object) {
  const page = standOn('a')
  const slots = { newTitle: 'own row' }
  return { page, bar: mount(bar, { props, slots, global: { provide: { [PAGE as symbol]: page } } }) }
}

it.each([ZnbNav, ShopNav])('leads back, unless the page answers the back icon itself', async (component) => {
  const { bar } = draw(component, { options: { isShowLeftIcon: true } })
  await tap(bar, '返回')
  expect(back).toHaveBeenCalledOnce()
  await bar.setProps({ options: { isShowLeftIcon: true, isNoBack: true } })
  await tap(bar, '返回')
  expect(back).toHaveBeenCalledOnce()
  expect(bar.emitted('iconLeftClick')).toHaveLength(1)
})

it('names the page, which keeps its name when the bar falls silent', async () => {
  const { page, bar } = draw(ZnbNav, { options: { title: '订单' } })
  expect([page.title, page.bars]).toEqual(['订单', 1])
  await bar.setProps({ options: { title: '' }, isShowDefault: false })
  expect([page.title, bar.text()]).toEqual(['订单', 'own row'])
})

it.each([
  [1, false],
  ['1', false],
  ['0', true],
  [null, true],
])('shows the row with the title when its flag is %j: %j', (headingRowShowFlag, shown) => {
  const { bar } = draw(ShopNav, { options: { title: '首页', headingRowShowFlag } })
  expect(bar.text().includes('首页')).toBe(shown)
})
