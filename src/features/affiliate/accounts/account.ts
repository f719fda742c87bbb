import { labelOf, sameCode, type Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { FilterField } from '@/components/znb-filter/fields'
import type { OperateEntity } from '@/store/entities'

/* What the acting has with the programmes of outside platforms: accounts, their media, and the positions in those. */

/** How the server names a programme. */
export interface Programme {
  allianceType?: Code
  promoPlatQualificationType?: Code
}

export interface AllianceAccount extends Programme {
  number: string
  name?: string
  unionId?: string
  entityInfo?: NamedEntity
}

export interface AllianceMedium {
  number: string
  name?: string
  mediaId?: string
  appKey?: string
  accountInfo?: AllianceAccount
  entityInfo?: NamedEntity
}

export interface Position {
  number: string
  name?: string
  pid?: string
  /** Whom it serves: users who are logged in, and those who aren't. */
  useLoginFlag?: boolean
  useNotLoginFlag?: boolean
  accountInfo?: AllianceAccount
  mediaInfo?: AllianceMedium
  entityInfo?: NamedEntity
}

const MEITUAN = '5'
const DISTRIBUTION = '9'
export const programmes = {
  0: '淘宝联盟',
  2: '京东联盟',
  3: '多多进宝',
  [MEITUAN]: '美团联盟',
  [DISTRIBUTION]: '美团分销联盟',
}

export const programmeOf = ({ allianceType, promoPlatQualificationType }: Programme): string =>
  sameCode(allianceType, MEITUAN) && sameCode(promoPlatQualificationType, 1)
    ? DISTRIBUTION
    : String(allianceType ?? '')

export const storedProgramme = (programme: string): Programme =>
  programme === DISTRIBUTION
    ? { allianceType: MEITUAN, promoPlatQualificationType: '1' }
    : { allianceType: programme, promoPlatQualificationType: programme && '0' }

export const programmeText = (account: Programme = {}): string => labelOf(programmes, programmeOf(account))

export const accountText = (account?: AllianceAccount): string =>
  account?.number ? `${programmeText(account)}-${account.name ?? ''}-${account.number}` : ''
export const mediumText = (medium?: AllianceMedium): string =>
  medium?.number ? `${medium.name ?? ''}-${medium.number}` : ''

/** What saving tells of the account that a medium or a position belongs to; how it qualifies is known from the account. */
export const savedUnder = ({ number: accountNo, allianceType }: AllianceAccount) => ({
  accountNo,
  allianceType,
  promoPlatQualificationType: '0',
})

/** What saving tells beside the record. */
export const savedBy = (acting: OperateEntity, number: string, owner?: NamedEntity) => ({
  executionType: number ? '2' : '1',
  ...acting,
  ownerEntityType: owner?.entityType,
  ownerEntityNo: owner?.entityNo,
})

/* ---- the filter of their lists ---- */

interface Filter {
  searchType: string
  searchContent: string
  programme: string
}

export const noFilter = (searchType = '0'): Filter => ({ searchType, searchContent: '', programme: '' })

const owners = [
  { value: '1', label: '归属主体编号' },
  { value: '2', label: '归属主体邀请码' },
]
/** `kinds` are the numbers and names of the list's own by which it can be searched. */
export const filterFields = (kinds: { value: string; label: string }[]): FilterField<Filter>[] => [
  { type: 'search', name: 'searchContent', kindName: 'searchType', kinds: [...kinds, ...owners] },
  { type: 'choice', name: 'programme', label: '单选类型', options: programmes },
]

export const conditionsOf = ({ programme, ...search }: Filter) => ({
  ...search,
  ...storedProgramme(programme),
})
