/**
 * The second half of a double tap falls on what has come in the place of the first. It must not save that too:
 * `@click="isFirstTap($event) && confirm()"`
 */
export const isFirstTap = ({ detail }: Event & { detail: number }): boolean => detail < 2

/** Keeps the second half of a double tap from closing what the first has opened, or deleting the next entry: a button that deletes is known by its name. */
export function guardTaps(): void {
  const guard = (event: MouseEvent) => {
    if (isFirstTap(event) || !(event.target instanceof Element)) return
    const button = event.target.closest('button')
    const name = button?.getAttribute('aria-label') ?? button?.textContent?.trim() ?? ''
    if (event.target.matches('.van-overlay') || /^[删移]除/.test(name)) event.stopPropagation()
  }
  document.addEventListener('click', guard, true)
}
