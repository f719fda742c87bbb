import { usePick } from '@/composables/pick'

/** A seller's address at which goods can be picked up. */
export interface SellerAddress {
  addressNo?: string
  name?: string
  contactName?: string
  contactPhone?: string
  province?: string
  city?: string
  area?: string
  street?: string
  detailedAddress?: string
  remark?: string
  /** The address that settles an order that is picked up there. */
  addressInfo?: string
}

/** The same as orders show it. */
export interface Pickup extends SellerAddress {
  addressName?: string
  addressText?: string
  addressRemark?: string
}

export function readPickup(address: SellerAddress): Pickup {
  const { province, city, area, street, detailedAddress, name, remark } = address
  const addressText = [province, city, area, street, detailedAddress].filter(Boolean).join('')
  return { ...address, addressText, addressName: name, addressRemark: remark }
}

/** `const pickPickup = usePickup<string>((pickup, skuNo) => …)`, and `pickPickup(productNo, skuNo)` */
export function usePickup<About>(take: (pickup: Pickup, about: About) => unknown) {
  const pick = usePick<Pickup, About>('pickup', take)
  return (productNo: string | undefined, about: About) =>
    pick('/packageCustomer1/self-pickup/index', { productNo }, about)
}
