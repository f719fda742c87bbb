import { inject, onScopeDispose, type InjectionKey } from 'vue'
import { back, pageOnTop, topPage, type Page, type PageEvents, type ShareContent } from './pages'

export const PAGE: InjectionKey<Page> = Symbol('page')

function pageOnScreen(): Page {
  const page = topPage()
  if (!page) throw new Error('There is no page. A unit test puts one there: standOn(route)')
  return page
}

/** An error in a page's handler is reported; it must not stop the page stack half-way. */
const run = async (handler: () => unknown): Promise<unknown> => handler()

/**
 * The page that the calling component stands in: its query and its events. What other runtimes call load,
 * ready and unload are setup, onMounted and onUnmounted here.
 */
export function usePage<Q extends object = Record<string, string>>() {
  const page = inject(PAGE, pageOnScreen, true)

  function on<Name extends keyof PageEvents>(name: Name, handler: (payload: PageEvents[Name]) => void): void {
    page.events.on(name, handler)
    onScopeDispose(() => page.events.off(name, handler))
  }

  return {
    page,
    route: page.route,
    /** Hears of an event for as long as the calling component lives. */
    on,
    /** A value that wasn't given is absent; see `readJson` for records and lists. */
    query: page.query as { readonly [Key in keyof Q]?: string },
    /** Waits until this page is on top; for good, once it is closed. */
    onTop: () => pageOnTop(page),
    /** Closes this page and never another, or leaves it by what `open` does. After a wait, nothing else will do. */
    async leave(open: () => unknown = back): Promise<void> {
      await pageOnTop(page)
      page.leaving = true
      try {
        await open()
      } finally {
        page.leaving = false
      }
    },
    setTitle: (title: string) => void (page.title = title),
    /** Every time the page comes on screen, the first time included. */
    onShow: (handler: () => unknown) => on('show', () => void run(handler)),
    /** Another page covers it, or the app goes to the background. */
    onHide: (handler: () => unknown) => on('hide', () => void run(handler)),
    /** The indicator stays until the handler's promise settles. */
    onPullDownRefresh: (handler: () => unknown) =>
      on('pullDownRefresh', (answers) => void answers.push(run(handler))),
    onReachBottom: (handler: () => unknown) => on('reachBottom', () => void run(handler)),
    onTabTap: (handler: () => unknown) => on('tabTap', () => void run(handler)),
    onShare: (answer: () => ShareContent) => void (page.share = answer),
  }
}
