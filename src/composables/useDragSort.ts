import { onUnmounted, ref, type Ref } from 'vue'

const HOLD = 250
/** A finger that has moved so far (in px) before it was held long enough wants to scroll. */
const SLACK = 8

/**
 * Lets the user sort what is marked `sortable` inside an element: hold one, and drag it to another's place. `dragged`
 * is the index of the one that is held.
 */
export function useDragSort(box: Ref<HTMLElement | null>, move: (from: number, to: number) => void) {
  const dragged = ref(-1)
  let timer: ReturnType<typeof setTimeout>
  let start = { x: 0, y: 0 }

  const indexAt = (x: number, y: number): number =>
    [...box.value!.querySelectorAll('.sortable')].findIndex((item) => {
      const { left, right, top, bottom } = item.getBoundingClientRect()
      return x >= left && x < right && y >= top && y < bottom
    })

  function onMove({ clientX: x, clientY: y }: PointerEvent): void {
    if (dragged.value < 0) {
      if (Math.hypot(x - start.x, y - start.y) > SLACK) stop()
      return
    }
    const target = indexAt(x, y)
    if (target < 0 || target === dragged.value) return
    move(dragged.value, target)
    dragged.value = target
  }

  /** A drag isn't a scroll. */
  const onTouchMove = (event: TouchEvent): void => {
    if (dragged.value >= 0) event.preventDefault()
  }

  /** Nor does it end in a tap. */
  function stop(): void {
    clearTimeout(timer)
    if (dragged.value >= 0) setTimeout(() => (dragged.value = -1))
    removeEventListener('pointermove', onMove)
    removeEventListener('pointerup', stop)
    removeEventListener('pointercancel', stop)
    removeEventListener('touchmove', onTouchMove)
  }

  function hold({ clientX: x, clientY: y, button }: PointerEvent): void {
    const index = indexAt(x, y)
    if (button || index < 0) return
    clearTimeout(timer) // of another finger
    start = { x, y }
    timer = setTimeout(() => (dragged.value = index), HOLD)
    addEventListener('pointermove', onMove)
    addEventListener('pointerup', stop)
    addEventListener('pointercancel', stop)
    addEventListener('touchmove', onTouchMove, { passive: false })
  }

  onUnmounted(stop)
  return { dragged, hold }
}
