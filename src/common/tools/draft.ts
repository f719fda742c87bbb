import { isEmpty } from './utils'

const isCode = (value: unknown): boolean => /^\d{1,2}$/.test(String(value))

/**
 * A stored record for an editor: what it doesn't say is as in a new one, `empty`. Codes that aren't set may also come as
 * the empty text. `useForm` does it for its draft; records within it are the caller's.
 */
export function overEmpty<Draft extends object>(empty: Draft, stored?: Partial<Draft>): Draft {
  if (!stored || Array.isArray(stored)) return (stored as Draft | undefined) ?? empty
  const said = Object.entries(stored).filter(
    ([name, value]) =>
      value !== undefined && !(value === '' && isCode((empty as Record<string, unknown>)[name])),
  )
  return { ...empty, ...Object.fromEntries(said) }
}

const text = (value: unknown): string => JSON.stringify(value) ?? ''
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && !isEmpty(value) && !Array.isArray(value)

interface Row {
  number?: unknown
  /** There is one for each app in which a code is scanned. */
  conditionType?: unknown
}
/** Which records a list has, if all can be told apart. */
function rowsOf(value: unknown): string | undefined {
  const numbers = Array.isArray(value)
    ? value.map((row: Row | undefined) => row?.conditionType ?? row?.number)
    : []
  return numbers.length && !numbers.some(isEmpty) ? text(numbers) : undefined
}

/**
 * What the user has changed in a record, on top of the record as it is now; `before` is the one that they changed.
 * `clash` hears of each value that somebody else has changed, too: there the user's stays.
 */
export function mergeChanges<Draft>(before: Draft, mine: Draft, now: Draft, clash: () => void): Draft {
  if (text(mine) === text(before)) return now
  if ([before, mine].some((one) => text(one) === text(now))) return mine
  if (isRecord(before) && isRecord(mine) && isRecord(now)) {
    const names = Object.keys({ ...now, ...mine })
    return Object.fromEntries(
      names.map((name) => [name, mergeChanges(before[name], mine[name], now[name], clash)]),
    ) as Draft
  }
  const rows = rowsOf(now)
  if (rows && [before, mine].every((one) => rowsOf(one) === rows)) {
    const [were, are] = [before, mine] as unknown[][]
    return (now as unknown[]).map((row, at) => mergeChanges(were![at], are![at], row, clash)) as Draft
  }
  clash()
  return mine
}
