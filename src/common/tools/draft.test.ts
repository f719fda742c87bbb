import { expect, it, vi } from 'vitest'
import { mergeChanges } from './draft'

it('keeps what others have changed in the same rows, and tells what both have', () => {
  const clash = vi.fn()
  const before = {
    rows: [
      { number: '1', status: '6' },
      { number: '2', status: '6', remark: '' },
    ],
  }
  const mine = {
    rows: [
      { number: '1', status: '6' },
      { number: '2', status: '5', remark: '已核对' },
    ],
  }
  const now = {
    rows: [
      { number: '1', status: '7' },
      { number: '2', status: '7', remark: '' },
    ],
  }
  expect(mergeChanges(before, mine, now, clash)).toEqual({
    rows: [
      { number: '1', status: '7' },
      { number: '2', status: '5', remark: '已核对' },
    ],
  })
  expect(clash).toHaveBeenCalledOnce()
})

it('leaves a list alone whose rows are others by now', () => {
  const mine = [{ number: '1', name: '甲' }]
  const clash = vi.fn()
  expect(mergeChanges([{ number: '1', name: '' }], mine, [{ number: '2', name: '' }], clash)).toBe(mine)
  expect(clash).toHaveBeenCalledOnce()
})

it('tells what a code does in one app from what it does in another', () => {
  const code = (first: string, second: string) => [
    { conditionType: '0', webLink: first },
    { conditionType: '1', webLink: second },
  ]
  const clash = vi.fn()
  expect(mergeChanges(code('', ''), code('甲', ''), code('', '乙'), clash)).toEqual(code('甲', '乙'))
  expect(clash).not.toHaveBeenCalled()
})
