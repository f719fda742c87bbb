import { usePick } from '@/composables/pick'
import type { Address } from '@/features/shopping/addresses/address'

/** An address as orders, address books and pickup points write it: each has other names for the same. */
export interface AnyAddress extends Address {
  name?: string
  phone?: string
  province?: string
  city?: string
  district?: string
  districtId?: string
  area?: string
  street?: string
  addressNo?: string
  /** What a place of the seller is called. */
  addressName?: string
}

export function readAddress(address: AnyAddress = {}) {
  const { province, city, district, area, street, detailedAddress } = address
  const { provinceName, cityName, areaName, streetName } = address
  const parts = [
    province || provinceName,
    city || cityName,
    district || area || areaName,
    street || streetName,
    detailedAddress,
  ]
  return {
    who: address.addressName || address.contactName || address.name || '',
    phone: address.phone || address.contactPhone || '',
    place: address.addressText || parts.filter(Boolean).join(''),
  }
}

/** To be pasted into a parcel service's form. */
export function addressLines(address?: AnyAddress): string {
  const { who, phone, place } = readAddress(address)
  return `${who} ${phone}\n${place}`
}

/** An order's address, as address forms have it. */
export function formAddress({
  name,
  phone,
  province,
  city,
  district,
  districtId,
  street,
  ...rest
}: AnyAddress) {
  return {
    ...rest,
    contactName: rest.contactName || name,
    contactPhone: rest.contactPhone || phone,
    provinceName: rest.provinceName || province,
    cityName: rest.cityName || city,
    areaName: rest.areaName || district,
    streetName: rest.streetName || street,
    areaId: rest.areaId || districtId,
  }
}

/** Corrects where an order goes that isn't sent yet, with all of its purchase; `take` gets the address once the server has it. */
export function useReceiverChange(take: (address: Address) => unknown) {
  const pick = usePick<Address>('receiver change', take)
  return (order: { number?: string; sellerEntityNo?: string }) =>
    pick('/packageManager1/order-manage/order-processing/update-receiving-address', order)
}
