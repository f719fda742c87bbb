/*
 * Checks the text put into a code for types 0, 1, 2, 4 and 5; fields a case leaves out stay empty,
 * and a missing required one gives an empty text.
 */
import { expect, it } from 'vitest'
import { codeText, emptyContent } from './content'

const phone = '138 0000'

it.each([
  ['0', { text: ' 茶\n水 ' }, ' 茶\n水 '],
  ['1', { phone }, 'tel:138 0000'],
  ['1', {}, ''],
  [
    '2',
    { name: '林小满', phone },
    'BEGIN:VCARD\nVERSION:3.0\nN:林小满\nTEL;iPhone;VOICE:138 0000\n\n\n\nEND:VCARD',
  ],
  ['2', { name: '林小满' }, ''],
  ['4', { phone, text: '你好' }, 'smsto:138 0000:你好'],
  ['4', { phone }, ''],
  ['5', { email: 'a@b.cn' }, 'mailto:a@b.cn'],
])('type %s with %j', (type, fields, text) => {
  expect(codeText({ ...emptyContent(type), ...fields })).toBe(text)
})
