import { defineStore } from 'pinia'
import { field } from '../state'

type Info = Record<string, unknown>

/** The earnings algorithm that the list, its editor and the node editor hand to each other. */
export const useEarningsStore = defineStore('earnings', () => {
  const [number, setNumber] = field('')
  const [incomeDistributionSchemeDisplayName, setName] = field('')
  const [costTypeConfig, setEarningDetail] = field<Info>({})
  const [listInfo, setListInfo] = field<Info>({})
  /** `costTypeConfig` holds an edit that the editor reads back. */
  const [isCache, setCache] = field(false)
  return {
    number,
    incomeDistributionSchemeDisplayName,
    costTypeConfig,
    listInfo,
    isCache,
    setNumber,
    setName,
    setEarningDetail,
    setListInfo,
    setCache,
  }
})
