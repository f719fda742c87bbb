/**
 * The second half of a double tap falls on what has come in the place of the first. It must not save or close that too:
 * `@click="isFirstTap($event) && confirm()"`
 */
export const isFirstTap = ({ detail }: Event & { detail: number }): boolean => detail < 2

/** Nor may it delete the next entry, which every button sees to whose name begins so. */
export function guardDeletions(): void {
  const guard = (event: MouseEvent) => {
    const button = event.target instanceof Element && event.target.closest('button')
    if (!button || isFirstTap(event)) return
    const name = button.getAttribute('aria-label') ?? button.textContent.trim()
    if (/^[删移]除/.test(name)) event.stopPropagation()
  }
  document.addEventListener('click', guard, true)
}
