import { flushPromises, mount, type VueWrapper } from '@vue/test-utils'
import type { Component } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import BatchEdit from '@/pages/packageManager1/fund/batch-edit.vue'
import BatchHandle from '@/pages/packageManager1/fund/batch-handle.vue'
import WithdrawalEdit from '@/pages/packageManager1/fund/operation/batch-edit.vue'
import WithdrawalHandle from '@/pages/packageManager1/fund/operation/batch-handle.vue'
import { topPage } from '@/platform/pages'
import { standOn, startTestApp, type SentCall } from '@/testing'

const toasts = () => vi.mocked($toast).mock.calls.map(([text]) => text)
const questions = () => vi.mocked($toast.ask).mock.calls.map(([text]) => text)
beforeEach(() => vi.clearAllMocks())

const ways = [
  { code: '6', label: '待审核' },
  { code: '5', label: '待付款' },
  { code: '7', label: '审核驳回' },
  { code: '2', label: '已付款' },
]
let calls: SentCall[]
async function open(component: Component, url: string, replies = {}): Promise<VueWrapper> {
  calls = startTestApp(replies)
  for (const below of ['/list', '/order']) standOn(below)
  standOn(url)
  const page = mount(component)
  await flushPromises()
  return page
}
const confirm = async (page: VueWrapper) => {
  await page.get('form').trigger('submit')
  await flushPromises()
  await vi.waitFor(() => expect(page.find('.van-button--loading').exists()).toBe(false))
}

it('numbers count while they are switched on, and a reason only for a refusal', async () => {
  const page = await open(BatchHandle, '/batch?type=1&originalStatus=6&numbers=1,2')
  await tap(page, '审核驳回') // the state to begin with
  await tap(page, '待审核')
  const [, ways] = page.findAll('section')
  await ways!.findAll('button')[0]!.trigger('click')
  await confirm(page)
  expect(toasts()).toEqual(['请输入审核驳回原因'])
  await page.findAll('textarea')[1]!.setValue('资料不全')
  await ways!.findAll('button')[1]!.trigger('click')
  await page.get('[aria-label=指定编号]').trigger('click')
  await confirm(page)
  await vi.waitFor(() => expect(topPage()?.route).toBe('packageManager1/fund/batch-edit'))
  expect(topPage()?.query).toEqual({ type: '1', originalStatus: '6', pageSize: '100' })
  expect(topPage()?.kept).toMatchObject({ changedStatus: '5', reasons: { remark: '', reason: '' } })
})

it('all orders are changed at once, and those that failed are counted', async () => {
  const row = (number: string) => ({ number, status: '5', originalStatus: '6', changeStatusList: ways })
  const page = await open(BatchEdit, '/edit?type=1&originalStatus=6&numbers=', {
    '/payment/getEditAccountBalanceRechargeList': { ldata: [row('1'), row('2')] },
    '/payment/batchEditAccountBalanceRecharge': { mdata: { successCount: 1, failCount: 1 } },
  })
  await tap(page, '审核驳回') // of the second
  await confirm(page)
  expect(toasts()).toEqual(['请输入原因!'])
  await page.findAll('textarea').at(-2)!.setValue('重复申请')
  await Promise.all([confirm(page), confirm(page)])
  await vi.waitFor(() => expect(topPage()?.route).toBe('list'))
  const saves = calls.filter(({ path }) => path === '/payment/batchEditAccountBalanceRecharge')
  expect(saves).toHaveLength(1)
  expect(saves[0]!.data.orderParams).toMatchObject([
    { number: '1', changedStatus: '5', originalStatus: '6' },
    { number: '2', changedStatus: '7', originalStatus: '6', reason: '重复申请' },
  ])
  expect(questions()).toContain('成功1条，失败1条，跳过0条')
})

it('orders that others have decided meanwhile leave a refused batch, and what was written for the rest stays', async () => {
  const row = (number: string) => ({ number, status: '5', originalStatus: '6', changeStatusList: ways })
  let ldata = ['1', '2', '3'].map(row)
  const save = vi.fn(() => ({ result: 0, message: '部分申请已处理' }))
  const page = await open(BatchEdit, '/edit?type=1&originalStatus=6&numbers=', {
    '/payment/getEditAccountBalanceRechargeList': () => ({ ldata }),
    '/payment/batchEditAccountBalanceRecharge': save,
  })
  const remarks = () => page.findAll('textarea').map(({ element }) => element.value)
  await page.findAll('textarea')[0]!.setValue('已核对')
  await page.findAll('textarea')[2]!.setValue('加急')
  ldata = ['2', '3'].map(row)
  await confirm(page)
  expect([save.mock.calls.length, remarks()]).toEqual([0, ['', '加急']])
  await confirm(page)
  ldata = [row('3')]
  await vi.waitFor(() => expect(save).toHaveBeenCalledOnce())
  const [sent] = calls.filter(({ path }) => path === '/payment/batchEditAccountBalanceRecharge')
  expect(sent!.data.orderParams).toMatchObject([{ number: '2' }, { number: '3', remark: '加急' }])
})

it('a batch without numbers stays with the orders that it has shown, and a link decides nothing', async () => {
  const row = (number: number) => ({ number, status: '6', originalStatus: '6', changeStatusList: ways })
  const waiting = Array.from({ length: 101 }, (_, number) => row(number))
  const asked: Record<string, string>[] = []
  const page = await open(BatchEdit, '/edit?type=1&originalStatus=6&changedStatus=5&pageSize=101', {
    '/payment/getEditAccountBalanceRechargeList': ({ data }: { data: Record<string, string> }) => {
      asked.push(data)
      const numbers = data.numberListStr!.split(',')
      return {
        ldata: waiting.filter(({ number }) => !numbers[0] || numbers.includes(String(number))).slice(0, 101),
      }
    },
    '/payment/batchEditAccountBalanceRecharge': {},
  })
  waiting.unshift(row(200)) // the newest first
  await confirm(page)
  expect(toasts()).toEqual(['请选择处理方式'])
  await tap(page, '待付款')
  await confirm(page)
  const [sent] = calls.filter(({ path }) => path === '/payment/batchEditAccountBalanceRecharge')
  expect((sent!.data.orderParams as object[]).length).toBe(101)
  expect(sent!.data.orderParams).not.toContainEqual(expect.objectContaining({ number: 200 }))
  expect(asked[0]).not.toHaveProperty('changedStatus')
})

it('an order that somebody else has decided is no empty list', async () => {
  const page = await open(WithdrawalEdit, '/edit?originalStatus=6&numberListStr=9&aim=detail', {
    '/payment/getBatchEditWithdrawalList': { ldata: [] },
  })
  expect(page.text()).toContain('状态已改变')
  expect(page.find('.van-button--primary').exists()).toBe(false)
})

it('a withdrawal is paid only with all that tells how, also in a batch', async () => {
  const page = await open(WithdrawalEdit, '/edit?originalStatus=5&numberListStr=9', {
    '/payment/getBatchEditWithdrawalList': {
      ldata: [{ numberStr: '9', status: '5', originalStatus: '5', changeStatusList: ways }],
    },
  })
  await tap(page, '已付款')
  await confirm(page)
  expect(toasts()).toEqual(['请输入流水编号!'])
  expect(calls.map(({ path }) => path)).not.toContain('/payment/batchEditWithdrawal')
})

it('a file of payments is made of the numbers that are switched on', async () => {
  const page = await open(WithdrawalHandle, '/batch?currentTab=5&selectedList=8,9', {
    '/payment/getPaymentFileDownloadUrl': { mdata: { downloadUrl: 'https://files/1.xlsx' } },
  })
  await tap(page, '生成付款文件')
  await confirm(page)
  await vi.waitFor(() => expect(calls.at(-1)?.data).toMatchObject({ numberStr: '8,9', originalStatus: '5' }))
  await vi.waitFor(() => expect(page.text()).toContain('https://files/1.xlsx'))
})
