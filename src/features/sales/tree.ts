import { isVisitor, type SaleNode } from './node'

/** An entry of the organisation: a node, or a customer below one. */
export interface Entry extends SaleNode {
  isCustomer?: boolean
  inviteCode?: string
  nickname?: string
  /** Whom it manages, and whom it trains, as far as they come along. */
  children?: Entry[]
  hasMoreChildren?: boolean
  students?: Entry[]
  hasMoreStudents?: boolean
  belongEntity?: { entityInviteCode?: string; entityName?: string }
}

/** How a page of the storefront shows it. */
export interface TreeLook {
  showSearchButton?: unknown
  showIncomeReason?: unknown
  showViewDetailButton?: unknown
  showTutorNode?: unknown
  levelCustomerName?: string
}

/** "1" managed, "2" trained: what the list of all of them is called by. */
export type Relation = '' | '1' | '2'
const relations = { '': '', 1: '管理的', 2: '培养的' }
const restNames = { 1: '更多管理的对象', 2: '更多培养的对象' }

/** A row of the tree. */
export interface TreeNode {
  /** Its way from the top: somebody can be managed by one and trained by another. */
  id: string
  text: string
  avatarUrl?: string
  entry: Entry
  /** In place of an entry: the others that are in this relation to it. */
  rest?: Relation
  children?: TreeNode[]
}

export const isOff = (flag: unknown): boolean => ['false', '0', ''].includes(String(flag ?? true).trim())

/** "管理的 合伙人- 826606 (老方)" */
function textOf(entry: Entry, relation: Relation, look: TreeLook): string {
  if (isVisitor(entry)) return '访客(仅预估无收益)'
  const { isCustomer } = entry
  const name = isCustomer ? look.levelCustomerName || '客户' : (entry.levelName ?? '')
  const code = isCustomer ? entry.inviteCode : entry.adminCustomerInviteCode
  const nickname = isCustomer ? entry.nickname : entry.adminCustomerNickname
  const group = isOff(look.showIncomeReason) ? '' : relations[relation]
  return [group, `${name}-`, code, `(${nickname || '-'})`].filter(Boolean).join(' ')
}

/** The rows of some entries, with all that came along below them. */
export function treeOf(entries: Entry[], look: TreeLook, relation: Relation = '', above = ''): TreeNode[] {
  return entries.map((entry) => {
    const id = `${above}/${relation}${entry.number}`
    const below = (list: Entry[] = [], hasMore: unknown, rest: '1' | '2'): TreeNode[] => [
      ...treeOf(list, look, rest, id),
      ...(hasMore ? [{ id: `${id}/${rest}+`, text: restNames[rest], entry, rest }] : []),
    ]
    return {
      id,
      text: textOf(entry, relation, look),
      avatarUrl: entry.adminCustomerAvatarUrl,
      entry,
      children: [
        ...below(entry.children, entry.hasMoreChildren, '1'),
        ...(isOff(look.showTutorNode) ? [] : below(entry.students, entry.hasMoreStudents, '2')),
      ],
    }
  })
}
