import { computed, onUnmounted, ref } from 'vue'
import { usePage } from '@/platform/usePage'

/**
 * Runs a task every so many ms while the page is shown, the first time at once; one that takes longer skips a turn.
 * The task gets a function that tells whether its answer still counts, and whether it runs again by itself: then the
 * user needn't hear of a failure, `get(path, query, { background: again })`. A failure doesn't end the polling.
 */
export function usePolling(
  task: (current: () => boolean, again: boolean) => Promise<unknown>,
  interval: number,
) {
  const { page, onShow, onHide } = usePage()
  let timer: ReturnType<typeof setTimeout> | undefined
  let turn = 0
  let wanted = false
  /** The last run has failed. */
  const failed = ref(false)

  async function run(again = false): Promise<void> {
    const mine = ++turn
    const current = () => mine === turn
    const begun = Date.now()
    try {
      await task(current, again)
      if (current()) failed.value = false
    } catch (error) {
      if (current()) failed.value = true
      throw error
    } finally {
      const rest = interval - ((Date.now() - begun) % interval)
      if (current()) timer = setTimeout(() => void run(true), rest)
    }
  }

  function pauseNow(): void {
    turn++
    clearTimeout(timer)
  }

  /** Begins, or begins anew with another question. */
  function start(): void {
    wanted = true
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
