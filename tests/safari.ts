/*
 * Drives WebKit on a virtual screen and reports what is wrong with a page of the app. openSafari
 * starts the screen first, since its number yields the driver's port, and then tries until a
 * session begins. problems() sends findProblems as source text into the browser, where it runs the
 * page in a frame, and filters what comes back. Calls on one phone share a session, so they must
 * not overlap.
 */
import { spawn, type ChildProcess } from 'node:child_process'
import { mkdirSync, writeFileSync } from 'node:fs'
import { setTimeout as sleep } from 'node:timers/promises'
import { offSide } from './barriers'
import { origin } from './host'
import { hasContent, NO_PROBLEM, type OpenOptions } from './phone'

const IPHONE =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.4 Mobile/15E148 Safari/604.1'
/**
 * The script may run 55 s, longer than the 50 s of PATIENCE, so a page that goes on loading is
 * reported by findProblems and not cut off by the driver.
 */
const WANTED = {
  timeouts: { script: 55_000 },
  'webkitgtk:browserOptions': { args: ['--automation', `--user-agent=${IPHONE}`] },
}

/**
 * Opens the app in a frame as large as the smallest phone, and tells what is wrong with it. Runs in an empty page of the
 * browser, whose own window can't be so small.
 */
async function findProblems(url: string, stored: [string, unknown][], checks: string[]): Promise<string[]> {
  const PATIENCE = 50_000
  const QUIET = 150
  // The frame has the same origin as this page, so the app in it finds the storage that is filled
  // here.
  localStorage.clear()
  sessionStorage.clear()
  for (const [key, value] of stored) localStorage.setItem(`mweb.${key}`, JSON.stringify(value))

  const frame = document.createElement('iframe')
  frame.style.cssText = 'width: 320px; height: 568px; border: 0'
  frame.src = url
  document.body.replaceChildren(frame)

  // The frame's first page takes over its window, with what listens there.
  const phone = frame.contentWindow as Window & typeof globalThis
  const problems: string[] = []
  phone.addEventListener('error', ({ message }) => problems.push(message))
  phone.addEventListener('unhandledrejection', ({ reason }) => problems.push(String(reason)))
  phone.console.error = (...parts: unknown[]) => problems.push(parts.join(' '))

  // The checks arrive as source text and are evaluated in the frame, so their document and window
  // are the phone's.
  const [hasContent, offSide] = checks.map((check) => () => phone.eval(`(${check})()`))
  const isReady = () =>
    phone.document.querySelector('.page') &&
    !phone.document.querySelector('.stack__waiting') &&
    [...phone.document.images].every((image) => image.complete) &&
    hasContent!()
  const deadline = performance.now() + PATIENCE
  // Being ready has to last: a look, one about every 30 ms, that finds the page unready starts the
  // 150 ms anew. The deadline is compared with that start, so a page that becomes ready just in
  // time still gets its quiet spell.
  for (let since = performance.now(); performance.now() - since < QUIET;) {
    await new Promise((resolve) => setTimeout(resolve, 30))
    if (!isReady()) since = performance.now()
    if (since > deadline) return [...problems, 'The screen stays empty, or goes on loading.']
  }
  const failed = phone.document.body.innerText.match(/加载失败|重新加载/) ?? []
  return [...problems, ...failed, ...offSide!()]
}

/** Safari's engine, with one page at a time. */
export async function openSafari() {
  const started: ChildProcess[] = []
  const close = () => started.forEach((child) => child.kill())
  process.once('exit', close)

  const screen = spawn('Xvfb', ['-displayfd', '3', '-nolisten', 'tcp'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  })
  started.push(screen)
  // Xvfb writes the number it has chosen to descriptor 3; display 5, say, gives port 20005.
  const display = Number(await new Promise((resolve) => screen.stdio[3]!.once('data', resolve)))
  const port = 20_000 + display // nobody else has the same display
  const env = { ...process.env, DISPLAY: `:${display}`, GDK_BACKEND: 'x11' }
  const options = [`--port=${port}`, '--replace-on-new-session']
  started.push(spawn('WebKitWebDriver', options, { env, stdio: 'ignore' }))

  async function call(path: string, body?: object) {
    const answer = await fetch(`http://127.0.0.1:${port}/session${path}`, {
      method: body ? 'POST' : 'GET',
      body: body && JSON.stringify(body),
    })
    const { value } = await answer.json()
    if (!answer.ok) throw new Error(`${value.error}: ${value.message}`)
    return value
  }

  let session = ''
  const begin = async () => {
    session = `/${(await call('', { capabilities: { alwaysMatch: WANTED } })).sessionId}`
  }
  const ask = async (...args: Parameters<typeof findProblems>): Promise<string[]> => {
    await call(`${session}/url`, { url: origin })
    // The function travels as its source text, so it can use its arguments and the browser's
    // globals, but nothing else from this module.
    return call(`${session}/execute/sync`, { script: `return (${findProblems})(...arguments)`, args })
  }
  // The driver takes a moment to listen: there are up to 100 waits of 200 ms, about 20 s, before
  // the last error is passed on.
  for (let left = 100; !session; left--)
    await begin().catch((error) => (left ? sleep(200) : Promise.reject(error)))

  return {
    /** Opens a page of the app, and tells in words what is wrong with it. */
    async problems(
      route: string,
      { query, token = 'sample-token', acting, stored }: OpenOptions,
    ): Promise<string[]> {
      const url = `/mweb/${route}?${new URLSearchParams(query)}${acting ? `#${acting}` : ''}`
      const look = () => ask(url, Object.entries({ token, ...stored }), [hasContent, offSide].map(String))
      // A failed look is tried once more in a new session, whose id begin() puts in place of the
      // old one; a second failure reaches the caller.
      const found = await look().catch(() => begin().then(look)) // the browser crashes now and then
      const problems = found.filter((text) => !NO_PROBLEM.test(text))
      if (problems.length) {
        mkdirSync('tests/output', { recursive: true })
        const picture = await call(`${session}/screenshot`)
        writeFileSync(`tests/output/safari-${route.replaceAll('/', '-')}.png`, picture, 'base64')
      }
      return problems
    },
    close,
  }
}
