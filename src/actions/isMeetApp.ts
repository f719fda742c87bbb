import { getRecord } from '@/common/api/base'
import { isOn, type Flag } from '@/common/codes'

/** Whether the tenant's app runs the club; one that doesn't answer counts as one that doesn't. */
export async function isMeetApp(): Promise<boolean> {
  const app = await getRecord<{ isVostrelApp: Flag }>('/app/isVostrelApp', {}, { background: true }).catch(
    () => undefined,
  )
  return isOn(app?.isVostrelApp)
}
