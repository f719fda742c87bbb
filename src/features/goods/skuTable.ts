import { newId } from '@/common/tools/utils'
import type { Checks } from '@/composables/checks'
import type { GoodsPicture, SkuRecord, Specification } from './goods'

/** What SKUs differ in: "颜色". Its values are those of the rows, in the order in which customers find them. */
export interface Dimension {
  id: string
  key: string
  values: string[]
}

/** One SKU. Besides what is edited, it has what else the server knows of it. */
export interface SkuRow {
  rowId: string
  /** A new one has none. */
  skuNoStr?: string
  /** By the dimension. */
  values: Record<string, string>
  priceStr: string
  /** As the server has it: customers go on buying. */
  stockAmountStr: string
  /** As it has been entered. */
  newStock?: string
  itemNo: string
  weightStr: string
  volumeStr: string
  openTypeStr: string
  previewPicInfo: GoodsPicture | ''
  [field: string]: unknown
}

export interface SkuTable {
  dimensions: Dimension[]
  rows: SkuRow[]
}

export const newDimension = (id = `规格${newId()}`): Dimension => ({ id, key: '规格', values: [] })
export const newTable = (): SkuTable => ({ dimensions: [newDimension('规格0')], rows: [] })
export const newRow = (fields: Partial<SkuRow> = {}): SkuRow => ({
  rowId: newId(),
  values: {},
  priceStr: '',
  stockAmountStr: '',
  itemNo: '',
  weightStr: '',
  volumeStr: '',
  openTypeStr: '0',
  previewPicInfo: '',
  ...fields,
})

/** Goods with a single SKU may do without dimensions; two have to differ in something. */
export function addRow(table: SkuTable): SkuRow {
  if (table.rows.length && !table.dimensions.length) table.dimensions.push(newDimension('规格0'))
  const row = newRow()
  table.rows.push(row)
  return row
}

export const valuesOf = ({ values }: SkuRow, dimensions: Dimension[]): string[] =>
  dimensions.map(({ id }) => values[id] ?? '')

/** "红+L" */
export const textOf = (row: SkuRow, dimensions: Dimension[]): string => valuesOf(row, dimensions).join('+')

/** The dimensions with the values that the rows have now: known ones in their order, new ones where they came in. */
export const currentDimensions = ({ dimensions, rows }: SkuTable): Dimension[] =>
  dimensions.map((dimension) => {
    const used = [...new Set(rows.map(({ values }) => values[dimension.id] ?? ''))].filter(Boolean)
    const values = dimension.values.filter((value) => used.includes(value))
    used.forEach((value, index) => {
      if (!values.includes(value)) values.splice(values.indexOf(used[index - 1] ?? '') + 1, 0, value)
    })
    return { ...dimension, values }
  })

/** Puts the rows in the order of their values; those without one come last. */
export function sortTable(table: SkuTable): SkuTable {
  const dimensions = currentDimensions(table)
  const places = dimensions.map(({ id, values }) => ({
    id,
    at: new Map(values.map((value, index) => [value, index])),
  }))
  const placeOf = (row: SkuRow) => places.map(({ id, at }) => at.get(row.values[id] ?? '') ?? at.size)
  const rows = table.rows
    .map((row) => ({ row, place: placeOf(row) }))
    .sort((one, other) => {
      const index = one.place.findIndex((place, index) => place !== other.place[index])
      return index < 0 ? 0 : one.place[index]! - other.place[index]!
    })
    .map(({ row }) => row)
  return { dimensions, rows }
}

/** The first two rows that have the same values. */
export function repeatedRows({ dimensions, rows }: SkuTable): string[] {
  const known = new Map<string, string>()
  for (const row of rows) {
    const values = valuesOf(row, dimensions)
    if (!values.every(Boolean)) continue
    const key = JSON.stringify(values)
    if (known.has(key)) return [known.get(key)!, row.rowId]
    known.set(key, row.rowId)
  }
  return []
}

export const stockOf = ({ newStock, stockAmountStr }: SkuRow): string => newStock ?? stockAmountStr

/** What a row has to have before it can be saved. */
const lacks = {
  value: (row: SkuRow, dimensions: Dimension[]) => !valuesOf(row, dimensions).every(Boolean),
  stock: (row: SkuRow) => !stockOf(row),
}

/** About the first row that lacks it. */
export function neededInRows(
  what: keyof typeof lacks,
  { dimensions, rows }: SkuTable,
  message: string,
): Checks[number] {
  const row = rows.find((row) => lacks[what](row, dimensions))?.rowId
  return [row, message, row]
}
export function differentRows(table: SkuTable): Checks[number] {
  const [row] = repeatedRows(table)
  return [row, '规格设置重复', row]
}

/* ---- as the server knows them ---- */

function readValues({ specificationParam }: SkuRecord, dimensions: Dimension[]): Record<string, string> {
  const entries = specificationParam ?? []
  return Object.fromEntries(
    dimensions.map(({ id, key }, index) => {
      const entry = entries[index]?.key === key ? entries[index] : entries.find((one) => one.key === key)
      return [id, entry?.value ?? '']
    }),
  )
}

const text = (value: unknown): string => String(value ?? '')

export function readTable(records: SkuRecord[], specifications: Specification[]): SkuTable {
  const dimensions = specifications.map(({ key, valueList }, index) => ({
    id: `${key}${index}`,
    key,
    values: (valueList ?? []).map(({ value }) => value),
  }))
  const rows = records.map((record, index) => ({
    ...record,
    ...newRow({
      rowId: record.skuNoStr || `${index}`,
      values: readValues(record, dimensions),
      priceStr: text(record.priceStr),
      stockAmountStr: text(record.stockAmountStr),
      itemNo: text(record.itemNo),
      weightStr: text(record.weightStr),
      volumeStr: text(record.volumeStr),
      openTypeStr: text(record.openTypeStr) || '0',
      previewPicInfo: record.previewPicInfo || '',
    }),
  }))
  return sortTable({ dimensions, rows })
}

/** Finds the rows that records name by their values. */
export function findRows(records: SkuRecord[], { dimensions, rows }: SkuTable): string[] {
  const keyOf = (values: Record<string, string>) =>
    JSON.stringify(dimensions.map(({ id }) => values[id] ?? ''))
  const wanted = new Set(records.map((record) => keyOf(readValues(record, dimensions))))
  return rows.filter(({ values }) => wanted.has(keyOf(values))).map(({ rowId }) => rowId)
}

export const savedSpecifications = (table: SkuTable): Specification[] =>
  currentDimensions(table).map(({ id, key, values }) => ({
    id,
    key,
    valueList: values.map((value) => ({ value })),
  }))

export function savedRow(sku: SkuRow, dimensions: Dimension[]): SkuRecord {
  const { rowId: _, newStock: __, values, ...row } = sku
  const specificationParam = dimensions.map(({ id, key }) => ({ id, key, value: values[id] ?? '' }))
  return {
    previewPicUrl: '',
    ...row,
    stockAmountStr: stockOf(sku),
    specificationParam,
    specificationParamInfo: specificationParam.map(({ key, value }) => `${key}:${value}`).join(''),
    skuStr: specificationParam.map(({ value }) => value).join('+'),
  }
}
