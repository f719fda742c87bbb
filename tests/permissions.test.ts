/*
 * The owner creates a role with one member and one permission, then that member's own phone shows
 * what the role opens up. The role must be saved before the second phone starts.
 */
import { test } from './browser'
import { hands, SELLER } from './hands'

test('who is given a permission finds it in the console, and nothing else', async ({ openApp, expect }) => {
  const { page } = await openApp('/packageManager1/Rights_Mgt/index', SELLER)
  const { shown, tap, card, agree } = hands(page)
  await tap('新增')
  await shown.getByLabel('名称').fill('收银员')
  await tap('新增人员')
  await shown.getByPlaceholder('请输入用户邀请码').fill('826604')
  await tap('确认')
  await shown.getByText('用户826604(陈砚)').waitFor()
  await shown.getByText('应用后台').click()
  await shown.getByRole('checkbox', { name: '订单管理' }).click()
  await tap('保存')
  await agree()
  await card('收银员').waitFor()

  const cashier = await openApp('/shopPages/home/fifth', { token: 'sample-18600005528' })
  const { shown: home } = hands(cashier.page)
  // Counting does not wait, so a menu still loading would also give 0. This entry shows that the
  // console's part is there.
  await home.getByText('切换后台').waitFor({ state: 'attached' })
  expect(await home.getByText('商品', { exact: true }).count()).toBe(0)
  await home.getByText('订单', { exact: true }).click()
  await home.locator('article').first().waitFor()
})
