import { applyChange } from '@/actions/applyChange'
import { postJson } from '@/common/api/base'
import type { Code } from '@/common/codes'
import { bracketed } from '@/common/tools/entityText'
import type { NamedEntity } from '@/common/tools/entityText'
import type { OperateEntity } from '@/store/entities'

/** A member wants to be a talent, and proves with photos and a video that they are who they say. */
export interface Application {
  number: string
  name?: string
  /** 1 male. */
  gender?: Code
  birthday?: string
  applyTime?: string
  phone?: string
  status?: Code
  relation?: { inviteCode?: string; parentEntityInfo?: NamedEntity }
  /** What the last auditor has remarked. */
  message?: string
  /** The talent's customer number; only lists tell it. */
  relatedNo?: string
}

/** What only its detail tells. */
export interface FullApplication extends Application {
  videoUrl?: string
  pictureUrl?: string[]
  height?: Code
  weight?: Code
  chestSize?: Code
  waistSize?: Code
  hipSize?: Code
  constellation?: string
}

export const applicationState = { unsent: 1, sent: 2, passed: 3, refused: 4 } as const

/** What an auditor makes of an application. */
export const decisions = [
  { value: '3', label: '审核通过' },
  { value: '1', label: '审核驳回待重新提交' },
  { value: '4', label: '审核驳回到未过' },
]

export const genderText = ({ gender }: Application): string => (String(gender) === '1' ? '男' : '女')

export function relationText({ relation }: Application): string {
  const { entityNo, entityName } = relation?.parentEntityInfo ?? {}
  return relation ? `客户(${relation.inviteCode ?? ''})<应用${bracketed(entityNo, entityName)}` : ''
}

/** Resolves with whether it has worked; `reload` shows how things are then. */
export const changeState = (
  change: OperateEntity & { number: string; auditStatus: number; message?: string },
  reload: () => unknown,
) => applyChange(postJson('/talentAuthAudit/auditStatus', change), reload, '修改成功')
