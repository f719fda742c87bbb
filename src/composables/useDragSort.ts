import { onUnmounted, ref, type Ref } from 'vue'

const HOLD = 250
/** A finger that has moved so far (in px) before it was held long enough wants to scroll. */
const SLACK = 8
/** So near an edge (in px), what scrolls moves on under the finger: bars lie over its ends. */
const EDGE = 80

/**
 * Lets the user sort what is marked `sortable` inside an element: hold one, and drag it to another's place. `dragged`
 * is the index of the one that is held.
 */
export function useDragSort(box: Ref<HTMLElement | null>, move: (from: number, to: number) => void) {
  const dragged = ref(-1)
  let timer: ReturnType<typeof setTimeout>
  let start = { x: 0, y: 0 }
  let finger = start
  let frame = 0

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
    finger = { x, y }
    place()
  }

  function place(): void {
    const target = indexAt(finger.x, finger.y)
    if (target < 0 || target === dragged.value) return
    move(dragged.value, target)
    dragged.value = target
  }

  /** As long as there is more of the list that way. */
  function scroll(): void {
    const scroller = box.value!.closest('.van-popup, .page')
    if (!scroller) return
    const { top, bottom } = scroller.getBoundingClientRect()
    const list = box.value!.getBoundingClientRect()
    const above = list.top < top + EDGE ? Math.max(0, top + EDGE - finger.y) : 0
    const below = list.bottom > bottom - EDGE ? Math.max(0, finger.y - bottom + EDGE) : 0
    const moved = Math.hypot(finger.x - start.x, finger.y - start.y) > SLACK
    if (moved && (above || below)) {
      scroller.scrollTop += (below - above) / 8
      place()
    }
    frame = requestAnimationFrame(scroll)
  }

  function take(index: number): void {
    dragged.value = index
    finger = start
    frame = requestAnimationFrame(scroll)
  }

  /** A drag isn't a scroll. */
  const onTouchMove = (event: TouchEvent): void => {
    if (dragged.value >= 0) event.preventDefault()
  }

  /** Nor does it end in a tap. */
  function stop(): void {
    clearTimeout(timer)
    cancelAnimationFrame(frame)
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
    timer = setTimeout(() => take(index), HOLD)
    addEventListener('pointermove', onMove)
    addEventListener('pointerup', stop)
    addEventListener('pointercancel', stop)
    addEventListener('touchmove', onTouchMove, { passive: false })
  }

  onUnmounted(stop)
  return { dragged, hold }
}
