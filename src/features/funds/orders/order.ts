import { labelOf, optionsOf, sameCode, type Code, type CodeRow, type CodeTable } from '@/common/codes'
import { entityTypeInfo } from '@/common/tables'
import { bracketed } from '@/common/tools/entityText'
import { rechargedTypeInfo } from '../codes'

/** Money that somebody wants to have moved: reviewed first, carried out later. */
export interface FundOrder {
  number: string
  type?: Code
  /** The type as text. */
  typeComment?: string
  status?: Code
  amount?: string
  createTime?: string
  finishTime?: string
  payAccountTypeComment?: string
  payEntityName?: string
  payEntityInviteCode?: string
  payEntityType?: Code
  collectAccountTypeComment?: string
  collectEntityName?: string
  collectEntityInviteCode?: string
  collectEntityType?: Code
}

type Side = 'pay' | 'collect'

interface OrderKind {
  name: string
  /** The page that lists them, below `packageManager1/fund/`, and those that a list opens. */
  page: string
  detailPage: string
  batchPage?: string
  /** What the number and the time of its execution are called. */
  numberLabel: string
  finishLabel: string
  states: readonly CodeRow[]
  /** The states in which several can be handled at once. */
  handled: string[]
  /** Whose accounts a list shows, by their labels. */
  sides: Record<string, Side>
  /** Names the types of their owners. */
  ownerTypes?: CodeTable
}

const reviewed = (does: string): CodeRow[] => [
  { value: '6', label: '待审核' },
  { value: '5', label: `待${does}` },
  { value: '2', label: `已${does}` },
  { value: '7', label: '审核驳回' },
  { value: '3', label: `${does}失败` },
]

/** The types of fund orders; the states stand in the order in which lists offer them. */
const orderKinds = {
  1: {
    name: '充值',
    page: 'recharge-money',
    detailPage: 'batch-edit',
    batchPage: 'batch-handle',
    numberLabel: '充值申请编号',
    finishLabel: '充值时间',
    states: reviewed('充值'),
    handled: ['6'],
    sides: { 账户: 'collect' },
    ownerTypes: optionsOf(rechargedTypeInfo).map((row) => ({ ...row, label: `${row.label}：` })),
  },
  2: {
    name: '提现',
    page: 'withdraw-manage',
    detailPage: 'operation/batch-edit',
    batchPage: 'operation/batch-handle',
    numberLabel: '提现订单编号',
    finishLabel: '付款时间',
    states: reviewed('付款'),
    handled: ['6', '5'],
    sides: { 账户: 'pay' },
    ownerTypes: entityTypeInfo,
  },
  3: {
    name: '转账',
    page: 'transfer-money',
    detailPage: 'transfer-edit',
    batchPage: 'batch-handle',
    numberLabel: '转出申请编号',
    finishLabel: '转入时间',
    states: [...reviewed('转入'), { value: '8', label: '转出失败' }],
    handled: ['6'],
    sides: { 转出账户: 'pay', 转入账户: 'collect' },
  },
  5: {
    name: '加账',
    page: 'add-money',
    detailPage: 'batch-edit',
    batchPage: 'batch-handle',
    numberLabel: '加账申请编号',
    finishLabel: '加账时间',
    states: reviewed('加账'),
    handled: ['6'],
    sides: { 账户: 'collect' },
  },
  6: {
    name: '减账',
    page: 'decrease-money',
    detailPage: 'batch-edit',
    numberLabel: '减账申请编号',
    finishLabel: '减账时间',
    states: [
      { value: '6', label: '待减账' },
      { value: '2', label: '已减账' },
      { value: '3', label: '减账失败' },
    ],
    handled: [],
    sides: { 账户: 'pay' },
  },
} satisfies Record<string, OrderKind>

export type OrderType = `${keyof typeof orderKinds}`

export const kindOf = (type: unknown): OrderKind | undefined =>
  (orderKinds as Record<string, OrderKind>)[String(type)]

/** "待加账"; nothing for a state that orders of the type don't have. */
export const stateText = ({ type, status }: FundOrder): string => labelOf(kindOf(type)?.states ?? [], status)

export const stateTone = ({ status }: FundOrder): 'good' | 'warn' | 'off' =>
  sameCode(status, 2) ? 'good' : sameCode(status, 6) || sameCode(status, 5) ? 'warn' : 'off'

/** "基本账户-林小满(用户826601)" */
export function partyText(order: FundOrder, side: Side, ownerTypes: CodeTable = {}): string {
  const account = [order[`${side}AccountTypeComment`], order[`${side}EntityName`]].filter(Boolean).join('-')
  const code = order[`${side}EntityInviteCode`]
  return code ? bracketed(account, labelOf(ownerTypes, order[`${side}EntityType`]) + code) : account
}
