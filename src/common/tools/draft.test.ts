import { expect, it } from 'vitest'
import { withChanges } from './draft'

const before = { name: '茶', owner: { no: '1', name: '甲' }, tags: ['热'] }

it.each<[string, object, object, object]>([
  [
    'what others have changed',
    { ...before, name: '绿茶' },
    { ...before, tags: ['冷'] },
    { ...before, name: '绿茶', tags: ['冷'] },
  ],
  [
    'what others have changed in the same record',
    { ...before, owner: { no: '1', name: '乙' } },
    { ...before, owner: { no: '2', name: '甲' } },
    { ...before, owner: { no: '2', name: '乙' } },
  ],
  [
    'what isn’t stored',
    { ...before, owner: { no: '1', name: '乙' } },
    { name: '茶' },
    { name: '茶', owner: { name: '乙' } },
  ],
  [
    'one list, whole',
    { ...before, tags: ['热', '冰'] },
    { ...before, tags: ['温', '热'] },
    { ...before, tags: ['热', '冰'] },
  ],
])('puts what the user has changed over %s', (_, mine, now, merged) => {
  expect(withChanges<object>(before, mine, now)).toEqual(merged)
})
