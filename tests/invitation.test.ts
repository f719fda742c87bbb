/*
 * Two phones play the two sides of one invitation, found by its number: the guest applies, the
 * host chooses and pays, and the guest accepts. What one side does reaches the other when its page
 * is opened or reloaded, so the steps must keep this order.
 */
import { test } from './browser'
import { hands } from './hands'

const DETAIL = '/packageCustomer1/customer/Invitation/detail'

test.concurrent('a guest applies, is chosen and paid, and accepts the booking', async ({ openApp }) => {
  const query = { number: '740008' }
  const guest = await openApp(DETAIL, { query, token: 'sample-13900000000' })
  const hers = hands(guest.page)
  await hers.tap('立即报名')
  await hers.tap('确定报名')
  await hers.shown.getByText('报名成功').waitFor()
  await hers.tap('我知道了')
  await hers.shown.getByRole('button', { name: '取消报名' }).waitFor()

  const host = await openApp(DETAIL, { query })
  const his = hands(host.page)
  await his.tap('选TA')
  await his.tap('继续支付')
  await host.page.waitForURL('**/fund/recharge/index**')
  await his.tap('去支付')
  await his.shown.getByText('邀约已发出').waitFor()

  await guest.page.reload()
  await hers.shown.getByText('已选', { exact: true }).waitFor()
  // Once chosen, the guest can no longer withdraw: the tap brings a notice instead.
  await hers.tap('取消报名')
  await hers.shown.getByText('你已被选定').waitFor()

  await guest.open('/shopPages/home/fifth', { token: 'sample-13900000000' })
  await hers.shown.getByText('Quessa我的', { exact: true }).click()
  await hers.tap('接单')
  const told = guest.page.getByRole('dialog')
  await told.getByRole('button', { name: '确定' }).click()
  // The next tap is on a button of the same name, so the dialog must be gone first.
  await told.waitFor({ state: 'hidden' })
  await hers.tap('确定')
  await hers.shown.getByRole('button', { name: '自动报警设置' }).waitFor()
})
