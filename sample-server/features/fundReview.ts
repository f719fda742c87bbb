import type { SampleFeature } from '..'
import { Refusal, type Call } from '../api'
import type { Collection, Row } from '../collection'
import { shares, type SettlementBill } from '../data/business'
import { billOf, billStates, platformShares } from '../bills'
import { SYSTEM } from '../entities'
import { money, round, type FundOrder } from '../ledger'

interface Change {
  number?: string
  billNo?: string
  originalStatus?: string
  changedStatus: string
  [about: string]: unknown
}

/** What reviewers say of it, and how it was paid. */
const ABOUT = [
  'reason',
  'remark',
  'externalOrderId',
  'payChannelType',
  'payAccountName',
  'payAccountPersonName',
  'finishTime',
]

const channels: Record<string, string> = { 2: '支付宝', 3: '微信', 100: '中国银行' }
/** Where a bill can go, until it is settled. */
const billWays: Record<string, string> = { 1: '12', 2: '213', 3: '321', 4: '4' }

/** Those of a batch: in one state, of the given numbers if there are any, as many as are wanted. */
function batchOf<R extends Row & { status: string }>(
  call: Call,
  rows: Collection<R>,
  where: (row: R) => boolean,
): R[] {
  const numbers = (call.text('numberListStr') || call.text('numberStr')).split(',').filter(Boolean)
  return rows
    .shownTo(call)
    .filter(
      (row) =>
        where(row) &&
        row.status === call.text('originalStatus') &&
        (!numbers.length || numbers.includes(row.number)),
    )
    .slice(0, Number(call.text('pageSize')) || undefined)
}

/** Changes each by itself: one that fails keeps no other from succeeding, and what has changed meanwhile is left alone. */
function changeEach<R extends Row & { status: string }>(
  call: Call,
  list: string,
  rows: Collection<R>,
  change: (row: R, status: string, about: object) => void,
) {
  const counts = { successCount: 0, failCount: 0, invalidCount: 0 }
  for (const wanted of call.json<Change[]>(list) ?? []) {
    const row = rows.find(String(wanted.number ?? wanted.billNo))
    if (row?.status !== String(wanted.originalStatus)) {
      counts.invalidCount++
      continue
    }
    try {
      const about = Object.entries(wanted).filter(([name]) => ABOUT.includes(name))
      change(row, String(wanted.changedStatus), Object.fromEntries(about))
      counts.successCount++
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      counts.failCount++
    }
  }
  return { mdata: counts }
}

/** The review of what moves money: orders and bills, one or many at a time. */
export default {
  serve(api, { ledger, entities, people, businesses, settlementBills, operations }) {
    const entityOf = (side: 'pay' | 'collect', record: Record<string, unknown>) => ({
      entityType: record[`${side}EntityType`],
      entityNo: record[`${side}EntityNo`],
      entityName: record[`${side}EntityName`],
      inviteCode: record[`${side}EntityInviteCode`],
    })
    const applicantOf = ({ userNo = '' }: FundOrder) => {
      const user = people.find(userNo)
      return (
        user && {
          entityType: '0',
          entityName: user.nickname,
          inviteCode: user.inviteCode,
          avatarUrl: user.avatarUrl,
        }
      )
    }

    /** Others only see what becomes of it. Money that nobody's account pays has to have reached the platform. */
    const isDecidedBy = (call: Call, { from, to }: FundOrder) => {
      const { ownerNo, kind } = ledger.accounts.get((from || to)!)
      return entities.decidesFor(call, from || ['1', '2'].includes(kind) ? ownerNo : SYSTEM)
    }

    /* As the manager has ordered it, where the order can go there. */
    const stateOf = (order: FundOrder, call: Call) => {
      const { status: originalStatus } = order
      if (!isDecidedBy(call, order)) {
        const label = ledger.stateOf(order.type, originalStatus)
        return { originalStatus, status: originalStatus, changeStatusList: [{ code: originalStatus, label }] }
      }
      const wanted = call.text('changedStatus')
      return { originalStatus, status: ledger.waysOf(order).includes(wanted) ? wanted : originalStatus }
    }

    const list = (types: string[], show: (record: Record<string, unknown>, order: FundOrder) => object) => {
      return (call: Call) => ({
        ldata: batchOf(call, ledger.orders, ({ type }) => types.includes(type)).map((order) => {
          const record = ledger.orderRecord(order) as Record<string, unknown>
          return { ...record, ...show(record, order), ...stateOf(order, call) }
        }),
      })
    }

    const accountSide = (record: Record<string, unknown>, order: FundOrder) => {
      const side = order.type === '6' ? 'pay' : 'collect'
      const entityInfo = entityOf(side, record)
      return {
        entityInfo,
        entityType:
          { 0: '用户主体', 1: '业务主体', 7: '客户主体' }[String(entityInfo.entityType)] ?? '商家主体',
        accountTypeComment: record[`${side}AccountTypeComment`],
        accountNo: record[`${side}AccountNo`],
        accountTypeCode: record[`${side}AccountTypeCode`],
        accountBalance: record[`${side}AccountBalance`],
        operateEntityInfo: applicantOf(order),
        ...(order.type === '1' && { rechargePayInfo: { accountChannelTypeStr: '线下转账' } }),
      }
    }
    const needed = ['originalStatus', 'pageSize', 'operateEntityType']
    api.get('/payment/getEditAccountBalanceRechargeList', needed, list(['1'], accountSide))
    api.get('/payment/getEditAccountBalanceAdjustList', ['type', ...needed], (call) =>
      list([call.text('type')], accountSide)(call),
    )
    api.get(
      '/payment/getEditTransferList',
      needed,
      list(['3'], (record, order) => ({
        payAmount: record.amount,
        collectAmount: record.amount,
        operateUserInviteCode: applicantOf(order)?.inviteCode,
        operateUserName: applicantOf(order)?.entityName,
      })),
    )
    api.get(
      '/payment/getBatchEditWithdrawalList',
      ['originalStatus', 'pageSize'],
      list(['2'], (record, order) => {
        const { payee } = order
        return {
          numberStr: order.number,
          entityTypeStr: record.payEntityType,
          withdrawalEntity: {
            ...entityOf('pay', record),
            avatarUrl: people.ofCustomer(String(record.payEntityNo))?.avatarUrl,
          },
          operateEntity: applicantOf(order),
          baseType: ledger.accounts.get(order.from!).kind,
          collectChannel: channels[payee?.type ?? ''],
          collectAccountBank: payee?.accountsBank,
          collectAccountPersonName: payee?.payAccountName,
          collectAccountName: payee?.payAccountNo,
          applicationTime: order.createTime,
          payChannel: order.payChannelType,
        }
      }),
    )

    function move(
      call: Call,
      order: FundOrder,
      status: string,
      about: { reason?: string; remark?: string } = {},
    ) {
      const states = [order.status, status].map((code) => ledger.stateOf(order.type, code))
      ledger.move(order, status, about)
      const subject = order.type === '3' ? 'transfer' : 'order'
      operations.writeStep(call, subject, order.number, states, about.reason || about.remark)
    }
    const save = (call: Call) =>
      changeEach(call, 'orderParams', ledger.orders, (order, status, about) => {
        if (!isDecidedBy(call, order)) throw new Refusal('你没有权限审核该订单')
        if (status === order.status) Object.assign(order, about)
        else move(call, order, status, about)
      })
    for (const name of ['AccountBalanceRecharge', 'AccountBalanceAdjust', 'Transfer', 'Withdrawal'])
      api.post(`/payment/batchEdit${name}`, ['orderParams'], save)

    /* ---- withdrawals are paid outside ---- */

    const unpaid = (call: Call) => {
      const orders = batchOf(call, ledger.orders, (order) => order.type === '2' && isDecidedBy(call, order))
      if (!orders.length) throw new Refusal('没有待付款的提现订单')
      return orders
    }
    api.post('/payment/getPaymentFileDownloadUrl', ['originalStatus'], (call) => ({
      mdata: {
        downloadUrl: `https://files.example.com/payment/${unpaid(call)[0]!.number}-${unpaid(call).length}.xlsx`,
      },
    }))
    api.post('/payment/withdrawResultUpload', ['originalStatus', 'excelFile'], (call) => {
      const orders = unpaid(call)
      for (const order of orders) move(call, order, '2')
      return { message: `已处理${orders.length}条` }
    })

    /* ---- bills ---- */

    api.get(
      '/systemBackground/getEditBillList',
      ['originalStatus', 'billType', 'pageSize', 'operateEntityType'],
      (call) => ({
        ldata: batchOf(call, settlementBills, ({ type }) => type === call.text('billType')).map((bill) => {
          const owner = businesses.find(bill.ownerNo!) ?? people.find(bill.ownerNo!)
          const ways = entities.decidesFor(call, bill.ownerNo) ? billWays[bill.status]! : bill.status
          const wanted = call.text('changedStatus')
          return {
            entityType: businesses.find(bill.ownerNo!) ? '1' : '0',
            entityNo: bill.ownerNo,
            userName: owner && ('name' in owner ? owner.name : owner.nickname),
            inviteCode: owner?.inviteCode,
            billType: bill.type,
            billNo: bill.number,
            ...billOf(bill),
            originalStatus: bill.status,
            status: wanted && ways.includes(wanted) ? wanted : bill.status,
            changeStatusList: [...ways].map((code) => ({ code, label: billStates[code] })),
            remark: (bill as { remark?: string }).remark,
          }
        }),
      }),
    )
    api.get('/systemBackground/getAllPlatformBill', ['numberStr', 'entityType'], (call) => {
      const bill = settlementBills.own(call, 'numberStr')
      /* Fees are told with the income that they are for. */
      const isOfIncome = ({ type, ownerNo, month }: SettlementBill) =>
        type === '0' && ownerNo === bill.ownerNo && month === bill.month
      const { amount } = settlementBills.rows.find(isOfIncome) ?? bill
      const { 2: system = 0, 3: users = 0, 4: upstream = 0, 5: tax = 0 } = shares
      /* In whole cents, so that the platforms add up to the whole; what is left of each is the party's. */
      const partOf = (platform: string, part: number) =>
        round(round(amount * part) * platformShares[platform]!)
      return {
        ldata: ['10000', '0', '2'].map((platform) => {
          const fees = [tax, upstream, system, users].map((part) => partOf(platform, part))
          const [taxAmountStr, upperServiceFeeStr, systemFeeStr, distributionFeeStr] = fees.map(money)
          return {
            ...billOf(bill, platform),
            taxAmountStr,
            upperServiceFeeStr,
            systemFeeStr,
            distributionFeeStr,
            bizIncomeStr: money(fees.reduce((left, fee) => left - fee, partOf(platform, 1))),
          }
        }),
      }
    })
    api.post('/systemBackground/batchEditBill', ['billParams', 'operateEntityType'], (call) =>
      changeEach<SettlementBill>(call, 'billParams', settlementBills, (bill, status, about) => {
        if (!entities.decidesFor(call, bill.ownerNo)) throw new Refusal('你没有权限审核该账单')
        if (!billWays[bill.status]!.includes(status)) throw new Refusal('账单状态已变化')
        const states = [bill.status, status].map((code) => billStates[code]!)
        operations.writeStep(call, 'bill', bill.number, states, (about as { remark?: string }).remark)
        Object.assign(bill, about, { status })
      }),
    )
  },
  examples: {
    'packageManager1/fund/batch-handle': { type: '1', originalStatus: '6', numbers: '901601,901602' },
    'packageManager1/fund/batch-edit': {
      type: '1',
      originalStatus: '6',
      pageSize: '100',
    },
    'packageManager1/fund/transfer-edit': {
      type: '3',
      originalStatus: '6',
      pageSize: '100',
    },
    'packageManager1/fund/operation/batch-handle': { currentTab: '5', selectedList: '902501,902502' },
    'packageManager1/fund/operation/batch-edit': {
      originalStatus: '5',
      numberListStr: '902501',
      aim: 'detail',
      pageSize: '1',
    },
    'packageManager1/business-party/order/batch-handle': {
      originalStatus: '2',
      numberListStr: '920009',
      entityType: '1',
      billType: '0',
    },
    'packageManager1/business-party/order/batch-edit': {
      originalStatus: '2',
      entityType: '1',
      billType: '0',
      pageSize: '100',
    },
  },
} satisfies SampleFeature
