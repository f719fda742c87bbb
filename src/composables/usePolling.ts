import { computed, onUnmounted, ref } from 'vue'
import { usePage } from '@/platform/usePage'

/**
 * Runs a task again and again while the page is shown: at once, and so many ms after the one before has ended.
 * The task gets a function that tells whether its answer still counts, and whether it runs again by itself: then the
 * user needn't hear of a failure, `get(path, query, { background: again })`. A failure doesn't end the polling.
 * When a run resolves with `false`, nothing has happened: the pauses grow up to `longest`, until something does.
 */
export function usePolling(
  task: (current: () => boolean, again: boolean) => Promise<unknown>,
  pause: number,
  longest = pause,
) {
  const { page, onShow, onHide } = usePage()
  let timer: ReturnType<typeof setTimeout> | undefined
  let turn = 0
  let next = pause
  let wanted = false
  /** The last run has failed. */
  const failed = ref(false)

  async function run(again = false): Promise<void> {
    const mine = ++turn
    const current = () => mine === turn
    try {
      const isQuiet = (await task(current, again)) === false
      if (!current()) return
      next = isQuiet ? Math.min(next * 1.25, longest) : pause
      failed.value = false
    } catch (error) {
      if (current()) failed.value = true
      throw error
    } finally {
      if (current()) timer = setTimeout(() => void run(true), next)
    }
  }

  function pauseNow(): void {
    turn++
    clearTimeout(timer)
  }

  /** Begins, or begins anew with another question. */
  function start(): void {
    wanted = true
    next = pause
    pauseNow()
    if (page.shown) void run()
  }

  function stop(): void {
    wanted = false
    pauseNow()
  }

  onShow(() => wanted && start())
  onHide(pauseNow)
  onUnmounted(stop)
  return { start, stop, failed }
}

/** Seconds that run down to 0. They follow the clock, so a phone that slept shows the right rest. */
export function useCountdown() {
  const now = ref(0)
  const end = ref(0)
  const left = computed(() => Math.max(Math.ceil((end.value - now.value) / 1000), 0))
  let timer: ReturnType<typeof setInterval> | undefined

  function tick(): void {
    now.value = Date.now()
    if (!left.value) clearInterval(timer)
  }

  function start(seconds: number): void {
    clearInterval(timer)
    end.value = Date.now() + seconds * 1000
    tick()
    timer = setInterval(tick, 250)
  }

  onUnmounted(() => clearInterval(timer))
  return { left, start, stop: () => start(0) }
}
