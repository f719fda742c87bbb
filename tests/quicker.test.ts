/*
 * Checks two races around refunds in the browser. In the first, two pages stand ready before
 * either agrees, so the second one acts on a state that has passed. In the second, the test holds
 * back a request at the network and leaves the page meanwhile, to see that no audit call goes out
 * afterwards.
 */
import { examples } from '../sample-server'
import { test } from './browser'
import { hands, SELLER } from './hands'

const REFUND = 'packageManager1/order-manage/order-detail/after-sales/enter-refund-info'

test('of two who agree to a refund, the slower one sees that it is done', async ({ openApp, expect }) => {
  const open = async () => {
    const { page } = await openApp(`/${REFUND}`, { ...SELLER, query: examples[REFUND] })
    const theirs = hands(page)
    await theirs.row('售后状态').waitFor()
    return async () => {
      await theirs.tap('确认')
      await theirs.agree()
      return theirs.shown
    }
  }
  const [agree, agreeToo] = [await open(), await open()]
  await agree()
  const late = await agreeToo()
  await late.getByText('该售后申请已处理').waitFor()
  await late.getByText('退款成功').waitFor()
  expect(await late.getByRole('button', { name: '确认', exact: true }).count()).toBe(0)
})

test('who leaves before a refusal is on its way has refused nothing', async ({ openApp, expect }) => {
  const route = 'packageManager1/order-manage/order-detail/after-sales/review-rejected'
  const { page } = await openApp(`/${route}`, { ...SELLER, query: examples[route] })
  const theirs = hands(page)
  await theirs.pick('驳回原因', '其他')
  const sent: string[] = []
  page.on('request', (request) => request.method() === 'POST' && sent.push(request.url()))
  let answer = () => {}
  const asked = new Promise<void>((resolve) => {
    void page.route(/afterSalesOrder\/detail/, async (call) => {
      resolve()
      // resolve() merely queues what waits for asked, so answer is set before the test goes on;
      // calling it lets the held request through.
      await new Promise<void>((resolve) => (answer = resolve))
      await call.continue()
    })
  })
  await theirs.tap('确定')
  await asked
  await page.goBack()
  const question = page.getByRole('dialog')
  await question.getByText('操作还没有提交').waitFor()
  answer()
  await question.getByRole('button', { name: '离开' }).click()
  await question.waitFor({ state: 'hidden' })
  // A missing request can't be waited for, so a late one gets half a second to show up.
  await page.waitForTimeout(500)
  expect(sent.filter((url) => url.includes('audit'))).toEqual([])
})
