/*
 * Builds the storefront and a minimal comparison page, serves both with the sample API from one
 * local server, and times them in a throttled Chromium. Each measurement opens a phone of its own,
 * collects its figures inside the page and closes the phone; the end of the script reduces them to
 * medians or worst cases and prints them beside a goal. The order matters: packages and browser
 * are installed before the imports that need them, both builds precede the server, and the painter
 * page must be on the server's origin before a picture is asked for.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { browserPath, installBrowser, installPackages, root } from './tools.mjs'

/* How fast the storefront is: the production build with the sample server, in a browser as slow as a cheap phone.
   `npm run bench -- scrolling` measures only that; the others are start, pictures, navigation, goods, chat and editing. */

const RUNS = 5
const wanted = process.argv.slice(2)
/**
 * Without arguments everything is measured; `start chat` measures those two.
 */
const measures = (what) => !wanted.length || wanted.includes(what)
const SLOWDOWN = 4
/** What browsers' own tools call "fast 4G". */
const FAST_4G = { offline: false, latency: 165, downloadThroughput: 1_012_500, uploadThroughput: 168_750 }
/** A phone at the edge of its network. */
const SLOW = { offline: false, latency: 150, downloadThroughput: 200_000, uploadThroughput: 93_750 }
const HOME = '/mweb/shopPages/home/first'
const CATEGORY = '/mweb/packageCustomer1/home/appoint-category?categoryNo=310100'
const BARE = '/bare/index.html'

// Static imports are resolved before any statement runs, so what comes from installed packages is
// imported dynamically below, after these two calls.
installPackages()
installBrowser()
process.chdir(root)
const { build, runnerImport } = await import('vite')
const { getRequestListener } = await import('@hono/node-server')
const { chromium } = await import('playwright-core')

const alias = { '@': join(root, 'src'), '@sample': join(root, 'sample-server') }
/** A module that is written in TypeScript. */
const load = async (file) => (await runnerImport(join(root, file), { root, resolve: { alias } })).module

/* ---- the app, and a page of the same stack that draws the answer of one request and nothing else ---- */

const folder = mkdtempSync(join(tmpdir(), 'bench-'))
// Inside the project, so that it finds the same packages.
const source = join(root, 'node_modules/.bench')

/** Customers don't load the simulator, which comes with the sample server. */
const realPhone = {
  name: 'real-phone',
  enforce: 'post',
  // `enforce: 'post'` runs this hook after those of ordinary plugins, so its value is merged last
  // and wins over the same key set by them.
  config: () => ({ define: { 'import.meta.env.VITE_SIMULATE_PHONE': '""' } }),
}

/**
 * Puts the app into `mweb` and the bare page into `bare`, side by side in the temporary folder;
 * `serve` relies on that layout. The bare build ignores the project's config, so its compression
 * plugin has to be handed over explicitly.
 */
async function buildBoth() {
  await build({
    mode: 'sample',
    logLevel: 'error',
    plugins: [realPhone],
    build: { outDir: join(folder, 'mweb'), emptyOutDir: true },
  })
  mkdirSync(source, { recursive: true })
  writeFileSync(
    join(source, 'index.html'),
    '<div id="app"></div><script type="module" src="main.js"></script>',
  )
  // The bare page draws one `data-type` block with a child, and not before the answer has come, so
  // that `watchFirstScreen` can time it by the same rule as the app.
  writeFileSync(
    join(source, 'main.js'),
    `import { createPinia } from 'pinia'
import { createApp, h, ref } from 'vue'
import { Button } from 'vant'
import 'vant/es/button/style/index'
const page = ref()
const draw = () => page.value && h('main', { 'data-type': 0 }, [h(Button, () => page.value.title)])
createApp({ render: draw }).use(createPinia()).mount('#app')
fetch('/api/page/config?type=1')
  .then((answer) => answer.json())
  .then(({ mdata }) => (page.value = mdata))`,
  )
  const outDir = join(folder, 'bare')
  const { compressed } = await load('build/compressed.ts')
  await build({
    root: source,
    base: '/bare/',
    configFile: false,
    logLevel: 'error',
    plugins: [compressed()],
    build: { outDir, emptyOutDir: true },
  })
}

/**
 * The sample's pictures are drawings, which browsers lay out like pages while the user scrolls. Those of a real shop
 * are photographs.
 */
async function photograph(painter, address) {
  // The callback runs in the painter's page and can't see this scope, so the address is passed as
  // an argument. It is relative, and resolves against the page that the painter is on.
  const data = await painter.evaluate(async (address) => {
    const drawing = document.createElement('img')
    drawing.src = address
    await drawing.decode()
    const canvas = document.createElement('canvas')
    // Icons come in their own size: a shop's object store sees to it.
    canvas.width = /\/(icon|category)\//.test(address) ? 200 : 500
    // Keeps the proportions: a drawing of 400 × 200 on a canvas 500 wide gets a height of 500 ×
    // 200 / 400 = 250.
    canvas.height = (canvas.width * drawing.naturalHeight) / drawing.naturalWidth
    canvas.getContext('2d').drawImage(drawing, 0, 0, canvas.width, canvas.height)
    // A data URL is a header, a comma and the base64 text; the part after the comma is what
    // `Buffer.from` decodes.
    return canvas.toDataURL('image/jpeg', 0.85).split(',')[1]
  }, address)
  return Buffer.from(data, 'base64')
}

/** Serves both, and the sample API. */
async function serve(painter) {
  const { createAppHost } = await load('sample-server/host.ts')
  const app = createAppHost(join(folder, 'mweb'))
  const bare = createAppHost(folder)
  const photos = new Map()
  const answer = getRequestListener(
    async (request) => {
      const { pathname, searchParams } = new URL(request.url)
      // This host is rooted one folder higher, so `/bare/index.html` is asked of it as
      // `/mweb/bare/index.html`.
      if (pathname.startsWith('/bare/'))
        return bare.fetch(new Request(request.url.replace('/bare/', '/mweb/bare/'), request))
      // `?drawing` marks the painter's own request, which must get the original SVG. Without this
      // exit, painting a picture would wait for the very photograph that it is making.
      if (!/^\/images\/.*\.svg$/.test(pathname) || searchParams.has('drawing')) return app.fetch(request)
      // The promise is stored, not its result, so requests that arrive while a picture is being
      // painted share that one painting.
      if (!photos.has(pathname)) photos.set(pathname, photograph(painter, `${pathname}?drawing`))
      return new Response(await photos.get(pathname), { headers: { 'content-type': 'image/jpeg' } })
    },
    { overrideGlobalObjects: false },
  )
  const server = createServer(answer)
  // Port 0 lets the system pick a free one, which is known only once the server listens.
  await new Promise((resolve) => server.listen(0, '127.0.0.1', resolve))
  return { server, origin: `http://127.0.0.1:${server.address().port}` }
}

/* ---- measuring ---- */

const median = (values) => values.toSorted((one, other) => one - other)[Math.floor(values.length / 2)]

/** Whoever uses it is logged in by their token. */
async function openPhone(browser, network = FAST_4G, token = '') {
  const viewport = { width: 375, height: 812 }
  // A new context has its own empty cache and storage, so nothing loaded by an earlier phone
  // speeds this one up.
  const context = await browser.newContext({ viewport, isMobile: true, hasTouch: true })
  const page = await context.newPage()
  // An init script runs before the scripts of the page, so the app finds the token when it starts.
  if (token)
    await page.addInitScript((token) => localStorage.setItem('mweb.token', JSON.stringify(token)), token)
  const devtools = await context.newCDPSession(page)
  // Callers that pass `undefined` get FAST_4G through the default; a falsy value such as `null`
  // would leave the network unthrottled.
  if (network) await devtools.send('Network.emulateNetworkConditions', network)
  // The rate is a factor: at 4, work that takes 10 ms on this machine takes about 40.
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  return { page, devtools, close: () => context.close() }
}

/** Until every block of the first screen shows something. */
function watchFirstScreen() {
  // A block that is still empty, or has no height yet, counts as not drawn.
  const isDrawn = (block) => block.childElementCount && block.offsetHeight
  const look = () => {
    const blocks = [...document.querySelectorAll('[data-type]')]
    // Blocks that begin below the visible part are ignored: on a screen 812 high, one at 900
    // needn't be ready.
    const first = blocks.filter((block) => block.getBoundingClientRect().top < innerHeight)
    // `every` is true of an empty list, so without the check of the length the time would be taken
    // before any block exists.
    if (first.length && first.every(isDrawn)) window.drawnAt = performance.now()
    else requestAnimationFrame(look)
  }
  requestAnimationFrame(look)
}

/**
 * The watcher is installed before the navigation and notes the time itself. `performance.now()`
 * counts from the start of the navigation, so neither the polling of `waitForFunction` nor the
 * talk with the browser adds to the result.
 */
async function coldStart(browser, url) {
  const { page, close } = await openPhone(browser)
  await page.addInitScript(watchFirstScreen)
  await page.goto(url, { waitUntil: 'commit' })
  const time = await page.waitForFunction(() => window.drawnAt, undefined, { timeout: 60_000 })
  // `encodedBodySize` is the size before decompression, so this sums what the scripts loaded so
  // far weigh as transferred bodies.
  const script = await page.evaluate(() =>
    performance
      .getEntriesByType('resource')
      .filter(({ name }) => name.endsWith('.js'))
      .reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0),
  )
  const result = { script, time: await time.jsonValue() }
  await close()
  return result
}

/** Until the largest picture is there, for somebody who opens the app for the first time; and how far things have moved. */
async function firstPicture(browser, url) {
  const { page, close } = await openPhone(browser, SLOW)
  await page.addInitScript(() => {
    window.seen = { picture: 0, moved: 0 }
    // `buffered` also delivers entries from before the observer was there.
    const watch = (type, see) =>
      new PerformanceObserver((list) => list.getEntries().forEach(see)).observe({ type, buffered: true })
    // The browser reports a new entry whenever a larger element is painted, so the last one to
    // overwrite `picture` is the largest. Shifts are added up instead.
    watch('largest-contentful-paint', ({ startTime }) => (window.seen.picture = startTime))
    watch('layout-shift', ({ value }) => (window.seen.moved += value))
  })
  await page.goto(url, { waitUntil: 'commit' })
  // No event says that the largest paint is final, so the figures are read after a fixed time;
  // what comes later isn't counted.
  await page.waitForTimeout(5000)
  const seen = await page.evaluate(() => window.seen)
  await close()
  return seen
}

/** Taps what says so; the time until the page at `path` is there with its blocks. */
const tapToDrawn = (page, text, path) =>
  page.evaluate(
    ([text, path]) =>
      new Promise((resolve) => {
        // Hidden elements have no height, which tells pages and buttons on screen from those
        // merely kept in the document.
        const isShown = (element) => element.offsetHeight > 0
        const target = [...document.querySelectorAll('button')].find(
          (button) => isShown(button) && button.innerText.trim() === text,
        )
        // Taken right before the click, so the work that its handlers do synchronously is part of
        // the time.
        const start = performance.now()
        target.click()
        const look = () => {
          const top = [...document.querySelectorAll('.page')].findLast(isShown)
          // The address alone may change before anything is drawn, so a block with at least one
          // child element is required too.
          const isThere = location.pathname.endsWith(path) && top?.querySelector('[data-type] > *')
          if (isThere) resolve(performance.now() - start)
          else requestAnimationFrame(look)
        }
        requestAnimationFrame(look)
      }),
    [text, path],
  )

/** Opening a page and switching tabs; what is loaded in the first round doesn't count. */
async function navigate(browser, url) {
  const { page, close } = await openPhone(browser)
  // Lets loading and transitions of one step end before the next is timed.
  const settled = () => page.waitForTimeout(1500)
  const times = { opened: [], switched: [] }
  await page.goto(url)
  await settled()
  // Six rounds, of which round 0 is dropped below: that leaves five openings and ten switches.
  for (let run = 0; run <= RUNS; run++) {
    const opened = await tapToDrawn(page, '小集故事', 'user-defined')
    await settled()
    await page.goBack()
    await settled()
    const switched = []
    // The home tab comes last, so that the next round starts on the page with the button to tap.
    for (const [tab, path] of [
      ['我的', 'fifth'],
      ['首页', 'first'],
    ]) {
      switched.push(await tapToDrawn(page, tab, path))
      await settled()
    }
    if (!run) continue
    times.opened.push(opened)
    times.switched.push(...switched)
  }
  await close()
  return times
}

/**
 * Opens goods from a list, each time others: the time until name, price and picture are there, and how far what was
 * already on screen has moved since, as browsers count it (1 is the whole screen).
 */
async function openGoods(browser, url) {
  const { page, close } = await openPhone(browser)
  const times = []
  let jump = 0
  await page.goto(url)
  await page.waitForTimeout(3000)
  for (let run = 0; run <= RUNS; run++) {
    const time = await page.evaluate(
      (run) =>
        new Promise((resolve) => {
          const shown = () => [...document.querySelectorAll('.page')].findLast((one) => one.offsetHeight)
          const list = shown()
          const start = performance.now()
          window.jump = 0
          // One observer is made in the first round and reused; it is connected when the goods are
          // there and disconnected after the wait.
          window.shifts ??= new PerformanceObserver((entries) => {
            for (const { value } of entries.getEntries()) window.jump += value
          })
          // The index is the round, so each opens goods not seen before, and the list needs at
          // least six cards.
          list.querySelectorAll('article')[run].click()
          const look = () => {
            const top = shown()
            const isThere =
              top !== list && top.querySelector('h1')?.innerText && /[¥￥]\d/.test(top.innerText)
            if (!isThere) return requestAnimationFrame(look)
            // Observed without `buffered`, so that shifts during the change of pages stay out and
            // those after it count.
            window.shifts.observe({ type: 'layout-shift' })
            resolve(performance.now() - start)
          }
          requestAnimationFrame(look)
        }),
      run,
    )
    await page.waitForTimeout(2500)
    // The jump is the worst of the six rounds, including the first, whose time is left out below.
    jump = Math.max(jump, await page.evaluate(() => (window.shifts.disconnect(), window.jump)))
    await page.goBack()
    await page.waitForTimeout(1000)
    if (run) times.push(time)
  }
  await close()
  return { time: median(times), jump }
}

/** Scrolls through a list of 2,000 goods, several times. */
async function scroll(browser, url) {
  const { page, devtools, close } = await openPhone(browser, undefined)
  await page.goto(url)
  await page.waitForTimeout(2000)
  const passes = []
  for (let pass = 0; pass < 4; pass++) {
    const { frames, cards } = await page.evaluate(async () => {
      const pane = [...document.querySelectorAll('.page')].findLast((one) => one.offsetHeight)
      // The promise resolves with the argument of `requestAnimationFrame`, the timestamp of the
      // frame, so subtracting two of them gives the length of a frame in milliseconds.
      const frame = () => new Promise(requestAnimationFrame)
      pane.scrollTop = 0
      await new Promise((resolve) => setTimeout(resolve, 1000))
      const frames = []
      let still = 0
      // Ends after 90 frames in a row without movement. A shorter halt, while more goods are
      // loaded, doesn't end the pass, since any movement sets the count back to 0.
      for (let before = await frame(); still < 90;) {
        const top = pane.scrollTop
        pane.scrollBy(0, 120) // a fast fling
        const now = await frame()
        frames.push(now - before)
        before = now
        still = pane.scrollTop === top ? still + 1 : 0
      }
      return { frames, cards: pane.querySelectorAll('article').length }
    })
    // Collected first, so that the heap shows what is still held and the passes can be compared.
    await devtools.send('HeapProfiler.collectGarbage')
    const { usedSize } = await devtools.send('Runtime.getHeapUsage')
    frames.sort((one, other) => other - one)
    // With the longest first, this skips one in a hundred: of 600 frames it takes index 6, the
    // seventh longest.
    const slow = frames[Math.floor(frames.length / 100)]
    passes.push({ longest: frames[0], slow, cards, memory: usedSize / 1e6 })
  }
  await close()
  return passes
}

/**
 * Reads back in a room of 5,000 messages, several times, and then on to those that are loaded above. Each pass has its
 * frames, the longest first.
 */
async function readBack(browser, url) {
  const { page, close } = await openPhone(browser, undefined, 'sample-token')
  await page.goto(url)
  await page.waitForSelector('.messages li')
  await page.waitForTimeout(3000)
  const pass = (isBeginning) =>
    page.evaluate(async (isBeginning) => {
      const pane = document.querySelector('.messages > div')
      const frame = () => new Promise(requestAnimationFrame)
      // In this pane the newest message is at 0 and older ones lie at negative positions. The
      // browser limits `-scrollHeight` to the oldest one that is loaded.
      pane.scrollTop = isBeginning ? -pane.scrollHeight : 0
      await new Promise((resolve) => setTimeout(resolve, 1000))
      const frames = []
      // A fixed number of frames, so that index 5 of the sorted list marks one in a hundred.
      for (let before = await frame(); frames.length < 500;) {
        pane.scrollBy(0, -120) // a fast fling
        const now = await frame()
        frames.push(now - before)
        before = now
      }
      return frames.sort((one, other) => other - one)
    }, isBeginning)
  const passes = [await pass(), await pass(), await pass()]
  // Must come last: it sets off the loading of older messages, which would change the list that
  // the other passes read.
  const beginning = await pass(true)
  await close()
  return { passes, beginning }
}

/** Types into a table of 200 SKUs; what follows a keystroke, such as keeping the draft, counts as well. */
async function edit(browser, url) {
  const { token, acting } = (await load('tests/hands.ts')).SELLER
  const { page, close } = await openPhone(browser, undefined, token)
  await page.goto(`${url}#${acting}`)
  await page.waitForTimeout(3000)
  const times = await page.evaluate(async () => {
    const frame = () => new Promise(requestAnimationFrame)
    const inputs = [...document.querySelectorAll('.sku-grid input')]
    const times = []
    for (let key = 0; key < 20; key++) {
      // Steps of 37 spread the keys over the table; the last is index 19 × 37 = 703, so it needs
      // at least 704 inputs.
      const input = inputs[key * 37]
      let before = await frame()
      // Frames are watched for half a second after the key, which catches delayed work as well.
      const end = before + 500
      let longest = 0
      input.value += '1'
      // Setting `value` from a script fires no event, so the app learns of the change by this one.
      input.dispatchEvent(new Event('input'))
      while (before < end) {
        const now = await frame()
        // `before` was taken ahead of the key, so the first gap includes what the input handlers
        // do synchronously.
        longest = Math.max(longest, now - before)
        before = now
      }
      times.push(longest)
    }
    return times
  })
  await close()
  return median(times)
}

/* ---- the figures ---- */

const print = (what, value, goal) => console.log(`${what.padEnd(44)}${value.padEnd(40)}${goal}`)
const ms = (value) => `${Math.round(value)} ms`

await buildBoth()
const browser = await chromium.launch({ executablePath: browserPath() })
/**
 * Opened directly and not by `openPhone`, so it paints without the throttling.
 */
const painter = await browser.newPage()
const { server, origin } = await serve(painter)
try {
  // The relative addresses of the pictures need a page on the server's origin, so this comes
  // before any measurement.
  await painter.goto(origin + BARE)
  if (measures('start')) {
    const starts = []
    const bareStarts = []
    for (let run = 0; run < RUNS; run++) {
      starts.push(await coldStart(browser, origin + HOME))
      bareStarts.push(await coldStart(browser, origin + BARE))
    }
    const start = median(starts.map(({ time }) => time))
    const bare = median(bareStarts.map(({ time }) => time))
    print('script before the first configured page', `${Math.round(starts[0].script / 1000)} kB`, '130 kB')
    // With medians of 1300 ms and 1000 ms this prints "1300 ms, 1.30 × a bare page".
    print(
      'cold start',
      `${ms(start)}, ${(start / bare).toFixed(2)} × a bare page`,
      `1.3 × (bare: ${ms(bare)})`,
    )
  }
  if (measures('pictures')) {
    for (const [name, path, goal] of [
      ['home', HOME, 1600],
      ['goods', '/mweb/packageCustomer1/goods/pldProductDetail?productNo=668012024030101800', 2000],
      ['a category', CATEGORY, 2200],
    ]) {
      const runs = []
      // The first one only paints the pictures.
      for (let run = 0; run <= RUNS; run++) runs.push(await firstPicture(browser, origin + path))
      // Drops the first run, during which the server still waited for the painter; later runs get
      // the stored photographs.
      const [, ...counted] = runs
      const moved = Math.max(...counted.map((one) => one.moved)).toFixed(3)
      print(`largest picture of ${name}`, ms(median(counted.map(({ picture }) => picture))), ms(goal))
      print('what moves until then', moved, '0')
    }
  }
  if (measures('navigation')) {
    const { opened, switched } = await navigate(browser, origin + HOME)
    print('opening a configured page', ms(median(opened)), '100 ms')
    // Of ten values, `median` takes index 5, the upper of the two in the middle.
    print('switching to a known tab', ms(median(switched)), '50 ms')
  }
  if (measures('goods')) {
    const { time, jump } = await openGoods(browser, origin + CATEGORY)
    print('opening goods from a list', ms(time), '100 ms')
    print('what moves while the rest arrives', jump.toFixed(3), '0')
  }
  if (measures('scrolling')) {
    // The first pass also loads the goods, so it is shown apart from the worst of the other three.
    const [first, ...later] = await scroll(
      browser,
      `${origin}/mweb/packageCustomer1/home/appoint-category?categoryNo=many`,
    )
    const worst = (figure) =>
      `${ms(first[figure])}, then ${ms(Math.max(...later.map((pass) => pass[figure])))}`
    print('scrolling 2,000 goods, 99 of 100 frames', worst('slow'), '50 ms')
    print('longest frame, with the collection of garbage', worst('longest'), '100 ms')
    print('cards in the page at once', `${first.cards}`, '100')
    // Figures that grow from pass to pass mean that something is kept after each.
    print('memory after each pass', later.map(({ memory }) => `${memory.toFixed(1)} MB`).join(', '), 'flat')
  }
  if (measures('chat')) {
    const room = 'chatRoomNo=many&entityType=7&entityNo=300001'
    const { passes, beginning } = await readBack(
      browser,
      `${origin}/mweb/packageCustomer1/chat/content?${room}`,
    )
    // Position in the descending list of 500 frames: 0 is the longest, 5 the sixth longest.
    const worst = (at) => passes.map((frames) => ms(frames[at])).join(', ')
    print('reading 5,000 messages, 99 of 100 frames', worst(5), '50 ms')
    print('longest frame', worst(0), '100 ms')
    print('longest frame while older ones are loaded', ms(beginning[0]), '100 ms')
  }
  if (measures('editing')) {
    const url = `${origin}/mweb/packageManager1/goods/publish?handle=2&numberStr=many`
    print('longest frame after a key, with 200 SKUs', ms(await edit(browser, url)), '50 ms')
  }
} finally {
  // Runs after a failed measurement too. The browser goes first, which ends its connections to the
  // server.
  await browser.close()
  server.close()
  rmSync(folder, { recursive: true, force: true })
  rmSync(source, { recursive: true, force: true })
}
