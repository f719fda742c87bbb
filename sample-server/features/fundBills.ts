import type { SampleFeature } from '..'
import { page, Refusal, type Call } from '../api'
import { Collection } from '../collection'
import { money, type FundOrder } from '../ledger'
import { daysAgo } from '../time'

interface Execution {
  number: string
  taskStatus: string
  /** The money is where it should be, or won't get there. */
  endTaskFlag: boolean
  externalOrderNo: string
  remark: string
}

/** Of each withdrawal that has been approved, how far its payment is. */
const billCodes: Record<string, string> = { 5: '1', 2: '2', 3: '3' }
const billStatus: Record<string, string> = { 1: '待处理', 2: '处理成功', 3: '处理失败' }
const ownerTypes: Record<string, string> = {
  0: '用户',
  1: '业务方',
  3: '商家',
  6: '店铺',
  7: '客户',
  8: '应用',
}

const firstExecution = ({ number, status }: FundOrder): Execution => ({
  number: `77${number}1`,
  taskStatus: status === '2' ? '3' : '4',
  endTaskFlag: status !== '5',
  externalOrderNo: `20261222${number}`,
  remark: status === '2' ? '' : '渠道超时',
})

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
  serve(api, { ledger, entities, operations }) {
    /** By the order's number. */
    const entered = new Map<string, Execution[]>()
    const executionsOf = (order: FundOrder) => entered.get(order.number) ?? [firstExecution(order)]

    const billOf = (order: FundOrder) => {
      const owner = entities.find(ledger.accounts.get(order.from!).ownerNo)
      return {
        number: `71${order.number}`,
        statusCode: billCodes[order.status]!,
        entityType: ownerTypes[owner?.type ?? ''],
        entityInviteCode: owner?.inviteCode,
        entityNo: owner?.number,
        entityName: owner?.name,
        appOrderType: '提现',
        appOrderNo: order.number,
        amount: money(order.amount),
      }
    }

    api.get('/accountOrder/list', ['page'], (call) => {
      const [status, inviteCode] = [call.text('status'), call.text('inviteCode')]
      const found = ledger.orders.rows
        .filter((order) => order.type === '2' && billCodes[order.status])
        .map(billOf)
        .filter(
          (bill) =>
            (!status || bill.statusCode === status) && (!inviteCode || bill.entityInviteCode === inviteCode),
        )
      return { ldata: page(call, found), mdata: { total: found.length } }
    })

    const orderOf = ({ text }: Call) => ledger.orders.get(text('number').slice(2))

    api.get('/accountOrder/detail', ['number'], (call) => {
      const order = orderOf(call)
      const { statusCode, entityName, entityNo, ...bill } = billOf(order)
      const isOpen = statusCode === '1'
      const { payee } = order
      const task = {
        seqNo: '1',
        title: '向收款账户付款',
        handleTypeShowFlag: true,
        handleTypeStr: isOpen || entered.has(order.number) ? '人工处理' : '自动处理',
        payOrgan: '支付宝',
        payAccountNo: 'pay@shanwai.example',
        interfaceTypeStr: '单笔转账',
        otherAccountShowFlag: !!payee,
        otherAccountName: payee?.payAccountName,
        otherAccountNo: payee?.payAccountNo,
        manHandleFlag: isOpen,
        addFlag: isOpen,
        requestExecuteRecordList: executionsOf(order),
      }
      const { createTime, finishTime } = order
      const status = billStatus[statusCode]
      const owner = { ownerEntityName: entityName, ownerEntityNo: entityNo }
      const accountChannelRequestDtoList = [task]
      return {
        mdata: {
          detail: { ...bill, ...owner, status, createTime, finishTime, accountChannelRequestDtoList },
        },
      }
    })

    /* What ends the task settles the withdrawal. */
    api.post('/accountOrder/alter', ['number', 'recordList'], (call) => {
      const order = orderOf(call)
      const executions = [...executionsOf(order)]
      for (const change of call.json<(Execution & { requestNo?: string })[]>('recordList')!) {
        const { requestNo, taskStatus, endTaskFlag, externalOrderNo, remark } = change
        const at = requestNo ? executions.findIndex(({ number }) => number === requestNo) : executions.length
        if (at < 0) throw new Refusal('执行记录不存在')
        const number = requestNo ?? `77${order.number}${at + 1}`
        executions[at] = { number, taskStatus, endTaskFlag, externalOrderNo, remark }
      }
      const last = executions.find(({ endTaskFlag }) => endTaskFlag)
      if (last) {
        const { type, status } = order
        ledger.move(order, last.taskStatus === '3' ? '2' : '3', { reason: last.remark })
        const states = [status, order.status].map((code) => ledger.stateOf(type, code))
        operations.writeStep(call, 'order', order.number, states, last.remark)
      }
      entered.set(order.number, executions)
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
          (!text('inviteCode') || found.inviteCode === text('inviteCode')),
        time: 'tradingTime',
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
    'packageManager1/fund/fund-bill/fund-bill-detail': { number: '71902501' },
    'packageManager1/fund/fund-flow/fund-flow-detail': { number: '730010' },
  },
} satisfies SampleFeature
