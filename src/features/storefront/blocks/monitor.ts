import { useInfoStore } from '@/store/selfShop/info'
import { useStatusStore } from '@/store/selfShop/status'

/** Monitoring shows users what concerns them as customers; the function waits until it is known who they are. */
export function useMonitoredCustomer() {
  let known: Promise<unknown> | undefined

  return async () => {
    known ??= useStatusStore().isLogin()
    try {
      await known
    } catch (error) {
      known = undefined
      throw error
    }
    const { number, customerNo } = useInfoStore().userInfoForSeller as Record<string, string | undefined>
    return {
      operateEntityType: '0',
      operateEntityNo: number,
      operatedEntityType: '7',
      operatedEntityNo: customerNo,
    }
  }
}
