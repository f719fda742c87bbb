import { getRows } from '@/common/api/base'
import type { Code } from '@/common/codes'
import { party } from '@/common/tables'
import { asEntity, useOperator } from '@/store/acting'
import type { OperateEntity } from '@/store/entities'
import { currentCustomer } from '@/store/session'

export interface ShopType {
  typeNo: string
  name: string
}

export const getShopTypes = (entity: OperateEntity): Promise<ShopType[]> =>
  getRows('/globalSetting/typeInfo', entity)

/** What an applicant has to bring, by the codes of the items of a shop type. */
export const asked = { phone: 0, organization: 2, basicInfo: 3, store: 4 }

export interface AskedItem {
  code: Code
  enable?: Code
}

export interface BasicInfo {
  name: string
  logo: string
  serviceProviderInviteCode: string
  placeOfAttri: string
}

/** Shops are applied for by customers. */
export function useApplicant() {
  const { operator } = useOperator()
  return async (): Promise<OperateEntity> => {
    const themselves = asEntity((await currentCustomer()).customerNo, party.customer)
    const { operateEntityNo, operateEntityType } = themselves
    return { ...themselves, ...operator(), operateEntityNo, operateEntityType }
  }
}
