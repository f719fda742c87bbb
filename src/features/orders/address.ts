import { usePick } from '@/composables/pick'
import type { Address } from '@/features/shopping/addresses/address'
import type { Entity } from '@/store/entities'

/** An address as orders, address books and pickup points write it: each has other names for the same. */
export interface AnyAddress extends Address {
  name?: string
  phone?: string
  province?: string
  city?: string
  district?: string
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

/* ---- what sellers choose and change ---- */

export const sellerAddressTypes = { 100: '发货', 101: '退货', 102: '自提', 103: '门店' }

/** A choice from the seller's address book: `const pickSender = useSellerAddress('sender', '100', (address) => …)`, `pickSender(shop)` */
export function useSellerAddress(name: string, type: string, take: (address: AnyAddress) => unknown) {
  const pick = usePick<AnyAddress>(name, take)
  return (shop?: Entity) =>
    pick('/packageManager1/address/index', {
      type: 'select',
      currentTab: type,
      isOrderpage: true,
      showShopInfo: shop,
    })
}

/** Corrects the receiving address of a purchase that isn't sent yet; `take` gets it once the server has it. */
export function useReceiverChange(take: (address: Address) => unknown) {
  const pick = usePick<Address>('receiver change', take)
  return (userTradeOrderNo: string | undefined, address?: AnyAddress) =>
    pick(
      '/packageManager1/order-manage/order-processing/update-receiving-address',
      { orderNo: userTradeOrderNo },
      undefined,
      { address },
    )
}
