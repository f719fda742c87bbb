/*
 * Checks how `buildTabBar` turns a tenant's configuration into the platform's tab bar. Before each
 * test the app is started anew and the bar hidden; the test then builds the bar and reads the
 * outcome from the shared `tabBar` state and the stored `tabs` entry. Slots that aren't visible
 * are filtered out before the comparison.
 */
import { beforeEach, expect, it } from 'vitest'
import { $storage } from '@/common/storage'
import { hideTabBar, showTabBar, tabBar } from '@/platform/tabBar'
import { startTestApp, stored } from '@/testing'
import { buildTabBar } from './toolBar'

const tabs = () => tabBar.items.filter(({ visible }) => visible).map(({ pagePath, text }) => [text, pagePath])

beforeEach(() => {
  startTestApp()
  hideTabBar()
})

it('shows the first five buttons in the colours of the tenant', () => {
  buildTabBar({
    textColor: 'rgb(0,0,0)',
    selectedTextColor: 'rgba(255, 18, 96, 1)',
    buttons: [1, 2, 7, 3, 4, 5, 0].map((type) => ({ text: `t${type}`, pageConfigType: String(type) })),
  })
  expect(tabBar.style).toEqual({ color: '#000000', selectedColor: '#ff1260', backgroundColor: '#ffffff' })
  expect(tabBar.hidden).toBe(false)
  // The position in the list decides the slot, not the type: 7 stands third and pushes 3 to the
  // fourth slot. Types 5 and 0 come after the fifth button and are cut.
  const routes = ['home/first', 'home/second', 'appoint-category', 'home/third', 'home/fourth']
  expect(tabs()).toEqual(
    ['t1', 't2', 't7', 't3', 't4'].map((text, at) => [text, expect.stringContaining(routes[at]!)]),
  )
})

it('has no slot for a page that the app does not know, and none that is left over', () => {
  const button = (type: number) => ({ text: '', pageConfigType: type })
  buildTabBar({ buttons: [1, 2, 3, 4, 5].map(button) })
  // The first build filled all five slots, so this one must also hide those it has no page for.
  buildTabBar({ buttons: [1, 10, 24].map(button) })
  expect(tabs()).toEqual([['', 'shopPages/home/first']])
  expect(stored('tabs')).not.toMatch(/tab-page|undefined/)
})

it('is there whatever the browser has stored', () => {
  // Valid JSON, but an object where a list of routes is expected.
  $storage.set('tabs', '{"0":"/a"}')
  buildTabBar({ buttons: [{ text: 't1', pageConfigType: '1' }] })
  expect(tabs()).toEqual([['t1', 'shopPages/home/first']])
})

it('lets the selected label stand out where the tenant names no colour', () => {
  buildTabBar({ firstBackGroundColor: '' })
  expect(tabBar.style.selectedColor).not.toBe(tabBar.style.backgroundColor)
  buildTabBar({ firstBackGroundColor: 'rgba(20,20,20,1)' })
  expect(tabBar.style.selectedColor).toBe('#fff')
})

it('is hidden without buttons', () => {
  // Shown first, so that the hidden state below comes from the build and not from the setup.
  showTabBar()
  buildTabBar({ buttons: [] })
  expect(tabBar.hidden).toBe(true)
  expect(stored('tabs')).toBeFalsy()
})
