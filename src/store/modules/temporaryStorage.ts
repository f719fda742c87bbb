import { defineStore } from 'pinia'
import { field } from '../state'

type Info = Record<string, unknown>

/** What one page hands to the next; the opener empties the field after reading it. */
export const useTemporaryStorageStore = defineStore('temporaryStorage', () => {
  const [wechatIDOrGroupInfo, setWechatIDOrGroupInfo] = field<Info | null>(null)
  const [addOrUpdateType, setAddOrUpdateType] = field<'' | 'add' | 'update'>('')
  const [updateIndex, setUpdateIndex] = field(-1)
  const [selectSelfPickupAddressInfo, setSelectSelfPickupAddressInfo] = field<Info>({})
  const [buySelectSelfPickupAddressInfo, setBuySelectSelfPickupAddressInfo] = field<Info>({})
  const [buySelectAddressInfo] = field<Info>({})
  const [buySelectSelfPickupPersonInfo] = field<Info>({})
  const [receivingCustomAddress, setReceivingCustomAddress] = field<Info>({})
  const [dataWatchTimeInfo, setDataWatchTimeInfo] = field<Info>({})
  const [selectCustomList, setSelectCustomList] = field<Info[]>([])
  const [dataWatchNoticeInfo, setDataWatchNoticeInfo] = field<Info>({})
  const [dataConFigInfo, setdatainfo] = field<Info>({})
  return {
    wechatIDOrGroupInfo,
    addOrUpdateType,
    updateIndex,
    selectSelfPickupAddressInfo,
    buySelectSelfPickupAddressInfo,
    buySelectAddressInfo,
    buySelectSelfPickupPersonInfo,
    receivingCustomAddress,
    dataWatchTimeInfo,
    selectCustomList,
    dataWatchNoticeInfo,
    dataConFigInfo,
    setWechatIDOrGroupInfo,
    setAddOrUpdateType,
    setUpdateIndex,
    setSelectSelfPickupAddressInfo,
    setBuySelectSelfPickupAddressInfo,
    setReceivingCustomAddress,
    setDataWatchTimeInfo,
    setSelectCustomList,
    setDataWatchNoticeInfo,
    setdatainfo,
  }
})
