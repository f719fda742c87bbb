/*
 * Turns a tenant's tool bar configuration into the style and the five slots of the platform's tab
 * bar. The colours are set first, even if no button follows and the bar is hidden. Otherwise the
 * slots are filled in the order of the buttons, their routes join the stored `tabs` list, and the
 * bar is shown last.
 */
import { $storage } from '@/common/storage'
import { pathInfo } from '@/common/tables'
import { readList } from '@/common/tools/utils'
import { hideTabBar, setTabBarItem, setTabBarStyle, showTabBar } from '@/platform/tabBar'
import type { ToolButton, ToolConfig } from './records'

const SLOTS = 5

/** "rgba(255,18,96,1)" as "#ff1260"; other forms of a colour as they are. */
function plainColor(text: string | undefined): string | undefined {
  // Alpha is ignored: "rgba(20,20,20,0.5)" gives "#141414".
  const parts = /^rgba?\((\d+),\s*(\d+),\s*(\d+)/.exec(text ?? '')
  return parts
    ? `#${parts
        .slice(1, 4)
        .map((part) => Number(part).toString(16).padStart(2, '0'))
        .join('')}`
    : text
}

/** Page types that the table names, but that no page answers. */
const UNKNOWN_TO_THE_APP = [10, 11, 12]

function routeOf({ pageConfigType }: ToolButton): string | undefined {
  const type = Number(pageConfigType)
  return UNKNOWN_TO_THE_APP.includes(type) ? undefined : pathInfo[type]
}

/** Fills the tab bar from the tenant's configuration. Without buttons there is none. */
export function buildTabBar(config: ToolConfig): void {
  // `||` rather than `??`, so that an empty text falls back to the default too.
  const backgroundColor = plainColor(config.firstBackGroundColor) || '#ffffff'
  const isWhite = /^#f{3}(f{3})?$/i.test(backgroundColor)
  setTabBarStyle({
    color: plainColor(config.textColor) || '#222',
    selectedColor: plainColor(config.selectedTextColor) || (isWhite ? '#ff1260' : '#fff'),
    backgroundColor,
  })
  const buttons = (config.buttons ?? []).slice(0, SLOTS)
  if (!buttons.length) return hideTabBar()

  // Routes stored by earlier builds stay in the list; the set keeps repeated ones from piling up.
  const routes = new Set(readList<string>($storage.get('tabs')))
  for (let slot = 0; slot < SLOTS; slot++) {
    const button = buttons[slot]
    const route = button && routeOf(button)
    // Runs for empty slots too, which hides buttons left there by a longer configuration.
    setTabBarItem(slot, { visible: !!route })
    if (!route) continue
    routes.add(`/${route}`)
    const { text = '', iconUrl = '', selectedIconUrl = '' } = button
    setTabBarItem(slot, { pagePath: route, text, iconPath: iconUrl, selectedIconPath: selectedIconUrl })
  }
  $storage.set('tabs', JSON.stringify([...routes]))
  showTabBar()
}
