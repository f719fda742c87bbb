import { defineStore } from 'pinia'
import { get } from '@/common/api/base'
import { settings } from '@/common/settings'
import { setTabBarItem } from '@/platform/tabBar'
import { field } from '../state'

const everything = {
  tbPurchaseFlag: true,
  tbShareFlag: true,
  jdShareFlag: true,
  jdPurchaseFlag: true,
  pddShareFlag: true,
  pddPurchaseFlag: true,
  productSearchFlag: true,
}

/** Which outside platforms may be bought from and shared. */
export const useWeappStore = defineStore('weapp', () => {
  const [weappInfo, setWeappInfo] = field(everything)
  const [tabInfo, storeTabInfo] = field({ pageBlockNo: settings.defaultGoodsBlockNo, label: '高佣' })

  function setTabInfo(info: typeof tabInfo.value): void {
    storeTabInfo(info)
    setTabBarItem(1, { text: info.label })
  }

  async function weappCheck(): Promise<void> {
    const path = '/version/getShareOrPurchaseButtonShowFlag'
    const answer = await get<{ mdata: typeof everything }>(path).catch(() => undefined)
    if (answer) setWeappInfo(answer.mdata)
  }

  async function getHomePageSecondTabMsg(): Promise<void> {
    const answer = await get<{ mdata: typeof tabInfo.value }>('/version/getHomePageSecondTabMsg').catch(
      () => undefined,
    )
    if (answer?.mdata) setTabInfo(answer.mdata)
  }

  return {
    weappInfo,

    /* For others. */
    tabInfo,
    setWeappInfo,
    setTabInfo,
    weappCheck,
    getHomePageSecondTabMsg,
  }
})
