import { browserPhone } from './browser'
import type { Phone } from './types'

export { configureMap } from './map'
export * from './types'

/** The phone under the app. In a browser each service uses the web's own means, or says that there is none. */
export const phone: Phone = { ...browserPhone }

/** Puts something else in the phone's place, such as the simulator. */
export function usePhone(services: Partial<Phone>): void {
  Object.assign(phone, services)
}
