import { examples } from '../sample-server'
import { test } from './browser'
import { hands } from './hands'

test('a copied link leads to the goods, and on to a poster of them', async ({ openApp, expect }) => {
  const route = 'packageCustomer2/shopping/index'
  const { page } = await openApp(`/${route}`, { query: examples[route] })
  const { shown, tap, card } = hands(page)
  const title = '家用静音加湿器'

  await shown.getByRole('tab', { name: '京东' }).click()
  await shown.getByPlaceholder('请输入关键字').fill('https://item.example/100038004786')
  await tap('搜索')
  await page.waitForURL(/shopping\/result/)
  await shown.getByRole('tab', { name: '京东', selected: true }).waitFor()

  // The field leads back to where words are typed.
  await shown.getByPlaceholder('请输入关键字').click()
  await page.waitForURL(/shopping\/index/)
  await expect.poll(() => page.evaluate(() => document.activeElement?.tagName)).toBe('INPUT')
  await page.keyboard.press('Enter')

  await page.waitForURL(/shopping\/result/)
  await card(title).click()
  await shown.getByRole('heading', { name: title }).waitFor()
  await tap('分享文案和海报')
  expect(await shown.getByLabel('分享文案', { exact: true }).inputValue()).toContain(title)
  await shown.getByRole('button', { name: '分享', exact: true }).first().click()
  const poster = shown.getByAltText('海报')
  const first = await poster.getAttribute('src')
  await shown.getByRole('switch').click()
  await expect.poll(() => poster.getAttribute('src')).not.toBe(first)
})
