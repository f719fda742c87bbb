import { get } from '@/common/api/base'
import type { Code } from '@/common/codes'
import { $toast } from '@/common/tools/toast'
import { hasSucceeded } from './block'

/** An entry of the older navigation: a tap on it leads somewhere, or to the nodes below it. */
export interface NavNode {
  id?: string
  number: string
  name?: string
  iconUrl?: string
  description?: string
  targetType?: Code
  targetParam?: string
  sort?: Code
}

/** The type of those that have others below them. */
export const COLLECTION = 1

/** What was saved, and then added again as no answer had come, stands there once. */
export const onlyOnce = (nodes: NavNode[]): NavNode[] =>
  nodes.filter(({ number }, at) => nodes.findIndex((node) => node.number === number) === at)

/** Takes a node out of another (0) or of a block (1); not only when that is saved. */
export async function takeOut(nodeNo: string, childNodeNo: string, operationResourceType: 0 | 1) {
  const request = get(
    '/navNode/removeNavNode',
    { nodeNo, childNodeNo, operationResourceType },
    { changes: true },
  )
  const isOut = await hasSucceeded(request)
  $toast(isOut ? '删除成功' : '删除失败')
  return isOut
}
