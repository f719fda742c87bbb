import { isOneOf, labelOf, sameCode, type Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import { progressOf, type Demand, type Mark } from './demand'
import type { RateInfo } from './terms'

/** A demand as one shop gets it. */
export interface Task {
  number: string
  demandNo?: string
  /** Of the demand. */
  type?: Code
  status?: Code
  title?: string
  updateTime?: string
  expectedPrice?: Code
  /** Who has published the demand. */
  customerInfo?: NamedEntity
  /** For which shop it is, and which has taken it. */
  sellerShopNo?: string
  sellerShopInfo?: NamedEntity
  incomingStatus?: Code
  loanStatus?: Code
  deliveryOrderNo?: string | string[]
  /** The goods that are made of it. */
  sellerProductNo?: string
  /* Only its details have these. */
  rateInfo?: Partial<RateInfo>
  demand?: Demand
}

const status = { free: 0, offered: 1, taken: 2, cancelled: 3 }
const statusInfo = { 0: '待抢单', 1: '待接单', 2: '已接单', 3: '已取消', 4: '已取消', 5: '已取消' }
export const taskTabs = [
  { value: '0', label: '待抢单' },
  { value: '1', label: '待接单' },
  { value: '2', label: '已接单' },
  { value: '3', label: '已取消' },
]

export const isFree = (task: Task): boolean => sameCode(task.status, status.free)
const isTaken = (task: Task): boolean => sameCode(task.status, status.taken)

export const isTakeable = ({ status: now = status.free }: Partial<Task> = {}): boolean =>
  isOneOf(now, [status.free, status.offered])

export const taskMarks = (task: Task): Mark[] => [
  ...(isTaken(task) ? progressOf(task) : []),
  { text: labelOf(statusInfo, task.status) },
]

export type TaskAction =
  'open' | 'restore' | 'setLoan' | 'askPapers' | 'showDossier' | 'accept' | 'publishGoods' | 'editGoods'

const rules: { name: TaskAction; text: string; when?: (task: Task) => boolean }[] = [
  { name: 'open', text: '需求详情' },
  { name: 'restore', text: '撤销取消', when: (task) => sameCode(task.status, status.cancelled) },
  { name: 'setLoan', text: '修改放款状态', when: isTaken },
  { name: 'askPapers', text: '进件设置', when: (task) => isTaken(task) && sameCode(task.incomingStatus, 0) },
  {
    name: 'showDossier',
    text: '进件详情',
    when: (task) => isTaken(task) && !sameCode(task.incomingStatus, 0),
  },
  { name: 'accept', text: '接单', when: isTakeable },
  { name: 'publishGoods', text: '发布关联商品', when: (task) => isTaken(task) && !task.sellerProductNo },
  { name: 'editGoods', text: '关联商品', when: (task) => isTaken(task) && !!task.sellerProductNo },
]

export const taskActions = (task: Task) => rules.filter(({ when }) => when?.(task) ?? true)
