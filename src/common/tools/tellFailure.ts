import type { PhoneError } from '@/platform/phone'
import { reported } from '@/platform/reported'
import { $toast } from './toast'

/** Says why the phone couldn't, unless the user has changed their mind: `await phone.scanCode().catch(tellFailure)` */
export function tellFailure({ reason, message }: PhoneError): undefined {
  if (reason !== 'cancelled') $toast(message)
}

/** Says why the phone couldn't, and fails, as callers can't go on without: `return phone.scanCode().catch(tellAndFail)` */
export function tellAndFail(error: PhoneError): never {
  tellFailure(error)
  throw reported(error)
}
