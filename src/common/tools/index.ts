import { makePhoneCall } from './call'
import { isNullOrUndefined, regular, restart, valueToFixedDigtal } from './utils'

/** The utilities that templates reach. */
export const $tools = { isNullOrUndefined, makePhoneCall, restart, valueToFixedDigtal, regular }
