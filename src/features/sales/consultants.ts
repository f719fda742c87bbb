import { labelOf, sameCode, type Code } from '@/common/codes'
import { bracketed, type NamedEntity } from '@/common/tools/entityText'

/** Who advises customers: a kind of member, or a named customer. */
export interface Consultant {
  memberType: Code
  memberNo?: string
  /** The customer, as the server tells them. */
  entityInfo?: NamedEntity
  /** What makes it one of a kind in its list, and how people know it. */
  value?: string
  label?: string
}

export const CUSTOMER = '4'
export const memberInfo = { 0: '店主', 2: '应用主', 3: '收益人员', [CUSTOMER]: '指定客户' }

/** Each kind can be chosen once. */
export const memberOf = (memberType: Code): Consultant => ({
  memberType,
  value: String(memberType),
  label: labelOf(memberInfo, memberType),
})

export const customerOf = (memberNo: string, name?: string, memberType: Code = CUSTOMER): Consultant => ({
  memberType,
  memberNo,
  value: memberNo,
  label: bracketed(name, memberNo),
})

/** A list as `Consultants` edits it and the server takes it back. */
export const readConsultants = (list: Consultant[] = []): Consultant[] =>
  list.map((entry) => {
    const { memberType, memberNo = '', entityInfo } = entry
    return sameCode(memberType, CUSTOMER)
      ? customerOf(memberNo, entityInfo?.entityName)
      : { ...entry, ...memberOf(memberType) }
  })
