import { getRecord } from '@/common/api/base'
import { labelOf, sameCode, type Code } from '@/common/codes'

export interface ReceiverGroup {
  type: Code
  receiverList: string[]
}

/** An app that may own tasks. */
export interface App {
  number: string
  name?: string
  logoImgUrl?: string
  createTime?: string
}

/** A message to many, sent by the server when its time has come. */
export interface PushTask {
  number: string
  ownerEntityNo: string
  sceneType: Code
  name: string
  type: Code
  channelNo: string
  template: string
  sender: string
  startTime: string
  content: string
  receivers: ReceiverGroup[]
  executionStatus?: Code
  deleteFlag?: Code
  /* As lists tell it. */
  showReceivers?: string[]
  ownerEntity?: string
  executedQuantity?: number
  executionTotality?: number
}

/** The way by which a message goes. */
export const channelInfo = [
  { value: '0', label: '系统内聊天文字消息' },
  { value: '1', label: '短信' },
  { value: '2', label: '电话（文字转语音）' },
  { value: '3', label: '微信公众号文字消息' },
  { value: '4', label: '企微应用文字消息', retired: true },
  { value: '5', label: '企微外部客户文字消息', retired: true },
  { value: '6', label: 'APP推送文字消息', retired: true },
]

const executionInfo = { 0: '待执行', 1: '执行中', 2: '已执行', 3: '已终止' }

export function progressOf({ executionStatus, sceneType, ...task }: PushTask): string {
  const label = labelOf(executionInfo, executionStatus)
  if (sameCode(executionStatus, 2)) return `(已执行${task.executionTotality ?? 0}条)${label}`
  if (sameCode(executionStatus, 1) && sameCode(sceneType, 0))
    return `(已执行${task.executedQuantity ?? 0}条)${label}`
  return label
}

/** What makes the server send it, by code. */
export const getScenes = () => getRecord('/pushTask/getSceneTypeList') as Promise<Record<string, string>>

/** Whom a group of receivers is made of, and what they are named by. */
export const receiverKinds = [
  { value: '0', label: '客户', hint: '请输入邀请码，用;(英文)隔开' },
  { value: '1', label: '手机号', hint: '请输入手机号，用;(英文)隔开' },
  { value: '2', label: '微信公众号', hint: '请输入微信公众号openid，用;(英文)隔开' },
]

const kindsByChannel: Record<string, string[]> = {
  '': ['0'],
  0: ['0'],
  1: ['0', '1'],
  2: ['0', '1'],
  3: ['0', '2'],
}

/** The kinds of receivers that a channel reaches. */
export const kindsFor = (channel: Code) =>
  receiverKinds.filter(({ value }) => kindsByChannel[channel]?.includes(value) ?? true)
