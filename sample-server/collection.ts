import { nextNumber, page, Refusal, type Answer, type Call, type SampleApi } from './api'
import { now } from './time'
import { note } from './whole'

/*
 * The usual calls for records of one kind. All that a list, its detail page and its editor need, in a file of features/:
 *
 *     serve(api, { owned }) {
 *       const cards = owned('名片', [
 *         { number: '730001', ownerNo: '200001', name: '林小满', status: '0', createTime: daysAgo(2, '18:20') },
 *       ])
 *       cards.serve(api, {
 *         list: '/card/list',
 *         detail: '/card/info',
 *         save: '/card/edit', // adds one, or changes that of the sent `number`
 *         delete: '/card/delete', // `number`, `numbers` or `numberList`
 *         needs: operator, // without these fields, each of the calls is refused
 *         required: ['name'], // without these, nothing is saved
 *         same: ['status'], // conditions of the list; for more see ListOptions
 *         search: { 0: 'number', 1: 'name' },
 *         time: 'createTime',
 *       })
 *       api.post('/card/check', ['number'], cards.change((card, { text }) => ({ status: text('status') })))
 *     }
 *
 * - Whose each path is stands in offices.ts: without that, it is refused.
 * - Records that are `owned` are shown to their owner, to those above it, and to their `customerNo`, and only these change
 *   them; new ones belong to whoever the call is about. What holds beyond that is said once, beside the rows:
 *
 *       owned('借款', loans, {
 *         parties: ['customerNo', 'lenderNo'], // whose it is
 *         seenBy: ({ status }) => status === 0, // who sees it, too
 *         changedBy: (_, call) => entities.runs(call), // who works on it, too
 *         fixed: ['status'], // no form changes it
 *         steps: { status: { 0: [1, 2], 1: [2] } }, // all else is refused: the record has moved on
 *       })
 *
 * - A handler of its own asks for the record by `loans.own(call)` or `loans.seen(call)`, and changes it by `loans.set(…)`:
 *   so the rules hold there, too. `find` and `get` are for what the server itself looks up.
 * - What nobody owns is a `new Collection(…)`; what a second feature needs stands in records.ts.
 * - Money and points move by `trade`, for what is sold and settled, or else by `ledger`: on all sides, and whatever shows
 *   an amount reads it there.
 * - A refusal: `throw new Refusal('库存不足')`. It leaves all records as they were, so that nothing is checked in advance;
 *   what ends in a later call, as payments by other apps do, looks its records up again there.
 *   Who asks: `people.loggedIn(call)`. Times: `daysAgo(2, '18:20')`.
 * - Play a change of state only where a second page shows it, and draw pictures only where a page would look empty.
 */

export interface Row {
  number: string
  /** The entity whose record it is. */
  ownerNo?: string
  /** Who sees it, too: the buyer of an order of a shop. */
  customerNo?: string
  /** What it stands below, in a tree. */
  parentNo?: string
  updateTime?: string
  /** Who has made it for its owner: it is in their lists, too. */
  makerNo?: string
}

/** Knows whose records a call is about, and whose the caller may see and change. */
export interface Owners {
  /** All for whom the caller may act. */
  theirs: (call: Call) => string[]
  /** The same, and whom they look after. */
  served: (call: Call) => string[]
  /** The first gets new records, and the records of all are shown. The field `by` names them, where it is sent. */
  of: (call: Call, by?: string) => string[]
  /** Whether a record is itself a party that somebody is, or belongs to. */
  holds: (row: Row, entityNo: string) => boolean
  /** An owner as records tell it. */
  infoOf: (entityNo: string) => object | undefined
}

type Field<R> = keyof R & string

/** What holds for records of one kind, whoever asks and whatever is sent. */
export interface Rules<R> {
  /** The fields that say whose it is: `ownerNo` and `customerNo`, if nothing is said. */
  parties?: Field<R>[]
  /** Who sees it, besides: `() => true` is everybody. */
  seenBy?: (row: R, call: Call) => boolean
  /** Who sees and changes it, besides. */
  changedBy?: (row: R, call: Call) => boolean
  /** The field that says whose records a list shows, before those that say who asks. */
  listedBy?: string
  /** Anybody may ask for one of somebody else's. */
  askedFor?: boolean
  /** What only the server sets: `save` leaves it alone. */
  fixed?: Field<R>[]
  /** Which states may follow which: `{ status: { 0: [1, 2], 1: [2] } }`. */
  steps?: { [field in Field<R>]?: Record<string, (number | string)[]> }
}
/** Fields by the names that calls know them by: a list where both are the same, or else `{ type: 'cardType' }`. */
type Named<R> = Field<R>[] | { [field in Field<R>]?: string }

export interface ListOptions<R> {
  /** Fields that have to be the same in the record, when the call has them. */
  same?: Named<R>
  /** Fields that have to contain what the call says. */
  contains?: Named<R>
  /** Where a typed text is looked for: in these fields, or in that of the chosen `searchType`. */
  search?: Field<R>[] | Record<string, Field<R>>
  /** What lies between `startTime` and `endTime`; or `{ joinTime: ['joinStartTime', 'joinEndTime'] }`, as many as there are. */
  time?: Field<R> | { [field in Field<R>]?: [from: string, to: string] }
  /** Any other condition. */
  where?: (row: R, call: Call) => boolean
  /** The record as this path tells it. */
  show?: (row: R, call: Call) => object
  /** What stands beside the rows, besides their number. */
  beside?: (rows: R[], call: Call) => object
}

/** The usual paths of a collection; what it doesn't have stays away. */
export interface Paths<R> extends ListOptions<R> {
  list?: string
  /** Several, where the server has more than one. */
  detail?: string | string[]
  save?: string | string[]
  delete?: string
  /** Fields without which each of these calls is refused. */
  needs?: string[]
  /** Fields without which nothing is saved. */
  required?: string[]
  /** The field that names a record. */
  by?: string
  /** The record as its detail tells it, where that isn't what lists do. */
  showDetail?: (row: R, call: Call) => object
  /** What is kept of a call that saves; without it, all that was sent. */
  keep?: (call: Call) => object
  /** What a new record has besides. */
  initially?: Partial<R>
}

/* What goes along with most calls, and belongs to no record. */
const NO_FIELD =
  /^(_.*|makerNo|ownerNo|operated?Entity(Type|No)|ownerEntity(Type|No)|executionType|background)$/

const text = (value: unknown): string => (value === undefined || value === null ? '' : String(value))

/** Records of one kind, and the answers to the usual calls for them. */
export class Collection<R extends Row> {
  private readonly all: R[]
  private readonly rules: Rules<Row>
  private readonly parties: string[]

  constructor(
    private readonly name: string,
    rows: R[],
    private readonly owners?: Owners,
    rules: Rules<R> = {},
  ) {
    this.all = structuredClone(rows)
    this.rules = rules as unknown as Rules<Row>
    this.parties = [...(rules.parties ?? ['ownerNo', 'customerNo']), 'makerNo']
  }

  get rows(): R[] {
    return note(this.all)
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

  /** Whether a record is another one, or stands somewhere below it. */
  isIn = (number = '', whole: string): boolean =>
    !!number && (number === whole || this.isIn(this.find(number)?.parentNo, whole))

  /** Takes records away, with all that stands below them. */
  drop = (...numbers: string[]): void => {
    const below = this.rows.filter(({ parentNo = '' }) => numbers.includes(parentNo))
    if (below.length) this.drop(...below.map(({ number }) => number))
    this.rows.splice(0, Infinity, ...this.rows.filter(({ number }) => !numbers.includes(number)))
  }

  /** Refuses what can't happen to a record where it is now: see `steps`. */
  check(row: R, fields: object): void {
    for (const [field, steps] of Object.entries(this.rules.steps ?? {}))
      if (field in fields) {
        const [from, to] = [row, fields].map((one) => text(one[field as never]))
        if (!steps[from!]?.map(String).includes(to!))
          throw new Refusal(`${this.name}状态已变化，请刷新后查看`)
      }
  }

  set(row: R, fields: object): R {
    this.check(row, fields)
    return this.put(row, fields)
  }

  private put(row: R, fields: Partial<Row>): R {
    const { parentNo = '', ownerNo = '' } = fields
    if (this.isIn(parentNo, row.number) || this.owners?.holds(row, ownerNo))
      throw new Refusal('不能移动到自身或其下级')
    return Object.assign(row, fields, { number: row.number, updateTime: now() })
  }

  /* ---- for whom ---- */

  private belongsTo(row: R, parties?: string[], fields: string[] = this.parties): boolean {
    return !parties || fields.some((field) => parties.includes(text(row[field as Field<R>])))
  }

  /** Those that lists show to whoever calls. */
  shownTo = (call: Call): R[] => {
    const { seenBy, changedBy, listedBy } = this.rules
    const parties = this.owners?.of(call, listedBy)
    return this.rows.filter(
      (row) => this.belongsTo(row, parties) || seenBy?.(row, call) || changedBy?.(row, call),
    )
  }

  /** The record that a call names, if the caller may see it. */
  seen = (call: Call, by = 'number'): R => {
    const row = this.get(call.text(by))
    return this.rules.seenBy?.(row, call) ? row : this.own(call, by)
  }

  /** The record that a call names, if the caller may act for whom it belongs to: for one of these fields, if some are named. */
  own = (call: Call, by = 'number', ...as: Field<R>[]): R => this.allow(call, this.get(call.text(by)), ...as)

  /** The same for a record that was found. */
  allow(call: Call, row: R, ...as: Field<R>[]): R {
    const isTheirs = this.belongsTo(row, this.owners?.theirs(call), as.length ? as : this.parties)
    if (isTheirs || this.rules.changedBy?.(row, call)) return row
    throw new Refusal(`你没有权限操作该${this.name}`)
  }

  /* ---- answers ---- */

  /** All that a list, its detail page and its editor call. */
  serve = (api: SampleApi, paths: Paths<R>): this => {
    const { list, detail = [], save = [], needs = [], required = [], by } = paths
    const { show, showDetail = show, keep, initially } = paths
    if (list) api.get(list, needs, this.list(paths))
    for (const path of [detail].flat()) api.get(path, [by ?? 'number', ...needs], this.detail(showDetail, by))
    for (const path of [save].flat())
      api.post(path, [...required, ...needs], this.save(keep, by, initially), this.name)
    if (paths.delete) api.post(paths.delete, needs, this.delete(by))
    return this
  }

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
    (call: Call): Answer => ({ mdata: this.shown(this.seen(call, by), call, show) })

  /** Changes the record whose number was sent, or adds one. `fields` makes of the call what is kept. */
  save =
    (fields: (call: Call) => object = sentFields, by = 'number', initially: Partial<R> = {}) =>
    (call: Call): Answer => {
      const known = call.text(by) ? this.own(call, by) : undefined
      const [party] = this.parties as [Field<R>]
      const owner = call.text('ownerEntityNo') || (known ? known[party] : this.owners?.of(call)[0])
      const told = { ...fields(call) } as Partial<R>
      for (const field of this.rules.fixed ?? []) delete told[field]
      const kept = { ...(this.owners && { [party]: owner }), ...told } as Partial<R>
      const parties = this.parties.slice(0, -1)
      const wanted = { ...known, ...kept } as R
      const isTheirs =
        this.rules.askedFor ||
        this.belongsTo(wanted, this.owners?.served(call), parties) ||
        this.rules.changedBy?.(wanted, call)
      if (!isTheirs) throw new Refusal(`你没有权限为该主体保存${this.name}`)
      const saved = known
        ? this.put(known, kept)
        : this.add({ ...initially, ...kept, makerNo: call.text('operateEntityNo') })
      if (isDefault(saved))
        for (const row of this.rows)
          if (row !== saved && row[party] === saved[party] && isDefault(row))
            Object.assign(row, { defaultFlag: typeof row.defaultFlag === 'boolean' ? false : '0' })
      return { mdata: { number: saved.number } }
    }

  /** Whatever else happens to one record: `orders.change((order) => ({ status: '4' }))`. */
  change =
    (change: (row: R, call: Call) => object | void, by = 'number') =>
    (call: Call): void => {
      const row = this.own(call, by)
      this.set(row, change(row, call) ?? {})
    }

  /** Deletes one record, or those of a list. */
  delete =
    (by = 'number|numbers|numberList') =>
    (call: Call): void => {
      const field = by.split('|').find((name) => call.text(name))
      const sent = field ? call.sent[field] : ''
      const numbers = Array.isArray(sent) ? sent.map(String) : (text(sent).match(/[\w-]+/g) ?? [])
      if (!numbers.length) throw new Refusal(`请选择${this.name}`)
      this.drop(...numbers.map((number) => this.allow(call, this.get(number)).number))
    }

  /** Pages know whose a record is by `entityInfo`. */
  private shown(row: R, call: Call, show: (row: R, call: Call) => object = () => row): object {
    const entityInfo = this.owners?.infoOf(row.ownerNo ?? '')
    const { ownerNo: _, makerNo: __, ...told } = show(row, call) as Partial<Row>
    return { ...(entityInfo && { entityInfo }), ...told }
  }
}

/** Of each owner's records, one is the default: what is saved so takes the place of the other. */
export const isDefault = (row: Row): row is Row & { defaultFlag: unknown } =>
  'defaultFlag' in row && ['1', 'true'].includes(text(row.defaultFlag))

const SEARCH_KINDS = ['searchType', 'conditionType', 'searchNoType']
const SEARCH_TEXTS = ['searchContent', 'conditionValue', 'keyword', 'searchKey', 'searchNo']
const FROM = ['startTime', 'beginTime', 'startTimeStr']
const TO = ['endTime', 'endTimeStr']

function matches<R extends Row>(row: R, call: Call, options: ListOptions<R>): boolean {
  const { same = [], contains = [], search, time = {}, where } = options
  const sent = (...names: string[]) => names.map(call.text).find(Boolean) ?? ''
  const pairs = (named: Named<R>) =>
    (Array.isArray(named) ? named.map((name) => [name, name]) : Object.entries(named)).map(
      ([field, name]) => [text(row[field as Field<R>]), sent(name as string)] as const,
    )
  const sought = sent(...SEARCH_TEXTS)
  const fields = Array.isArray(search) ? search : [search?.[sent(...SEARCH_KINDS)]]
  const ranges =
    typeof time === 'string'
      ? [[time, sent(...FROM), sent(...TO)] as const]
      : Object.entries(time as Record<string, [string, string]>).map(
          ([field, [from, to]]) => [field, sent(from), sent(to)] as const,
        )
  return (
    pairs(same).every(([own, wanted]) => !wanted || own === wanted) &&
    pairs(contains).every(([own, wanted]) => own.includes(wanted)) &&
    (!search || !sought || fields.some((name) => name && text(row[name]).includes(sought))) &&
    ranges.every(([field, from, to]) => isWithin(text(row[field as Field<R>]), from, to)) &&
    (!where || where(row, call))
  )
}

/** Does a time lie in a range whose ends are in it? They may be whole days or months, or missing. */
export const isWithin = (time: string, from: string, to: string): boolean =>
  (!from && !to) || (!!time && time >= from && (!to || time.slice(0, to.length) <= to))

/** The fields of a call that are the record's own. What a form sends as JSON text is kept as what it says. */
export const sentFields = ({ sent, isForm }: Call): object =>
  Object.fromEntries(
    Object.entries(sent)
      .filter(([name]) => !NO_FIELD.test(name))
      .map(([name, value]) => [name, isForm ? structured(value) : value]),
  )

function structured(value: unknown): unknown {
  if (typeof value !== 'string' || !/^[[{]/.test(value)) return value
  try {
    return JSON.parse(value) as unknown
  } catch {
    return value
  }
}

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
