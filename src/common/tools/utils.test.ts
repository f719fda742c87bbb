/*
 * Checks the formatting and validating helpers as pairs of result and expected value, then sends
 * query values through `_transformParams` and back through `parseUrl`.
 */
import { expect, it } from 'vitest'
import {
  _transformParams,
  getQueryString,
  handleBigNum,
  hidePhone,
  mixBankCardNo,
  specialFilterPrice,
  tuomin,
  validateIDCard,
  validatePhoneOrTelephoneNumber,
  valueToFixedDigtal,
} from './utils'
import { parseUrl } from '@/platform/query'

// Ten-thousands are cut, not rounded: 12_999_999 gives floor(1299.9999) / 100 = 12.99. The valid
// identity number sums to 167, and 167 % 11 = 2 picks the X.
it.each([
  [handleBigNum(9999), 9999],
  [handleBigNum(15555), '1.56万'],
  [hidePhone('电话13812345678'), '电话138****5678'],
  [hidePhone(13812345678), '138****5678'],
  [tuomin(13812345678, 3, 4, 4), '138****5678'],
  [tuomin('330106199001011234'), '3301**********1234'],
  [tuomin('1234567'), '1234567'],
  [mixBankCardNo('6222021234567890'), '**** **** **** **** 7890'],
  [mixBankCardNo('6222021234567890', 2), '7890'],
  [specialFilterPrice(0), '0.00'],
  [specialFilterPrice(12345), '123.45'],
  [specialFilterPrice(9_999_999, true), '99999.99'],
  [specialFilterPrice(12_999_999, true), '12.99万'],
  [specialFilterPrice(12_050_000, true), '12.05万'],
  [valueToFixedDigtal('12.5元', 2), '12.50'],
  [valueToFixedDigtal('暂无', 2), '暂无'],
  [valueToFixedDigtal('3.14', undefined), '3.14'],
  [validateIDCard('11010519491231002X'), true],
  [validateIDCard('110105194912310021'), false],
  [validatePhoneOrTelephoneNumber('0571-8765432'), true],
  [validatePhoneOrTelephoneNumber('12812345678'), false],
  [getQueryString('?userId=5&Id=7', 'Id'), '7'],
])('%j is %j', (result, expected) => expect(result).toBe(expected))

it('brings every query value to the next page as it was', () => {
  const url = _transformParams('/a?x=1#2', {
    link: 'https://b.cn/?p=1&q=100%#c',
    row: { id: 1 },
    none: null,
    cleared: '',
    list: ['a,b'],
  })
  // `none` and `cleared` are left out, the record and the list come back as JSON text, and the
  // mark stays behind the appended parameters.
  expect(parseUrl(url)).toEqual({
    route: 'a',
    mark: '2',
    query: { x: '1', link: 'https://b.cn/?p=1&q=100%#c', row: '{"id":1}', list: '["a,b"]' },
  })
  // A bare % is no valid escape, and `decodeURIComponent` throws on it, so the text has to survive
  // undecoded.
  expect(parseUrl('/a?name=茶 100%').query.name).toBe('茶 100%')
})
