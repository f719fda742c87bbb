import { reactive } from 'vue'
import { countAsTab } from './pages'

export interface TabBarItem {
  pagePath: string
  text: string
  iconPath: string
  selectedIconPath: string
  visible: boolean
}

export interface TabBarStyle {
  color: string
  selectedColor: string
  backgroundColor: string
}

/** The pages that stand under the tab bar, whatever it shows. */
export const TAB_PAGES = ['first', 'second', 'third', 'fourth', 'fifth'].map(
  (name) => `shopPages/home/${name}`,
)

const slot = (pagePath: string): TabBarItem => ({
  pagePath,
  text: '',
  iconPath: '',
  selectedIconPath: '',
  visible: true,
})

/** Five slots under the tab pages. Texts, icons and visibility come from the tenant's configuration. */
export const tabBar = reactive({
  hidden: false,
  style: { color: '#222', selectedColor: '#FF1260', backgroundColor: '#FFFFFF' } as TabBarStyle,
  items: TAB_PAGES.map(slot),
})

countAsTab((route) => tabBar.items.some((item) => item.visible && item.pagePath === route))

export const hideTabBar = (): void => void (tabBar.hidden = true)
export const showTabBar = (): void => void (tabBar.hidden = false)
export const setTabBarStyle = (style: Partial<TabBarStyle>): void => void Object.assign(tabBar.style, style)
export const setTabBarItem = (index: number, item: Partial<TabBarItem>): void => {
  if (tabBar.items[index]) Object.assign(tabBar.items[index], item)
}
