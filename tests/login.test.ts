/*
 * These tests follow a session through its life: login by WeChat or by number, its end in the
 * middle of work, and what visitors may do without one. Most of the checks rest on the address,
 * either by waiting for a route or by reading the list of visited ones. Where a session must end
 * or the network fail, a test answers the API call itself and lets the others fall through to the
 * sample server. The local hands do the typing and tapping that the logins share.
 */
import type { Page, Route } from 'playwright-core'
import { examples } from '../sample-server'
import { test } from './browser'

/** What a person does on the page that is on screen. */
function hands(page: Page) {
  // A locator is looked up again at each use, so the same hands go on working after the app has
  // moved to another page.
  const shown = page.locator('.page:visible')
  // A part of the placeholder is enough here, while tap wants the whole name of a button.
  const type = (hint: string, text: string) => shown.getByPlaceholder(hint).fill(text)
  const tap = (name: string) => shown.getByRole('button', { name, exact: true }).click()
  return {
    type,
    tap,
    // The pattern must match to the end of the address, so a route followed by a query does not
    // count as arrived.
    arrive: (route: string) => page.waitForURL(`**/${route}`),

    /** Copies the picture, asks for the SMS and types what came. */
    async proveNumber(hint: string, number: string, send: string) {
      await type(hint, number)
      // The answer is in the source of the picture itself: once decoded, four digits between > and
      // < are taken, so >4821< gives 4821.
      const picture = await shown.getByAltText('图形验证码').getAttribute('src')
      await type('请输入图形验证码', />(\d{4})</.exec(decodeURIComponent(picture!))![1]!)
      await tap(send)
      // A countdown such as 59s shows that the SMS was asked for; the code is typed after that.
      await shown.getByText(/^\d+s/).waitFor()
      await type('请输入验证码', '123456')
    },

    async logInByWeChat() {
      await tap('微信登录')
      await shown.getByText('我已阅读并同意').click()
      await tap('微信一键登录')
      await page.getByRole('dialog').getByRole('button', { name: '成功' }).click()
    },
  }
}

/**
 * Routes have no leading slash, as in the visited list; openApp gets one put before them.
 */
const HOME = 'shopPages/home/first'
const LOGIN = 'packageCustomer1/login/index'
const ended = { result: 0, message: '登录已失效', frameworkResultType: 1, redirectPageType: 0 }

test.concurrent('a new user from WeChat comes to the shop, also over a reload', async ({ openApp }) => {
  const { page } = await openApp(`/${LOGIN}`, { token: '' })
  const user = hands(page)
  await user.logInByWeChat()

  await user.arrive('login/check-phone')
  await user.proveNumber('请输入手机号', '13711110001', '发送验证码')
  // The reload comes after the SMS was asked for. Number and code are typed again, but no second
  // SMS is requested, so the page must still be able to finish the login.
  await page.reload()
  await user.type('请输入手机号', '13711110001')
  await user.type('请输入验证码', '123456')
  await user.tap('确定')

  await user.arrive('login/bind-code')
  await user.type('请输入邀请码', '826601')
  await user.tap('确定')
  await user.arrive(HOME)
})

test.concurrent('a new member of the club returns to the page before the login', async ({ openApp }) => {
  // This route is stored as the way back, and the login has to end there rather than at home.
  const before = 'packageCustomer1/mine-info/about-us'
  const { page } = await openApp('/packageCustomer3/meet/login/index', {
    token: '',
    stored: { backRoute: { curRoute: before, options: {} } },
  })
  const user = hands(page)
  await user.logInByWeChat()

  await user.arrive('meet/login/bind-phone')
  await user.proveNumber('请输入手机号', '13711110002', '发送验证码')
  await user.tap('确定')
  await user.arrive('meet/login/bind-code')
  await user.tap('跳过')
  await user.arrive(before)
})

test.concurrent(
  'a session that ends opens one login page, and its late answers spare the next one',
  async ({ openApp, expect }) => {
    // The Promise runs its function at once, so answerLate is already the real resolve when the
    // test calls it.
    let answerLate = () => {}
    const late = new Promise<void>((resolve) => (answerLate = resolve))
    const api = async (call: Route) => {
      const request = call.request()
      // Calls with another token go on to the server, so the session that starts later is not
      // ended by this stub.
      if (request.headers().token !== 'sample-old' || !/\/user\/|\/getDomain/.test(request.url()))
        return call.fallback()
      // This answer is held until the test calls answerLate, which it does when the new login is
      // complete.
      if (request.url().includes('/getDomain')) await late
      await call.fulfill({ json: ended })
    }
    const { page, visited, settled } = await openApp(`/${HOME}`, { token: 'sample-old', api })
    const user = hands(page)

    await user.arrive(LOGIN)
    await user.proveNumber('请输入手机号(首次登录自动注册)', '13800000000', '获取验证码')
    await page.getByText('我已阅读并同意').click()
    await user.tap('登录')
    await user.arrive(HOME)
    answerLate()
    await settled()
    // Repeats in a row count once: HOME, HOME, LOGIN, HOME becomes HOME, LOGIN, HOME. A second
    // login page, opened by a late answer, would make the list longer.
    expect(visited.filter((route, index) => route !== visited[index - 1])).toEqual([HOME, LOGIN, HOME])
    // The late answers must not have removed the new token either.
    expect(await page.evaluate(() => localStorage.getItem('mweb.token'))).toContain('session-')
  },
)

test.concurrent('what a page has asked goes with it when its session ends', async ({ openApp }) => {
  const address = 'packageCustomer1/address/add'
  const { page } = await openApp(`/${address}`, {
    query: examples[address],
    api: (call) =>
      call.request().url().includes('/delete') ? call.fulfill({ json: ended }) : call.fallback(),
  })
  const user = hands(page)
  await user.tap('删除')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await user.arrive(LOGIN)
  // The page that asked is gone, and its question must not stay on top of the login page.
  await page.locator('.van-dialog').waitFor({ state: 'hidden' })
})

test.concurrent(
  'a page below a link to another tenant begins anew, as that tenant has it',
  async ({ openApp, expect }) => {
    const asked: string[] = []
    const { page, settled } = await openApp(`/${HOME}`, {
      query: { arguments: 'params=/packageCustomer1/search/index?appNo=100002' },
      api: (call) => {
        const request = call.request()
        // Cutting four characters takes off /api, so a call is noted as its path and tenant, such
        // as "/page/config 100002".
        asked.push(`${new URL(request.url()).pathname.slice(4)} ${request.headers()['app-no']}`)
        return call.fallback()
      },
    })
    await page.waitForURL('**/search/index*')
    await settled()
    // What was asked before going back is dropped, so the checks below see the requests of the
    // renewed page alone.
    asked.length = 0
    await page.goBack()
    await settled()
    expect(asked).toContain('/page/config 100002')
    // The space before the number makes the whole header count, not just its last digits.
    expect(asked.filter((call) => !call.endsWith(' 100002'))).toEqual([])
  },
)

test.concurrent('whoever comes back from the login page acts for nobody', async ({ openApp, expect }) => {
  const ended = { result: 0, frameworkResultType: 1, redirectPageType: 0 }
  const { page, settled, visited } = await openApp(`/${HOME}`, {
    stored: { operateEntityInfo: '{"operateEntityNo":"8"}' },
    // Any call with a token is told that its session has ended. Calls without one are answered as
    // usual, so home can load for a visitor afterwards.
    api: (call) => (call.request().headers().token ? call.fulfill({ json: ended }) : call.fallback()),
  })
  await page.waitForURL(`**/${LOGIN}`)
  await page.goBack()
  await settled()
  expect(visited.at(-1)).toBe(HOME)
  // The entry may be gone altogether, and null is turned into text for the check.
  expect(await page.evaluate(() => localStorage.getItem('mweb.operateEntityInfo') ?? '')).not.toContain('8')
})

test.concurrent('who buys without a login is asked for it', async ({ openApp }) => {
  const { page } = await openApp('/packageCustomer1/goods/pldProductDetail', {
    token: '',
    query: { productNo: '668012024030101800' },
  })
  const user = hands(page)
  await user.tap('立即购买')
  await user.arrive(LOGIN)
})

test.concurrent('who has several users goes on as the one that was chosen', async ({ openApp }) => {
  const { page } = await openApp('/packageCustomer1/mine-info/change-user')
  const user = hands(page)
  // The card is found by its name at each use, so this also serves after the login, when the page
  // is opened again.
  const other = page.locator('.page:visible article', { hasText: '小满的茶席' })
  await other.getByText('切换').click()
  await user.arrive(LOGIN)
  await user.logInByWeChat()
  await user.arrive(HOME)
  await page.goto(page.url().replace(HOME, 'packageCustomer1/mine-info/change-user'))
  await other.getByText('当前用户').waitFor()
})

test.concurrent(
  'a page begins anew when its user is gone from another window, and again when they are back',
  async ({ openApp }) => {
    const cards = 'packageCustomer1/name-card/list'
    const { page } = await openApp(`/${cards}`)
    await page.getByText('首席品茶师').first().waitFor()
    // Two pages of one context share localStorage, so a logout in one window can be noticed in the
    // other.
    const other = await page.context().newPage()
    await other.goto(page.url().replace(cards, 'packageCustomer1/mine-info/setting'))
    await other.getByText('退出当前账户').click()
    await hands(page).arrive(LOGIN)

    await other.goto(page.url())
    const user = hands(other)
    await user.proveNumber('请输入手机号(首次登录自动注册)', '13800000000', '获取验证码')
    await other.getByText('我已阅读并同意').click()
    await user.tap('登录')
    // Nobody has touched the first window since; it has to leave the login page by itself.
    await hands(page).arrive(HOME)
    await other.close()
  },
)

test.concurrent('a visitor logs in in place of a page that needs it', async ({ openApp, expect }) => {
  const mine = 'shopPages/home/fifth'
  const { page, visited, settled } = await openApp(`/${mine}`, { token: '' })
  const user = hands(page)
  await user.tap('我的名片')
  await user.arrive(LOGIN)
  await page.reload()
  await settled()
  // Going back must lead to the page before the card list. Had the login page been added after the
  // list instead of taking its place, this would land on the list.
  await page.goBack()
  await settled()
  expect(visited.at(-1)).toBe(mine)

  // The same by a link from outside, and where a page finds out by what it loads.
  await page.goto(page.url().replace(mine, 'packageCustomer1/name-card/list'))
  await user.arrive(LOGIN)
  await page.goto(page.url().replace(LOGIN, 'shopPages/home/fourth'))
  await user.arrive(LOGIN)
  await page.goBack()
  // This page may be seen without a login, so after going back it stays and shows a hint.
  await page.getByText('登录后查看购物车').waitFor()
  await settled()
  expect(visited.at(-1)).toBe('shopPages/home/fourth')
})

test.concurrent('visitors look around without a login', async ({ openApp, expect }) => {
  const { page, visited, settled } = await openApp('/packageCustomer1/goods/pldProductDetail', {
    token: '',
    query: examples['packageCustomer1/goods/pldProductDetail'],
  })
  for (const route of [
    'customer/customer-info',
    'customer/Invitation/detail',
    'name-card/detail',
    'home/shop',
  ]) {
    const path = `packageCustomer1/${route}`
    // Waiting before moving on gives the page on screen time to send the visitor to the login,
    // which would then be in the visited list.
    await settled()
    await page.goto(
      `${page.url().replace(/packageCustomer1.*/, path)}?${new URLSearchParams(examples[path])}`,
    )
  }
  await settled()
  expect(visited).not.toContain(LOGIN)
})

test.concurrent('nobody who is logged in is asked for it on a bad network', async ({ openApp, expect }) => {
  // The stub reads this at every call, so setting it to false brings the network back for the
  // retry.
  let lost = true
  const { page, visited } = await openApp('/packageCustomer1/name-card/list', {
    faulty: true,
    api: (call) =>
      lost && call.request().url().includes('/getLoginStatus') ? call.abort() : call.fallback(),
  })
  const again = page.getByRole('button', { name: '加载失败，点击重试' })
  await again.waitFor()
  lost = false
  await again.click()
  await page.getByText('首席品茶师').first().waitFor()
  expect(visited).not.toContain(LOGIN)
})
