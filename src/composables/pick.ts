import { onBeforeMount } from 'vue'
import { _transformParams, type Params } from '@/common/tools/utils'
import { back, keep, open, stack, topPage, type Page } from '@/platform/pages'
import { usePage } from '@/platform/usePage'

declare module '@/platform/pages' {
  interface Kept {
    pickFor?: { name: string; about: unknown }
  }
}

/** Who waits for the choice of a page. After a reload nobody does: then the opener finds the choice when it starts. */
const waiting = new WeakMap<Page, (choice: unknown) => void>()

/** Whoever taps twice chooses the first time. */
const chosen = new WeakSet<Page>()

const nameOf = (name: string) => `choice ${name}` as const

/**
 * A choice that the user makes on another page. `take` gets it when they are back, or nothing happens when they left
 * it at that: `const pickShop = usePick<Shop>('shop', (shop) => (draft.value.shop = shop))`, and then
 * `pickShop('/packageManager1/shop/choose', { type: 1 })`. `about` says what it is for, where there are several.
 *
 * Both the choice and the draft of `useEditor` outlive a reload of the browser.
 */
export function usePick<Choice, About = undefined>(
  name: string,
  take: (choice: Choice, about: About) => unknown,
) {
  const { page } = usePage()

  onBeforeMount(() => {
    const made = page.kept[nameOf(name)] as { choice: Choice; about: About } | undefined
    if (!made) return
    keep(page, nameOf(name))
    take(made.choice, made.about)
  })

  /** `beside` is handed over beside the address, as `page.kept`. */
  return async (route: string, query?: Params, about?: About, beside?: object): Promise<void> => {
    page.events.emit('pick')
    const pickFor = { name, about }
    await open('navigate', _transformParams(`/${route.replace(/^\//, '')}`, query), { ...beside, pickFor })
    const picker = topPage()
    if (picker?.kept.pickFor === pickFor)
      waiting.set(picker, (choice) => take(choice as Choice, about as About))
  }
}

/** Closes a page on which something has been chosen, and gives the choice to its opener. */
export async function handChoice(
  picker: Page,
  choice: unknown,
  leave: () => Promise<void> = back,
): Promise<void> {
  if (chosen.has(picker)) return
  chosen.add(picker)
  const take = waiting.get(picker)
  const { name, about } = (picker.kept.pickFor ?? {}) as { name?: string; about?: unknown }
  const opener = stack[stack.indexOf(picker) - 1]
  if (!take && name && opener) keep(opener, nameOf(name), { choice, about })
  waiting.delete(picker)
  await leave()
  take?.(choice)
}

/**
 * For the page on which something is chosen: `const { handBack } = usePicker<Shop>()`, and `handBack(shop)` returns to the opener.
 * `isPicking` tells a page that also serves by itself whether somebody waits.
 */
export function usePicker<Choice>() {
  const { page, leave } = usePage()
  return {
    handBack: (choice: Choice): Promise<void> => handChoice(page, choice, leave),
    isPicking: () => !!page.kept.pickFor,
  }
}
