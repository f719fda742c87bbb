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
/** Do two values say the same, in whatever order their fields come? */
export const isSame = (one: unknown, other: unknown): boolean => text(one) === text(other)
/** Do two answers say the same? A server that signs its files does so anew in each. */
export const isAsBefore = (one: unknown, other: unknown): boolean => fileOf(text(one)) === fileOf(text(other))

/** A record as the server has it: any field may be missing, also in records within it. */
export type Stored<Value> = Value extends readonly unknown[]
  ? Value
  : Value extends object
    ? { [Name in keyof Value]?: Stored<Value[Name]> }
    : Value

/** The name of a field, or of one within it, as in `plan.startTime`. */
export type Field<Draft> = {
  [Name in keyof Draft & string]: Name | `${Name}.${string}`
}[keyof Draft & string]

export const fieldOf = (record: unknown, field: string): unknown =>
  field.split('.').reduce((value, name) => (value as Fields | undefined)?.[name], record)

export function setField(record: object, field: string, value: unknown): void {
  const [, within, name] = /^(?:(.*)\.)?(.*)$/.exec(field)!
  Object.assign((within ? fieldOf(record, within) : record) as object, { [name!]: value })
}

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

/** Lists whose rows are merged one by one, by their name, each with the field that tells its rows apart. */
export type RowsBy = Readonly<Record<string, string>>

/**
 * Three-way merge: a record as it is `now`, with the changes that lead from `before` to `mine`, and no other. In a conflict, `mine`
 * stays. It goes by the fields that `empty` has, also in records within it; anything else is one value, such as a list, or an
 * entity that has been chosen.
 */
export function withChanges<Value>(
  before: Value,
  mine: Value,
  now: Value | undefined,
  empty: unknown,
  rowsBy: RowsBy = {},
  isUnchanged = isSame,
): Value {
  if (isUnchanged(before, mine)) return now as Value
  if (!isRecord(empty) || !isRecord(before) || !isRecord(mine) || !(isRecord(now) || isEmpty(now)))
    return mine
  const present: Fields = { ...(now as Fields | undefined) }
  const merged = (name: string) => {
    const versions: [unknown, unknown, unknown] = [before[name], mine[name], present[name]]
    const id = rowsBy[name]
    return id && versions.every(Array.isArray)
      ? rowsWithChanges(versions, id, isUnchanged)
      : withChanges(...versions, empty[name], rowsBy, isUnchanged)
  }
  const names = Object.keys({ ...present, ...mine })
  return Object.fromEntries(names.map((name) => [name, merged(name)])) as Value
}

/** What either has removed is gone. The order is that of `mine`, unless only others have changed it. */
function rowsWithChanges(versions: unknown[][], id: string, isUnchanged: typeof isSame): unknown[] {
  const [before, mine, now] = versions.map((rows) => new Map((rows as Fields[]).map((row) => [row[id], row])))
  const isLeft = (key: unknown) => !before!.has(key) || (mine!.has(key) && now!.has(key))
  const first = isSame([...before!.keys()], [...mine!.keys()]) ? now : mine
  const keys = new Set([first, mine, now].flatMap((rows) => [...rows!.keys()]))
  return [...keys]
    .filter(isLeft)
    .map((key) => withChanges(before!.get(key), mine!.get(key), now!.get(key), {}, {}, isUnchanged))
}
