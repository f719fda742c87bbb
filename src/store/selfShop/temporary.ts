import { defineStore } from 'pinia'
import { field } from '../state'

type Info = Record<string, unknown>

interface AddressPick {
  selectFlag: boolean
  selectType: string
  selectShopIndex: number
  selectGoodsIndex: number
}

/** What the buy page and its pickers hand to each other. */
export const useTemporaryStore = defineStore('temporary', () => {
  const [categoryQuery, setCategoryQuery] = field<Info>({})
  const [buySelectSelfPickupAddressInfo, setBuySelectSelfPickupAddressInfo] = field<Info>({})
  const [buySelectAddressInfo, storeAddressPick] = field<AddressPick>({
    selectFlag: false,
    selectType: '',
    selectShopIndex: 0,
    selectGoodsIndex: 0,
  })
  const setBuySelectAddressInfo = (change?: Partial<AddressPick>) =>
    storeAddressPick({ ...buySelectAddressInfo.value, ...change })

  return {
    categoryQuery,
    buySelectAddressInfo,
    buySelectSelfPickupAddressInfo,
    setCategoryQuery,
    setBuySelectAddressInfo,
    setBuySelectSelfPickupAddressInfo,
  }
})
