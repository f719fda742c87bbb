import { labelOf, sameCode, type Code, type CodeRow } from '@/common/codes'
import { party } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import { readJson } from '@/common/tools/utils'
import type { FilterField } from '@/components/znb-filter/fields'
import type { Operator } from '@/store/acting'

/** Somebody as these records name them. */
interface Party {
  entityType?: Code
  entityInviteCode?: string
  entityName?: string
}
interface Unit {
  levelName?: string
  admin?: Party
}

/** What a stage of an order has brought somebody, as the server has computed it. */
export interface IncomeRecord {
  number: string
  entityInfo?: NamedEntity
  /** The seller, and the user above it. */
  belongEntityChain?: Party[]
  order?: IncomeOrder
  income?: Income
}
/** The order, and the stage of it that has brought something. */
export interface IncomeOrder {
  number?: string
  allianceType?: string
  shopName?: string
  shopNo?: string
  createTime?: string
  stageNo?: string
  stageCreateTime?: string
  stageQuantity?: Code
  stageAmount?: Code
  stageTransactionTime?: string
  stageTransactionQuantity?: Code
  stageTransactionAmount?: Code
  stageDirection?: string
  stageIncomeStatus?: string
  stageIncomePredictAmount?: Code
  stageIncomeAmount?: Code
  picUrl?: string
  description?: string
  customerInfo?: { inviteCode?: string; entityName?: string }
}
export interface Income {
  sourceUnit?: Unit
  unit?: Unit
  staff?: Party
  schemeNo?: string
  type?: string
  predictAmount?: Code
  amount?: Code
  status?: string
  round?: Code
  reason?: string
  incomeSide?: Code
  fact?: string
}

/** What has brought it; "2" is the app's own part. */
export const triggerInfo = { 0: '下单人邀请收益', 1: '收钱人邀请收益', 2: '应用' }
export const APP_SIDE = '2'

const partyTypes = { 0: '用户', 3: '商家', 7: '客户' }
/** "客户826601(林小满)"; nothing for nobody. */
export const partyText = (party?: Party): string =>
  party && Object.keys(party).length
    ? `${labelOf(partyTypes, party.entityType)}${party.entityInviteCode ?? ''}(${party.entityName || '-'})`
    : ''

/** "合伙人-客户826601(林小满)" */
export const unitText = ({ levelName, admin }: Unit = {}): string =>
  [levelName, partyText(admin)].filter(Boolean).join('-')

/* ---- the filter of their list ---- */

export const noRecordFilter = () => ({
  conditionType: '1',
  conditionValue: '',
  /** All platforms. */
  orderAllianceType: '10000',
  incomeStatus: '',
  /** Of an order of our own. */
  orderShopNo: '',
  shop: {} as NamedEntity,
})
export type RecordFilter = ReturnType<typeof noRecordFilter>

/** What an address says of it. */
export function readRecordFilter(text?: string): RecordFilter {
  const given = readJson<Record<string, unknown>>(text) ?? {}
  const known = Object.entries(noRecordFilter()).map(([name, value]) => [
    name,
    typeof given[name] === 'string' && typeof value === 'string' ? given[name] : value,
  ])
  return Object.fromEntries(known) as RecordFilter
}

const OWN_PLATFORM = '8'
const ownKinds = { 1: '收益编号', 2: '收益节点编号', 4: '收益人员编号', 5: '收益人员邀请码' }
const allKinds = { ...ownKinds, 3: '上游订单编号', 6: '归属主体编号', 7: '归属主体邀请码' }

/** What the server offers to choose from. */
export interface RecordOptions {
  income_status?: CodeRow[]
  alliance_type?: CodeRow[]
}

const isOwn = ({ value }: CodeRow) => sameCode(value, OWN_PLATFORM)

export const recordFields =
  ({ income_status: states = [], alliance_type: platforms = [] }: RecordOptions, { isRole }: Operator) =>
  ({ orderAllianceType }: RecordFilter): FilterField<RecordFilter>[] => [
    {
      type: 'search',
      name: 'conditionValue',
      kindName: 'conditionType',
      kinds: isRole(party.business, party.system) ? allKinds : ownKinds,
    },
    {
      type: 'choice',
      name: 'orderAllianceType',
      label: '平台',
      clears: true,
      // The system's managers know our own by its operator's name.
      options: platforms.map((row) =>
        isOwn(row) && isRole(party.system) ? { ...row, label: 'Zanbor' } : row,
      ),
    },
    ...(orderAllianceType === OWN_PLATFORM ? [{ type: 'slot', name: 'shop', label: '店铺' } as const] : []),
    { type: 'choice', name: 'incomeStatus', label: '收益状态', options: states, clears: true },
  ]

export const recordConditions = ({ shop, ...filter }: RecordFilter) => ({
  ...filter,
  orderShopNo: filter.orderAllianceType === OWN_PLATFORM ? (shop.entityNo ?? filter.orderShopNo) : '',
})
