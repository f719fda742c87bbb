/*
 * Buyer and seller work on the same order from two phones, once for a sale and once for a return.
 * A step by one side changes which buttons the other finds on its card, and a page that was open
 * before is reloaded to show them. The card is found by the name of the goods.
 */
import { test } from './browser'
import { hands, SELLER } from './hands'

test.concurrent('an order goes from the buyer to the seller, and its parcel back', async ({ openApp }) => {
  const buyer = await openApp('/packageCustomer1/buy/index', {
    query: { goodsList: JSON.stringify([{ sellerProductSkuNo: '668012024030102501', quantity: 1 }]) },
  })
  const { shown, tap, card, agree } = hands(buyer.page)
  await tap('立即下单')
  await buyer.page.waitForURL('**/fund/recharge/index**')
  await tap('去支付')
  await shown.getByText('支付成功').waitFor()
  await tap('查看订单')
  // The name is read from the buyer's newest view of the order and then finds the same order on
  // the seller's side.
  const name = (await shown.locator('article h2').first().innerText()).trim()

  const seller = await openApp('/packageManager1/order-manage/index', {
    query: { sellerEntityNo: '100001' },
    ...SELLER,
  })
  const hers = hands(seller.page)
  await hers.card(name).getByRole('button', { name: '去发货' }).click()
  await hers.agree() // what she will get for it
  await hers.shown.getByLabel('物流单号').fill('SF20261223')
  await hers.shown.locator('.company').click()
  await hers.shown.getByText('顺丰速运').last().click()
  await hers.shown.locator('.van-popup').getByText('确定').last().click()
  await hers.shown.getByRole('button', { name: /发货地址/ }).click()
  await seller.page.waitForURL('**/address/index**')
  await hers.shown.locator('article').first().click()
  await hers.tap('确定')
  // Back on the list, the parcel is on its way, and the buyer can confirm after a reload.
  await seller.page.waitForURL('**/order-manage/index**')

  await buyer.page.reload()
  await card(name).getByRole('button', { name: '确认收货' }).click()
  await agree()
  await buyer.page.getByText('确认收货成功').waitFor()
  // Receipt does not close the matter: a refund can still be asked for.
  await card(name).getByRole('button', { name: '申请退款' }).waitFor()
})

test.concurrent('what goes back is paid back', async ({ openApp }) => {
  const buyer = await openApp('/packageCustomer2/order-manage/index', { query: { status: '3' } })
  const his = hands(buyer.page)
  await his.card('手工桂花糕').getByRole('button', { name: '申请退款' }).click()
  await his.shown.getByText('我要退货退款').click()
  await his.pick('货物状态', '已收到货')
  await his.pick('退款原因', '商品有破损')
  await his.tap('确认')

  const seller = await openApp('/packageManager1/order-manage/index', {
    query: { sellerEntityNo: '800001' },
    ...SELLER,
  })
  const hers = hands(seller.page)
  // Both decisions of the seller end alike. Waiting for the list makes sure that a decision is
  // through before the buyer's page or the account is loaded.
  const agree = async () => {
    await hers.tap('确认')
    await hers.agree()
    await seller.page.waitForURL('**/order-manage/index**')
  }
  await hers.card('手工桂花糕').getByRole('button', { name: '通过' }).click()
  await hers.shown.getByRole('button', { name: /退货地址/ }).click()
  await hers.card('满觉陇路').click()
  await agree()

  await buyer.page.reload()
  await his.card('手工桂花糕').getByRole('button', { name: '录入退货物流信息' }).click()
  // The address that the seller chose while approving must have reached the buyer, who sends the
  // goods there.
  await his.shown.getByText(/满觉陇路/).waitFor()
  await his.shown.getByLabel('物流单号').fill('YT7788')
  await his.pick('物流公司', '圆通速递')
  await his.tap('确认')
  await buyer.page.getByText('录入成功').waitFor()

  await seller.page.reload()
  await hers.card('手工桂花糕').getByRole('button', { name: '退货确认' }).click()
  await agree()
  // The money comes after the seller has confirmed the return, so the account is opened last.
  await buyer.open('/packageCustomer1/fund/account/index', { query: { type: 'base' } })
  await his.shown.getByText('+36.00').first().waitFor()
})
