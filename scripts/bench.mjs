import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { createServer as createHttpServer } from 'node:http'
import { readFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { extname, join } from 'node:path'
import { gzipSync } from 'node:zlib'
import { browserPath, installBrowser, installPackages, root } from './tools.mjs'

/* How fast the storefront is: the production build with the sample server, on a slowed phone-sized browser. */

const RUNS = 5
const SLOWDOWN = 4
/** What browsers' own tools call "fast 4G". */
const NETWORK = { offline: false, latency: 165, downloadThroughput: 1_012_500, uploadThroughput: 168_750 }
const HOME = '/mweb/shopPages/home/first'

installPackages()
installBrowser()
process.chdir(root)
const { build, runnerImport } = await import('vite')
const { getRequestListener } = await import('@hono/node-server')
const { chromium } = await import('playwright-core')

/* ---- what is measured ---- */

const folder = mkdtempSync(join(tmpdir(), 'bench-'))
const app = join(folder, 'app')
await build({ mode: 'sample', logLevel: 'error', build: { outDir: app, emptyOutDir: true } })

/** The same stack, and nothing but the answer of one request. */
const bare = join(folder, 'bare')
const source = join(root, 'node_modules/.bench')
const { mkdirSync } = await import('node:fs')
mkdirSync(source, { recursive: true })
writeFileSync(
  join(source, 'index.html'),
  '<div id="app"></div><script type="module" src="./main.js"></script>',
)
writeFileSync(
  join(source, 'main.js'),
  `import { createPinia } from 'pinia'
import { createApp, h, ref } from 'vue'
import { Button } from 'vant'
import 'vant/es/button/style/index'
const page = ref()
createApp({ render: () => page.value && h('main', { 'data-type': 0 }, [page.value.title, h(Button)]) })
  .use(createPinia())
  .mount('#app')
fetch('/api/page/config?type=1')
  .then((answer) => answer.json())
  .then(({ mdata }) => (page.value = mdata))`,
)
await build({
  root: source,
  base: '/bare/',
  configFile: false,
  logLevel: 'error',
  build: { outDir: bare, emptyOutDir: true, target: 'es2022' },
})

/* ---- the server: files gzipped, as a real host sends them ---- */

const alias = { '@sample': join(root, 'sample-server'), '@': join(root, 'src') }
const { module } = await runnerImport(join(root, 'sample-server/host.ts'), { root, resolve: { alias } })
const api = getRequestListener(module.createSampleHost().fetch, { overrideGlobalObjects: false })

const TYPES = { '.html': 'text/html', '.js': 'text/javascript', '.css': 'text/css', '.svg': 'image/svg+xml' }
const files = new Map()
async function fileOf(path) {
  const [base, dir] = path.startsWith('/bare/') ? ['/bare/', bare] : ['/mweb/', app]
  const name = extname(path) ? path.slice(base.length) : 'index.html'
  const file = join(dir, name)
  if (!files.has(file)) files.set(file, gzipSync(await readFile(file)))
  return { content: files.get(file), type: TYPES[extname(name)] ?? 'application/octet-stream' }
}

const server = createHttpServer(async (request, response) => {
  const { pathname } = new URL(request.url, 'http://localhost')
  if (/^\/(api|images)\//.test(pathname)) return api(request, response)
  try {
    const { content, type } = await fileOf(pathname)
    response.writeHead(200, { 'content-type': type, 'content-encoding': 'gzip' }).end(content)
  } catch {
    response.writeHead(404).end()
  }
})
await new Promise((resolve) => server.listen(0, '127.0.0.1', resolve))
const origin = `http://127.0.0.1:${server.address().port}`

/* ---- measuring ---- */

const median = (values) => [...values].sort((one, other) => one - other)[Math.floor(values.length / 2)]

/** Notes when the first screen has its blocks. */
function watchFirstScreen() {
  const look = () => {
    const blocks = [...document.querySelectorAll('[data-type]')].filter(
      (block) => block.getBoundingClientRect().top < innerHeight,
    )
    if (blocks.length && blocks.every((block) => block.childElementCount && block.offsetHeight)) {
      window.drawnAt = performance.now()
    } else requestAnimationFrame(look)
  }
  requestAnimationFrame(look)
}

const browser = await chromium.launch({ executablePath: browserPath() })

async function openPhone() {
  const context = await browser.newContext({
    viewport: { width: 375, height: 812 },
    isMobile: true,
    hasTouch: true,
  })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Network.enable')
  await devtools.send('Network.emulateNetworkConditions', NETWORK)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  return { context, page, devtools }
}

async function coldStart(path) {
  const { context, page } = await openPhone()
  await page.addInitScript(watchFirstScreen)
  let scripts = 0
  page.on('response', (answer) => {
    const { pathname } = new URL(answer.url())
    if (pathname.endsWith('.js'))
      scripts += Number(answer.headers()['content-length'] ?? 0) || sizeOf(pathname)
  })
  await page.goto(origin + path)
  await page.waitForFunction(() => window.drawnAt, undefined, { timeout: 60_000 })
  const time = await page.evaluate(() => window.drawnAt)
  const loaded = scripts
  await context.close()
  return { time, scripts: loaded }
}
const sizeOf = (pathname) => files.get(join(app, pathname.slice('/mweb/'.length)))?.length ?? 0

/** From a tap until `shown` holds and the frame is painted. */
const tapToDrawn = (page, selector, shown) =>
  page.evaluate(
    ([selector, shown]) =>
      new Promise((resolve) => {
        const isShown = new Function(`return ${shown}`)
        const target = document.querySelector(selector)
        const start = performance.now()
        target.click()
        const look = () => (isShown() ? resolve(performance.now() - start) : requestAnimationFrame(look))
        requestAnimationFrame(look)
      }),
    [selector, shown],
  )

const settle = (page) => page.waitForTimeout(1500)

const app$ = []
const bare$ = []
for (let run = 0; run < RUNS; run++) {
  app$.push(await coldStart(HOME))
  bare$.push(await coldStart('/bare/index.html'))
}

const opened = []
const switched = []
{
  const { context, page } = await openPhone()
  await page.goto(origin + HOME)
  await settle(page)
  const link =
    '.page:not([style*="none"]) [data-bench="page"], .page:not([style*="none"]) [data-target-type="0"]'
  for (let run = 0; run <= RUNS; run++) {
    const time = await tapToDrawn(
      page,
      link,
      `[...document.querySelectorAll('.page')].filter((page) => page.offsetHeight).at(-1)?.querySelector('[data-type] > *') && !location.pathname.endsWith('first')`,
    )
    if (run) opened.push(time) // the first one loads the code
    await settle(page)
    await page.goBack()
    await settle(page)
  }
  const tab = (index) => `.tab-bar button:nth-of-type(${index})`
  for (let run = 0; run <= RUNS; run++) {
    const there = await tapToDrawn(page, tab(5), `location.pathname.endsWith('fifth')`)
    await settle(page)
    const back = await tapToDrawn(page, tab(1), `location.pathname.endsWith('first')`)
    await settle(page)
    if (run) switched.push(there, back)
  }
  await context.close()
}

/* ---- a long list ---- */

const list = { frames: [], memory: [] }
{
  const { context, page, devtools } = await openPhone()
  await devtools.send('Network.emulateNetworkConditions', {
    ...NETWORK,
    latency: 0,
    downloadThroughput: -1,
    uploadThroughput: -1,
  })
  await page.goto(`${origin}/mweb/packageCustomer1/home/appoint-category?categoryNo=many`)
  await settle(page)
  const memory = async () => {
    await devtools.send('HeapProfiler.collectGarbage')
    const { usedSize } = await devtools.send('Runtime.getHeapUsage')
    return usedSize / 1e6
  }
  const scroll = () =>
    page.evaluate(async () => {
      const pane = [...document.querySelectorAll('.page')].find((one) => one.offsetHeight)
      const frames = []
      pane.scrollTop = 0
      let before = performance.now()
      let still = 0
      while (still < 60) {
        const top = pane.scrollTop
        pane.scrollBy(0, 600)
        await new Promise(requestAnimationFrame)
        const now = performance.now()
        frames.push(now - before)
        before = now
        still = pane.scrollTop === top ? still + 1 : 0
      }
      return { frames, items: document.querySelectorAll('article').length }
    })
  const first = await scroll()
  list.items = first.items
  for (let pass = 0; pass < 3; pass++) {
    list.memory.push(await memory())
    const { frames } = await scroll()
    list.frames.push(...frames)
  }
  list.worstFirst = Math.max(...first.frames)
  await context.close()
}

await browser.close()
server.close()
rmSync(folder, { recursive: true, force: true })
rmSync(source, { recursive: true, force: true })

/* ---- what came out ---- */

const ms = (value) => `${Math.round(value)} ms`
const start = median(app$.map(({ time }) => time))
const bareStart = median(bare$.map(({ time }) => time))
const rows = [
  [
    'script before the first page',
    `${(median(app$.map(({ scripts }) => scripts)) / 1000).toFixed(0)} kB`,
    '130 kB',
  ],
  ['cold start', `${ms(start)}, ${(start / bareStart).toFixed(2)} × a bare page (${ms(bareStart)})`, '1.3 ×'],
  ['opening a configured page', ms(median(opened)), '100 ms'],
  ['switching to a known tab', ms(median(switched)), '50 ms'],
  [
    `scrolling ${list.items} goods, longest frame`,
    `${ms(list.worstFirst)}, then ${ms(Math.max(...list.frames))}`,
    '50 ms',
  ],
  ['memory after each pass', list.memory.map((size) => `${size.toFixed(1)} MB`).join(', '), 'flat'],
]
for (const [what, value, goal] of rows) console.log(`${what.padEnd(44)}${value.padEnd(44)}(${goal})`)
