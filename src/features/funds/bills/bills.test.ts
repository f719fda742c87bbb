import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import BillPage from '@/pages/packageManager1/fund/fund-bill/fund-bill-detail.vue'
import ExecutionForm from '@/pages/packageManager1/fund/fund-bill/execution-status.vue'
import AddFlow from '@/pages/packageManager1/fund/fund-flow/add-fund-flow.vue'
import FlowPage from '@/pages/packageManager1/fund/fund-flow/fund-flow-detail.vue'
import FlowList from '@/pages/packageManager1/fund/fund-flow/index.vue'
import { topPage } from '@/platform/pages'
import { standOn, startTestApp } from '@/testing'

beforeEach(() => void vi.clearAllMocks())

async function open(page: object, url: string, replies: Parameters<typeof startTestApp>[0]) {
  const calls = startTestApp(replies)
  standOn('before')
  standOn(url)
  const wrapper = mount(page)
  await flushPromises()
  const sent = (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data)
  return { wrapper, sent }
}

const save = async (wrapper: ReturnType<typeof mount>) => {
  await wrapper.find('form').trigger('submit')
  await flushPromises()
}

/* ---- acceptance bills ---- */

const execution = { taskStatus: '4', endTaskFlag: false, externalOrderNo: 'E1', remark: '超时' }
const detail = {
  number: '7',
  accountChannelRequestDtoList: [
    {
      seqNo: 2,
      addFlag: true,
      manHandleFlag: true,
      requestExecuteRecordList: [
        { number: '21', ...execution },
        { number: '22', ...execution, externalOrderNo: 'E2' },
      ],
    },
  ],
}

/** Opens the form of an execution, and hands it back with these values. */
async function enter(bill: ReturnType<typeof mount>, button: string, outcome: string, number?: string) {
  await tap(bill, button)
  await flushPromises()
  const form = mount(ExecutionForm)
  if (number) await form.find('input').setValue(number)
  await tap(form, outcome)
  if (number) await tap(form, '否')
  await save(form)
  await vi.waitFor(() => expect(topPage()!.route).toBe('bill'))
  await flushPromises()
  form.unmount()
}

it('sends one execution of each task, the last that was entered, once', async () => {
  const [task] = detail.accountChannelRequestDtoList
  const { wrapper, sent } = await open(BillPage, '/bill?number=7', {
    '/accountOrder/detail': {
      mdata: { detail: { ...detail, accountChannelRequestDtoList: [task, { seqNo: 3, addFlag: true }] } },
    },
    '/accountOrder/alter': {},
  })
  const lines = () => wrapper.findAll('li').map((line) => line.text())
  await enter(wrapper, '修改', '成功') // the last on the page, with the values that it has
  await enter(wrapper, '添加', '失败', 'E3')
  expect($toast.ask).not.toHaveBeenCalled()
  expect(lines()).toEqual([
    expect.stringMatching(/21 \(失败\)(?!.*未保存)/),
    expect.stringMatching(/22 \(成功\) 未保存.*修改/),
    expect.stringMatching(/\(1\).*\(失败\) 未保存.*E3/),
  ])

  await wrapper.findAll('li')[0]!.find('button').trigger('click')
  await flushPromises()
  expect($toast.ask).toHaveBeenCalledOnce()
  expect(topPage()!.kept.part).toMatchObject({ requestNo: '21', externalOrderNo: 'E1', taskStatus: '4' })
  const form = mount(ExecutionForm)
  await tap(form, '是')
  await save(form)
  await vi.waitFor(() => expect(topPage()!.route).toBe('bill'))
  await flushPromises()
  expect(lines().slice(0, 2)).toEqual([
    expect.stringMatching(/21 \(失败\) 未保存(?!.*修改)/), // it has ended the task
    expect.stringMatching(/22 \(失败\)(?!.*未保存)/),
  ])

  await wrapper.find('textarea').setValue('银行已确认')
  await save(wrapper)
  expect(sent('/accountOrder/alter')).toMatchObject([
    {
      number: '7',
      operationReason: '银行已确认',
      recordList: [
        { ...execution, seqNo: 2, requestNo: '21', executionType: '2', endTaskFlag: true },
        { seqNo: 3, executionType: '1', externalOrderNo: 'E3', taskStatus: '4', remark: '' },
      ],
    },
  ])
  await vi.waitFor(() => expect(wrapper.find('.van-button--loading').exists()).toBe(false))
  await save(wrapper)
  expect($toast).toHaveBeenLastCalledWith('请先添加或修改执行记录')
  expect(sent('/accountOrder/alter')).toHaveLength(1)
})

it.each([{ saved: true }, { saved: false }])(
  'finds out whether it was saved when no answer comes: $saved',
  async ({ saved }) => {
    const stored = structuredClone(detail)
    const { wrapper } = await open(BillPage, '/bill?number=7', {
      '/accountOrder/detail': () => ({ mdata: { detail: stored } }),
      '/accountOrder/alter': () => {
        const records = stored.accountChannelRequestDtoList[0]!.requestExecuteRecordList
        if (saved) records.push({ ...execution, number: '23', externalOrderNo: 'E3', remark: '' })
        return new Response('', { status: 504 })
      },
    })
    await enter(wrapper, '添加', '失败', 'E3')
    await save(wrapper)
    expect($toast.ask).toHaveBeenLastCalledWith(
      expect.stringContaining('以免重复提交'),
      '暂未收到处理结果',
      expect.anything(),
    )
    await flushPromises()
    expect(wrapper.findAll('li')).toHaveLength(3)
    expect(wrapper.text().includes('未保存')).toBe(!saved)
  },
)

it.each(['before it is saved', 'while it is entered'])(
  'keeps what a colleague has entered %s',
  async (when) => {
    const stored = structuredClone(detail)
    const { wrapper, sent } = await open(BillPage, '/bill?number=7', {
      '/accountOrder/detail': () => ({ mdata: { detail: structuredClone(stored) } }),
      '/accountOrder/alter': {},
    })
    const pay = () => (stored.accountChannelRequestDtoList[0]!.requestExecuteRecordList[1]!.taskStatus = '3')
    if (when === 'while it is entered') pay()
    await enter(wrapper, '修改', '失败', 'E3')
    pay()
    await save(wrapper)
    await save(wrapper)
    expect(sent('/accountOrder/alter')).toEqual([])
    expect(wrapper.text()).toContain('22 (成功)')
  },
)

it('wants to know how an execution ended', async () => {
  standOn('/execution')
  const form = mount(ExecutionForm)
  const told = async () => (await save(form), vi.mocked($toast).mock.lastCall![0])
  expect(await told()).toBe('请输入外部明细编号')
  await form.find('input').setValue('E1')
  expect(await told()).toBe('请选择任务完成状态')
  await tap(form, '成功')
  expect(await told()).toBe('请选择是否终止任务')
})

/* ---- outside flows ---- */

const LIST = '/externalPayRecord/queryExternalPayRecordList'

it('begins a list of flows anew with each other condition', async () => {
  const { wrapper, sent } = await open(FlowList, '/flows', {
    [LIST]: { ldata: [{ number: '1', entityType: '3', inviteCode: '8001' }], mdata: { total: 46 } },
  })
  expect(sent(LIST)).toMatchObject([
    { inviteCodeSourceType: '1', type: '1', entityType: '', status: '', refundStatus: '', pageNo: '1' },
  ])
  expect(wrapper.text()).toContain('商家8001(-)')
  await tap(wrapper, '3')
  await flushPromises()
  await wrapper.findAll('.van-tab')[1]!.trigger('click')
  await flushPromises()
  expect(sent(LIST).slice(1)).toMatchObject([
    { type: '1', pageNo: '3' },
    { type: '2', pageNo: '1' },
  ])
  expect(wrapper.text()).toContain('付款 ¥')
})

it('changes the states of a flow, and then shows what the server says', async () => {
  const { wrapper, sent } = await open(FlowPage, '/flow?number=1', {
    '/externalPayRecord/queryExternalPayRecordDetail': {
      mdata: {
        externalPayRecordDetailDto: {
          number: '1',
          refundStatusStr: '退款处理中',
          refundStatusList: [{ code: 2, comment: '待退款' }],
        },
      },
    },
    '/externalPayRecord/batchUpdateStatus': {},
  })
  const row = () => wrapper.findAll('.znb-row').find((one) => one.text().startsWith('退款情况'))!
  await row().trigger('click')
  await tap(wrapper, '待退款')
  await tap(wrapper, '确定')
  expect(row().text()).toContain('待退款')
  await wrapper.find('textarea').setValue('客户申请')
  await save(wrapper)
  expect(sent('/externalPayRecord/batchUpdateStatus')).toMatchObject([
    { number: '1', matchStatus: '', refundStatus: '2', remark: '客户申请' },
  ])
  await vi.waitFor(() => expect(row().text()).toContain('退款处理中'))
})

it('enters a flow when all of it is there', async () => {
  const { wrapper, sent } = await open(AddFlow, '/add', { '/externalPayRecord/insertExternalPayRecord': {} })
  const told = async () => (await save(wrapper), vi.mocked($toast).mock.lastCall![0])
  expect(await told()).toBe('请选择流水类型')
  await tap(wrapper, '付款')
  expect(await told()).toBe('请输入金额')
  const [amount, ...texts] = wrapper.findAll('input')
  await amount!.setValue('0.00')
  expect(await told()).toBe('请输入正确的金额')
  await amount!.setValue('12.5')
  expect(await told()).toBe('选择时间')
  for (const [index, text] of texts.entries()) await text.setValue(`T${index}`)
  await tap(wrapper, '转账')
  for (const name of ['支付时间', '收款渠道', '付款渠道']) {
    await wrapper
      .findAll('.znb-row')
      .find((row) => row.text().startsWith(name))!
      .trigger('click')
    await flushPromises()
    await tap(wrapper, '确定')
    await flushPromises()
  }
  void save(wrapper)
  await save(wrapper)
  expect(sent('/externalPayRecord/insertExternalPayRecord')).toMatchObject([
    {
      type: '2',
      amount: '12.5',
      tradingTime: expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/),
      paymentType: '2',
      accountType: '2',
      relatedAccountType: '2',
      serialNumber: 'T0',
      relatedAccountId: 'T7',
      channelStatus: '1',
    },
  ])
})
