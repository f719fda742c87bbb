import { globalData } from './globalData'
import { useInfoStore, type TenantResolution } from './selfShop/info'

const HELD = 3000

/** Holds a resolution while it is pending and 3 s longer; one that found no network is dropped at once. */
export async function holdTenant(resolution: Promise<TenantResolution>): Promise<void> {
  globalData.getAppNoSignalPromise = resolution
  const drop = () => {
    if (globalData.getAppNoSignalPromise === resolution) globalData.getAppNoSignalPromise = undefined
  }
  const { networkError } = await resolution
  if (networkError) drop()
  else setTimeout(drop, HELD)
}

/** Makes sure that the tenant is known. Whoever calls while a resolution is held shares it. */
export async function setAppNoWithLocker({ queryAppNo = '', forceCloudCheck = false } = {}): Promise<void> {
  if (globalData.getAppNoSignalPromise) await globalData.getAppNoSignalPromise
  if (globalData.getAppNoSignalPromise) return
  await holdTenant(useInfoStore().setAppNoFromCloudWhenEmpty({ queryAppNo, forceCloudCheck }))
}
