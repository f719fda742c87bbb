import { getRows } from '@/common/api/base'
import { isOneOf, sameCode, type Code, type CodeRow } from '@/common/codes'
import { party } from '@/common/tables'
import type { NamedEntity } from '@/common/tools/entityText'
import { isEmpty } from '@/common/tools/utils'
import type { FilterField } from '@/components/znb-filter/fields'
import type { Operator } from '@/store/acting'
import type { Consultant } from './consultants'

/** Who earns by a position of the sales organisation. */
interface Earner {
  /** -1 is a visitor, for whom earnings are only estimated. */
  adminCustomerNo?: Code
  adminCustomerInviteCode?: string
  adminCustomerNickname?: string
  adminCustomerAvatarUrl?: string
}

/** A position in the sales organisation. One of level 0 is managed by one of level 1, and trained by another of its own. */
export interface SaleNode extends Earner {
  number: string
  level?: Code
  levelName?: string
  entityInfo?: NamedEntity
  parent?: Partial<SaleNode>
  guider?: Partial<SaleNode>
  incomeDistributionSchemeNo?: string
  incomeDistributionSchemeDisplayName?: string
  /** "0" advanced, "1" basic, which has the two ratios. */
  incomeDistributionSchemeType?: Code
  manageBasicRatio?: string
  guiderBasicRatio?: string
  assessSchemeType?: Code
  /** The smaller goes first. */
  priority?: Code
  salesConsultantConfigList?: Consultant[]
  createTime?: string
  updateTime?: string
}

export const VISITOR = -1
export const isVisitor = ({ adminCustomerNo }: Earner): boolean => sameCode(adminCustomerNo, VISITOR)

export const assessmentInfo: CodeRow[] = [
  { value: '-1', label: '手动处理' },
  { value: '1', label: '高级算法' },
]

/* ---- as texts ---- */

export const customerText = (inviteCode?: string, name?: string): string =>
  `客户${inviteCode ?? ''}(${name || '-'})`

/** "客户826601(林小满)" */
export const earnerText = (node: Earner): string =>
  isVisitor(node)
    ? '访客(仅预估无收益)'
    : customerText(node.adminCustomerInviteCode, node.adminCustomerNickname)

/** "0-合伙人" */
export const levelText = ({ level, levelName }: Pick<SaleNode, 'level' | 'levelName'>): string =>
  [level, levelName].filter((part) => !isEmpty(part)).join('-')

/** "合伙人-客户826601(林小满)"; nothing for nobody. */
export const nodeText = (node: Partial<SaleNode> = {}): string =>
  node.number ? [node.levelName, earnerText(node)].filter(Boolean).join('-') : ''

/* ---- levels ---- */

export interface Level {
  level: Code
  name?: string
}

/** While nobody has named them. */
export const plainLevels: CodeRow[] = ['0', '1', '2'].map((value) => ({ value, label: `${value}级` }))

/** The levels as their owner has named them. */
export async function getLevels(query: object): Promise<CodeRow[]> {
  const levels = await getRows<Level>('/saleUnit/level/list', query)
  return levels.map(({ level, name }) => ({
    value: String(level),
    label: levelText({ level, levelName: name }),
  }))
}

/* ---- the filter ---- */

export const noNodeFilter = () => ({
  conditionType: '1',
  conditionValue: '',
  levels: [] as string[],
  levelSortType: '1',
  createTimeSortType: '1',
})
export type NodeFilter = ReturnType<typeof noNodeFilter>

/** The nodes by which a customer earns. */
export const nodesOfCustomer = (number = ''): NodeFilter => ({
  ...noNodeFilter(),
  conditionType: '2',
  conditionValue: number,
})

export const nodeConditions = (filter: NodeFilter) => ({ ...filter, levels: filter.levels.join(',') })

const nodeKinds = { 1: '节点编号', 2: '收益人员编号', 3: '收益人员邀请码' }
const ownerKinds = { 4: '归属主体编号', 5: '归属主体邀请码' }
const sortings: CodeRow[] = [
  { value: '1', label: '倒序' },
  { value: '0', label: '正序' },
]

export const nodeFields = (levels: CodeRow[], { isRole }: Operator): FilterField<NodeFilter>[] => [
  {
    type: 'search',
    name: 'conditionValue',
    kindName: 'conditionType',
    kinds: isRole(party.system) ? { ...nodeKinds, ...ownerKinds } : nodeKinds,
  },
  { type: 'choice', name: 'levels', label: '节点级别', options: levels, multiple: true },
  { type: 'choice', name: 'levelSortType', label: '级别排序', options: sortings },
  { type: 'choice', name: 'createTimeSortType', label: '创建时间排序', options: sortings },
]

/** Those who look after many owners, each with names of their own, see no names. */
export const hasOwnLevels = ({ operator }: Operator): boolean =>
  !isOneOf(operator().operateEntityType, [party.business, party.system])
