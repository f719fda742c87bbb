import { labelOf, sameCode, type Code, type CodeTable } from '../codes'
import { entityTypeInfo, party } from '../tables'
import { isEmpty } from './utils'

/** An entity as the server describes it to people, with the entities above it. */
export interface NamedEntity {
  entityNo?: string
  entityName?: string
  entityType?: Code
  inviteCode?: string
  entityInviteCode?: string
  selfSetNickName?: string
  parentEntityInfo?: NamedEntity
}

const text = (type: string, code: unknown, name: unknown): string => `${type}${code || ''}(${name || '-'})`

/** "826601(林小满)", "山外小集(100001)"; nothing for nobody. */
export const bracketed = (first: unknown, second: unknown): string =>
  isEmpty(first) && isEmpty(second) ? '' : text('', first, second)

/** "山外小集(100001)"; nothing for nobody. */
export const nameAndNumber = ({ entityName, entityNo }: NamedEntity = {}): string =>
  isEmpty(entityNo) ? (entityName ?? '') : bracketed(entityName || '-', entityNo)

/** An entity among others of all types: "商家8001(山外小集)". */
export function entityRow(entity: NamedEntity): string {
  const { entityType, entityNo, inviteCode, entityName, selfSetNickName } = entity
  const type = labelOf(entityTypeInfo, entityType)
  switch (String(entityType)) {
    case party.user:
      return text(type, inviteCode, selfSetNickName || entityName)
    case party.system:
      return type
    case party.seller:
    case party.customer:
      return text(type, inviteCode, entityName)
    case party.shop:
      return text(type, entityNo, entityName)
    case party.app:
      return nameAndNumber(entity)
    default:
      return text('', inviteCode || entityNo, entityName)
  }
}

/** An entity and those above it: "用户826601(林小满) <- 商家8001(山外小集)". */
export function entityChain(entity: NamedEntity | null | undefined, level = 0): string {
  const links: string[] = []
  for (
    let at = entity;
    at && Object.keys(at).length && (!level || links.length < level);
    at = at.parentEntityInfo
  ) {
    const type = labelOf(entityTypeInfo, at.entityType)
    const code = at.inviteCode || at.entityInviteCode
    links.push(
      sameCode(at.entityType, party.system) ? type : text(type, code, at.selfSetNickName || at.entityName),
    )
  }
  return links.join(' <- ')
}

/** An entity in a list of records: "商家8001(山外小集)". Buildings go without their type. */
export function entityLabel(entity: NamedEntity, types: CodeTable = entityTypeInfo): string {
  const { entityType, inviteCode, entityInviteCode, entityNo, entityName } = entity
  const type = sameCode(entityType, party.estate) ? '' : labelOf(types, entityType)
  return text(type, inviteCode || entityInviteCode || entityNo, entityName)
}
