/*
 * One resident goes from choosing an estate to a paid bill on a single phone, then walks back
 * through the pages to see that the bill no longer asks for payment.
 */
import { test } from './browser'
import { hands } from './hands'

test('a resident chooses their estate, pays a bill from the account of their home, and sees it paid', async ({
  openApp,
}) => {
  const { page } = await openApp('/shopPages/home/fifth')
  const { shown, tap, row, card } = hands(page)
  const openEstate = () => shown.getByText('云栖园区', { exact: true }).click()
  await openEstate()
  await shown.getByText('未选择').click()
  await card('云栖花园').click()
  await page.waitForURL('**/shopPages/home/first')
  await page.locator('.tab-bar').getByText('我的').click()
  await openEstate()
  await shown.getByText('云栖花园').waitFor()

  await shown.getByText('水费', { exact: true }).click()
  const bill = card('待支付')
  // The amount is read before paying and looked for twice afterwards: a due of 12.00 would appear
  // as paid, and as -12.00 in the account's records.
  const due = await bill.locator('.due').textContent()
  await bill.getByText('立即付款').click()
  await shown.getByText('住户费用户').click()
  await tap('去缴费')
  await shown.getByText('支付成功').waitFor()
  await tap('查看订单')
  await row('已付').getByText(due!).waitFor()
  await tap('账单费用记录')
  await shown.getByText(`-${due}`).waitFor()

  for (const title of ['账单详情', '支付结果', '水费']) {
    await page.goBack()
    // The title tells which page each step back has reached.
    await page.waitForFunction((text) => document.title.includes(text), title)
  }
  await shown.getByText('立即付款').waitFor({ state: 'detached' })
})
