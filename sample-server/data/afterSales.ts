import { receiverOf } from '../addresses'
import type { Row } from '../collection'
import { daysAgo } from '../time'
import { orders } from './orders'
import { addresses, people, type Person } from './people'

export interface HistoryEntry {
  sysAutoLog: boolean
  content: string
  description?: string
  createTime: string
  avatarUrl?: string
  entityTypeName?: string
  inviteCode?: string
  name?: string
}

/** How the seller pays it back. */
export interface RefundConfig {
  /** "0" to the account that the customer has named. */
  refundWay?: string
  /** Of points that the customer has spent since, "2" keeps the worth. */
  vipAmountRefundMethod?: string
}

/** A request for the money of an order. The latest of an order is the one that counts. */
export interface AfterSales extends Row {
  customerNo: string
  goodsTradeOrderNo: string
  goodsNo: string
  /** "0" money only, "1" the goods go back first. */
  type: string
  typeText: string
  /** "0" asked, "1" to be sent back, "2" on its way, "3" being refunded, "4" refunded, "5" failed, "6" rejected, "7" cancelled. */
  status: string
  reasonText: string
  reasonRemark: string
  refundAmount: string
  /** What was kept of it, for points that the customer has spent since. */
  withheldAmount?: string
  goodsReceiveStatus: string
  returnAddress?: ReturnType<typeof receiverOf>
  expressNo: string
  expressCompanyName: string
  deliveryTime: string
  updateTime: string
  /** The latest first. */
  operationRecordList: HistoryEntry[]
  refundConfig?: RefundConfig
}

export const typeTexts: Record<string, string> = { 0: '仅退款', 1: '退货退款' }

interface Actor extends Pick<Person, 'avatarUrl' | 'inviteCode' | 'nickname'> {
  type: string
}

/** What a person, or the system, did to a request. */
export const entry = (
  content: string,
  createTime: string,
  by?: Actor,
  description?: string,
): HistoryEntry => ({
  sysAutoLog: !by,
  content,
  description,
  createTime,
  ...(by && {
    avatarUrl: by.avatarUrl,
    entityTypeName: by.type,
    inviteCode: by.inviteCode,
    name: by.nickname,
  }),
})

interface Story {
  order: string
  type: string
  status: string
  reason: string
  remark?: string
  /** What happened after the request, in days after it. */
  then?: [by: 'customer' | 'seller' | 'system', content: string, description?: string][]
}

const APPROVED: NonNullable<Story['then']>[0] = ['seller', '同意退货退款，等待买家寄回商品']
const SENT: NonNullable<Story['then']>[0] = ['customer', '已寄回商品', '圆通速递 YT7788120045']

const stories: Story[] = [
  {
    order: '80260016',
    type: '1',
    status: '0',
    reason: '商品有破损',
    remark: '杯沿有一道细小的裂纹，装了水会慢慢渗出来。',
  },
  { order: '80260013', type: '0', status: '0', reason: '地址或电话写错了' },
  { order: '80260011', type: '1', status: '1', reason: '与描述不符', then: [APPROVED] },
  { order: '80260010', type: '1', status: '2', reason: '不喜欢', then: [APPROVED, SENT] },
  { order: '80260017', type: '0', status: '3', reason: '少发了', then: [['seller', '同意退款']] },
  {
    order: '80260005',
    type: '0',
    status: '4',
    reason: '商品有破损',
    then: [
      ['seller', '同意退款'],
      ['system', '退款成功', '已原路退回'],
    ],
  },
  {
    order: '80260004',
    type: '0',
    status: '5',
    reason: '少发了',
    then: [
      ['seller', '同意退款'],
      ['system', '退款失败', '收款账户有误，请重新申请'],
    ],
  },
  {
    order: '80260022',
    type: '0',
    status: '6',
    reason: '不喜欢',
    then: [['seller', '驳回售后申请', '商品已使用']],
  },
  { order: '80260018', type: '0', status: '0', reason: '与描述不符' },
  { order: '80260007', type: '0', status: '7', reason: '不想要了', then: [['customer', '取消售后申请']] },
]

const seller = { ...people[1]!, type: '商家' }

/** One in every state for the first buyer, and one of somebody who has no points left. */
export const afterSales: AfterSales[] = stories.map((story, index) => {
  const { order: number, type, status, reason, remark = '', then = [] } = story
  const { ownerNo, customerNo, payAmount, sellerProductNo } = orders.find((order) => order.number === number)!
  const at = (step: number) => daysAgo(then.length - step + 1, `1${step}:06`)
  const customer = { ...people.find((person) => person.customerNo === customerNo)!, type: '用户' }
  const persons = { customer, seller, system: undefined }
  const isSent = then.includes(SENT)
  return {
    number: `9026${String(index + 1).padStart(4, '0')}`,
    ownerNo,
    customerNo,
    goodsTradeOrderNo: number,
    goodsNo: sellerProductNo,
    type,
    typeText: typeTexts[type]!,
    status,
    reasonText: reason,
    reasonRemark: remark,
    refundAmount: payAmount,
    goodsReceiveStatus: type,
    returnAddress: then.includes(APPROVED)
      ? receiverOf(addresses.find(({ addressType }) => addressType === '101')!)
      : undefined,
    expressNo: isSent ? 'YT7788120045' : '',
    expressCompanyName: isSent ? '圆通速递' : '',
    deliveryTime: isSent ? at(2) : '',
    updateTime: at(0),
    operationRecordList: [
      entry('提交售后申请', at(0), customer, remark || undefined),
      ...then.map(([by, content, text], step) => entry(content, at(step + 1), persons[by], text)),
    ].reverse(),
  }
})
