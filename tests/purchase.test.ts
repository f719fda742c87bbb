/*
 * Both tests follow money and goods through a purchase from the buyer's phone to the seller's. The
 * first compares stock and statements before and after, the second splits an order and refunds one
 * part. Amounts are checked as the pages show them, so they depend on the prices in the sample
 * data.
 */
import { test } from './browser'
import { hands, SELLER } from './hands'

const GOODS = '/packageCustomer1/goods/pldProductDetail'
const query = { productNo: '668012024030102400' }

test.concurrent(
  'what is bought is paid, gone from stock, and in the statements of both sides',
  async ({ openApp, expect }) => {
    const { page, open, settled } = await openApp(GOODS, { query })
    const shown = page.locator('.page:visible')
    // With the panel open, more than one button can bear the same name; the last one is taken.
    const tap = (name: string) => shown.getByRole('button', { name, exact: true }).last().click()
    const stock = async () => {
      await tap('立即购买')
      // Whatever stands between the word and the number is skipped, so 库存: 12 gives 12.
      return Number(/库存\D*(\d+)/.exec(await shown.locator('.znb-sku').innerText())?.[1])
    }
    // Reading the stock leaves the panel open, and the next step uses it to raise the quantity
    // from one to two.
    const before = await stock()
    await shown.locator('.znb-sku .van-stepper__plus').click()
    await tap('立即购买')

    await page.waitForURL('**/buy/index**')
    await settled()
    // Two bags at 29.90, 4.00 less for each by coupons, and 8.00 to send them.
    await expect.poll(() => shown.innerText()).toContain('¥59.80')
    // The goods come to 59.80 less 8.00, which is 51.80, and sending them brings the sum back to
    // 59.80.
    await tap('立即下单')
    await page.waitForURL('**/fund/recharge/index**')
    await shown.getByText('支付59.80').waitFor()
    await tap('去支付')
    await shown.getByText('支付成功').waitFor()
    await tap('去首页')
    await page.waitForURL('**/home/first')

    // The page is opened anew to get the stock as it is after the purchase.
    await open(GOODS, { query })
    expect(await stock()).toBe(before - 2)
    await open('/packageCustomer1/fund/account/index', { query: { type: 'base' } })
    await shown.getByText('-59.80').first().waitFor()

    // A tenth of the goods' price is for those who have brought her.
    const seller = await openApp('/packageManager1/shop/shop-detail', {
      ...SELLER,
      query: { shopNo: '200001' },
    })
    const hers = hands(seller.page)
    await hers.row('待结账户').click()
    // A tenth of 51.80 is 5.18, and 59.80 less 5.18 leaves 54.62 for the seller.
    await hers.shown.getByText('+54.62').first().waitFor()
    await open('/packageCustomer2/order-manage/index', { query: { status: '1' } })
    await shown.locator('article', { hasText: '核桃桃酥' }).first().click()
    await shown.getByText('账户余额').waitFor()
  },
)

test('of a purchase in two parts, one is paid back and the other can be sent', async ({ openApp }) => {
  const goods = '古法话梅'
  // Two pieces are needed, as the order is split into two parts below.
  const buyer = await openApp('/packageCustomer1/buy/index', {
    query: { goodsList: JSON.stringify([{ sellerProductSkuNo: '668012024030102501', quantity: 2 }]) },
  })
  const his = hands(buyer.page)
  await his.tap('立即下单')
  await buyer.page.waitForURL('**/fund/recharge/index**')
  await his.tap('去支付')
  await his.shown.getByText('支付成功').waitFor()

  const query = { sellerEntityNo: '800001' }
  const seller = await openApp('/packageManager1/order-manage/index', { query, ...SELLER })
  const hers = hands(seller.page)
  await hers.card(goods).getByRole('button', { name: '拆单' }).click()
  await hers.tap('增加子订单')
  await hers.tap('增加子订单')
  await hers.tap('拆单')
  await hers.shown.getByText('该订单为拆分后订单').first().waitFor()

  await his.tap('查看订单')
  await his.card(goods).getByRole('button', { name: '取消订单' }).click()
  await his.pick('退款原因', '不想要了')
  await his.tap('确认')
  await his.card(goods).getByText('售后审核中').waitFor()

  // The refund was asked for after this page had loaded.
  await seller.page.reload()
  await hers.card(goods).getByRole('button', { name: '通过' }).click()
  await hers.tap('确认')
  await hers.agree()
  await hers.card(goods).getByText('退款成功').waitFor()
  // The second card with these goods is the part that was not refunded, and it must still offer
  // sending.
  const other = hers.shown.locator('article', { hasText: goods }).nth(1)
  await other.getByRole('button', { name: '去发货' }).waitFor()
})
