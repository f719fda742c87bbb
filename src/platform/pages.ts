import mitt, { type Emitter } from 'mitt'
import { markRaw, nextTick, shallowReactive, watch, type Component } from 'vue'
import {
  currentAddress,
  hasBefore,
  layGround,
  leaveGround,
  rememberedPages,
  startHistory,
  travel,
  writeHistory,
  type PageTrace,
} from './history'
import PageMissing from './PageMissing.vue'
import { formatUrl, parseUrl, type Query } from './query'
import { reported } from './reported'

/** One row of the route table, with the file that draws the page. */
export interface PageRecord {
  route: string
  title: string
  /** One of the tab pages: kept when another tab is shown. */
  tab: boolean
  /** The page draws its own navigation bar. */
  ownBar: boolean
  pullDown: boolean
  /** Whoever isn't logged in finds the login in its place. */
  needsLogin: boolean
  /** It shows what is the user's own, whoever they acted for before. */
  own: boolean
  /** A console: the role in which its managers act, unless the address says another one. */
  role?: string
  barColor?: string
  /** Missing while nobody has built the page. */
  load?: () => Promise<{ default: Component }>
}

export type PageEvents = {
  show: undefined
  hide: undefined
  /** Whoever answers adds its promise; the indicator stays until all have settled. */
  pullDownRefresh: Promise<unknown>[]
  /** What the page shows may be old. Whoever fetches it again adds whether it has changed. */
  outdated: Promise<boolean>[]
  reachBottom: undefined
  tabTap: undefined
  /** The user goes to choose something on another page, and comes back to this one. */
  pick: undefined
}

/** What a page says of itself when it is shared. */
export interface ShareContent {
  title?: string
  summary?: string
  imageUrl?: string
  /** Another page to open in its place. */
  path?: string
  /** Laid over the page's own; what is undefined there isn't shared. */
  query?: Record<string, unknown>
}

export interface Overlay {
  component: Component
  props: Record<string, unknown>
  ready: (exposed: unknown) => void
}

/**
 * Small things of a page that outlive a reload of the browser. Each is declared once, with its type: what the app itself keeps
 * where it does so, and what pages hand over to each other in `pages/kept.d.ts`.
 */
export interface Kept {
  [entered: `entered ${string}`]: unknown
  [choice: `choice ${string}`]: unknown
}

/** A page of the stack. One route can be open twice. */
export interface Page {
  readonly key: number
  readonly route: string
  readonly query: Query
  readonly record: PageRecord
  readonly events: Emitter<PageEvents>
  /** Absent until the page is first on screen: after a reload, only the top page is drawn. */
  component?: Component
  /** Holds everything that the page draws. */
  element?: HTMLElement
  title: string
  /** How many navigation bars the page draws itself. */
  bars: number
  drawn: boolean
  shown: boolean
  refreshing: boolean
  updating?: Promise<boolean>
  /** The `changesSent` that what it shows takes in. */
  seen: number
  kept: Kept
  /** Sheets and dialogs that services have opened over the page; see overlay. */
  readonly overlays: Overlay[]
  /** Close what lies over the page, the topmost last; see `cover`. */
  readonly layers: (() => unknown)[]
  /** What the page hands out when it is shared, if it has something of its own to say. */
  share?: () => ShareContent
  /** Whether going back would lose something that the user has written. */
  hasUnsaved?: () => boolean
  /** Its own question then. */
  askToLeave?: () => Promise<boolean>
  /** How much is on its way to the server, which no leaving stops; see `sending`. */
  sending: number
  /** Its own code closes it: whatever it was sending has ended. */
  leaving?: boolean
}

export interface PageRuntime {
  /** Where the app lives on its host, without a slash at the end. */
  base: string
  home: string
  find: (route: string) => Promise<PageRecord | undefined>
  login: {
    route: string
    /** Undefined until somebody knows. */
    isDone: () => boolean | undefined
    /** Stands in place of a page that needs a login until that is known, and for whom it acts, and then opens the page anew. */
    waiting: () => Promise<{ default: Component }>
  }
  /** What every page gets from the one that the user has tapped, unless it opens alone. Its code may be long in coming. */
  inherit: (alone: boolean) => Kept
  isForSomebody: (page: Page) => boolean
  /** For whom it acts, as its address says after the `#`: so it is the same in any window. And back. */
  mark: (page: Page) => string
  readMark: (mark: string) => Kept
  /** Runs before the page's own code, so that its first requests find everything in place. */
  onLoad: (page: Page) => void
  onShow: (page: Page) => void
  /** What the page shows is nobody's any more: it begins anew when it is shown again. */
  isOutdated?: (page: Page) => boolean
  /** The user wants what hasn't come: they pull the page down, or tap what offers another try. */
  onAskAgain: () => void
  onTabTap: () => void
  /** Does the user really want to go back, and lose what isn't saved? */
  askToLeave: (page: Page) => Promise<boolean>
  /** Tells the user. */
  onNotFound: (route: string) => void
}

export type OpenMode = 'navigate' | 'redirect' | 'switchTab' | 'relaunch'

let runtime: PageRuntime
/** Nothing waits any more for what was opening before. */
export function setPageRuntime(options: PageRuntime): void {
  runtime = options
  turn = Promise.resolve()
  underWay.clear()
}
let nextKey = 1

let sent = 0
/** How often the user has changed something on the server. What was loaded before may be old. */
export const changesSent = (): number => sent
/** The request client says so; what the app sends by itself doesn't count. */
export const noteChange = (): void => void sent++

/** Bottom first; the last one is on screen. */
export const stack: Page[] = shallowReactive([])
/** Tab pages that wait, with everything in them, until their tab is shown again. */
export const restingTabs: Page[] = shallowReactive([])
/** A page's code is on its way; the page before it stays on screen. */
export const opening = shallowReactive({ count: 0 })

export const topPage = (): Page | undefined => stack[stack.length - 1]

export const pageUrl = (page: Page): string => formatUrl(page.route, page.query, runtime.mark(page))
/** Whether an address leads to an open page, for whomever. */
const isAt = (url: string, { route, query }: Page): boolean => {
  const asked = parseUrl(url)
  return formatUrl(asked.route, asked.query) === formatUrl(route, query)
}

const traces = (): PageTrace[] =>
  stack.map((page) => ({ url: pageUrl(page), title: page.title, kept: page.kept }))

/** Stands for a page while its package can't be loaded. */
const unreachable = (route: string, error: unknown): PageRecord => ({
  route,
  title: '',
  tab: false,
  ownBar: false,
  pullDown: false,
  needsLogin: false,
  own: false,
  load: () => Promise.reject(error),
})

async function makePage(url: string, handed?: Kept, title = ''): Promise<Page> {
  const { route, query, mark } = parseUrl(url)
  const kept = { ...runtime.readMark(mark), ...handed }
  const record = await runtime.find(route).catch((error) => unreachable(route, error))
  if (!record?.load) {
    runtime.onNotFound(route)
    throw reported(new Error(`page not found: ${route}`))
  }
  return shallowReactive({
    key: nextKey++,
    route,
    query,
    record,
    events: markRaw(mitt<PageEvents>()),
    title: title || record.title,
    bars: 0,
    drawn: false,
    shown: false,
    refreshing: false,
    seen: sent,
    kept: shallowReactive(kept),
    sending: 0,
    overlays: shallowReactive([]),
    layers: [],
  })
}

const isClosed = ({ record }: Page): boolean => record.needsLogin && runtime.login.isDone() === false

async function codeOf(page: Page): Promise<Component> {
  const { record } = page
  const mustWait = record.needsLogin && !(runtime.login.isDone() && runtime.isForSomebody(page))
  if (mustWait) void record.load!().catch(() => {}) // it's there by then
  try {
    return (await (mustWait ? runtime.login.waiting() : record.load!())).default
  } catch (error) {
    console.warn(error)
    return PageMissing
  }
}

function start(page: Page, code: Component): Page {
  page.component = markRaw(code)
  runtime.onLoad(page)
  return page
}

let leaving = new AbortController()
/** Ends the wait for pages that are still on their way: the user has gone elsewhere, or back. */
function giveUp(): void {
  leaving.abort()
  leaving = new AbortController()
  underWay.clear()
}
const hasLeft = () => reported(new Error('the user has left meanwhile'))

async function whileOpening<Part>(part: Promise<Part>): Promise<Part> {
  opening.count++
  try {
    return await part
  } finally {
    opening.count--
  }
}

/** How much the user waits for before the page that they have opened can show. */
let awaited = 0

function awaitOpening<Part>(part: Promise<Part>): Promise<Part> {
  const givenUp = new Promise<never>((_, reject) => {
    leaving.signal.addEventListener('abort', () => reject(hasLeft()))
  })
  awaited++
  return whileOpening(Promise.race([part, givenUp]).finally(() => awaited--))
}

/**
 * What has to be known before a page can open belongs to its opening: it takes the place of one that hasn't come yet, and the
 * way back gives it up.
 */
export function beforeOpening<Part>(part: Promise<Part>): Promise<Part> {
  giveUp()
  return awaitOpening(part)
}

async function load(url: string, kept?: Kept): Promise<[Page, Component]> {
  const asked = await makePage(url, kept)
  const page = isClosed(asked) ? await makePage(runtime.login.route) : asked
  return [page, await codeOf(page)]
}
const openPage = async (url: string, kept?: Kept): Promise<Page> =>
  start(...(await awaitOpening(load(url, kept))))

/** A page that was never drawn, or was drawn for somebody else, begins now. */
async function wake(page: Page): Promise<Page> {
  if (isClosed(page)) return start(...(await whileOpening(load(runtime.login.route))))
  const isOutdated = page.component && runtime.isOutdated?.(page)
  if (page.component && !isOutdated) return page
  const next = isOutdated ? await makePage(pageUrl(page)) : page
  return start(next, await whileOpening(codeOf(next)))
}

/** What the route table says of a page, if its part of the table can be had. */
export const recordOf = (route: string): Promise<PageRecord | undefined> =>
  runtime.find(parseUrl(route).route).catch(() => undefined)

function show(page: Page | undefined): void {
  if (!page?.drawn || page.shown || document.visibilityState === 'hidden') return
  page.shown = true
  runtime.onShow(page)
  if (page.seen < sent) void bringUpToDate(page)
  page.events.emit('show')
}

function hide(page: Page | undefined): void {
  if (!page?.shown) return
  page.shown = false
  page.events.emit('hide')
}

/** The page on top shows itself as if the user came back to it. */
export function showAnew(): void {
  const page = topPage()
  hide(page)
  show(page)
}

/**
 * Waits for a request that must not be repeated: who goes back meanwhile is told that it goes on, and then sees what it
 * has changed.
 */
export async function sending<Answer>(request: Promise<Answer>): Promise<Answer> {
  const page = topPage()
  if (!page) return request
  page.sending++
  try {
    return await request
  } finally {
    if (!--page.sending && !stack.includes(page)) showAnew()
  }
}

/** Resolves when nothing of a page is on its way any more. */
export async function allSent(page: Page): Promise<void> {
  while (page.sending) await new Promise((resolve) => watch(() => page.sending, resolve, { once: true }))
}

/**
 * Something lies over a page from now on: the phone's way back closes it by `close`, and the page stays. While that gives
 * `false`, the way back leads on as usual. Gives the function that takes it away again.
 */
export function cover(page: Page | undefined, close: () => unknown): () => void {
  const layers = page?.layers ?? []
  layers.push(close)
  return () => {
    const index = layers.lastIndexOf(close)
    if (index >= 0) layers.splice(index, 1)
  }
}

/** The host of a page says so after its first drawing. */
export function pageDrawn(page: Page): void {
  page.drawn = true
  if (page === topPage()) show(page)
}

function setStack(pages: Page[]): void {
  const before = topPage()
  const after = pages[pages.length - 1]
  stack.splice(0, stack.length, ...pages)
  if (before !== after) hide(before)
  show(after)
}

/* Moves run one after another: each finds the stack that the one before left. */

let turn: Promise<unknown> = Promise.resolve()
const underWay = new Map<string, Promise<void>>()

function inTurn(move: () => Promise<void>): Promise<void> {
  const result = turn.then(move)
  turn = result.catch(() => {})
  return result
}

const isLogin = ({ route }: Page): boolean => route === runtime.login.route

/** Puts a page on top of others. What needs a login doesn't stay below while nobody is logged in, and one login is enough. */
async function put(page: Page, below: readonly Page[] = []): Promise<void> {
  const depth = stack.length
  setStack([...below.filter((other) => !isClosed(other) && !(isLogin(page) && isLogin(other))), page])
  if (stack.length > depth) return writeHistory('push', traces())
  await nextTick() // a frame that goes while the browser steps back in it takes the step along
  await travel(stack.length)
  writeHistory('replace', traces())
}

const moves: Record<OpenMode, (url: string, kept?: Kept) => Promise<void>> = {
  async navigate(url, kept) {
    await put(await openPage(url, kept), stack)
  },

  async redirect(url, kept) {
    await put(await openPage(url, kept), stack.slice(0, -1))
  },

  async switchTab(url, kept) {
    const { route, query } = parseUrl(url)
    const bottom = stack[0]
    const known = [...restingTabs, ...stack.slice(0, 1)].find(
      (page) => page.route === route && (!Object.keys(query).length || isAt(url, page)),
    )
    const page = known ? await wake(known) : await openPage(url, kept)
    if (page.route !== route) return put(page, stack)
    if (bottom && isTabPage(bottom)) restingTabs.push(bottom)
    restingTabs.splice(0, restingTabs.length, ...restingTabs.filter((tab) => tab.route !== route))
    await put(page)
  },

  async relaunch(url, kept) {
    const page = await openPage(url, kept)
    restingTabs.length = 0
    await put(page)
  },
}

/**
 * Opens a page. A second call for the same page while the first is under way is the same call. `handed` is what the
 * opener lays into the new page.
 */
export function open(mode: OpenMode, url: string, handed?: Kept): Promise<void> {
  const alone = mode === 'switchTab' || mode === 'relaunch'
  const kept = { ...runtime.inherit(alone), ...runtime.readMark(parseUrl(url).mark), ...handed }
  const name = `${mode} ${url} ${JSON.stringify(kept)}`
  const running = underWay.get(name)
  if (running) return running
  // It takes the place of one that hasn't come yet.
  giveUp()
  const { signal } = leaving
  const move = inTurn(() => (signal.aborted ? Promise.reject(hasLeft()) : moves[mode](url, kept))).finally(
    () => underWay.get(name) === move && underWay.delete(name),
  )
  underWay.set(name, move)
  return move
}

const keepsUser = (page = topPage()): boolean =>
  !!page && ((!page.leaving && !!page.sending) || !!page.hasUnsaved?.())

/** One way back takes one thing away: a page that is on its way, else what lies over this one, and only then the page. */
function takesLess(page = topPage()): boolean {
  if (page?.leaving) return false
  if (awaited) {
    giveUp()
    return true
  }
  const close = page?.layers.at(-1)
  return !!close && close() !== false
}

/** Goes back by so many pages, but never below the bottom one; from there it leads home. */
export async function back(delta = 1): Promise<void> {
  if (takesLess()) return
  if (!keepsUser() || (await runtime.askToLeave(topPage()!))) await close(delta)
}

function close(delta: number): Promise<void> {
  giveUp()
  return inTurn(async () => {
    if (stack.length === 1) return moves.relaunch(`/${runtime.home}`)
    const left = Math.max(stack.length - delta, 1)
    await put(await wake(stack[left - 1]!), stack.slice(0, left - 1))
  })
}

/**
 * Resolves when a page is on top and no other move is under way; once it is closed, never. What opens or closes
 * pages after a wait begins with this.
 */
export async function pageOnTop(page: Page): Promise<void> {
  for (;;) {
    let known: typeof turn
    do await (known = turn)
    while (known !== turn)
    if (page === topPage()) return
    await new Promise<void>((resolve) => {
      const shown = () => {
        page.events.off('show', shown)
        resolve()
      }
      page.events.on('show', shown)
    })
  }
}

/**
 * Makes the stack what a history entry remembers, keeping the pages that are still open. The user may have gone on while pages
 * were on their way: the browser comes along first, as pages write into its entry once they are shown.
 */
async function restore(remembered: PageTrace[]): Promise<void> {
  let same = 0
  while (stack[same] && remembered[same] && isAt(remembered[same]!.url, stack[same]!)) same++
  const reopened = remembered.slice(same).map(({ url, kept, title }) => makePage(url, kept as Kept, title))
  const pages = [...stack.slice(0, same), ...(await Promise.all(reopened))]
  const top = await wake(pages.pop()!)
  pages.splice(0, pages.length, ...pages.filter((page) => !isClosed(page)), top)
  await travel(pages.length)
  setStack(pages)
  writeHistory('replace', traces())
}

/** The browser goes where the stack is. */
const stay = () => inTurn(() => travel(stack.length))

/** The browser has moved by itself: back by the phone's own button, or forward. */
async function follow(remembered: PageTrace[]): Promise<void> {
  const steps = stack.length - remembered.length
  if (steps > 0 && takesLess()) return stay()
  if (steps > 0 && keepsUser()) {
    await stay()
    await new Promise((resolve) => setTimeout(resolve)) // the step that it took would close the question, too
    const page = topPage()!
    if (!(await runtime.askToLeave(page))) return
    if (remembered.length || !hasBefore()) return close(steps)
    await allSent(page) // it would end with the app
    await inTurn(() => travel(0))
  }
  if (!remembered.length) return leaveGround(traces())
  giveUp()
  await inTurn(() => restore(remembered)).catch(() => open('relaunch', runtime.home))
}

/** Opens what the address names, or what was open before a reload. A page that isn't there leads home. */
export async function startPages(options: PageRuntime): Promise<void> {
  setPageRuntime(options)
  startHistory(options.base, (pages) => void follow(pages))
  for (const touch of ['click', 'keydown']) document.addEventListener(touch, layGround, true)
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'hidden') hide(topPage())
    else show(topPage())
  })
  const address = currentAddress()
  const home = `/${options.home}`
  const first = parseUrl(address).route ? address : home + location.search
  const remembered = rememberedPages() ?? [{ url: first }]
  await inTurn(() => restore(remembered).catch(() => restore([{ url: home }])))
}

/**
 * Keeps a record with a page for as long as the browser remembers it: a plain copy, browsers take no other. Without a
 * value, what was kept is forgotten.
 */
export function keep<Name extends keyof Kept>(page: Page, name: Name, value?: Kept[Name]): void {
  if (value) page.kept[name] = JSON.parse(JSON.stringify(value)) as Kept[Name]
  else delete page.kept[name]
  if (stack.includes(page)) writeHistory('replace', traces())
}

/** Pages besides the declared tab pages that stand under the tab bar: the tab bar knows them. */
let hasTab: (route: string) => boolean = () => false
export function countAsTab(test: (route: string) => boolean): void {
  hasTab = test
}
export const isTabPage = (page: Page): boolean => page.record.tab || hasTab(page.route)

export function tapTab(): void {
  runtime.onTabTap()
  topPage()?.events.emit('tabTap')
}

/** Whatever offers another try says so before it tries: what the app itself is missing comes first. */
export const askAgain = (): void => runtime.onAskAgain()

export function pullDown(page: Page): void {
  const answers: Promise<unknown>[] = []
  page.refreshing = true
  askAgain()
  page.events.emit('pullDownRefresh', answers)
  void Promise.allSettled(answers).then((results) => {
    page.refreshing = false
    // Nobody else hears of a failure here.
    for (const result of results) if (result.status === 'rejected') void Promise.reject(result.reason)
  })
}

/** Some wait for good for an answer that another has replaced. */
const giveUpUpdate = () => new Promise<boolean[]>((resolve) => setTimeout(resolve, 10_000, []))

/** Everything that the page shows is fetched again; has it changed? What is refused meanwhile doesn't begin it anew. */
export function bringUpToDate(page: Page): Promise<boolean> {
  const fetchAll = async () => {
    page.seen = sent
    const answers: Promise<boolean>[] = []
    page.events.emit('outdated', answers)
    const changes = await Promise.race([Promise.all(answers), giveUpUpdate()])
    page.updating = undefined
    return changes.includes(true)
  }
  return (page.updating ??= fetchAll())
}

export function stopPullDownRefresh(): void {
  for (const page of stack) page.refreshing = false
}
