import { usePick } from '@/composables/pick'
import { asUser, openAs, role } from '@/composables/acting'
import type { Checks } from '@/composables/useEditor'

/** Where something is delivered to. */
export interface Address {
  number?: string
  contactName?: string
  contactPhone?: string
  provinceId?: string
  cityId?: string
  areaId?: string
  streetId?: string
  provinceName?: string
  cityName?: string
  areaName?: string
  streetName?: string
  detailedAddress?: string
  defaultFlag?: boolean
  /** All in one, as the server writes it. */
  addressText?: string
}

/** A choice from the customer's own addresses: `const pickAddress = useOwnAddress('receiver', (address) => …)` */
export function useOwnAddress(name: string, take: (address: Address) => unknown) {
  const pick = usePick(name, take)
  const query = { type: 'select', userView: '0', jumpType: 'buy' }
  return () =>
    openAs({ entity: asUser(), view: role.user }, () => pick('/packageCustomer1/address/index', query))
}

export const addressChecks = (address: Address): Checks => [
  [!address.contactName, '请填写姓名'],
  [!address.contactPhone, '请填写手机号'],
  [!address.provinceId, '请选择地址'],
  [!address.detailedAddress, '请填写详细地址'],
]
