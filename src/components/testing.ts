import { mount, type DOMWrapper, type VueWrapper } from '@vue/test-utils'
import { defineComponent, h, nextTick, type Component } from 'vue'
import { topPage } from '@/platform/pages'

export const isShown = ({ element }: Pick<DOMWrapper<Element>, 'element'>): boolean =>
  !element.closest('[style*="display: none"]')

/** Taps what says or is called so, a button or a row of a wheel; of several, the one on top. 保存 sends its form. */
export async function tap(wrapper: VueWrapper, name: string): Promise<void> {
  const found = wrapper
    .findAll('button, li[role=button]')
    .filter((one) => [one.text(), one.attributes('aria-label')].includes(name) && isShown(one))
  if (!found.length) throw new Error(`no "${name}" in ${wrapper.html()}`)
  const button = found.at(-1)!
  await button.trigger('click')
  const { type, form, disabled, isConnected } = button.element as HTMLButtonElement
  if (type === 'submit' && !disabled && !isConnected)
    form?.dispatchEvent(new Event('submit', { cancelable: true }))
  await nextTick()
}

/** What a composable gives to a component on the page on top. */
export function inPage<Given>(use: () => Given): Given {
  let given!: Given
  mount({ setup: () => void (given = use()), render: () => null })
  return given
}

/** The page with the sheets and dialogs that services open over it: `mount(withOverlays(Orders))` */
export const withOverlays = (page: Component): Component =>
  defineComponent(() => {
    const { overlays } = topPage()!
    return () => [
      h(page),
      ...overlays.map(({ component, props, ready }, key) =>
        h(component, { ...props, key, ref: (sheet: unknown) => void (sheet && ready(sheet)) }),
      ),
    ]
  })
