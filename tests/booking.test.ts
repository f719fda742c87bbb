/*
 * Takes a booking through the app on phones of one host, with taps on labels and waits for texts
 * as the checks. The first test goes back and forth: the customer books and pays, the talent
 * accepts on a second phone, and the customer's page is reloaded to see it. The second stays with
 * the customer, who cancels while the order is still waiting. Both set the page's clock once the
 * app is open and before a start time is chosen.
 */
import { test } from './browser'
import { hands } from './hands'

/** The talent works then. */
const MONDAY = '2030-01-07T14:00'

test('a talent is booked, paid and sets an alarm', async ({ openApp }) => {
  const customer = await openApp('/packageCustomer1/customer/customer-info', {
    query: { number: '300001' },
    token: 'sample-13900000000',
  })
  const his = hands(customer.page)
  await customer.page.clock.install({ time: MONDAY })
  await his.tap('Quessa秀儿，点击这里开始认识TA吧')
  await his.shown.getByText('开始时间').click()
  await his.tap('确定')
  await his.tap('马上Quessa支付')
  await his.tap('去支付')
  await his.tap('知道了')
  await his.tap('查看订单')
  await his.shown.getByText('待接单').last().waitFor()

  const talent = await openApp('/shopPages/home/fifth')
  const hers = hands(talent.page)
  await hers.shown.getByText('Quessa我的', { exact: true }).click()
  await hers.tap('接单')
  const told = talent.page.getByRole('dialog') // what she will get for it
  await told.getByRole('button', { name: '确定' }).click()
  // Another 确定 is tapped next, so this dialog has to be hidden first, or its button could be taken
  // for that one.
  await told.waitFor({ state: 'hidden' })
  await hers.tap('确定')
  await hers.tap('自动报警设置')
  await hers.tap('紧急联系人设置。')
  await hers.shown.getByText('林妈妈').waitFor()

  await customer.page.reload()
  await his.shown.getByRole('button', { name: '确认完成' }).waitFor()
})

test('who books somebody can take it back until it is accepted, and has the money again', async ({
  openApp,
}) => {
  const { page } = await openApp('/packageCustomer1/customer/customer-info', {
    query: { number: '300001' },
    token: 'sample-13900000000',
  })
  const { shown, tap, card, pick } = hands(page)
  await page.clock.install({ time: MONDAY })
  await tap('Quessa秀儿，点击这里开始认识TA吧')
  await shown.getByText('开始时间').click()
  await tap('确定')
  await tap('马上Quessa支付')
  await tap('去支付')
  await tap('知道了')
  await tap('查看订单')
  await card('和林小满一起').getByRole('button', { name: '取消订单' }).click()
  await pick('退款原因', '临时有事')
  await tap('确认')
  await card('退款成功').waitFor()
})
