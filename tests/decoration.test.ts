/*
 * Tests how pages of the shop are put together from blocks. The first test works by hand: it makes
 * two blocks, drags one above the other, saves, and reads the order on a customer's phone. The
 * second saves a block for every type in a list, then builds one page of them through the API, as
 * only the forms and the finished page matter there. In both, the number of the saved page is
 * looked up in a list and handed to the customer's phone.
 */
import type { Page } from 'playwright-core'
import { test } from './browser'
import { hands, SELLER } from './hands'

const CONSOLE = '/packageManager1/app-decoration'

/** The number under which a new record stands in its list. */
const numberOf = async (page: Page, name: string) => {
  const card = page.locator('.page:visible article', { hasText: name }).first()
  // Drops everything but digits: a row that reads 编号 900123 gives 900123.
  return (await card.locator('.znb-row', { hasText: '编号' }).innerText()).replace(/\D/g, '')
}

test.concurrent('a manager makes a page, and a customer sees it', async ({ openApp, expect }) => {
  const { page } = await openApp(`${CONSOLE}/page-manage/index`, SELLER)
  const { shown, tap, card } = hands(page)
  await tap('新增')
  await page.waitForURL('**/page-manage/edit**')
  await shown.getByLabel('备注').fill('中秋活动')
  await shown.getByLabel('标题', { exact: true }).fill('中秋茶会')

  const body = shown.locator('section', { hasText: '正文设置' })
  const addBlock = () => body.getByRole('button', { name: '添加页块' }).click()
  /** Made on the way: template, form, back to the list, chosen there. */
  async function makeBlock(name: string, text: string) {
    await addBlock()
    await page.waitForURL('**/page-block-manage/index**')
    await tap('新增')
    await shown.getByText('选择页块模板').waitFor()
    await card('标准多行文字说明').click()
    await tap('确认')
    await page.waitForURL('**/function-edit**')
    await shown.getByLabel('名称').fill(name)
    await shown.getByLabel('正文').fill(text)
    await tap('保存')
    await page.waitForURL('**/page-block-manage/index**')
    await card(name).click()
    await tap('确认')
    await page.waitForURL('**/page-manage/edit**')
    // The block has to be in the page's body before the next one is added or dragged.
    await body.getByText(name).waitFor()
  }
  await makeBlock('茶会时间', '八月十五晚上七点')
  await makeBlock('茶会地点', '满觉陇店二楼')
  const [time, place] = [body.getByText('茶会时间'), body.getByText('茶会地点')]
  await place.hover()
  await page.mouse.down()
  // The press must have turned into a drag before the pointer moves, hence the wait for the class.
  await body.locator('.dragged').waitFor()
  await time.hover()
  await page.mouse.up()
  await tap('保存')
  await page.waitForURL('**/page-manage/index**')
  const pageNo = await numberOf(page, '中秋茶会')

  const customer = await openApp('/packageCustomer1/home/user-defined', { query: { pageNo } })
  await customer.page.getByText('八月十五晚上七点').waitFor()
  const text = await customer.page.locator('.page:visible').innerText()
  // 茶会地点 was added second and dragged onto the first, so its text now comes earlier.
  expect(text.indexOf('满觉陇店二楼')).toBeLessThan(text.indexOf('八月十五晚上七点'))
})

/**
 * Each goes into the form's address as `templateType`; a type added here is tested without further
 * code, unless its form needs a choice before saving.
 */
const types = [11, 12, 13, 15, 16, 17, 21, 22, 27, 28, 30, 32, 33, 34, 35, 36, 56, 60, 61, 64, 65, 66, 68, 69]

test.concurrent(
  'every type of block is saved as it comes, and stands in the shop',
  async ({ openApp, expect }) => {
    const { page } = await openApp(`${CONSOLE}/page-block-manage/index`, SELLER)
    const { shown, tap } = hands(page)
    const operator = {
      operateEntityNo: '800001',
      operateEntityType: '3',
      operatedEntityNo: '800001',
      operatedEntityType: '3',
    }
    // The path replaces that of the current page, so calls go to the same host. `request` is
    // spread last: headers of its own would replace the token.
    const call = async (path: string, request: object) => {
      const options = { headers: { Token: SELLER.token }, ...request }
      const answer = await page.request.fetch(new URL(`/api${path}`, page.url()).href, options)
      return (await answer.json()) as { ldata: { number: string; name: string; remark: string }[] }
    }
    const rows = async (path: string) =>
      (await call(path, { params: { ...operator, pageNo: 1, pageSize: 100, style: 0 } })).ldata

    const list = `${CONSOLE}/page-block-manage/index`
    for (const type of types) {
      const form = `${CONSOLE}/page-block-manage/function-edit?executionType=1&templateType=${type}`
      // As if it had been opened from the choice of a template: a new block leads back over two pages.
      await page.evaluate(
        (pages) => {
          // Three addresses give three states, holding one, two and three pages, so each entry
          // knows the whole way to it.
          const states = pages.map((_, index) => ({
            pages: pages.slice(0, index + 1).map((url) => ({ url })),
          }))
          for (const state of states) history.pushState(state, '')
          // `pushState` fires no event of its own, so the app is told of the last state by hand.
          dispatchEvent(new PopStateEvent('popstate', { state: states.at(-1) }))
        },
        [list, `${list}?`, form],
      )
      await shown.getByLabel('名称', { exact: true }).first().fill(`试用${type}`)
      // This form needs an estate tab chosen before it is saved.
      if (type === 69) await tap('楼盘')
      await tap('保存')
      // Back on the list, the save is through and the next form can be opened.
      await shown.getByText('页块管理').waitFor()
    }
    // The prefix leaves out blocks that the loop didn't make.
    const blocks = (await rows('/appPageBlock/list')).filter(({ name }) => name.startsWith('试用'))
    expect(blocks).toHaveLength(types.length)
    const title = '全部页块'
    await call('/page/edit', {
      method: 'POST',
      data: {
        ...operator,
        executionType: '1',
        style: 0,
        type: '0',
        templateType: '1',
        remark: title,
        title,
        bodyBlockNoList: blocks.map(({ number }) => number),
      },
    })
    const { number: pageNo } = (await rows('/page/list')).find(({ remark }) => remark === title)!

    const customer = await openApp('/packageCustomer1/home/user-defined', { query: { pageNo } })
    // Nothing is compared here: an error that the phone meets while drawing the blocks fails the
    // test when it is put away.
    await customer.settled()
  },
)
