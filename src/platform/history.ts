/** What is left of a page when only the browser remembers it. */
export interface PageTrace {
  url: string
  /** As the page has called itself. */
  title?: string
  kept?: Record<string, unknown>
}

/**
 * The browser's history mirrors the page stack: entry n of ours is page n, and each entry remembers the whole
 * stack, so that a reload or a step forward finds it again.
 */
interface Remembered {
  pages: PageTrace[]
}

let base = ''
let follow: (pages: PageTrace[]) => void
let arrive: (() => void) | undefined
/** How many pages the entry remembers that the browser is at. */
let depth = 1
/** Of the browser's whole history, when we last added to it. Links followed inside a shown web page make it longer. */
let length = 0
/** Below the first page lies an entry without pages; see `layGround`. */
let grounded = false

function onTravel({ state }: PopStateEvent): void {
  const pages = (state as Remembered | null)?.pages
  depth = pages?.length ?? 1
  if (arrive) arrive()
  else if (pages) follow(pages)
  else location.reload() // somebody has typed another `#`
}

export function startHistory(at: string, travelled: typeof follow): void {
  base = at
  follow = travelled
  arrive = undefined
  grounded = false
  depth = rememberedPages()?.length ?? 1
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
  // What pages were handed may be reactive, which the browser refuses.
  const state = JSON.parse(JSON.stringify({ pages } satisfies Remembered)) as Remembered
  if (change === 'push') history.pushState(state, '', url)
  else history.replaceState(state, '', url)
  depth = pages.length
  if (change === 'push') length = history.length
}

/**
 * Browsers tell of a step back only between entries of ours. So the first page gets one below it when something lies over it, or
 * the next page is slow to come. Not before that: browsers pass over entries that come without a tap.
 */
export function layGround(): void {
  if (grounded || depth !== 1) return
  const first: unknown = history.state
  history.replaceState({ pages: [] } satisfies Remembered, '')
  history.pushState(first, '')
  length = history.length
  grounded = true
}

/** Goes on from there, out of the app. Where nothing came before it, the first page stands on the ground from now on. */
export function leaveGround(pages: PageTrace[]): void {
  writeHistory('replace', pages)
  grounded = false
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
 * Moves the browser by so many entries without touching the pages. A link that was followed inside a web page is a step
 * too, and passes in silence: then it takes another. A busy phone is silent for a while as well, and must not be overtaken. Where
 * there are fewer entries than we think, nothing moves.
 */
export async function travel(delta: number): Promise<void> {
  if (!delta || history.length <= Math.abs(delta)) return
  const wanted = depth + delta
  let followed = history.length - length
  do await go(wanted - depth, followed > 0 ? 500 : 10_000)
  while (depth > wanted && followed-- > 0)
}
