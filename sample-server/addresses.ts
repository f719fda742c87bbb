import type { Address } from './data/people'

/** Shops tell everybody where they are; other addresses are their owners' alone. */
export const ofShop = (address?: Address): Address | undefined => (address?.shopNo ? address : undefined)

/** "浙江省杭州市西湖区龙井路 18 号" */
export const placeOf = (address: Address): string =>
  [
    address.provinceName,
    address.cityName,
    address.areaName,
    address.streetName,
    address.detailedAddress,
  ].join('')

/** Where orders are sent, and goods go back to, as orders tell it. */
export const receiverOf = (address: Address) => ({
  number: address.number,
  name: address.contactName,
  phone: address.contactPhone,
  province: address.provinceName,
  city: address.cityName,
  district: address.areaName,
  street: address.streetName,
  provinceId: address.provinceId,
  cityId: address.cityId,
  districtId: address.areaId,
  streetId: address.streetId,
  detailedAddress: address.detailedAddress,
})

/** Where an order is picked up, as it tells it. */
export const pickupPlaceOf = (address: Address) => ({
  addressName: address.name,
  addressText: placeOf(address),
  addressRemark: address.remark,
})

/** Where customers can pick up what they have bought. */
export const pickupOf = (address: Address) => ({
  addressNo: address.number,
  name: address.name,
  contactName: address.contactName,
  contactPhone: address.contactPhone,
  province: address.provinceName,
  city: address.cityName,
  area: address.areaName,
  street: address.streetName,
  detailedAddress: address.detailedAddress,
  remark: address.remark,
})
