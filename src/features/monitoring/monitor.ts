import type { Code } from '@/common/codes'
import type { Entity } from '@/store/entities'

/* What monitors have noticed, and whom they have told. */

export interface MonitorEvent {
  number: string
  createTime?: string
  /** Whose monitor it was. */
  entityInfo?: Entity
  configMainNo?: string
  dataNo?: string
  type?: Code
  beforeData?: string
  afterData?: string
  overview?: string
  confirmStatus?: Code
  comment?: string
  confirmEntityInfo?: Entity
}

export interface MonitorNotice {
  number?: string
  createTime?: string
  entityInfo?: Entity
  configMainNo?: string
  /** Who is told. */
  noticeEntityInfo?: Entity
  type?: Code
  noticeTime?: string
  topic?: string
  comment?: string
  status?: Code
}

export const changeTypes = { 1: '新增', 2: '更新', 3: '删除' }
export const confirmStates = { 0: '待确认', 1: '已确认' }
export const noticeWays = { 0: '消息', 1: '短信', 2: '电话' }
export const noticeStates = { 0: '待发送', 1: '已发送', 2: '发送失败' }
