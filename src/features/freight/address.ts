import type { Code } from '@/common/codes'
import { usePick } from '@/composables/pick'
import { useUpToDate } from '@/composables/useUpToDate'
import { getAddress, type Address } from '@/features/shopping/addresses/address'
import { readPickup, type Pickup } from '@/features/shopping/buying/pickup'
import type { NamedEntity } from '@/common/tools/entityText'
import { useOperator } from '@/store/acting'

/** An address of the seller's address book. */
export interface SellerBookAddress extends Address {
  addressType?: Code
  name?: string
  /** The name, as lists tell it. */
  addressName?: string
  remark?: string
  shopInfo?: NamedEntity
}

export const addressTypes = { 100: '发货', 101: '退货', 102: '自提', 103: '门店' }

const BOOK = '/packageManager1/address/index'

/**
 * One address of a type, for an order of a shop: `const pickAddress = useSellerAddress('sender', (address) => …)`. A page
 * that shows the chosen one says so with `held`; it gets what has been changed meanwhile.
 */
export function useSellerAddress(
  name: string,
  take: (address: SellerBookAddress) => unknown,
  held: () => SellerBookAddress | undefined,
) {
  const pick = usePick(name, take)
  const { operator } = useOperator()
  useUpToDate(held, (number) => getAddress(number, operator()), take)
  return (type: string, shop?: NamedEntity) =>
    pick(
      BOOK,
      { type: 'select', currentTab: type, isOrderpage: shop && true, showShopInfo: shop },
      undefined,
      { shop },
    )
}

/** Several addresses of a seller, as the places that they are. */
export function useSellerAddresses(name: string, take: (addresses: Pickup[]) => unknown) {
  const pick = usePick<SellerBookAddress[]>(name, (addresses) => take(addresses.map(asPickup)))
  return (type: string, entityNo?: string) => pick(BOOK, { type: 'multiSelect', currentTab: type, entityNo })
}

const asPickup = ({
  number,
  contactName,
  contactPhone,
  addressText,
  addressName,
  remark,
}: SellerBookAddress): Pickup => ({
  ...readPickup({ addressNo: number, contactName, contactPhone, remark }),
  addressText,
  addressName,
})
