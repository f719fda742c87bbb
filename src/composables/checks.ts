import { $toast } from '@/common/tools/toast'

/**
 * In the order in which the user is told: the first that holds is shown, and nothing is sent. `field` is what it is about:
 * the element with that `data-field` comes into sight. Rows that the message calls by their label are found without.
 */
export type Checks = [failed: unknown, message: string, field?: string][]

/** Why something can't be sent as it is. With an empty `field`, it is about none. */
export interface Fault {
  text: string
  field?: string
}

export function firstFault(checks: Checks = []): Fault | undefined {
  const [, text, field] = checks.find(([failed]) => failed) ?? []
  return text === undefined ? undefined : { text, field }
}

/** For what is sent without a form: `if (tellFault(checks)) return` */
export function tellFault(checks?: Checks): boolean {
  const fault = firstFault(checks)
  if (fault) $toast(fault.text)
  return !!fault
}
