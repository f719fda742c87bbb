/*
 * An operator builds a block with two channels of goods in the console, saves it, and reads its
 * number from the list. That number is the link to the second half, where a customer opens the
 * block by it and looks at the goods of one channel.
 */
import { test } from './browser'
import { hands, SYSTEM } from './hands'

test('an operator makes a list of goods, and a customer finds it', async ({ openApp, expect }) => {
  const { page } = await openApp('/packageManager1/system/index', SYSTEM)
  const { shown, tap, card } = hands(page)
  const isAt = (route: string) => page.waitForURL(`**/${route}**`)
  const agree = () => page.locator('.van-dialog__confirm:visible').click()

  await tap('运营资源')
  await shown.getByText('页块管理').click()
  await isAt('page-block-management/index')
  await tap('新增')
  await shown.getByText('2-商品列表页').last().click()
  await tap('确定')
  await isAt('product-list')
  await shown.getByLabel('名称', { exact: true }).fill('茶会用品')
  await tap('自选商品')
  // A new channel is chosen by its radio before goods are added, so that they go to it. The second
  // round puts two links in one field, with a space between them.
  for (const [name, links] of [
    ['茶具', 'https://item.example/702648831190'],
    ['茶点', 'https://item.example/715520093316 https://item.example/715520094471'],
  ] as const) {
    await tap('添加频道')
    await shown.getByLabel('频道名称').fill(name)
    await tap('确认')
    await shown.getByRole('radio', { name }).click()
    await tap('添加商品')
    await shown.getByRole('textbox', { name: '商品链接' }).fill(links)
    await tap('确认')
    await shown.getByText('复制链接').first().waitFor()
  }
  await card('核桃酥').getByLabel('排序优先级').fill('1')
  await tap('保存')
  await agree()
  await isAt('page-block-management/index')
  const number = await card('茶会用品').getByRole('button', { name: /^\d+$/ }).innerText()

  const customer = await openApp('/packageCustomer2/shopping/page-block', { query: { allianceType: number } })
  const list = customer.page.locator('.page:visible')
  await list.getByText('手冲咖啡壶套装').waitFor()
  await list.getByRole('tab', { name: '茶点' }).click()
  await list.getByText('江南糕团', { exact: true }).waitFor()
  const text = await list.innerText()
  // Place in the text stands for order on the page: the smaller index comes first.
  expect(text.indexOf('老灶房食品')).toBeLessThan(text.indexOf('江南糕团'))
})
