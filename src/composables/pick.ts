import { onUnmounted } from 'vue'
import { $nRouter } from '@/common/tools/router'
import type { Params } from '@/common/tools/utils'
import type { Page } from '@/platform/pages'
import { usePage } from '@/platform/usePage'

/** Who waits for the choice of a page. */
const waiting = new WeakMap<Page, (choice: unknown) => void>()

/**
 * Opens a page on which the user chooses something, and resolves with the choice when they are back; without one
 * when they left it at that. `const shop = await pick<Shop>('/packageManager1/shop/choose', { type: 1 })`
 */
export async function pick<Choice>(route: string, query?: Params): Promise<Choice | undefined> {
  await $nRouter.push(route, query)
  const picker = $nRouter.getCurrentPage()!
  return new Promise((resolve) => waiting.set(picker, resolve as (choice: unknown) => void))
}

/**
 * The other side: `const { handBack } = usePicker<Shop>()`, and `handBack(shop)` returns to the opener.
 * `isPicking` tells a page that also serves by itself whether somebody waits.
 */
export function usePicker<Choice>() {
  const { page } = usePage()

  async function handBack(choice: Choice): Promise<void> {
    const resolve = waiting.get(page)
    waiting.delete(page)
    await $nRouter.back()
    resolve?.(choice)
  }

  onUnmounted(() => waiting.get(page)?.(undefined))
  return { handBack, isPicking: () => waiting.has(page) }
}
