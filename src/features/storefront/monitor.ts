import { useInfoStore } from '@/store/selfShop/info'
import { useStatusStore } from '@/store/selfShop/status'

/** Monitoring shows users what concerns them as customers. */
export function monitoredCustomer() {
  const { number, customerNo } = useInfoStore().userInfoForSeller as { number?: string; customerNo?: string }
  return {
    operateEntityType: '0',
    operateEntityNo: number,
    operatedEntityType: '7',
    operatedEntityNo: customerNo,
  }
}

/** Loads a list once it is known whose it is. */
export async function whenKnown(load: () => Promise<void>): Promise<void> {
  await useStatusStore().isLogin()
  await load()
}
