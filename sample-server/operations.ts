import type { Call } from './api'
import { Collection, type Row } from './collection'
import type { People } from './people'

/** To what something can be done, by the codes of the log, and how much that matters. */
export const subjects = {
  user: { code: 0, comment: '用户', level: 1 },
  bill: { code: 1, comment: '账单', level: 2 },
  domain: { code: 2, comment: '域名', level: 2 },
  order: { code: 3, comment: '资金订单', level: 3 },
  transfer: { code: 4, comment: '转账', level: 3 },
}
export type Subject = keyof typeof subjects

export interface Operation extends Row {
  /** Who did it. */
  userNo: string
  /** Where they were logged in. */
  loginNo?: string
  /** 0 made, 1 changed, 2 looked at. */
  type: number
  subject: Subject
  subjectNo: string
  createTime: string
  objectRemark?: string
  /** Why. */
  remark?: string
  propertyBeforeChange?: string
  propertyAfterChange?: string
  /** The user as whom they logged in. */
  agentUserNo?: string
}

/** What users have done to others and to money, for those who run the platform. */
export class Operations extends Collection<Operation> {
  constructor(private readonly people: People) {
    super('日志', [])
  }

  write = (call: Call, subject: Subject, subjectNo: string, about: Partial<Operation>): Operation =>
    this.add({
      ...this.people.askedBy(call),
      type: 1,
      subject,
      subjectNo,
      ...about,
    })

  /** A step from one state to another. */
  writeStep = (call: Call, subject: Subject, subjectNo: string, [from, to]: string[], remark?: string) =>
    this.write(call, subject, subjectNo, {
      propertyBeforeChange: `状态：${from}`,
      propertyAfterChange: `状态：${to}`,
      remark,
    })
}
