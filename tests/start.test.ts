import type { Route } from 'playwright-core'
import { expect } from 'vitest'
import { test } from './browser'

const HOME = 'shopPages/home/first'
const BELOW = 'packageCustomer1/login/bind-phone'
const ABOVE = 'packageCustomer1/login/bind-code'

test.concurrent('opens the home page, also for an address that names none', async ({ openApp }) => {
  for (const path of ['/', '/shopPages/home/tenth']) {
    const phone = await openApp(path)
    await phone.settled()
    expect(phone.visited.at(-1)).toBe(HOME)
  }
})

test.concurrent('back and forward walk the open pages, also after a reload', async ({ openApp }) => {
  // The link of another app: opens one page on top of the other.
  const { page, settled, visited } = await openApp(`/${BELOW}`, {
    query: { arguments: `params=/${ABOVE}?a=1` },
  })
  const steps: [() => Promise<unknown>, string][] = [
    [async () => {}, ABOVE],
    [() => page.goBack(), BELOW],
    [() => page.goForward(), ABOVE],
    [() => page.reload(), ABOVE],
    [() => page.goBack(), BELOW],
  ]
  for (const [index, [step, route]] of steps.entries()) {
    await step()
    await settled()
    expect(visited.at(-1), `after step ${index}`).toBe(route)
    const title = await page.title()
    expect(await page.locator('.page:visible').innerText(), `after step ${index}`).toContain(title)
  }
})

test.concurrent.for<[string, (call: Route) => unknown]>([
  ['an error status', (call) => call.fulfill({ status: 500 })],
  ['a web page', (call) => call.fulfill({ contentType: 'text/html', body: '<h1>Welcome</h1>' })],
  ['nothing', (call) => call.abort()],
])('an API that answers %s leaves a message on the home page', async ([, api], { openApp }) => {
  const { page, settled } = await openApp('/', { api, faulty: true })
  await page.locator('.van-toast').waitFor()
  await page.locator('.van-toast').waitFor({ state: 'hidden' })
  await settled()
})
