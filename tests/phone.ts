import type { Browser, Page, Request, Response } from 'playwright-core'

const BASE = '/mweb'
/** Without a request for so long (in ms), a page has what it asked for. */
const QUIET = 100
const PATIENCE = 10_000
/** How long a busy machine may take for a step. */
const STEP = 90_000

export interface PhoneOptions {
  viewport?: { width: number; height: number }
  /** Device pixels per CSS pixel. */
  scale?: number
}

export interface OpenOptions {
  query?: Record<string, string>
  /** The sample API takes every token that starts with "sample-" for its user's; an empty one is nobody's. */
  token?: string
  /** For whom, as the address says it after its `#`. */
  acting?: string
  /** What else the device has stored. */
  stored?: Record<string, unknown>
  /** What the page has been handed, besides its address. */
  kept?: Record<string, unknown>
}

/** Bad answers of the API: none at all, ones that hold nothing, records without a single value. */
export type BadAnswers = 'refused' | 'empty' | 'hollow'

/** Holds until the browser loads the app anew. */
function spoilAnswers(how: BadAnswers): void {
  const hollow = (value: unknown): unknown =>
    Array.isArray(value)
      ? value.map(hollow)
      : value && typeof value === 'object'
        ? Object.fromEntries(Object.keys(value).map((field) => [field, null]))
        : value
  const app = window as typeof window & { soundFetch?: typeof fetch }
  const send = (app.soundFetch ??= fetch)
  app.fetch = async (address, options) => {
    if (!new URL(String(address), location.href).pathname.startsWith('/api/')) return send(address, options)
    if (how === 'refused') throw new TypeError('refused')
    const answer = await (await send(address, options)).json()
    for (const part of ['mdata', 'ldata'])
      if (part in answer) answer[part] = how === 'empty' ? null : hollow(answer[part])
    return new Response(JSON.stringify(answer))
  }
}

/** Whether there is anything to see besides the bars and what soon goes away. */
export function hasContent(): boolean {
  const BAR = 50
  const isText = (element: Element) =>
    [...element.childNodes].some((node) => node.nodeType === Node.TEXT_NODE && node.textContent?.trim())
  const isPicture = (element: Element) =>
    element.matches('img, svg, canvas, video, iframe, input, textarea') ||
    getComputedStyle(element).backgroundImage !== 'none'
  const shows = (element: Element & { checkVisibility?(options: object): boolean }) => {
    const { top, bottom, width, height } = element.getBoundingClientRect()
    return (
      width * height > 0 &&
      bottom > BAR &&
      top < innerHeight &&
      !element.closest('.tab-bar, .van-loading, .van-toast') &&
      element.checkVisibility!({ opacityProperty: true, visibilityProperty: true })
    )
  }
  return [...document.body.querySelectorAll('*')].some(
    (element) => (isText(element) || isPicture(element)) && shows(element),
  )
}

/** Resolves when the page has had no request under way for a while; tells how many there have been. */
function watchRequests(page: Page): () => Promise<number> {
  const underWay = new Set<Request>()
  const waiting: ((count: number) => void)[] = []
  let count = 0
  let timer: NodeJS.Timeout | undefined

  const restart = () => {
    clearTimeout(timer)
    if (!underWay.size)
      timer = setTimeout(() => waiting.splice(0).forEach((resolve) => resolve(count)), QUIET)
  }
  const end = (request: Request) => {
    underWay.delete(request)
    restart()
  }
  page.on('request', (request) => {
    count++
    underWay.add(request)
    clearTimeout(timer)
  })
  page.on('requestfinished', end)
  page.on('requestfailed', end)

  return () =>
    new Promise((resolve) => {
      waiting.push(resolve)
      restart()
    })
}

/* What browsers say of a failed request, which is noted below with its address, and of an observer that goes on in
   the next frame. */
export const NO_PROBLEM = /^Failed to load resource|^ResizeObserver loop/

function watchProblems(page: Page, origin: string): { problems: string[]; refusals: string[] } {
  const problems: string[] = []
  const refusals: string[] = []
  const note = (text: string) => void (NO_PROBLEM.test(text) || problems.push(text))
  const name = (request: Request) => `${request.method()} ${request.url().replace(origin, '')}`

  page.on('pageerror', (error) => note(error.stack || error.message))
  page.on('console', (message) => message.type() === 'error' && note(message.text()))
  page.on('response', (answer: Response) => {
    if (answer.headers()['x-unknown-path']) note(`unknown path: ${name(answer.request())}`)
    else if (answer.status() >= 400) note(`${answer.status()}: ${name(answer.request())}`)
    const refusal = answer.headers()['x-refusal']
    if (refusal) refusals.push(`${decodeURIComponent(refusal)}: ${name(answer.request())}`)
  })
  page.on('requestfailed', (request) => {
    const reason = request.failure()?.errorText
    const outsidePage = request.isNavigationRequest() && !request.url().startsWith(origin)
    if (reason !== 'net::ERR_ABORTED' && !outsidePage) note(`${reason}: ${name(request)}`)
  })
  return { problems, refusals }
}

/** A phone with the app on it. */
export async function createPhone(browser: Browser, origin: string, options: PhoneOptions = {}) {
  const { viewport = { width: 375, height: 812 }, scale = 1 } = options
  const context = await browser.newContext({
    viewport,
    deviceScaleFactor: scale,
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
  })
  const page = await context.newPage()
  page.setDefaultTimeout(STEP)
  const { problems, refusals } = watchProblems(page, origin)
  const quiet = watchRequests(page)
  const visited: string[] = []
  let handed: OpenOptions['kept']
  page.on('framenavigated', (frame) => {
    if (frame === page.mainFrame()) visited.push(new URL(frame.url()).pathname.slice(BASE.length + 1))
  })

  /** Waits until nothing is loading any more. */
  async function idle(): Promise<void> {
    const deadline = Date.now() + PATIENCE
    let before: number
    let now = -1
    do {
      before = now
      now = await quiet()
      // What the last answer set off may still have to run, and may ask for more.
      await page.evaluate(() => new Promise((resolve) => requestIdleCallback(resolve, { timeout: 1000 })))
    } while (now !== before && Date.now() < deadline)
  }

  return {
    page,
    /** Errors, failed requests and the like since the app was opened, in words. */
    problems,
    /** What the API has refused since then, and why. */
    refusals,
    /** The routes that the app has shown since then. */
    visited,
    idle,

    /** Opens the app anew, with nothing stored but what is given. */
    async open(
      path: string,
      { query, token = 'sample-token', acting, stored, kept }: OpenOptions = {},
    ): Promise<void> {
      await page.goto(`${origin}/images/blank.png`)
      await page.evaluate(
        (values) => {
          localStorage.clear()
          sessionStorage.clear()
          for (const [key, value] of values) localStorage.setItem(`mweb.${key}`, JSON.stringify(value))
        },
        Object.entries({ token, ...stored }),
      )
      const search = new URLSearchParams(query).toString()
      const url = `${path}${search && `?${search}`}${acting ? `#${acting}` : ''}`
      handed = kept
      // As after a reload: the browser remembers what the page had.
      if (kept)
        await page.evaluate(([address, pages]) => history.replaceState({ pages }, '', address), [
          BASE + url,
          [{ url, kept }],
        ] as const)
      problems.length = refusals.length = visited.length = 0
      await (kept ? page.reload() : page.goto(`${origin}${BASE}${url}`))
    },

    /** Opens a page in the running app, which gets bad answers from now on. */
    async openSpoilt(path: string, query: OpenOptions['query'], answers: BadAnswers): Promise<void> {
      await page.evaluate(spoilAnswers, answers)
      const { hash } = new URL(page.url())
      const url = `${path}?${new URLSearchParams({ ...query, answers })}${hash}` // another address than before: a new page
      const before = await page.waitForSelector('.page:visible')
      await page.evaluate((state) => void dispatchEvent(new PopStateEvent('popstate', { state })), {
        pages: [{ url, kept: handed }],
      })
      await before.waitForElementState('hidden')
    },

    /** Waits until nothing is loading any more and something is on screen; fails if the screen stays empty. */
    async settled(): Promise<void> {
      await idle()
      await page.waitForFunction(hasContent, undefined, { timeout: 3 * PATIENCE }).catch(() => {
        throw new Error('The screen stays empty.')
      })
    },

    /** Makes the screen as high as what can be scrolled to. */
    async unroll(): Promise<void> {
      const height = await page.evaluate(() =>
        Math.max(
          innerHeight,
          ...[...document.querySelectorAll('.page')].map((element) => element.scrollHeight),
        ),
      )
      await page.setViewportSize({ width: viewport.width, height })
    },

    close: () => context.close(),
  }
}

export type Phone = Awaited<ReturnType<typeof createPhone>>
