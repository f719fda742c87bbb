import { labelOf, sameCode, type Code } from '@/common/codes'
import { isAsBefore } from '@/common/tools/draft'

/* An acceptance bill: how the money of an order goes through payment channels, in tasks with their executions. */

export const billStatus = { 1: '待处理', 2: '处理成功', 3: '处理失败' }
export const executionStatus = { 3: '成功', 4: '失败' }

export interface BillRow {
  number: string
  statusCode?: Code
  /** As text. */
  entityType?: string
  entityInviteCode?: string
  entityNo?: string
  entityName?: string
  appOrderType?: string
  appOrderNo?: string
  amount?: string
}

export interface Execution {
  externalOrderNo?: string
  taskStatus?: Code
  /** The task has ended with it. */
  endTaskFlag?: boolean
  remark?: string
}

interface StoredExecution extends Execution {
  number?: string
  statusStr?: string
}

export interface Task {
  seqNo: Code
  title?: string
  handleTypeShowFlag?: boolean
  handleTypeStr?: string
  originalOrderNoShowFlag?: boolean
  originalOrderNoStr?: string
  payOrgan?: string
  payAccountNo?: string
  interfaceTypeStr?: string
  otherAccountShowFlag?: boolean
  otherAccountName?: string
  otherAccountNo?: string
  /** Executions that haven't ended the task can be changed; … */
  manHandleFlag?: boolean
  /** … further ones can be added. */
  addFlag?: boolean
  requestExecuteRecordList?: StoredExecution[]
}

export interface Bill {
  number: string
  ownerEntityName?: string
  ownerEntityNo?: string
  appOrderType?: string
  appOrderNo?: string
  /** As text. */
  status?: string
  createTime?: string
  finishTime?: string
  accountChannelRequestDtoList?: Task[]
}

/** An execution that was entered and isn't saved yet; without a `requestNo` it is a new one. */
export interface Change extends Execution {
  seqNo: Code
  requestNo?: string
  /** The executions that its task had by then. */
  over?: StoredExecution[]
}

export interface ShownExecution extends StoredExecution {
  statusStr: string
  /** Where it stands among the changes, if it has one. */
  at?: number
}

/** The executions of a task as they will be once the changes are saved. */
export function executionsOf(task: Task, changes: Change[]): ShownExecution[] {
  const mine = changes.flatMap((change, at) => (sameCode(change.seqNo, task.seqNo) ? [{ change, at }] : []))
  const changed = ({ change, at }: (typeof mine)[number]): ShownExecution => ({
    ...change,
    number: change.requestNo,
    statusStr: labelOf(executionStatus, change.taskStatus),
    at,
  })
  const stored = (task.requestExecuteRecordList ?? []).map((record): ShownExecution => {
    const found = mine.find(({ change }) => change.requestNo && sameCode(change.requestNo, record.number))
    return found
      ? changed(found)
      : { ...record, statusStr: record.statusStr || labelOf(executionStatus, record.taskStatus) }
  })
  return [...stored, ...mine.filter(({ change }) => !change.requestNo).map(changed)]
}

/** Whether the task of a change is as it was: neither was it saved, although nobody said so, nor has a colleague entered anything. */
export const isCurrent = ({ seqNo, over }: Change, tasks: Task[]): boolean =>
  isAsBefore(over, tasks.find((task) => sameCode(task.seqNo, seqNo))?.requestExecuteRecordList)

/** A change as the server wants it. */
export const recordOf = ({ requestNo, remark = '', over: _, ...change }: Change): object => ({
  ...change,
  ...(requestNo && { requestNo }),
  remark,
  executionType: requestNo ? '2' : '1',
})
