/*
 * Checks the SKU table on small tables written as strings: the order of a dimension's values, the
 * order of rows, which rows repeat each other, and what of a server record survives the way from
 * readTable to savedRow. Apart from that last way the tables are built directly, so a dimension
 * may know values that no row has, or miss some that rows do have.
 */
import { expect, it } from 'vitest'
import {
  currentDimensions,
  newDimension,
  newRow,
  readTable,
  repeatedRows,
  savedRow,
  sortTable,
  type SkuTable,
} from './skuTable'

const dimension = (id: string, ...values: string[]) => ({ ...newDimension(id), key: id, values })

/** Rows as "红 L"; "-" is a value that isn't filled in. */
function table(dimensions: SkuTable['dimensions'], ...rows: string[]): SkuTable {
  // The position of a cell picks its dimension, so a row can't have more cells than there are
  // dimensions.
  const valuesIn = (row: string) =>
    Object.fromEntries(row.split(' ').map((value, index) => [dimensions[index]!.id, value.replace('-', '')]))
  return { dimensions, rows: rows.map((row) => newRow({ rowId: row, values: valuesIn(row) })) }
}

// A renamed value counts as new: for 大 at the top there is none above, indexOf gives -1, and it
// goes in at 0, before S.
it.each([
  ['as the rows have them', [], ['红 L', '蓝 S', '红 M'], 'L S M'],
  ['in the order that the seller gave them', ['S', 'L'], ['红 L', '蓝 S'], 'S L'],
  ['a new one after the one above it', ['S', 'L'], ['红 S', '红 M', '红 L'], 'S M L'],
  ['a renamed one in its place', ['L', 'S'], ['红 大', '红 S'], '大 S'],
  ['without those that no row has', ['L', 'S'], ['红 S', '红 -'], 'S'],
])('values of a dimension: %s', (_, known, rows, expected) => {
  const [, size] = currentDimensions(table([dimension('颜色'), dimension('尺码', ...known)], ...rows))
  expect(size!.values.join(' ')).toBe(expected)
})

it('sorts rows by the order of the values, what is not filled in last', () => {
  const dimensions = [dimension('颜色', '红', '蓝'), dimension('尺码', 'S', 'L')]
  const { rows } = sortTable(table(dimensions, '- S', '蓝 L', '红 -', '蓝 S', '红 L'))
  expect(rows.map(({ rowId }) => rowId)).toEqual(['红 L', '红 -', '蓝 S', '蓝 L', '- S'])
})

// Joined by "+", both rows of the second case would read 红+L+S; as JSON lists they stay apart.
it.each([
  [
    ['红 L', '红 S', '红 L', '红 L'],
    ['红 L', '红 L'],
  ],
  [['红+L S', '红 L+S'], []],
  [['- -', '- -', '红 -', '红 -'], []],
])('%j repeats %j', (rows, repeated) =>
  expect(repeatedRows(table([dimension('颜色'), dimension('尺码')], ...rows))).toEqual(repeated),
)

it('keeps price, stock and what else is known of a SKU while its dimensions change', () => {
  const record = {
    skuNoStr: '7',
    priceStr: '12.5',
    stockAmountStr: '3',
    specificationParam: [
      { key: '颜色', value: '红' },
      { key: '尺码', value: 'L' },
    ],
  }
  const { dimensions, rows } = readTable([record], [{ key: '颜色' }, { key: '尺码' }])
  const [color, size] = dimensions
  // Rows hold values by the id: a renamed 尺码 keeps its L, while the id "new" finds nothing and
  // gives ''.
  const changed = [newDimension('new'), { ...size!, key: '大小' }]
  expect(savedRow(rows[0]!, changed)).toMatchObject({
    skuNoStr: '7',
    priceStr: '12.5',
    stockAmountStr: '3',
    skuStr: '+L',
    specificationParam: [
      { key: '规格', value: '' },
      { key: '大小', value: 'L' },
    ],
  })
  expect(savedRow(rows[0]!, [size!, color!]).skuStr).toBe('L+红')
})
