import { markRaw, shallowReactive, type Component } from 'vue'
import { topPage, type Overlay } from './pages'

const exposed = new WeakMap<Overlay, Promise<unknown>>()

/**
 * For services that need a sheet or a dialog: draws the component over the page on screen and gives what it exposes.
 * Nobody has to place it in a template, its code comes when it is first needed, and it goes with the page.
 *
 * `(await overlay(() => import('@/components/znb-share/znb-share.vue'))).open(config)`
 */
export async function overlay<Sheet extends abstract new (...args: never) => unknown>(
  load: () => Promise<{ default: Sheet }>,
  props: Overlay['props'] = {},
): Promise<InstanceType<Sheet>> {
  const page = topPage()!
  const component = (await load()).default as unknown as Component
  const known = page.overlays.find((overlay) => overlay.component === component)
  if (known) {
    Object.assign(known.props, props)
    return exposed.get(known) as Promise<InstanceType<Sheet>>
  }

  let ready = (_: unknown) => {}
  const instance = new Promise((resolve) => (ready = resolve))
  const added: Overlay = markRaw({
    component: markRaw(component),
    props: shallowReactive({ ...props }),
    ready: (sheet: unknown) => ready(sheet),
  })
  exposed.set(added, instance)
  page.overlays.push(added)
  return instance as Promise<InstanceType<Sheet>>
}
