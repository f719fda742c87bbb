import { $nRouter, Mode } from '@/common/tools/router'
import { globalData } from './globalData'
import { tenant } from './owner'
import { useInfoStore } from './modules/info'

const HELD = 3000

interface TenantChoice {
  /** Of the link that opened the app or the page. */
  queryAppNo?: string
  forceCloudCheck?: boolean
}

/** The number that came with the link of the held resolution. */
let askedFor = ''

/**
 * Finds out the tenant, after the resolution that is held, if any. The new one is held at once, while it is pending
 * and 3 s longer; one that found no network is dropped as soon as that is known.
 */
export async function resolveTenant(choice: TenantChoice): Promise<void> {
  const resolve = () => useInfoStore().setAppNoFromCloudWhenEmpty(choice)
  const before = globalData.getAppNoSignalPromise
  const resolution = before ? before.then(resolve) : resolve()
  globalData.getAppNoSignalPromise = resolution
  askedFor = choice.queryAppNo ?? ''
  const known = tenant()
  const holds = !!known && (!askedFor || askedFor === known)
  globalData.tenantAwaited = holds ? undefined : resolution
  const drop = () => {
    if (globalData.getAppNoSignalPromise === resolution) globalData.getAppNoSignalPromise = undefined
    if (globalData.tenantAwaited === resolution) globalData.tenantAwaited = undefined
  }
  const { networkError } = await resolution
  // Nobody has waited: what is on screen belongs to the tenant of last time.
  if (holds && tenant() !== known) void $nRouter.push($nRouter.currentUrl(), null, Mode.relaunch)
  if (networkError) drop()
  else setTimeout(drop, HELD)
}

/**
 * Makes sure that the tenant is known. Whoever calls while a resolution is held shares it, unless their link asks
 * for another tenant.
 */
export async function setAppNoWithLocker(choice: TenantChoice = {}): Promise<void> {
  const held = globalData.getAppNoSignalPromise
  if (held && (!choice.queryAppNo || choice.queryAppNo === askedFor)) {
    await held
    if (globalData.getAppNoSignalPromise) return
  }
  await resolveTenant(choice)
}
