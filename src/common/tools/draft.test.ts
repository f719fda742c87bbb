import { expect, it } from 'vitest'
import { withChanges } from './draft'

const before = {
  name: '茶',
  looks: { size: 1, color: 'red' },
  owner: { type: '3', no: '1' },
  tags: ['热'],
  skus: [
    { no: 'a', price: 1, stock: 9 },
    { no: 'b', price: 2, stock: 9 },
  ],
}
const [a, b] = before.skus as [object, object]
const empty = { name: '', looks: {}, owner: undefined, tags: [], skus: [] }

it.each<[string, object, object, object]>([
  [
    'what others have changed',
    { ...before, name: '绿茶' },
    { ...before, tags: ['冷'] },
    { ...before, name: '绿茶', tags: ['冷'] },
  ],
  [
    'what others have changed in the same record',
    { ...before, looks: { size: 2, color: 'red' } },
    { ...before, looks: { size: 1, color: 'blue' } },
    { ...before, looks: { size: 2, color: 'blue' } },
  ],
  [
    'another choice, whole',
    { ...before, owner: { type: '3', no: '2' } },
    { ...before, owner: { type: '11', no: '1' } },
    { ...before, owner: { type: '3', no: '2' } },
  ],
  [
    'what isn’t stored',
    { ...before, looks: { size: 2, color: 'red' } },
    { name: '茶' },
    { name: '茶', looks: { size: 2 } },
  ],
  [
    'one list, whole',
    { ...before, tags: ['热', '冰'] },
    { ...before, tags: ['温', '热'] },
    { ...before, tags: ['热', '冰'] },
  ],
  [
    'other fields of rows that are told apart, in the order of the user',
    { ...before, skus: [b, { ...a, price: 3 }, { no: 'new' }] },
    { ...before, skus: [{ ...a, stock: 8 }, { ...b, price: 5 }, { no: 'theirs' }] },
    { ...before, skus: [{ ...b, price: 5 }, { ...a, price: 3, stock: 8 }, { no: 'new' }, { no: 'theirs' }] },
  ],
  [
    'another order of rows, and rows that are gone',
    { ...before, skus: [{ ...a, price: 3 }, b] },
    { ...before, skus: [{ no: 'theirs' }, a] },
    { ...before, skus: [{ no: 'theirs' }, { ...a, price: 3 }] },
  ],
])('puts what the user has changed over %s', (_, mine, now, merged) => {
  expect(withChanges<object>(before, mine, now, empty, { skus: 'no' })).toEqual(merged)
})
