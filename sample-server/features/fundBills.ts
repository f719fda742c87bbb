import type { SampleFeature } from '..'
import { Refusal } from '../api'
import { Collection } from '../collection'
import { daysAgo, now } from '../time'

interface Execution {
  number: string
  taskStatus: string
  endTaskFlag: boolean
  externalOrderNo: string
  remark: string
}

interface Task {
  seqNo: string
  title: string
  payOrgan: string
  executions: Execution[]
}

const billStatus: Record<string, string> = { 1: '待处理', 2: '处理成功', 3: '处理失败' }

const owners = [
  { entityType: '用户', entityInviteCode: '826601', entityNo: '400101', entityName: '林小满' },
  { entityType: '商家', entityInviteCode: '8001', entityNo: '800001', entityName: '山外小集' },
  { entityType: '店铺', entityInviteCode: '', entityNo: '600001', entityName: '' },
]

const execution = (bill: number, index: number, ended: boolean): Execution => ({
  number: `77${bill}0${index}`,
  taskStatus: ended ? '3' : '4',
  endTaskFlag: ended,
  externalOrderNo: `2026122200${bill}${index}`,
  remark: ended ? '' : '渠道超时',
})

const bill = (index: number) => {
  const statusCode = String((index % 3) + 1)
  const isDone = statusCode === '2'
  const tasks: Task[] = [
    { seqNo: '1', title: '从付款账户扣款', payOrgan: '支付宝', executions: [execution(index + 10, 1, true)] },
    {
      seqNo: '2',
      title: '向收款账户付款',
      payOrgan: '招商银行',
      executions: [execution(index + 10, 2, false), execution(index + 10, 3, isDone)],
    },
  ]
  return {
    number: `7100${index + 10}`,
    statusCode,
    ...owners[index % 3]!,
    appOrderType: index % 2 ? '提现' : '充值',
    appOrderNo: `6201${index + 10}`,
    amount: (128.5 * (index + 1)).toFixed(2),
    createTime: daysAgo(index, '09:40'),
    finishTime: isDone ? daysAgo(index, '09:52') : '',
    tasks,
  }
}

const matchStatus: Record<string, string> = { 1: '待匹配', 2: '匹配成功', 3: '匹配失败', 4: '无需匹配' }
const refundStatus: Record<string, string> = { 1: '可退款', 2: '待退款', 3: '退款成功', 4: '退款失败' }
const flowTypes: Record<string, string> = { 1: '收款', 2: '付款' }
const paymentTypes: Record<string, string> = { 1: '在线支付', 2: '转账' }
const channels: Record<string, string> = { 2: '支付宝', 3: '微信', 104: '招商银行' }
const optionsOf = (table: Record<string, string>) =>
  Object.entries(table).map(([code, comment]) => ({ code, comment }))

const flow = (index: number) => ({
  number: `7300${index + 10}`,
  type: index % 4 === 3 ? '2' : '1',
  matchStatus: String((index % 4) + 1),
  refundStatus: index % 5 ? String(index % 5) : '',
  entityType: index % 2 ? '3' : '0',
  inviteCode: index % 2 ? '8001' : '826601',
  nickName: index % 2 ? '山外小集' : '林小满',
  amount: (66.6 * (index + 1)).toFixed(2),
  tradingTime: daysAgo(index, '14:03'),
  serialNumber: `2026122222001${index + 10}`,
  comment: index % 2 ? '货款' : '明前龙井 250g',
  paymentSystemOrderId: `4200${index + 10}`,
  merchantOrderId: `6201${index + 10}`,
  paymentType: index % 2 ? '2' : '1',
  accountType: '2',
  accountName: '杭州山外文化创意有限公司',
  accountId: 'pay@shanwai.example',
  relatedAccountType: index % 2 ? '104' : '3',
  relatedAccountName: '林小满',
  relatedAccountId: '6225****1024',
})

/** How orders' money goes through payment channels, and what has been seen at those outside. */
export default {
  serve(api) {
    const bills = new Collection(
      '资金受理单',
      Array.from({ length: 34 }, (_, index) => bill(index)),
    )

    api.get(
      '/accountOrder/list',
      ['page'],
      bills.list({
        where: ({ statusCode, entityInviteCode }, { text }) =>
          [statusCode, ''].includes(text('status')) &&
          (!text('inviteCode') || entityInviteCode === text('inviteCode')),
      }),
    )

    api.get('/accountOrder/detail', ['number'], ({ text }) => {
      const { tasks, statusCode, entityName, entityNo, ...found } = bills.get(text('number'))
      const isOpen = statusCode !== '2'
      return {
        mdata: {
          detail: {
            ...found,
            status: billStatus[statusCode],
            ownerEntityName: entityName,
            ownerEntityNo: entityNo,
            accountChannelRequestDtoList: tasks.map(({ executions, ...task }, index) => ({
              ...task,
              handleTypeShowFlag: true,
              handleTypeStr: isOpen && index ? '人工处理' : '自动处理',
              originalOrderNoShowFlag: index > 0,
              originalOrderNoStr: tasks[0]!.executions[0]!.number,
              payAccountNo: 'pay@shanwai.example',
              interfaceTypeStr: '单笔转账',
              otherAccountShowFlag: index > 0,
              otherAccountName: '林小满',
              otherAccountNo: '6225****1024',
              manHandleFlag: isOpen && index > 0,
              addFlag: isOpen && index > 0 && !executions.some(({ endTaskFlag }) => endTaskFlag),
              requestExecuteRecordList: executions,
            })),
          },
        },
      }
    })

    api.post('/accountOrder/alter', ['number', 'recordList'], (call) => {
      const changed = bills.get(call.text('number'))
      const changes = call.json<(Execution & { seqNo: string; requestNo?: string })[]>('recordList')!
      for (const { seqNo, requestNo, taskStatus, endTaskFlag, externalOrderNo, remark } of changes) {
        const task = changed.tasks.find((task) => task.seqNo === String(seqNo))
        if (!task) throw new Refusal('受理任务不存在')
        const entered = { taskStatus, endTaskFlag, externalOrderNo, remark }
        const known = task.executions.find(({ number }) => number === requestNo)
        if (requestNo && (!known || known.endTaskFlag)) throw new Refusal('执行记录已终止，不能修改')
        if (known) Object.assign(known, entered)
        else task.executions.push({ number: `${changed.number}${task.executions.length + 1}`, ...entered })
        const last = changed.tasks.at(-1)!.executions.find(({ endTaskFlag }) => endTaskFlag)
        if (last)
          Object.assign(changed, { statusCode: last.taskStatus === '3' ? '2' : '3', finishTime: now() })
      }
    })

    const flows = new Collection(
      '资金流水',
      Array.from({ length: 46 }, (_, index) => flow(index)),
    )

    api.get(
      '/externalPayRecord/queryExternalPayRecordList',
      ['pageNo', 'type'],
      flows.list({
        same: ['type', 'refundStatus'],
        where: (found, { text }) =>
          [found.matchStatus, ''].includes(text('status')) &&
          (!text('inviteCode') || found.inviteCode === text('inviteCode')) &&
          found.tradingTime >= text('beginTime') &&
          (!text('endTime') || found.tradingTime <= text('endTime')),
        show: (found) => ({
          ...found,
          matchStatusStr: matchStatus[found.matchStatus],
          refundStatusStr: refundStatus[found.refundStatus],
        }),
      }),
    )

    api.get('/externalPayRecord/queryExternalPayRecordDetail', ['number'], ({ text }) => {
      const found = flows.get(text('number'))
      return {
        mdata: {
          externalPayRecordDetailDto: {
            ...found,
            typeStr: flowTypes[found.type],
            paymentTypeStr: paymentTypes[found.paymentType],
            accountIdTypeStr: channels[found.accountType],
            relatedAccountTypeStr: channels[found.relatedAccountType],
            matchStatusStr: matchStatus[found.matchStatus],
            refundStatusStr: refundStatus[found.refundStatus],
            relateOrderTypeStr: '充值',
            relateOrderNo: found.merchantOrderId,
            matchStatusList: optionsOf(matchStatus),
            refundStatusList: optionsOf(refundStatus),
          },
        },
      }
    })

    api.post(
      '/externalPayRecord/batchUpdateStatus',
      ['number'],
      flows.change((found, { text }) => ({
        matchStatus: text('matchStatus') || found.matchStatus,
        refundStatus: text('refundStatus') || found.refundStatus,
      })),
    )

    api.post(
      '/externalPayRecord/insertExternalPayRecord',
      ['type', 'amount', 'tradingTime', 'serialNumber', 'accountId', 'relatedAccountId', 'channelStatus'],
      ({ sent, text }) => {
        if (flows.rows.some(({ serialNumber }) => serialNumber === text('serialNumber')))
          throw new Refusal('该明细单号已录入')
        flows.add({ ...sent, matchStatus: '1', refundStatus: '' })
      },
    )
  },
  examples: {
    'packageManager1/fund/fund-bill/fund-bill-detail': { number: '710010' },
    'packageManager1/fund/fund-flow/fund-flow-detail': { number: '730010' },
  },
} satisfies SampleFeature
