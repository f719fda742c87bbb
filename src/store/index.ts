import { getActivePinia } from 'pinia'

/** All state by the names of its stores, to look at. Everybody else imports the store they need. */
export const $store = {
  get state() {
    return getActivePinia()!.state.value
  },
}
