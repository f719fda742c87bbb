/*
 * Follows one product from the seller's form to a buyer's order, then through a closed variant,
 * deletion and recovery. The seller's phone and the buyer's stay open side by side: the seller
 * changes something, the buyer searches again and sees the effect. The steps build on each other,
 * so prices, stock and names set at the start are what later waits look for. The local helpers
 * mostly take the last match, which is the newest field or row of a form that grows.
 */
import type { Page } from 'playwright-core'
import { test } from './browser'
import { SELLER } from './hands'

const NAME = '手织羊毛围巾'

function hands(page: Page) {
  const shown = page.locator('.page:visible')
  const row = (name: string) => shown.locator('.znb-row', { hasText: name }).last()
  return {
    shown,
    row,
    tap: (name: string) => shown.getByRole('button', { name, exact: true }).last().click(),
    type: (name: string, text: string) => shown.getByLabel(name, { exact: true }).last().fill(text),
    // Ends only when the sheet is hidden, since the next popup is found by the same locator.
    pick: async (name: string, option: string) => {
      await row(name).click()
      const sheet = shown.locator('.van-popup:visible')
      await sheet.getByRole('button', { name: option, exact: true }).click()
      await sheet.getByText('确定', { exact: true }).click()
      await sheet.waitFor({ state: 'hidden' })
    },
    /** In a panel that comes from the side. */
    choose: async (option: string) => {
      const panel = shown.locator('.van-popup:visible')
      await panel.getByText(option, { exact: true }).click()
      await panel.getByRole('button', { name: '确认' }).click()
      await panel.waitFor({ state: 'hidden' })
    },
    on: (route: string) => page.waitForURL(`**/${route}**`),
    agree: () => page.getByRole('dialog').getByRole('button', { name: '确定' }).click(),
  }
}

test.concurrent('what a seller publishes can be bought until they take it away', async ({ openApp }) => {
  const { page } = await openApp('/packageManager1/goods/index', SELLER)
  const { shown, row, tap, type, pick, choose, on, agree } = hands(page)
  // Once details are open to edit there is more than one such button: the first leads to the
  // variants, the last to the details.
  const advanced = shown.getByRole('button', { name: '高级设置' })

  await tap('新增')
  await on('goods/publish')
  await pick('关联店铺', '山外小集')
  await advanced.first().click()
  await row('规格设置').click()
  await on('goods/sku')
  await type('规格名称', '颜色')
  await tap('新增')
  // 新增 has added a second field of this name, and `type` fills the last one, so 颜色 stays in the
  // first.
  await type('规格名称', '尺码')
  await tap('确认')
  await on('goods/high-set')
  // Each text splits into four values: '红 大 88 5' is colour 红, size 大, price 88, stock 5.
  for (const [color, size, price, stock] of ['红 大 88 5', '红 小 66 5', '蓝 大 99.5 2'].map((sku) =>
    sku.split(' '),
  )) {
    await tap('+新增规格')
    await type('颜色', color!)
    await type('尺码', size!)
    await type('价格', price!)
    await type('库存', stock!)
    await page.keyboard.press('Enter') // closes the keyboard, and no more
  }
  await tap('确认')
  await on('goods/publish')

  await type('商品标题', NAME)
  await tap('添加图片')
  await tap('从素材库选择')
  for (const folder of ['商品图', '茶与茶器', '明前龙井', '九曲红梅']) await tap(folder)
  // The count is part of the button's name, so this tap also checks that exactly two pictures are
  // chosen.
  await tap('确认（2/9）')
  await on('goods/publish')
  await shown.getByLabel('查看图片2').waitFor()

  await advanced.last().click()
  await tap('添加详情')
  await row('选择规格').click()
  await choose('蓝+大')
  await type('标题', '海蓝围巾')
  await tap('确认')
  await on('goods/publish')

  await row('商品类目').click()
  await choose('布艺')
  await tap('物流发货')
  await pick('选择模板', '灯具')
  await tap('保存')
  await on('goods/index')

  const customer = await openApp('/packageCustomer1/search/index', { query: { searchValue: NAME } })
  const his = hands(customer.page)
  const search = () => customer.open('/packageCustomer1/search/index', { query: { searchValue: NAME } })
  // 立即购买 is tapped twice: first to bring up the variants, then to go on with the chosen one.
  const buy = async (value: string) => {
    await his.shown.getByText(NAME).last().click()
    await his.on('pldProductDetail')
    await his.tap('立即购买')
    await his.tap(value)
    await his.tap('立即购买')
  }
  // 蓝 comes in one size only, so a single tap settles the variant and its price of 99.5. The same
  // holds for 小 further down, which exists only in 红.
  await buy('蓝')
  await his.on('buy/index')
  await his.shown.getByText('¥99.5').first().waitFor()
  await his.shown.getByText('商家配送').waitFor()
  await his.tap('立即下单')
  await his.on('fund/recharge')

  const goods = shown.locator('article', { hasText: NAME })
  await goods.getByRole('button', { name: '编辑' }).click()
  await tap('无需物流')
  await advanced.first().click()
  // Stock was 2 and the buyer ordered one without paying, so 1 is left: an order takes its goods
  // at once.
  await shown.getByText('¥99.50 · 库存1 · 可买').click()
  await tap('关闭')
  await tap('确认')
  await on('goods/publish')
  await tap('保存')
  await on('goods/index')
  await search()
  await buy('蓝')
  await customer.page.getByText('暂不开放购买').waitFor()
  await search()
  await buy('小')
  await his.shown.getByText('无需物流').waitFor()

  // Serves both deletion and recovery, because either way the product leaves the list on show.
  const end = async (action: string) => {
    await goods.getByRole('button', { name: action }).click()
    await agree()
    await goods.waitFor({ state: 'detached' })
  }
  await end('删除')
  await search()
  await his.shown.getByText('暂无').last().waitFor()
  await tap('回收站')
  await end('恢复')
  await search()
  await his.shown.getByText(NAME).last().waitFor()
})
