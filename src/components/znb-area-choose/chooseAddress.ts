import { usePick } from '@/composables/pick'

export interface ChosenAddress {
  /** What was typed, or the name of the place on the map. */
  detailSite: string
  /** Empty when nothing told the position. */
  latitude: number | ''
  longitude: number | ''
  provinceNo: string
  cityNo: string
  districtNo: string
  townNo: string
  /** Province, city and district in one. */
  locationName: string
  /** The whole address. */
  address: string
}

/** Lets the user choose a place on a page of its own: `const chooseAddress = useAddressPick((address) => …)` */
export function useAddressPick(take: (address: ChosenAddress) => unknown) {
  const pick = usePick('address', take)
  return () => pick('/packageCustomer1/chooseAddress/index')
}
