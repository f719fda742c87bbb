/*
 * Mounts the bar with each form of the heading flag and reads its text: 1, as number or string,
 * hides the title, while '0' and a missing flag show it.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { PAGE } from '@/platform/usePage'
import { standOn, startTestApp } from '@/testing'
import ShopNav from './ShopNav.vue'

it.each([
  [1, false],
  ['1', false],
  ['0', true],
  [undefined, true],
])('shows the row with the title when its flag is %j: %j', (headingRowShowFlag, shown) => {
  startTestApp()
  const bar = mount(ShopNav, {
    props: { title: '首页', hasBack: true, config: { headingRowShowFlag } },
    global: { provide: { [PAGE as symbol]: standOn('a') } },
  })
  expect(bar.text().includes('首页')).toBe(shown)
})
