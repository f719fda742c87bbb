import type { Code } from '@/common/codes'

/** Something that somebody has created, changed or looked at. */
export interface LogEntry {
  numberStr: string
  levelName?: string
  /** Of the operations that were one. */
  batchNoStr?: string
  operatedObjectType?: Code
  operatedObjectNoStr?: string
  objectRemark?: string
  subObjectRemark?: string
  /** Why it was done. */
  remark?: string
  createTimeStr?: string
  operateUserNoStr?: string
  operatorInviteCode?: string
  operatorNickname?: string
  type?: Code
  /** The login in which it was done. */
  userTokenNo?: string
  /** The user for whom somebody else had logged in. */
  agentUserInviteCode?: string
  agentUserNickname?: string
  ip?: string
  propertyBeforeChange?: string
  propertyAfterChange?: string
}

export const operationInfo = { 0: '创建', 1: '变更', 2: '查看' }

export const searchKinds = [
  { value: '0', label: '对象编号' },
  { value: '1', label: '批次编号' },
  { value: '2', label: '日志编号' },
  { value: '3', label: '操作用户', placeholder: '请输入操作用户邀请码' },
  { value: '4', label: '代登用户', placeholder: '请输入代登用户邀请码' },
]

interface Option {
  code: Code
  comment?: string
}

/** What the log can be filtered by. */
export interface LogOptions {
  operateTypeList?: Option[]
  operatedObjectTypeList?: Option[]
  levelList?: (Option & { name?: string })[]
}

export const chipsOf = (options: Option[] = []) =>
  options.map(({ code, comment = '' }) => ({ value: String(code), label: comment }))

export const noLogFilter = () => ({
  searchNumber: '',
  searchNumberType: '',
  operatedObjectType: '',
  startTimeStr: '',
  endTimeStr: '',
  operateType: '',
  /** A level, and whether those above it count, too. */
  level: '',
  andAbove: true,
})
export type LogFilter = ReturnType<typeof noLogFilter>

/** The filter as the server knows it: by the code of each level that is wanted. */
export function logConditions({ level, andAbove, ...filter }: LogFilter, { levelList = [] }: LogOptions) {
  const levels = andAbove
    ? levelList.map(({ code }) => code).filter((code) => Number(code) >= Number(level))
    : [level]
  return { ...filter, levelList: level && levels.join(',') }
}
