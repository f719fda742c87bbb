import { bringUpToDate, type Page } from '@/platform/pages'
import { reported } from '@/platform/reported'

/** Each with whether the page from which it was sent shows something else since. */
const refusals = new WeakMap<object, Promise<boolean> | undefined>()

/** Has the server understood, and said no? Asking again won't help then. */
export const isRefusal = (error: unknown): boolean => refusals.has(error as object)

/**
 * The user knows why. Where something was sent, the other side may have been quicker: everything that its page shows is
 * fetched again.
 */
export function refused<Reason extends object>(reason: Reason, sender?: Page): Reason {
  refusals.set(reason, sender && bringUpToDate(sender))
  return reported(reason)
}

/** Was the other side quicker? Then what the user was asked on the page no longer applies. */
export const isOvertaken = async (error: unknown): Promise<boolean> => !!(await refusals.get(error as object))
