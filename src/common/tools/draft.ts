import { fileOf } from './picture'
import { isEmpty } from './utils'

const isCode = (value: unknown): boolean => /^\d{1,2}$/.test(String(value))

type Fields = Record<string, unknown>
const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const sorted = (_: string, value: unknown): unknown =>
  isRecord(value)
    ? Object.fromEntries(Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1)))
    : value
const text = (value: unknown): string => JSON.stringify(value, sorted) ?? ''
/** In whatever order their fields come. */
export const isSame = (one: unknown, other: unknown): boolean => text(one) === text(other)
/** The same between two answers: a server that signs its files does so anew in each. */
export const isAsBefore = (one: unknown, other: unknown): boolean => fileOf(text(one)) === fileOf(text(other))

/** A record as the server has it: any field may be missing, also in records within it. */
export type Stored<Value> = Value extends readonly unknown[]
  ? Value
  : Value extends object
    ? { [Name in keyof Value]?: Stored<Value[Name]> }
    : Value

/**
 * A stored record for the fields of a form to bind to: what it doesn't say is as in a new one, `empty`, also in records within
 * it. Codes that aren't set may also come as the empty text. `useForm` does it for its draft.
 */
export function overEmpty<Draft extends object>(empty: Draft, stored?: Stored<Draft>): Draft {
  if (!isRecord(stored) || !isRecord(empty)) return (stored as Draft | undefined) ?? empty
  const filled: Fields = { ...empty }
  for (const [name, value] of Object.entries(stored)) {
    const usual = filled[name]
    if (value === undefined || (value === '' && isCode(usual))) continue
    filled[name] = isRecord(usual) && isRecord(value) ? overEmpty(usual, value) : value
  }
  return filled as Draft
}

/**
 * Three-way merge: a record as it is `now`, with the changes that lead from `before` to `mine`, and no other. In a conflict, `mine`
 * stays. A list is one value.
 */
export function withChanges<Value>(
  before: Value,
  mine: Value,
  now: Value | undefined,
  isUnchanged = isSame,
): Value {
  if (isUnchanged(before, mine)) return now as Value
  if (!isRecord(before) || !isRecord(mine) || !(isRecord(now) || isEmpty(now))) return mine
  const present: Fields = { ...(now as Fields | undefined) }
  const names = Object.keys({ ...present, ...mine })
  return Object.fromEntries(
    names.map((name) => [name, withChanges(before[name], mine[name], present[name], isUnchanged)]),
  ) as Value
}
