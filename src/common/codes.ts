/**
 * Codes travel as numbers or as texts; "3" and 3 are the same code everywhere. A table is a record from code to
 * label, or a list of rows where the order or more than the label matters.
 */
export type Code = string | number

export interface CodeRow {
  value: string
  label: string
  /** Still named where it occurs, no longer offered for choice. */
  retired?: boolean
}

export type CodeTable = Readonly<Record<Code, string>> | readonly CodeRow[]

const isList = (table: CodeTable): table is readonly CodeRow[] => Array.isArray(table)

export const sameCode = (one: unknown, other: unknown): boolean => String(one ?? '') === String(other ?? '')

export const isOneOf = (code: unknown, codes: readonly unknown[] | null | undefined): boolean =>
  !!codes?.some((one) => sameCode(one, code))

export const rowOf = <Row extends CodeRow>(list: readonly Row[], code: unknown): Row | undefined =>
  list.find((row) => sameCode(row.value, code))

/** What a table has for a code, which may come with a link: every record has a "constructor". */
export const entryOf = <Value>(table: Readonly<Record<Code, Value>> | undefined, code: unknown) =>
  table && Object.hasOwn(table, String(code)) ? table[String(code)] : undefined

/** The empty text for a code that the table doesn't know. */
export const labelOf = (table: CodeTable, code: unknown): string =>
  (isList(table) ? rowOf(table, code)?.label : entryOf(table, code)) ?? ''

/** What a picker offers. */
export function optionsOf(table: CodeTable): CodeRow[] {
  if (isList(table)) return table.filter((row) => !row.retired)
  return Object.entries(table).map(([value, label]) => ({ value, label }))
}

/** For filters: first of all, no condition. */
export const withAll = (table: CodeTable): CodeRow[] => [{ value: '', label: '全部' }, ...optionsOf(table)]

/** A switch, as the server writes it: "1" and "0", 1 and 0, or true and false. */
export type Flag = string | number | boolean | null | undefined

export const isOn = (flag: Flag): boolean => flag === true || flag === 'true' || String(flag ?? '') === '1'
