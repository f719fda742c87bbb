import { entryOf, isOn, isOneOf, labelOf, sameCode, type Code } from '@/common/codes'
import { partyTypeInfo } from '@/common/tables'
import { entityLabel, type NamedEntity } from '@/common/tools/entityText'
import type { FilterField } from '@/components/znb-filter/fields'
import type { Picture } from '@/components/znb-upload/upload'

/** Money that a customer asks for. Distributors hand it to shops as tasks, and one of the shops takes it. */
export interface Demand {
  number: string
  type: Code
  title?: string
  content?: string
  /** In lists. */
  imgUrl?: string
  imgInfoList?: StoredImage[]
  expectedPrice?: Code
  phone?: string
  entityInfo?: NamedEntity
  createTime?: string
  updateTime?: string
  orderReceiveStatus?: Code
  distributeStatus?: Code
  visibleLevel?: Code
  incomingStatus?: Code
  loanStatus?: Code
  serviceChargeStatus?: Code
  /** Of its dossiers. */
  deliveryOrderNo?: string[]
  /** What the shop that took it has agreed to. */
  expenseInfo?: Expense
}

/** A picture as the server sends it with a record. */
export interface StoredImage {
  imgNo: string
  imgUrl: string
}
/** Stored pictures as forms have them. */
export const picturesOf = (images: StoredImage[] = []): Picture[] =>
  images.map(({ imgNo: number, imgUrl: url }) => ({ number, url }))
/** The pictures of a form as they are saved, by their numbers. */
export const numbersOf = (pictures: Picture[]) => pictures.map(({ number }) => number)

export interface Expense {
  shopInfo?: NamedEntity
  orderReceivingTime?: string
  amount?: Code
  timeLimit?: Code
  timeLimitType?: Code
  interestRate?: Code
  serviceChargeStatus?: Code
  applicantToShopBasic?: Code
  applicantToShopRatio?: Code
}

export const PAWN = 0
export const loanTypes = { 0: '典当', 1: '过桥', 2: '贷款' }
const receiptInfo = { 0: '未接单', 1: '已接单' }
const distributionInfo = { 0: '待分发', 1: '已分发', 2: '忽略待抢' }
const levelInfo = { 0: '一级分发员', 1: '二级分发员', 2: '公域' }
export const levelChoices = { 0: '一级分发员可见', 1: '二级分发员可见', 2: '公域（0级）' }
export const incomingInfo = { 0: '进件准备中', 1: '待进件', 2: '已进件', 3: '审核已过', 4: '审核未过' }
export const loanInfo = { 0: '未放款', 1: '已放款', 2: '不放款' }
export const chargeInfo = { 0: '未支付', 1: '已支付', 2: '不需要支付' }
export const timeUnits = { 0: '天', 1: '月' }

export const subjectText = (entity?: NamedEntity): string =>
  entity ? entityLabel(entity, partyTypeInfo) : ''

/* ---- sides ---- */

/** Who looks at demands: whoever has published them, who hands them out, or the manager of an app or a seller. */
export type Side = 'publisher' | 'distributor' | 'manager'

/** By the targets that open the list. */
const sides: Record<string, Side> = { 89: 'publisher', 90: 'distributor' }
export const sideOf = (view?: string): Side => entryOf(sides, view) ?? 'manager'

export const tabs: Record<Side, { value: string; label: string }[]> = {
  publisher: [
    { value: '0', label: '未接单' },
    { value: '1', label: '已接单' },
  ],
  distributor: [
    { value: '2', label: '待分发' },
    { value: '3', label: '已分发' },
    { value: '1', label: '已接单' },
  ],
  manager: [
    { value: '2', label: '待分发' },
    { value: '4', label: '已忽略(待抢)' },
    { value: '3', label: '已分发' },
    { value: '1', label: '已接单' },
    { value: '5', label: '进件已过' },
  ],
}

/* ---- what cards say and offer ---- */

/** A state, and how much it stands out. */
export interface Mark {
  text: string
  tone?: 'strong' | 'mild'
}

/** How far a demand is once a shop has taken it. */
export const progressOf = ({
  incomingStatus,
  loanStatus,
}: Pick<Demand, 'incomingStatus' | 'loanStatus'>): Mark[] => [
  { text: labelOf(incomingInfo, incomingStatus), tone: 'strong' },
  { text: labelOf(loanInfo, loanStatus), tone: 'mild' },
]

const IGNORED = 2

export function marksOf(demand: Demand, side: Side): Mark[] {
  const taken = isOn(demand.orderReceiveStatus)
  const progress = taken ? progressOf(demand) : []
  const receipt = { text: labelOf(receiptInfo, demand.orderReceiveStatus) }
  const distribution = { text: labelOf(distributionInfo, demand.distributeStatus) }
  const level: Mark = { text: labelOf(levelInfo, demand.visibleLevel), tone: 'mild' }
  if (side === 'publisher') return [...progress, receipt]
  if (side === 'distributor') return taken ? [...progress, receipt] : [distribution]
  const isOpen = !taken || sameCode(demand.distributeStatus, IGNORED)
  return [...(isOpen ? [level, distribution] : []), ...(taken ? [...progress, receipt] : [])]
}

export type DemandAction =
  'open' | 'edit' | 'ignore' | 'setLevel' | 'distribute' | 'withdraw' | 'fillDossier' | 'showDossier' | 'pay'

interface Rule {
  name: DemandAction
  text: string
  /** All, unless said otherwise. */
  sides?: Side[]
  when?: (demand: Demand) => boolean
}

const distributed =
  (...states: number[]) =>
  ({ distributeStatus }: Demand) =>
    isOneOf(distributeStatus, states)
const filed =
  (...states: number[]) =>
  ({ orderReceiveStatus, incomingStatus }: Demand) =>
    isOn(orderReceiveStatus) && isOneOf(incomingStatus, states)

const rules: Rule[] = [
  { name: 'open', text: '需求详情' },
  {
    name: 'edit',
    text: '编辑',
    sides: ['publisher'],
    when: ({ orderReceiveStatus }) => sameCode(orderReceiveStatus, 0),
  },
  { name: 'edit', text: '编辑', sides: ['distributor'] },
  { name: 'ignore', text: '忽略', sides: ['distributor'], when: distributed(0) },
  { name: 'setLevel', text: '调整可见等级', sides: ['manager'], when: distributed(0, 2) },
  { name: 'distribute', text: '分发', sides: ['distributor', 'manager'], when: distributed(0) },
  { name: 'withdraw', text: '撤销分发', sides: ['distributor', 'manager'], when: distributed(1) },
  { name: 'fillDossier', text: '填写进件单', sides: ['publisher', 'manager'], when: filed(1) },
  { name: 'showDossier', text: '进件单详情', sides: ['publisher', 'manager'], when: filed(2, 3, 4) },
  {
    name: 'pay',
    text: '支持服务费',
    sides: ['publisher', 'manager'],
    when: ({ orderReceiveStatus, serviceChargeStatus }) =>
      isOn(orderReceiveStatus) && sameCode(serviceChargeStatus, 0),
  },
]

export const actionsOf = (demand: Demand, side: Side): Rule[] =>
  rules.filter(({ sides, when }) => (sides?.includes(side) ?? true) && (when?.(demand) ?? true))

/** Why it can't be handed out any more. */
export const handedOut = ({ distributeStatus = 0 }: Partial<Demand> = {}) =>
  !sameCode(distributeStatus, 0) && '该需求已处理，无需分发'

/* ---- the filter of demands, tasks and dossiers ---- */

/** Each list has its own names for the number and the type of a demand. */
export function demandFilter(number: string, type: string) {
  const none = { searchType: '', searchContent: '', [number]: '', startTime: '', endTime: '', [type]: '' }
  const fields: FilterField<typeof none>[] = [
    { type: 'text', name: number, label: '需求编号', placeholder: '请输入编号' },
    {
      type: 'range',
      name: 'startTime',
      endName: 'endTime',
      label: '发布时间',
      format: 'YYYY-MM-DD HH:mm:ss',
    },
    { type: 'choice', name: type, label: '发布需求类型', options: loanTypes },
  ]
  return { none, fields }
}
