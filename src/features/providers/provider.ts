import type { Code } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { WithPapers } from '@/features/papers/papers'

/** Who serves shops: the people who pass demands on and check what comes back work under them. */
export interface ServiceProvider extends WithPapers {
  number: string
  name?: string
  logoNo?: string
  logoUrl?: string
  createTime?: string
  ownerEntityNo?: string
  ownerEntityType?: Code
  /** The owner, with those above it; lists name it. */
  entityInfo?: NamedEntity
  /** The customer whose it is. */
  customerNo?: string
  customerEntityName?: string
  placeOfAttri?: string
  status?: Code
}

/** What an applicant says of themselves. */
export interface ProviderProfile {
  name: string
  placeOfAttri: string
  logoNo: string
  logoUrl: string
}
