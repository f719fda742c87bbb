/*
 * Runs the storage wrapper against the real `localStorage`, covering types, unreadable records and
 * the clearing that spares listed keys.
 */
import { beforeEach, expect, it } from 'vitest'
import { $storage, keepLists } from './storage'

beforeEach(() => localStorage.clear())

it('keeps a value with its type, and gives the empty text for what is not there', () => {
  // The first value looks like JSON but has to come back as text, not as an object.
  for (const value of ['{"a":1}', 7, true, { a: [1] }, ['x']]) {
    $storage.set('key', value)
    expect($storage.get<unknown>('key')).toEqual(value)
  }
  $storage.remove('key')
  expect([$storage.get('key'), $storage.has('key')]).toEqual(['', false])
})

it('takes a record that cannot be read for none', () => {
  // Written past `$storage`, so the stored text itself is broken; "cut" is stored properly and
  // fails only when read as a record.
  localStorage.setItem('mweb.broken', '{')
  $storage.set('cut', '{"a":')
  expect([$storage.get('broken'), $storage.getRecord('broken'), $storage.getRecord('cut')]).toEqual([
    '',
    undefined,
    undefined,
  ])
})

it('clears all but the keys of the occasion, and only its own', () => {
  localStorage.setItem('other app', 'x')
  const backRoute = { curRoute: 'a', options: { b: '1' } }
  for (const [key, value] of Object.entries({ token: 't', appNo: '1', sellerUser: '{}', backRoute }))
    $storage.set(key, value)
  // `token` and `sellerUser` aren't on this list, so they go.
  $storage.clearAndRestore(keepLists.sessionEnd)
  expect($storage.keys().sort()).toEqual(['appNo', 'backRoute'])
  expect($storage.get('backRoute')).toEqual(backRoute)
  expect(localStorage.getItem('other app')).toBe('x')
})
