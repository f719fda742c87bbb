import type { Page } from 'playwright-core'
import { test } from './browser'
import { hands, SELLER } from './hands'

test.concurrent('a withdrawal is asked for, and both sides see it', async ({ openApp }) => {
  const answer = (page: Page, name: string) => page.getByRole('dialog').getByRole('button', { name }).click()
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
  await hers.shown.getByRole('tab', { name: '待审核' }).click()
  await hers.card(AMOUNT).waitFor()

  await manager.open('/packageManager1/fund/cash-account', { query: { inviteCode: '826601' }, ...SELLER })
  await hers.card('基本账户').locator('header').click()
  for (const { card, shown } of [hers, his]) {
    await card(`-${AMOUNT}`).locator('.amount').click()
    await shown.getByText('提现已受理').waitFor()
  }
})
