import { bringUpToDate, type Page } from '@/platform/pages'
import { reported } from '@/platform/reported'

const refusals = new WeakSet<object>()
/** By what went wrong: whether the page from which it was sent shows something else since. */
const updates = new WeakMap<object, Promise<boolean>>()

/** Has the server understood, and said no? Asking again won't help then. */
export const isRefusal = (error: unknown): boolean => refusals.has(error as object)

/**
 * Where something was sent, the other side may have been quicker, or it has happened although no answer came: everything that
 * its page shows is fetched again.
 */
export function outdating<Reason extends object>(reason: Reason, sender?: Page): Reason {
  if (sender) updates.set(reason, bringUpToDate(sender))
  return reason
}

/** The user knows why. */
export function refused<Reason extends object>(reason: Reason, sender?: Page): Reason {
  refusals.add(reason)
  return reported(outdating(reason, sender))
}

/** Does the page show something else since? Then what the user was asked on it no longer applies. */
export const isOvertaken = async (error: unknown): Promise<boolean> => !!(await updates.get(error as object))
