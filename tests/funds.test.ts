/*
 * Takes a withdrawal from the customer's request to the payout, then checks it in the accounts of
 * both sides. The manager moves it from one tab to the next with a shared helper, and the amount
 * finds its card everywhere. The customer's page is reloaded at the end, since the change was made
 * on another phone.
 */
import type { Page } from 'playwright-core'
import { test } from './browser'
import { hands, SELLER } from './hands'

test.concurrent(
  'a withdrawal is asked for, approved and paid, and both sides see it',
  async ({ openApp }) => {
    const answer = (page: Page, name: string) =>
      page.getByRole('dialog').getByRole('button', { name }).click()
    const AMOUNT = '12.34'

    const customer = await openApp('/packageCustomer1/fund/account/index', { query: { type: 'base' } })
    const his = hands(customer.page)
    await his.tap('提现')
    await his.shown.getByPlaceholder('请输入提现金额').fill(AMOUNT)
    await his.tap('确认提现')
    await answer(customer.page, '确认')
    await answer(customer.page, '返回')
    await his.card(`-${AMOUNT}`).waitFor()

    const manager = await openApp('/packageManager1/fund/withdraw-manage', SELLER)
    const hers = hands(manager.page)
    // Moves the card from one state to another. `fill` runs once the target is chosen and before
    // it is confirmed, for states that ask for more; by default it does nothing.
    const turn = async (from: string, to: string, fill = async () => {}) => {
      await hers.shown.getByRole('tab', { name: from }).click()
      await hers.card(AMOUNT).locator('header').click()
      await hers.shown.getByRole('button', { name: to }).click()
      await fill()
      await hers.tap('确认')
      await answer(manager.page, '确定')
      await manager.page.waitForURL('**/withdraw-manage**')
    }
    await turn('待审核', '待付款')
    await turn('待付款', '已付款', async () => {
      await hers.shown.getByPlaceholder('请输入流水编号').fill('20261223')
      for (const row of ['付款时间', '付款渠道']) {
        await hers.shown.getByRole('button', { name: row }).click()
        // Takes the wheel's value as it stands, since the row only has to be filled.
        await hers.shown.locator('.van-popup:visible').getByText('确定', { exact: true }).click()
      }
      await hers.shown.locator('.znb-row', { hasText: '付款户名' }).getByRole('textbox').fill('山外小集')
      await hers.shown.locator('.znb-row', { hasText: '付款账号' }).getByRole('textbox').fill('6222')
    })

    await manager.open('/packageManager1/fund/cash-account', { query: { inviteCode: '826601' }, ...SELLER })
    await hers.card('基本账户').locator('header').click()
    await customer.page.reload()
    // Both sides see the same negative amount, so one loop serves the manager's phone and the
    // customer's.
    for (const { card, shown } of [hers, his]) {
      await card(`-${AMOUNT}`).locator('.amount').click()
      await shown.getByText('付款成功').waitFor()
    }
  },
)
