import { labelOf, sameCode, type Code } from '@/common/codes'
import { entityRow, type NamedEntity } from '@/common/tools/entityText'

/** Something that members may do in the consoles, or a shop for which they may. */
export interface PermissionNode {
  key: string
  /** A code of `appManageTypeInfo`. */
  type?: Code
  name?: string
  children?: PermissionNode[]
}

/** What an owner lets some people do. */
export interface PermissionScheme {
  number: string
  name?: string
  entityInfo?: NamedEntity
  members?: NamedEntity[]
  memberTypes?: string[]
  /** Keys of what is ticked in part, and of what is ticked. */
  selectedList?: string[]
  allSelectedList?: string[]
}

export interface SchemeDraft {
  name: string
  owner?: NamedEntity
  members: NamedEntity[]
  memberTypes?: string[]
  selectedList: string[]
  allSelectedList: string[]
  /** Picked here: the server's tree doesn't have them yet. */
  shops: PermissionNode[]
}

export const memberTypes = { 0: '店主', 5: '服务商拥有者', 6: '需求分发员', 7: '需求审核员' }

export const membersText = ({ members = [], memberTypes: types = [] }: PermissionScheme): string =>
  [...members.map(entityRow), ...types.map((type) => labelOf(memberTypes, type))].join('；')

const SHOPS = 8005

/** Whether a function is the one whose shops can be named one by one. Those below it aren't all there are. */
export const hasShops = ({ type }: PermissionNode): boolean => sameCode(type, SHOPS)

/** The way down to the function whose shops can be named one by one. */
export const wayToShops = (nodes: PermissionNode[]): PermissionNode[] =>
  nodes.flatMap((node) => {
    const below = wayToShops(node.children ?? [])
    return hasShops(node) || below.length ? [node, ...below] : []
  })

/** The shops that the functions come with. */
export const namedShops = (nodes: PermissionNode[]): PermissionNode[] =>
  nodes.flatMap((node) => (hasShops(node) ? (node.children ?? []) : namedShops(node.children ?? [])))

/** The functions with more shops. */
export const withShops = (nodes: PermissionNode[], shops: PermissionNode[]): PermissionNode[] =>
  nodes.map((node) => ({
    ...node,
    children: hasShops(node)
      ? [...(node.children ?? []), ...shops]
      : node.children && withShops(node.children, shops),
  }))
