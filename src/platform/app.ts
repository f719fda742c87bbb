import { formatUrl, parseUrl, type Query } from './query'

/** What the app as a whole hears of. Pages have their own events; see usePage. */
export interface AppHandlers {
  onLaunch: (options: LaunchOptions) => void
  /** On every return to the foreground, the launch included. */
  onShow: (options: LaunchOptions) => void
  onError: (error: unknown) => void
  /** The running app was opened again, by a link of its own. */
  onNewIntent: (argument: string) => void
}

export interface LaunchOptions {
  query: Query
  /** The link that another app opened this one with. */
  argument: string
}

let home = '/'

/**
 * The link that another app opened this one with. A browser hands it over in the query, as the installed web app
 * registers it for its URL schemes.
 */
const launchArgument = (address: string): string => parseUrl(new URL(address).search).query.arguments ?? ''

/** What another app asked for holds once: the address keeps only what belongs to the page. */
function launchOptions(base: string): LaunchOptions {
  const { route, query, mark } = parseUrl(location.href.slice(location.origin.length + base.length))
  const { arguments: argument = '', ...rest } = query
  if (argument) history.replaceState(history.state, '', base + formatUrl(route, rest, mark))
  return { query: rest, argument }
}

interface LaunchQueue {
  setConsumer: (consumer: (launch: { targetURL?: string }) => void) => void
}

export function startApp(base: string, handlers: AppHandlers): void {
  home = `${base}/`
  const launched = location.href
  const launch = launchOptions(base)

  addEventListener('error', (event) => {
    // An observer that goes on in the next frame is no error, though browsers call it one.
    if (!event.message.startsWith('ResizeObserver loop')) handlers.onError(event.error ?? event.message)
  })
  addEventListener('unhandledrejection', (event) => {
    event.preventDefault()
    handlers.onError(event.reason)
  })
  document.addEventListener('visibilitychange', () => {
    if (document.visibilityState === 'visible') handlers.onShow({ query: {}, argument: '' })
  })

  handlers.onLaunch(launch)
  handlers.onShow(launch)

  /** The queue begins with the launch that is under way; the same link may be opened again later. */
  let isFirst = true
  ;(window as { launchQueue?: LaunchQueue }).launchQueue?.setConsumer(({ targetURL }) => {
    const isKnown = isFirst && targetURL === launched
    isFirst = false
    if (!targetURL || isKnown) return
    const { pathname, search, hash } = new URL(targetURL)
    const route = pathname.slice(base.length + 1) // none: the app's icon was tapped
    handlers.onNewIntent(launchArgument(targetURL) || (route && `params=/${route}${search}${hash}`))
  })
}

/** Starts the app anew at its home page. */
export const restartApp = (): void => location.assign(home)

/** What the device tells of itself, as far as a browser does. */
export const device = {
  platform: /android/i.test(navigator.userAgent)
    ? 'android'
    : /iphone|ipad/i.test(navigator.userAgent)
      ? 'ios'
      : 'web',
  model: /\((?:[^;)]*;\s*)*([^;)]*?)(?:\s+Build[^)]*)?\)/.exec(navigator.userAgent)?.[1] ?? '',
  system: /(Android|iPhone OS|Windows NT|Mac OS X|Linux)[ \d._]*/.exec(navigator.userAgent)?.[0].trim() ?? '',
  userAgent: navigator.userAgent.toLowerCase(),
  /** Of the status bar above the page, in px; a browser has its own. */
  statusBarHeight: 0,
}
