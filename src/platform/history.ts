/** What is left of a page when only the browser remembers it. */
export interface PageTrace {
  url: string
  /** As the page has called itself. */
  title?: string
  kept?: object
}

/**
 * The browser's history mirrors the page stack: entry n of ours is page n, and each entry remembers the whole
 * stack, so that a reload or a step forward finds it again.
 */
interface Remembered extends Below {
  pages: PageTrace[]
  /** Which entry of ours it is: while pages close, the stack is shorter than that. */
  at?: number
}

/** What lies below the first page. */
interface Below {
  /** An entry without pages; see `layGround`. */
  grounded?: boolean
  /** Nothing that the browser could go back to. */
  first?: boolean
}

let base = ''
let follow: (pages: PageTrace[]) => void
let arrive: (() => void) | undefined
/** The entry that the browser is at. */
let at = 1
/** Of the browser's whole history, when we last added to it. Links followed inside a shown web page make it longer. */
let length = 0
let below: Below = {}

function onTravel({ state }: PopStateEvent): void {
  const { pages, at: entry = pages?.length ?? 1 } = (state as Remembered | null) ?? {}
  at = entry
  if (arrive) arrive()
  else if (pages) follow(pages)
  else location.reload() // somebody has typed another `#`
}

export function startHistory(path: string, travelled: typeof follow): void {
  base = path
  follow = travelled
  arrive = undefined
  const state = history.state as Remembered | null
  below = { grounded: state?.grounded, first: state?.first ?? history.length === 1 }
  at = state?.at || 1
  length = history.length
  addEventListener('popstate', onTravel)
}

/** The address on screen, without the base path. */
export const currentAddress = (): string =>
  location.pathname.slice(base.length) + location.search + location.hash

export function rememberedPages(): PageTrace[] | undefined {
  const pages = (history.state as Remembered | null)?.pages
  return pages?.length ? pages : undefined
}

export function writeHistory(change: 'push' | 'replace', pages: PageTrace[]): void {
  const url = base + pages[pages.length - 1]!.url
  if (change === 'push') at++
  // What pages were handed may be reactive, which the browser refuses.
  const state = JSON.parse(JSON.stringify({ ...below, at, pages } satisfies Remembered)) as Remembered
  if (change === 'push') history.pushState(state, '', url)
  else history.replaceState(state, '', url)
  if (change === 'push') length = history.length
}

/**
 * Browsers tell of a step back only between entries of ours. So the first page gets one below it as soon as it is touched: not
 * before, as browsers pass over entries that come without a tap.
 */
export function layGround(): void {
  if (below.grounded || at !== 1 || !rememberedPages()) return
  below.grounded = true
  const first = { ...(history.state as Remembered), ...below }
  history.replaceState({ pages: [], at: 0 } satisfies Remembered, '')
  history.pushState(first, '')
  length = history.length
}

/** Whether the browser can go on from the app's ground, out of the app. */
export const hasBefore = (): boolean => !below.first

/** Lets the browser go on, out of the app. Where nothing came before it, the first page stands on the ground from now on. */
export function leaveGround(pages: PageTrace[]): void {
  below.grounded = false
  at = 1
  if (pages.length) writeHistory('replace', pages) // there are none before the first is shown
  history.back()
}

const go = (delta: number, patience: number): Promise<void> =>
  new Promise((resolve) => {
    const timer = setTimeout(() => arrive?.(), patience)
    arrive = () => {
      clearTimeout(timer)
      arrive = undefined
      resolve()
    }
    history.go(delta)
  })

/**
 * Moves the browser to an entry without touching the pages. A link that was followed inside a web page is a step
 * too, and passes in silence: then it takes another, as when the user moves meanwhile. A busy phone is silent for a while as well,
 * and must not be overtaken. Where there are fewer entries than we think, nothing moves.
 */
export async function travel(wanted: number): Promise<void> {
  let followed = history.length - length
  for (let before = -1; at !== wanted && (at !== before || followed-- > 0);) {
    if (history.length <= Math.abs(wanted - at)) return
    before = at
    await go(wanted - at, followed > 0 ? 500 : 10_000)
  }
}
