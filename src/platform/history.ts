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

function onTravel({ state }: PopStateEvent): void {
  if (arrive) arrive()
  else follow((state as Remembered | null)?.pages ?? [{ url: currentAddress() }])
}

export function startHistory(at: string, travelled: typeof follow): void {
  base = at
  follow = travelled
  arrive = undefined
  addEventListener('popstate', onTravel)
}

/** The address on screen, without the base path. */
export const currentAddress = (): string => location.pathname.slice(base.length) + location.search

export const rememberedPages = (): PageTrace[] | undefined => (history.state as Remembered | null)?.pages

export function writeHistory(change: 'push' | 'replace', pages: PageTrace[]): void {
  const url = base + pages[pages.length - 1]!.url
  // What pages were handed may be reactive, which the browser refuses.
  const state = JSON.parse(JSON.stringify({ pages } satisfies Remembered)) as Remembered
  if (change === 'push') history.pushState(state, '', url)
  else history.replaceState(state, '', url)
}

/**
 * Links that were followed inside a shown web page are steps of the browser too, but no entries of ours: only the newer
 * interface can step over them.
 */
function go(delta: number): void {
  const ours = window.navigation as Navigation | undefined
  const entry = ours?.entries()[ours.currentEntry!.index + delta]
  if (!entry) return history.go(delta)
  for (const step of Object.values(ours!.traverseTo(entry.key))) step.catch(() => {})
}

/** Moves the browser by so many entries without touching the pages. */
export function travel(delta: number): Promise<void> {
  if (!delta) return Promise.resolve()
  return new Promise((resolve) => {
    // A browser with fewer entries than we think says nothing; a busy phone only takes its time.
    const timer = setTimeout(() => arrive?.(), 2000)
    arrive = () => {
      clearTimeout(timer)
      arrive = undefined
      resolve()
    }
    go(delta)
  })
}
