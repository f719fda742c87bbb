import { $toast } from './toast'
import { phone } from '@/platform/phone'

export async function makePhoneCall({ phoneNumber }: { phoneNumber?: string | number }): Promise<void> {
  if (!phoneNumber) return $toast({ title: '电话为空', icon: 'error' })
  if (!(await phone.requestPermission('phone'))) return $toast({ title: '请开启拨号权限', icon: 'error' })
  await phone.call(String(phoneNumber)).catch((error) => console.warn('拨打电话失败', error))
}
