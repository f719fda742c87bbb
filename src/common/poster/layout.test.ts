/*
 * Checks line breaking and picture fitting by plain numbers, without a canvas: a made-up measure
 * stands in for the font, so each expected row can be counted by hand.
 */
import { expect, it } from 'vitest'
import { breakLines, cutToFit } from './layout'

/** Chinese signs are two wide, all others one. */
const measure = (text: string) => [...text].reduce((sum, sign) => sum + (sign > '\u2e80' ? 2 : 1), 0)

it.each([
  ['fits', '龙井茶', { width: 6 }, ['龙井茶']],
  ['is broken where it is full', '明前龙井茶', { width: 6 }, ['明前龙', '井茶']],
  ['ends in dots', '明前龙井茶叶礼盒装', { width: 8, lines: 2 }, ['明前龙井', '茶叶...']],
  ['ends in dots in one line', '明前龙井茶', { width: 8, lines: 1 }, ['明前...']],
  ['keeps words and numbers whole', '新款iPhone 15到货', { width: 10 }, ['新款iPhone', '15到货']],
  ['breaks a word that no line can hold', 'abcdefgh', { width: 5 }, ['abcde', 'fgh']],
  ['begins no line with a mark', '春茶上市，欢迎', { width: 8 }, ['春茶上', '市，欢迎']],
  ['breaks where it is told to', '一\n二', { width: 10 }, ['一', '二']],
  ['starts further right', '明前龙井', { width: 8, indent: 5 }, ['明', '前龙井']],
  ['leaves the first line when nothing fits there', '明前', { width: 8, indent: 7 }, ['', '明前']],
  ['splits no emoji', 'a👩‍👩‍👧b', { width: 3 }, ['a', '👩‍👩‍👧', 'b']],
  ['is empty', '', { width: 8, lines: 1 }, ['']],
])('a text that %s', (_, text, rules, rows) => {
  expect(breakLines(text, rules, measure)).toEqual(rows)
})

// The larger ratio wins: 400 / 500 = 0.8 gives 800 by 400, and x = 10 + (400 - 800) / 2 = -190.
it.each([
  [
    { width: 1000, height: 500 },
    { x: -190, y: 20, width: 800, height: 400 },
  ],
  [
    { width: 100, height: 200 },
    { x: 10, y: -180, width: 400, height: 800 },
  ],
])('fills a box with the middle of a picture of %o', (picture, whole) => {
  expect(cutToFit(picture, { x: 10, y: 20, width: 400, height: 400 })).toEqual(whole)
})
