/*
 * Tests how the app starts, moves between pages and recovers when code, network or API fail. The
 * test makes the failures itself: it holds, aborts or answers requests on their way, or cuts the
 * network, and lifts that before it expects a recovery. visited lists the routes that were shown,
 * so its last entry is where the user is, and settled() is awaited before reading it.
 */
import type { Route } from 'playwright-core'
import { test } from './browser'

const HOME = 'shopPages/home/first'
const BELOW = 'packageCustomer1/login/bind-phone'
const ABOVE = 'packageCustomer1/login/bind-code'

test.concurrent('opens the home page, also for an address that names none', async ({ openApp, expect }) => {
  for (const path of ['/', '/shopPages/home/tenth']) {
    const phone = await openApp(path)
    await phone.settled()
    expect(phone.visited.at(-1)).toBe(HOME)
  }
})

test.concurrent('back and forward walk the open pages, also after a reload', async ({ openApp, expect }) => {
  // The link of another app: opens one page on top of the other.
  const { page, settled, visited } = await openApp(`/${BELOW}`, {
    query: { arguments: `params=/${ABOVE}?a=1` },
  })
  // Pairs of a move and the route it has to end on. The first move does nothing, to check the
  // start, where ABOVE lies on BELOW.
  const steps: [() => Promise<unknown>, string][] = [
    [async () => {}, ABOVE],
    [() => page.goBack(), BELOW],
    [() => page.goForward(), ABOVE],
    [() => page.reload(), ABOVE],
    [() => page.goBack(), BELOW],
    [() => page.reload(), BELOW],
  ]
  for (const [index, [step, route]] of steps.entries()) {
    await step()
    await settled()
    expect(visited.at(-1), `after step ${index}`).toBe(route)
    const title = await page.title()
    // The title must occur in the visible page, so a move that changes the route but leaves the
    // wrong page in view is noticed.
    expect(await page.locator('.page:visible').innerText(), `after step ${index}`).toContain(title)
  }
})

test.concurrent('a page on its way holds up nobody who goes elsewhere', async ({ openApp, expect }) => {
  const { page, settled, visited } = await openApp('/', {
    query: { arguments: 'params=/packageCustomer1/mine-info/setting' },
  })
  await page.getByText('关于我们').waitFor()
  await settled()
  let arrive = () => {}
  // The executor runs at once, so arrive is the real release before anyone calls it; the held
  // files wait for it until then.
  const slow = new Promise<void>((resolve) => (arrive = resolve))
  const code = /about-us|invitation/
  await page.route(code, async (file) => {
    await slow
    await file.continue()
  })
  await page.getByText('关于我们').click()
  const waiting = page.locator('.stack__waiting')
  await waiting.waitFor()
  await page.goBack()
  await waiting.waitFor({ state: 'detached' })
  await page.goBack()
  await page.getByText('推荐有礼').click()
  await page.getByRole('button', { name: '分类' }).click()
  await page.waitForURL('**/shopPages/home/second')
  // The held code is let through now that the user is elsewhere, and must not pull them back to
  // its page.
  arrive()
  await settled()
  expect(visited.at(-1)).toBe('shopPages/home/second')
  await page.unroute(code)
})

test.concurrent(
  'an ended session leads to one login page, however many answers say so',
  async ({ openApp, expect }) => {
    const ended = { result: 0, frameworkResultType: 1, redirectPageType: 0 }
    const { page, settled, visited } = await openApp('/', {
      // Calls with a token are told that the session has ended; those without one go on to the
      // server, so the login page can work.
      api: (call) => (call.request().headers().token ? call.fulfill({ json: ended }) : call.continue()),
    })
    await page.waitForURL('**/packageCustomer1/login/index')
    await settled()
    expect(visited.at(-1)).toBe('packageCustomer1/login/index')
    const state = () => [history.state.pages.length, localStorage.getItem('mweb.token')]
    // Two open pages: the first one and a single login page. The token is gone from the storage.
    expect(await page.evaluate(state)).toEqual([2, null])
  },
)

test.concurrent('a page whose code does not come can be tried again, or left', async ({ openApp }) => {
  const { page } = await openApp('/packageCustomer1/mine-info/setting', { faulty: true })
  const code = /about-us/
  // Scripts are aborted, while styles and other files under the same name come through.
  await page.route(code, (file) =>
    file.request().resourceType() === 'script' ? file.abort() : file.continue(),
  )
  await page.getByText('关于我们').click()
  await page.getByText('重新加载').waitFor()
  await page.unroute(code)
  await page.getByText('重新加载').click()
  await page.getByText('用户协议').waitFor()
  await page.goBack()
  await page.getByText('地址管理').waitFor()
})

test.concurrent('an app whose own code does not come can be started again', async ({ openApp, expect }) => {
  const { page } = await openApp('/packageCustomer1/mine-info/setting', { faulty: true })
  const code = /\/index-.*\.js$/
  await page.route(code, (file) => file.abort())
  await page.reload()
  const retry = page.getByText('应用启动失败，点击重试')
  await retry.waitFor()
  await page.unroute(code)
  await retry.click()
  await page.getByText('关于我们').waitFor()
  expect(await retry.isVisible()).toBe(false)
})

test.concurrent('an app whose own code is held up offers another try after a while', async ({ openApp }) => {
  const viewport = { width: 320, height: 568 } // a phone of its own: its clock is set
  const { page } = await openApp('/packageCustomer1/mine-info/setting', { viewport })
  // The first request gets no answer at all; with times: 1 the next try goes through.
  await page.route(/\/app-.*\.js$/, () => {}, { times: 1 })
  // The clock is replaced before the reload, so the new page's timers follow it and 20 s can be
  // skipped.
  await page.clock.install()
  // With the script held up the load event may not come, so the reload waits for the commit alone.
  await page.reload({ waitUntil: 'commit' })
  await page.locator('#starting').waitFor()
  await page.clock.fastForward(20_000)
  await page.getByText('应用启动失败，点击重试').click()
  await page.getByText('关于我们').waitFor()
})

test.concurrent('says so when the network is gone, and goes on when it is back', async ({ openApp }) => {
  const { page, settled } = await openApp('/', { faulty: true })
  await settled()
  await page.waitForTimeout(2500) // the message's own code comes later
  await page.context().setOffline(true)
  await page.getByRole('button', { name: '分类' }).click()
  await page.getByText('网络异常，请下拉刷新或者重试').waitFor()
  await page.context().setOffline(false)
  await page.getByRole('button', { name: '重新加载' }).click()
  await page.getByRole('button', { name: '重新加载' }).waitFor({ state: 'hidden' })
})

test.concurrent.for<[string, (call: Route) => unknown]>([
  ['an error status', (call) => call.fulfill({ status: 500 })],
  ['a web page', (call) => call.fulfill({ contentType: 'text/html', body: '<h1>Welcome</h1>' })],
  ['nothing', (call) => call.abort()],
])(
  'an API that answers %s leaves a message and a button that starts again',
  async ([, api], { openApp, expect }) => {
    const { page } = await openApp('/', { api, faulty: true })
    const toast = page.locator('.van-toast')
    await toast.waitFor()
    // An unstyled box would be transparent, so the colour shows that the toast's styles have come
    // too.
    expect(await toast.evaluate((box) => getComputedStyle(box).backgroundColor)).toBe('rgba(0, 0, 0, 0.7)')
    await page.unroute('**/api/**')
    await page.getByRole('button', { name: '重新加载' }).click()
    await page.getByText('小集服务').waitFor()
    // Stored values are JSON, hence the quotes inside the string.
    expect(await page.evaluate(() => localStorage.getItem('mweb.appNo'))).toBe('"100001"')
  },
)

test.concurrent('asks for the tenant once, before the app itself is there', async ({ openApp, expect }) => {
  const asked: string[] = []
  const { settled } = await openApp('/', {
    api: (call) => {
      // Paths are noted in the order they are asked for, so both the count and the first place can
      // be checked.
      asked.push(new URL(call.request().url()).pathname)
      return call.continue()
    },
  })
  await settled()
  expect(asked.filter((path) => path === '/api/terminal/config')).toHaveLength(1)
  expect(asked[0]).toBe('/api/terminal/config')
})

test.concurrent('nobody who has been here waits for the tenant', async ({ openApp }) => {
  const { page } = await openApp('/packageCustomer1/cart/index', {
    stored: { appNo: '100001' },
    // This promise does not settle, so the request for the tenant stays open; with appNo stored,
    // the page has to appear without it.
    api: (call) =>
      call.request().url().includes('/terminal/config') ? new Promise(() => {}) : call.continue(),
  })
  await page.getByText('去结算').first().waitFor()
})
