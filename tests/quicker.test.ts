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
