/*
 * Takes a screenshot of one page on a simulated phone and prints where the file is. A Vite server
 * inside this process loads the TypeScript helpers of the tests, so it is created even if `URL`
 * names a running server; then it just doesn't listen. The route is checked before the browser
 * starts, and problems met on the way go to the error output.
 */
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { parseArgs } from 'node:util'
import { installBrowser, installPackages, browserPath, root, stop } from './tools.mjs'

const USAGE = `npm run shot -- /shopPages/home/first [out.png] [--full] [--token TEXT]

Takes a picture of a page, at the size of a phone, as whoever uses it. Without a query, the page gets the sample one.
  --full    all that can be scrolled to
  --token   somebody else is logged in; --token= for nobody
With URL=http://localhost:5173 it uses a server that is already running.`

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { full: { type: 'boolean' }, token: { type: 'string' } },
})
const [address, out] = positionals
if (!address) {
  console.log(USAGE)
  process.exit(1)
}
const path = `/${address.replace(/^\/+/, '')}`
/**
 * Resolved before `chdir`, so a relative name refers to the caller's folder. Without a name,
 * `/a/b?c=1` becomes `a-b-c-1.png`.
 */
const file = resolve(out ?? join(tmpdir(), `${path.slice(1).replace(/\W+/g, '-') || 'home'}.png`))

installPackages()
installBrowser()
process.chdir(root)
const { createServer } = await import('vite')
const { chromium } = await import('playwright-core')

const server = await createServer({
  logLevel: 'error',
  server: { port: 0, strictPort: true, hmr: false, watch: null },
})
const { routes, userOf } = await server.ssrLoadModule('/tests/hands.ts')
const route = path.slice(1).replace(/\?.*/, '')
// An empty route, from the address `/`, skips both checks.
if (route && !routes.includes(route)) stop(`There is no page ${route}: see src/pages.`)
const { findRoute } = await server.ssrLoadModule('/src/pages/routeTable.ts')
if (route && !(await findRoute(route)))
  stop(`${route} has no row in src/pages/${route.split('/')[0]}/routes.ts.`)
const browser = await chromium.launch({ executablePath: browserPath() })
try {
  if (!process.env.URL) await server.listen()
  const { origin } = new URL(process.env.URL || server.resolvedUrls.local[0])
  const { createPhone } = await server.ssrLoadModule('/tests/phone.ts')
  const { examples } = await server.ssrLoadModule('/sample-server/index.ts')
  const phone = await createPhone(browser, origin, { scale: 2 })
  // `values` comes after the usual user of the route, so a given `--token` replaces that user's.
  await phone.open(path, { ...userOf(route), ...values, query: examples[path.slice(1)] })
  // A page that doesn't settle is reported but still photographed.
  const settled = () => phone.settled().catch((error) => console.error(error.message))
  await settled()
  // Unrolling may set off more loading, so it waits again.
  if (values.full) await phone.unroll().then(settled)
  await phone.page.screenshot({ path: file })
  for (const problem of [...phone.problems, ...phone.refusals]) console.error(problem)
  console.log(file)
} finally {
  await browser.close()
  await server.close()
}
