import { createPinia, setActivePinia } from 'pinia'
import { markRaw, shallowReactive } from 'vue'
import { onTestFailed, vi } from 'vitest'
import { startApi } from '@/common/api/base'
import { $storage } from '@/common/storage'
import { party } from '@/common/tables'
import { act, inheritActing, markOf, readMark, startActing, themselves, type Acting } from '@/store/acting'
import { handChoice } from '@/composables/pick'
import {
  changesSent,
  setPageRuntime,
  stack,
  topPage,
  type Page,
  type PageRecord,
  type Kept,
} from '@/platform/pages'
import { parseUrl } from '@/platform/query'
import { apiHost } from '@/store/apiHost'
import { globalData } from '@/store/globalData'
import { startHistory } from '@/platform/history'
import mitt from 'mitt'

/* For unit tests: the app around the code under test, without a screen and without a server. */

export interface SentCall {
  path: string
  headers: Record<string, string>
  data: Record<string, unknown>
}

export type Reply = object | ((call: SentCall) => object | Response | Promise<object | Response>)

function readCall(url: string, init: RequestInit = {}): SentCall {
  const { pathname, searchParams } = new URL(url, location.href)
  const body = init.body
  const data =
    typeof body === 'string'
      ? (JSON.parse(body) as Record<string, unknown>)
      : Object.fromEntries(
          (body as URLSearchParams | FormData | undefined)?.entries() ?? searchParams.entries(),
        )
  return { path: pathname.replace(/^\/api/, ''), headers: init.headers as Record<string, string>, data }
}

/** Uploads whose progress is followed go by the same way as other calls, in one step. */
class TestXhr {
  upload: { onprogress?: (step: { loaded: number; total: number }) => void } = {}
  status = 0
  response?: Blob
  onload = () => {}
  onerror = () => {}
  onabort = () => {}
  private readonly headers: Record<string, string> = {}
  private url = ''

  open = (_: string, url: string) => void (this.url = url)
  setRequestHeader = (name: string, value: string) => void (this.headers[name] = value)
  abort = () => this.onabort()

  async send(body: FormData): Promise<void> {
    try {
      this.upload.onprogress?.({ loaded: 1, total: 2 })
      const answer = await fetch(this.url, { method: 'POST', headers: this.headers, body })
      this.status = answer.status
      this.response = await answer.blob()
    } catch {
      return this.onerror()
    }
    this.onload()
  }
}

const plainRecord = (route: string): PageRecord => ({
  route,
  title: '',
  tab: false,
  ownBar: false,
  pullDown: false,
  needsLogin: false,
  own: false,
  role: route.startsWith('packageManager') ? party.seller : undefined,
  load: async () => ({ default: {} }),
})

/** Every route is a page, and an empty one that acts for whom it was opened for. */
const plainPages = {
  base: '',
  home: 'home',
  find: async (route: string) => plainRecord(route),
  login: { route: 'login', isDone: () => true, waiting: async () => ({ default: {} }) },
  inherit: inheritActing,
  mark: markOf,
  readMark,
  isForSomebody: () => true,
  onLoad: startActing,
  onShow: act,
  onAskAgain: () => {},
  onTabTap: () => {},
  askToLeave: async () => true,
  onNotFound: () => {},
}

/**
 * Starts with empty storage and a fresh store, and answers API calls by path; what isn't a Response is laid over a
 * successful envelope. Returns the calls as they come in. An unknown path fails like a lost connection, and is named if the
 * test fails.
 */
export function startTestApp(replies: Record<string, Reply> = {}): SentCall[] {
  const calls: SentCall[] = []
  const unknown = new Set<string>()
  onTestFailed(() => {
    if (unknown.size) console.error(`startTestApp has no reply for ${[...unknown].join(', ')}`)
  })
  localStorage.clear()
  stack.length = 0
  acting = themselves
  startHistory('', () => {})
  setPageRuntime(plainPages)
  vi.spyOn(history, 'go').mockImplementation(() => void dispatchEvent(new PopStateEvent('popstate')))
  globalData.getAppNoSignalPromise = globalData.tenantAwaited = undefined
  globalData.pagesConfig = {}
  setActivePinia(createPinia())
  startApi(apiHost)
  vi.stubGlobal('XMLHttpRequest', TestXhr)
  vi.stubGlobal('fetch', async (url: string, init?: RequestInit) => {
    const call = readCall(url, init)
    calls.push(call)
    const reply = replies[call.path]
    if (!reply) {
      unknown.add(call.path)
      throw new TypeError(`no reply for ${call.path}`)
    }
    const answer = typeof reply === 'function' ? await (reply as (call: SentCall) => object)(call) : reply
    return answer instanceof Response ? answer : new Response(JSON.stringify({ result: 1, ...answer }))
  })
  return calls
}

let acting = themselves
/** For whom the test's pages act: those that are open, and those that it stands on later. */
export function actAs(who: Partial<Acting>): void {
  acting = { ...acting, ...who }
  for (const page of stack) page.kept.acting = acting
}

/** Puts a page on top of the stack without drawing it. */
export function standOn(url: string): Page {
  const { route, query } = parseUrl(url)
  const page: Page = shallowReactive({
    key: stack.length + 1,
    route,
    query,
    record: plainRecord(route),
    events: markRaw(mitt()),
    title: '',
    bars: 0,
    drawn: true,
    shown: true,
    refreshing: false,
    seen: changesSent(),
    kept: shallowReactive<Kept>({ acting }),
    sending: 0,
    overlays: shallowReactive([]),
    layers: [],
    component: markRaw({}),
  })
  stack.push(page)
  return page
}

/** The user chooses something on the page on top, which goes. */
export const choose = (choice: unknown): Promise<void> => handChoice(topPage()!, choice)

export const stored = (key: string): unknown => $storage.get<unknown>(key)
