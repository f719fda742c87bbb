import { expect, test } from 'vitest'
import { drawPicture } from '../pictures'
import { addresses, articles, banners, categories, goods, people, shop, videos } from './catalogue'

test('every picture of the catalogue is a drawing of its own', () => {
  const everything = JSON.stringify([shop, banners, categories, goods, articles, videos, people])
  const names = new Set([...everything.matchAll(/\/images\/([^"]+)/g)].map(([, name]) => name!))
  const placeholder = drawPicture('nothing.svg')
  const parser = new DOMParser()
  const bad = [...names].filter((name) => {
    const drawing = drawPicture(name)
    const isBroken = parser.parseFromString(drawing, 'image/svg+xml').querySelector('parsererror')
    return drawing === placeholder || isBroken || /NaN|undefined|url\(#(?!\w+\))/.test(drawing)
  })
  expect(names.size).toBeGreaterThan(200)
  expect(bad).toEqual([])
})

test.each([
  '',
  'goods/',
  'goods/constructor.svg',
  'constructor',
  '__proto__/1',
  'goods/mug-9.svg',
  'avatar/0',
  'a/b/c',
])('the unknown picture "%s" is a placeholder', (name) => {
  expect(drawPicture(name)).toBe(drawPicture('nothing.svg'))
})

test('records refer to records that exist', () => {
  const numbers = [...goods, ...goods.flatMap(({ skus }) => skus), ...articles, ...people].map(
    ({ number }) => number,
  )
  expect(new Set(numbers).size).toBe(numbers.length)

  const shelves = categories.filter(({ parentNo }) => parentNo).map(({ number }) => number)
  expect(goods.filter(({ category }) => !shelves.includes(category))).toEqual([])
  expect(shelves.filter((number) => !goods.some(({ category }) => category === number))).toEqual([])
  expect(articles.flatMap((article) => article.goods).filter((number) => !numbers.includes(number))).toEqual(
    [],
  )
  expect(addresses.filter(({ province, city, districtName }) => !province || !city || !districtName)).toEqual(
    [],
  )
})

test('there is one SKU for every combination of specifications', () => {
  for (const { title, specifications, skus } of goods) {
    const combinations = specifications.reduce(
      (all, { values }) => all.flatMap((one) => values.map((value) => [...one, value])),
      [[]] as string[][],
    )
    expect(
      skus.map(({ values }) => values),
      title,
    ).toEqual(combinations)
  }
})
