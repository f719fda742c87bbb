import { asUserForCustomer } from '@/store/acting'
import type { OperateEntity } from '@/store/entities'
import { currentCustomer } from '@/store/session'

/** Monitoring shows users what concerns them as customers. */
export async function monitoredCustomer(): Promise<OperateEntity> {
  await currentCustomer()
  return asUserForCustomer()
}
