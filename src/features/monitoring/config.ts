import { labelOf, sameCode, type Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import { weekdays } from '@/common/tools/time'
import type { Customer } from '@/features/people/customer'
import { changeTypes } from './monitor'

/* What is watched, which changes count, and who is told. */

export interface Condition {
  /** A field of the data. */
  key: string
  /** A regular expression for it. */
  content: string
}

export interface EventRule {
  type: Code
  condition: Condition[]
  overview: string
  /* The server expects them, without a value. */
  number?: string
  status?: string
  index?: string
}

export interface Channel {
  status: string
  interval: string
  unit: Code
  /** How often it is said again while nothing changes. */
  repeat: string
}

export interface TimeWindow {
  /** "1" from day to day, "2" on some weekdays; the fields of the other kind stay as they were. */
  type: Code
  status: Code
  dateBegin: string
  dateEnd: string
  dateList: Code[]
  timeBegin: string
  timeEnd: string
}

export type Recipient = Customer & NamedEntity

export interface NoticeSetting {
  noticeEntity: Recipient[]
  topic: string
  topicName: string
  message: Channel
  voice: Channel
  sms: Channel
  timeRange: TimeWindow[]
}

/** A rule or a setting, with what the server keeps beside it. */
export interface Entry<Part> {
  status?: Code
  configInfo: Partial<Part>
}

export interface MonitorConfig {
  number: string
  entityInfo?: NamedEntity
  status?: Code
  configInfo?: { dataSourceType?: Code; storageLimit?: Code }
  eventConfig?: Entry<EventRule>[]
  noticeConfig?: Entry<NoticeSetting>[]
}

export const sources = { 1: '通用数据表' }
export const configStates = { 1: '已启用', 2: '已停用' }
export const intervalUnits = [
  { value: '12', label: '分钟' },
  { value: '10', label: '小时' },
  { value: '5', label: '天' },
  { value: '13', label: '秒', retired: true },
]
export const channels = [
  { name: 'message', label: '消息' },
  { name: 'voice', label: '电话' },
  { name: 'sms', label: '短信' },
] as const

export const newRule = (): EventRule => ({
  type: '',
  condition: [{ key: '', content: '' }],
  overview: '',
  number: '',
  status: '',
  index: '',
})
/** A way that a known setting doesn't have is off. */
const newChannel = (status: string): Channel => ({ status, interval: '', unit: '12', repeat: '' })
export const newWindow = (): TimeWindow => ({
  type: '1',
  status: '1',
  dateBegin: '',
  dateEnd: '',
  dateList: [],
  timeBegin: '',
  timeEnd: '',
})
export const newNotice = (status = '1'): NoticeSetting => ({
  noticeEntity: [],
  topic: '',
  topicName: '',
  message: newChannel(status),
  voice: newChannel(status),
  sms: newChannel(status),
  timeRange: [],
})

/* ---- as lines of text ---- */

type Line = [label: string, text: string]

export const ruleLines = ({ type, condition = [], overview = '' }: Partial<EventRule>): Line[] => [
  ['变更类型', labelOf(changeTypes, type)],
  ...condition.filter(({ key, content }) => key || content).map(({ key, content }): Line => [key, content]),
  ['变更概览', overview],
]

const between = (begin?: string, end?: string): string => [begin, end].filter(Boolean).join('至')

export const daysOf = ({ type, dateList = [], dateBegin, dateEnd }: Partial<TimeWindow>): string =>
  sameCode(type, 1) ? between(dateBegin, dateEnd) : dateList.map((day) => labelOf(weekdays, day)).join('，')

export const hoursOf = ({ timeBegin, timeEnd }: Partial<TimeWindow>): string => between(timeBegin, timeEnd)

function frequencyOf({ interval, unit, repeat }: Partial<Channel> = {}): string {
  if (!interval) return '-'
  const repeated = repeat ? `，无变化重复次数：${repeat}次` : ''
  return `时间间隔：${interval}${labelOf(intervalUnits, unit)}${repeated}`
}

export const noticeLines = (notice: Partial<NoticeSetting>): Line[] => [
  ['参与客户', (notice.noticeEntity ?? []).flatMap(({ entityName }) => entityName || []).join('，')],
  ...channels.map(({ name, label }): Line => [`${label}频次`, frequencyOf(notice[name])]),
  ...(notice.timeRange ?? []).map((window): Line => ['接收时间段', `${daysOf(window)} ${hoursOf(window)}`]),
]
