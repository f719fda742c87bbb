import { isOn, type Code, type Flag } from '@/common/codes'

/** What a category sorts; the code by which the server knows it. Those of an app's storefront have none. */
export const categoryTypes = { content: '1', shop: '2', building: '4' } as const

export interface CategoryNode {
  number: string
  name: string
  rootFlag?: Flag
  defaultFlag?: Flag
  /** In the storefront: its place among the others, and whether it is seen. */
  sort?: Code
  showFlag?: Flag
  children?: CategoryNode[]
}

/** The categories of one owner. */
export interface CategoryGroup {
  entityNo?: string
  entityName?: string
  tree?: CategoryNode[]
}

export const canEdit = ({ rootFlag }: CategoryNode): boolean => !isOn(rootFlag)
export const canDelete = ({ rootFlag, defaultFlag }: CategoryNode): boolean =>
  !isOn(rootFlag) && !isOn(defaultFlag)
