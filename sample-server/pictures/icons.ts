/*
 * Finds a lucide icon by its dashed name and renders it to an SVG string over a round spot.
 */
import * as icons from '@lucide/vue'
import { h, type Component } from 'vue'
import { renderToString } from 'vue/server-renderer'
import { svg } from './scene'

/** Draws the app's own icons, by their names there: "calendar-heart". */
export const iconsIn =
  (color: string, spot = 'none', margin = 0) =>
  async (name: string): Promise<string | undefined> => {
    const key = name.replace(/(^|-)\w/g, (start) => start.at(-1)!.toUpperCase())
    // An unknown name gives undefined, so the caller can fall back.
    if (!Object.hasOwn(icons, key)) return undefined
    const icon = icons[key as keyof typeof icons] as Component
    const drawn = await renderToString(h(icon, { x: margin, y: margin, color, strokeWidth: 1.5 }))
    // Margin 3 gives size 30 and centre 18, so the spot sits 3 right of and below the middle.
    const [size, centre] = [24 + 2 * margin, 15 + margin]
    return svg(size, size, `<circle cx="${centre}" cy="${centre}" r="7.5" fill="${spot}"/>${drawn}`)
  }
