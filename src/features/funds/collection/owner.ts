import { labelOf, sameCode } from '@/common/codes'
import { party } from '@/common/tables'
import { bracketed, type NamedEntity } from '@/common/tools/entityText'
import { collectorTypeInfo } from '../codes'

const ownerTypeInfo = { ...collectorTypeInfo, 11: '楼盘' }

/** Somebody was chosen; the system may have no number. */
export const isChosen = (owner?: NamedEntity): owner is NamedEntity => (owner?.entityType ?? '') !== ''

/** Whose a collection account or scheme is: "商家8001(山外小集)"; users go by their nickname. */
export function ownerText(owner: NamedEntity): string {
  if (!isChosen(owner)) return ''
  const { entityType, entityNo, inviteCode, entityName, selfSetNickName } = owner
  const type = labelOf(ownerTypeInfo, entityType)
  if (sameCode(entityType, party.system)) return type
  const goesByNumber = sameCode(entityType, party.settings) || sameCode(entityType, party.visitor)
  const code = (!goesByNumber && inviteCode) || entityNo || ''
  const name = (sameCode(entityType, party.user) && selfSetNickName) || entityName
  return `${type}${bracketed(code, name || '-')}`
}

/** Of what the picker found, what says who it is. */
export const ownerFields = ({
  entityType,
  entityNo,
  inviteCode,
  entityName,
  selfSetNickName,
}: NamedEntity) => ({
  entityType,
  entityNo,
  inviteCode,
  entityName,
  selfSetNickName,
})
