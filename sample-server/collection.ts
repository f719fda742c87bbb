import { nextNumber, page, Refusal, type Answer, type Call } from './api'
import { now } from './time'

export interface Row {
  number: string
  /** The entity whose record it is. */
  ownerNo?: string
  /** Who sees it, too: the buyer of an order of a shop. */
  customerNo?: string
  /** What it stands below, in a tree. */
  parentNo?: string
}

/** Knows whose records a call is about. */
export interface Owners {
  /** The first gets new records, and the records of all are shown. */
  of: (call: Call) => string[]
  /** An owner as records tell it. */
  infoOf: (entityNo: string) => object | undefined
}

export interface ListOptions<R> {
  /** Fields that have to be the same in the record, when the call has them. */
  same?: (keyof R & string)[]
  /** Where a typed text is looked for: in these fields, or in that of the chosen `searchType`. */
  search?: (keyof R & string)[] | Record<string, keyof R & string>
  /** The field that lies between `startTime` and `endTime`. */
  time?: keyof R & string
  /** Any other condition. */
  where?: (row: R, call: Call) => boolean
  /** The record as this path tells it. */
  show?: (row: R, call: Call) => object
  /** What stands beside the rows, besides their number. */
  beside?: (rows: R[], call: Call) => object
}

/* What goes along with most calls, and belongs to no record. */
const NO_FIELD = /^(operated?Entity(Type|No)|ownerEntity(Type|No)|executionType|background)$/

const text = (value: unknown): string => (value === undefined || value === null ? '' : String(value))

/**
 * Records of one kind, and the answers to the usual calls for them:
 *
 *     api.get('/tag/list', ['pageNo'], tags.list({ same: ['status'], search: ['name'] }))
 */
export class Collection<R extends Row> {
  readonly rows: R[]

  constructor(
    private readonly name: string,
    rows: R[],
    private readonly owners?: Owners,
  ) {
    this.rows = structuredClone(rows)
  }

  /* ---- for other features ---- */

  find = (number: string): R | undefined => this.rows.find((row) => row.number === number)

  get = (number: string): R => {
    const row = this.find(number)
    if (!row) throw new Refusal(`${this.name}不存在`)
    return row
  }

  add = (fields: Partial<R>): R => {
    const row = { createTime: now(), updateTime: now(), ...fields, number: nextNumber() } as unknown as R
    this.rows.unshift(row)
    return row
  }

  /** Takes records away, with all that stands below them. */
  drop = (...numbers: string[]): void => {
    const below = this.rows.filter(({ parentNo = '' }) => numbers.includes(parentNo))
    if (below.length) this.drop(...below.map(({ number }) => number))
    this.rows.splice(0, Infinity, ...this.rows.filter(({ number }) => !numbers.includes(number)))
  }

  /** Those that lists show to whoever calls. */
  shownTo = (call: Call): R[] => {
    const owners = this.owners?.of(call)
    const isTheirs = (number = '') => !!owners?.includes(number)
    return owners
      ? this.rows.filter(({ ownerNo, customerNo }) => isTheirs(ownerNo) || isTheirs(customerNo))
      : this.rows
  }

  /* ---- answers ---- */

  /** Rows, a page of them if the call names one, and how many there are under each name that pages know. */
  list =
    (options: ListOptions<R> = {}) =>
    (call: Call): Answer => {
      const found = this.shownTo(call).filter((row) => matches(row, call, options))
      const rows = call.text('pageNo') || call.text('page') ? page(call, found) : found
      const total = found.length
      return {
        ldata: rows.map((row) => this.shown(row, call, options.show)),
        mdata: { total, totalCount: total, totalNum: total, ...options.beside?.(found, call) },
      }
    }

  /** The record whose number stands in the field `by`. */
  detail =
    (show?: (row: R, call: Call) => object, by = 'number') =>
    (call: Call): Answer => ({ mdata: this.shown(this.get(call.text(by)), call, show) })

  /** Changes the record whose number was sent, or adds one. `fields` makes of the call what is kept. */
  save =
    (fields: (call: Call) => object = sentFields, by = 'number') =>
    (call: Call): Answer => {
      const known = call.text(by) ? this.get(call.text(by)) : undefined
      const ownerNo = call.text('ownerEntityNo') || (known ? known.ownerNo : this.owners?.of(call)[0])
      const kept = { ...fields(call), ...(this.owners && { ownerNo }) } as Partial<R>
      const { number } = known
        ? Object.assign(known, kept, { number: known.number, updateTime: now() })
        : this.add(kept)
      return { mdata: { number } }
    }

  /** Whatever else happens to one record: `orders.change((order) => ({ status: '4' }))`. */
  change =
    (change: (row: R, call: Call) => object | void, by = 'number') =>
    (call: Call): void => {
      const row = this.get(call.text(by))
      Object.assign(row, change(row, call), { updateTime: now() })
    }

  /** Deletes one record, or those of a list. */
  delete =
    (by = 'number|numbers|numberList') =>
    (call: Call): void => {
      const field = by.split('|').find((name) => call.text(name))
      const sent = field ? call.sent[field] : ''
      const numbers = Array.isArray(sent) ? sent.map(String) : (text(sent).match(/[\w-]+/g) ?? [])
      if (!numbers.length) throw new Refusal(`请选择${this.name}`)
      this.drop(...numbers.map((number) => this.get(number).number))
    }

  private shown(row: R, call: Call, show: (row: R, call: Call) => object = () => row): object {
    const entityInfo = this.owners?.infoOf(row.ownerNo ?? '')
    return { ...(entityInfo && { entityInfo }), ...show(row, call) }
  }
}

function matches<R extends Row>(row: R, call: Call, options: ListOptions<R>): boolean {
  const { same = [], search, time, where } = options
  const sought = ['searchContent', 'keyword', 'searchKey'].map(call.text).find(Boolean)
  const fields = Array.isArray(search) ? search : [search?.[call.text('searchType')]]
  const [from, to] = [call.text('startTime'), call.text('endTime')]
  const at = time ? text(row[time]) : ''
  return (
    same.every((name) => !call.text(name) || call.text(name) === text(row[name])) &&
    (!search || !sought || fields.some((name) => name && text(row[name]).includes(sought))) &&
    (!time || ((!from || at >= from) && (!to || at <= (to.length > 10 ? to : `${to} 23:59:59`)))) &&
    (!where || where(row, call))
  )
}

/** The fields of a call that are the record's own. */
export const sentFields = ({ sent }: Call): object =>
  Object.fromEntries(Object.entries(sent).filter(([name]) => !NO_FIELD.test(name)))

/** Records with their `parentNo` as a tree: the children of each stand in its field `children`. */
export const treeOf = <R extends Row>(
  rows: R[],
  children: string,
  show: (row: R) => object = (row) => row,
  parentNo = '',
): object[] =>
  rows
    .filter((row) => (row.parentNo ?? '') === parentNo)
    .map((row) => ({ ...show(row), [children]: treeOf(rows, children, show, row.number) }))
