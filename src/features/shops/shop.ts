import { type Code, type Flag } from '@/common/codes'
import { entityTypes, party } from '@/common/tables'
import { entityLabel, type NamedEntity } from '@/common/tools/entityText'
import type { Operator } from '@/store/acting'
import type { FilterField } from '@/components/znb-filter/fields'
import type { WithPapers } from '@/features/papers/papers'
import type { SettledConfig } from './settlement'

/** One of the places where customers find a shop: a web page, a mini program … */
export interface ShopTerminal {
  type?: Code
  /** The record behind it; "-1" is none. */
  relatedNo?: string
  url?: string
  originalId?: string
}

/** A shop as its list tells it. */
export interface ShopRow {
  number: string
  name?: string
  logo?: string
  clientList?: ShopTerminal[]
  /** The owner, and whoever is above them. */
  entityList?: NamedEntity[]
}

export interface Account {
  accountNo?: string
  amount?: string | number
}

export interface ShopDetail extends WithPapers {
  basicInfo?: ShopRow & {
    ownerEntityInfo?: NamedEntity
    supportedRights?: string[]
    settledMethod?: Code
    settledConfig?: SettledConfig
    serviceContentNo?: string
    serviceContentName?: string
    serviceProviderInviteCode?: string
    placeOfAttri?: string
    sellerEntityNo?: string
    /** "1": the tenant's own, which can't be deleted. */
    defaultFlag?: Code
    chatEntityType?: Code
  }
  serviceProvider?: { number: string; name?: string } | null
  relatedCustomerInfo?: NamedEntity
  baseAccount?: Account
  goodsAmountAccount?: Account
  pointAccount?: Account
  consumerCardAccount?: Account
  editFlag?: Flag
}

/** Whose it is, and who is above them: for those who see more than their own. */
export const ownersText = (
  { clientList, entityList }: Pick<ShopRow, 'clientList' | 'entityList'>,
  { isRole }: Operator,
): string =>
  clientList?.length && isRole(party.business, party.system)
    ? (entityList ?? [])
        .slice(0, 2)
        .map((owner) => entityLabel(owner))
        .join(' <- ')
    : ''

/* ---- the filter of the list ---- */

export const noShopFilter = () => ({
  deleteFlag: '0',
  entityType: '',
  entityNo: '',
  conditionType: '1',
  conditionValue: '',
})
export type ShopFilter = ReturnType<typeof noShopFilter>

export const shopFields: FilterField<ShopFilter>[] = [
  {
    type: 'search',
    name: 'conditionValue',
    kindName: 'conditionType',
    kinds: { 1: '店铺编号', 2: '归属主体编号', 3: '归属主体邀请码' },
  },
  {
    type: 'choice',
    name: 'entityType',
    label: '归属主体类型',
    options: entityTypes(party.system, party.user, party.seller, party.shop, party.customer),
    clears: true,
  },
  { type: 'choice', name: 'deleteFlag', label: '回收状态', options: { 0: '未回收', 1: '已回收' } },
]

export const shopConditions = (filter: ShopFilter) => ({
  ...filter,
  conditionType: filter.conditionValue && filter.conditionType,
})
