import type { PhoneError } from '@/platform/phone'
import { $toast } from './toast'

/** Says why the phone couldn't, unless the user has changed their mind: `await phone.scanCode().catch(tellFailure)` */
export function tellFailure({ reason, message }: PhoneError): undefined {
  if (reason !== 'cancelled') $toast(message)
}
