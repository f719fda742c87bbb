import { expect, it } from 'vitest'
import { isAmount, moneyInput, priceText, sumOf } from './money'

it.each([
  [moneyInput('12.345'), '12.34'],
  [moneyInput('1.2.3'), '1.23'],
  [moneyInput('007元'), '7'],
  [moneyInput('0.5'), '0.5'],
  [moneyInput('.'), '.'],
  [moneyInput('12,5'), '12.5'],
  [moneyInput('¥12，50 '), '12.50'],
  [moneyInput('0,125', 4), '0.125'],
  [moneyInput('1,234'), '1234'],
  [moneyInput('1,234.50'), '1234.50'],
  [sumOf([0.1, '0.2', null]), '0.30'],
  [priceText({ price: '12.50' }), '¥12.5'],
  [priceText({ price: 0, integral: 30 }), '30积分'],
  [priceText({ price: '12888.80', integral: 30, from: true }), '¥12888.8 + 30积分起'],
  [priceText({ price: 0 }), '¥0'],
  [priceText({}), ''],
])('%j is %j', (result, expected) => expect(result).toBe(expected))

it('lets only amounts be paid', () => {
  const typed = ['0.01', '12', '1200.50', '', undefined, '0', '0.00', '-1', '1.234', '1e3', '.', '1.', ' 5']
  expect(typed.filter(isAmount)).toEqual(['0.01', '12', '1200.50'])
})
