import type { ObjectDirective } from 'vue'

const DELAY = 500
/** A finger is never quite still. */
const SLACK = 10

const handlers = new WeakMap<HTMLElement, (event: PointerEvent) => void>()

/** `<li v-long-press="(event) => …">`; the tap that it would also be is dropped. */
export const vLongPress: ObjectDirective<HTMLElement, (event: PointerEvent) => void> = {
  beforeMount(element, { value }) {
    handlers.set(element, value)
    element.style.setProperty('-webkit-touch-callout', 'none')
    let timer: ReturnType<typeof setTimeout> | undefined
    let held = false
    let from = { x: 0, y: 0 }
    const stop = () => clearTimeout(timer)
    element.addEventListener('pointerdown', (event) => {
      stop()
      held = false
      from = { x: event.clientX, y: event.clientY }
      timer = setTimeout(() => {
        held = true
        handlers.get(element)?.(event)
      }, DELAY)
    })
    element.addEventListener('pointermove', ({ clientX, clientY }) => {
      if (Math.hypot(clientX - from.x, clientY - from.y) > SLACK) stop()
    })
    for (const end of ['pointerup', 'pointercancel'] as const) element.addEventListener(end, stop)
    element.addEventListener('contextmenu', (event) => event.preventDefault())
    const drop = (event: Event) => {
      if (held) event.stopPropagation()
      held = false
    }
    element.addEventListener('click', drop, true)
  },
  updated: (element, { value }) => void handlers.set(element, value),
}
