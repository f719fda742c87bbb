import { getRecord } from '@/common/api/base'
import { asUser } from '@/store/acting'
import type { OperateEntity } from '@/store/entities'
import { usePick } from '@/composables/pick'
import type { Checks } from '@/composables/checks'
import { useUpToDate } from '@/composables/useUpToDate'
import { currentCustomer } from '@/store/session'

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

/** An address with its text, as lists have it. */
export async function getAddress(number: string, entity: OperateEntity): Promise<Address> {
  const path = '/productOrder/getAddressDetail'
  const address = await getRecord<Address>(path, { number, ...entity }, { background: true })
  const { provinceName, cityName, areaName, streetName, detailedAddress } = address
  const places = [provinceName, cityName, areaName, streetName, detailedAddress]
  return { ...address, addressText: address.addressText || places.join('') }
}

/**
 * A choice from the customer's own addresses: `const pickAddress = useOwnAddress('receiver', (address) => …)`. A page that
 * shows the chosen one says so with `held`; it gets what has been changed meanwhile.
 */
export function useOwnAddress(
  name: string,
  take: (address: Address) => unknown,
  held: () => Address | undefined = () => undefined,
) {
  const pick = usePick(name, take)
  useUpToDate(held, (number) => getAddress(number, asUser()), take)
  return async () => {
    await currentCustomer()
    return pick('/packageCustomer1/address/index', { type: 'select' })
  }
}

/** Consoles call the same people otherwise. */
export const addressWords = {
  receiver: {
    name: '收货人',
    noName: '请填写姓名',
    phone: '手机号码',
    phoneHint: '请填写手机号',
    noPhone: '请填写手机号',
  },
  contact: {
    name: '联系人',
    noName: '请填写联系人',
    phone: '电话',
    phoneHint: '请输入电话',
    noPhone: '请填写电话',
  },
}

export const addressChecks = (address: Address, words = addressWords.receiver): Checks => [
  [!address.contactName, words.noName],
  [!address.contactPhone, words.noPhone],
  [!address.provinceId, '请选择地址'],
  [!address.detailedAddress, '请填写详细地址'],
]
