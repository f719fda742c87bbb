import { test } from './browser'
import { hands, SELLER, SYSTEM } from './hands'

test("the phone's way back closes what lies over a page, and then the page", async ({ openApp, expect }) => {
  const { page } = await openApp('/shopPages/home/fifth', SELLER)
  const { shown, tap } = hands(page)
  await tap('商品')
  await page.waitForURL('**/goods/index**')
  const dialog = page.locator('.van-dialog:visible')
  const panel = page.locator('.znb-side-panel:visible')

  await shown.getByRole('button', { name: '删除' }).first().click()
  await dialog.waitFor()
  await page.goBack()
  await dialog.waitFor({ state: 'hidden' })

  await tap('筛选')
  await panel.waitFor()
  await page.goBack()
  await panel.waitFor({ state: 'hidden' })
  expect(page.url()).toContain('goods/index')

  await page.goBack()
  await page.waitForURL('**/home/fifth**')
})

test('it closes what lies over the first page, and then leaves the app', async ({ openApp, expect }) => {
  const { page } = await openApp('/packageCustomer1/goods/pldProductDetail', {
    query: { productNo: '668012024030101800' },
  })
  const { tap } = hands(page)
  const panel = page.locator('.znb-sku:visible')
  for (const again of [false, true]) {
    if (again) await page.reload()
    await tap('立即购买')
    await panel.waitFor()
    await page.goBack()
    await panel.waitFor({ state: 'hidden' })
    expect(page.url()).toContain('pldProductDetail')
  }
  await page.goBack()
  await page.waitForURL('**/blank.png')
})

test('it gives up a page that is on its way, and changes nothing else', async ({ openApp }) => {
  const { page } = await openApp('/packageCustomer1/mine-info/setting')
  const { shown } = hands(page)
  const waiting = page.locator('.stack__waiting')
  await page.route(/about-us/, () => {})
  await shown.getByText('关于我们').click()
  await waiting.waitFor()
  await page.goBack()
  await waiting.waitFor({ state: 'detached' })
  await shown.getByText('地址管理').click()
  await page.waitForURL('**/address/index')
  await page.goBack()
  await shown.getByText('关于我们').waitFor()
  // The first page itself is on its way after a reload.
  const code = /setting-.*\.js/
  await page.route(code, () => {})
  await page.reload({ waitUntil: 'commit' })
  await page.locator('#app[data-v-app]').waitFor({ state: 'attached' })
  await page.goBack()
  await page.waitForURL('**/blank.png')
  await page.unroute(code)
})

test('of two links that are tapped while the network is slow, the later one opens', async ({
  openApp,
  expect,
}) => {
  const { page } = await openApp('/packageCustomer1/mine-info/setting')
  const { shown } = hands(page)
  const code = /about-us/
  let arrive = () => {}
  await page.route(code, async (route) => {
    await new Promise<void>((resolve) => (arrive = resolve))
    await route.continue()
  })
  await shown.getByText('关于我们').click()
  await shown.getByText('地址管理').click()
  await page.waitForURL('**/address/index')
  arrive()
  await page.goBack()
  await shown.getByText('关于我们').waitFor()
  expect(page.url()).toContain('setting')
})

test('what was entered on the first page isn’t lost without a question', async ({ openApp, expect }) => {
  const { page } = await openApp('/packageCustomer1/address/add')
  const answer = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true }).click()
  const name = page.getByPlaceholder(/姓名|收货人/).first()
  await name.tap()
  await name.fill('林小满')
  await page.goBack()
  await answer('继续编辑')
  expect(await name.inputValue()).toBe('林小满')
  await page.goBack()
  await answer('离开')
  await page.waitForURL('**/blank.png')
})

test('so it does while the app asks for whom a console is to open', async ({ openApp, expect }) => {
  const { page } = await openApp('/shopPages/home/fifth')
  const tile = hands(page).shown.getByText('业务后台')
  await tile.waitFor()
  const sellers = /switchList/
  await page.route(sellers, () => {})
  const entries = await page.evaluate(() => history.length)
  await tile.click()
  await page.waitForFunction((before) => history.length > before, entries)
  await page.goBack()
  expect(page.url()).toContain('home/fifth')
  await page.unroute(sellers)
})

test('out of a folder of chats, it leads to the other chats', async ({ openApp, expect }) => {
  const { page } = await openApp('/packageManager1/system/index', SYSTEM)
  const { shown, tap } = hands(page)
  await tap('我的消息')
  const folders = shown.locator('.folder')
  await folders.first().click()
  await folders.first().waitFor({ state: 'detached' })
  await page.goBack()
  await folders.first().waitFor()
  expect(page.url()).toContain('chat/list')
})

test('a web page that is closed after following links in it stays closed', async ({ openApp }) => {
  const { page } = await openApp('/packageCustomer2/shopping/taobao-jd-pdd', { query: { allianceType: '3' } })
  const { shown, tap, card } = hands(page)
  await card('蓝莓').click()
  await shown.getByText('查看更多购买方法').click()
  const web = page.frameLocator('iframe')
  for (const next of ['one', 'two']) {
    await web
      .locator('h1')
      .evaluate((title, next) => (title.innerHTML = `<a href="/h5/instructions/${next}">${next}</a>`), next)
    await web.getByText(next).click()
    await web.getByText(next).waitFor({ state: 'detached' })
  }
  await tap('关闭')
  await page.waitForURL('**/goods-detail**')
  await page.goBack()
  await page.waitForURL('**/taobao-jd-pdd**')
})
