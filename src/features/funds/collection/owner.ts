import { sameCode } from '@/common/codes'
import { entityLabel, type NamedEntity } from '@/common/tools/entityText'
import { collectorTypeInfo } from '../codes'

const SYSTEM = '2'

/** Somebody was chosen; the system may have no number. */
export const isChosen = (owner?: NamedEntity): owner is NamedEntity => (owner?.entityType ?? '') !== ''

/** Whose a collection account or scheme is: "商家8001(山外小集)"; users go by their nickname. */
export function ownerText(owner: NamedEntity): string {
  if (!isChosen(owner)) return ''
  if (sameCode(owner.entityType, SYSTEM)) return collectorTypeInfo[SYSTEM]
  return entityLabel({ ...owner, entityName: owner.selfSetNickName || owner.entityName }, collectorTypeInfo)
}

/** Of what the picker found, what says who it is. */
export const ownerFields = ({
  entityType,
  entityNo,
  inviteCode,
  entityName,
  selfSetNickName,
}: NamedEntity) => ({
  ...{ entityType, entityNo, inviteCode, entityName, selfSetNickName },
})
