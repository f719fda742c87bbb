/*
 * Checks the sample data as a whole: pictures can be drawn, numbers are unique, references resolve
 * and SKUs match their specifications. Most failures here point to an entry in the data modules.
 */
import { expect, test } from 'vitest'
import { drawPicture } from '../pictures'
import * as data from './catalogue'
import * as decoration from './decoration'

const { addresses, articles, categories, goods, people } = data

test('every picture of the catalogue is a drawing of its own', async () => {
  // Serialising reaches pictures at any depth, even within HTML. Quotes are escaped there, so the
  // pattern stops at a backslash too.
  const everything = JSON.stringify([data, decoration])
  const names = new Set([...everything.matchAll(/\/images\/([^"\\]+\.svg)/g)].map(([, name]) => name!))
  const placeholder = await drawPicture('nothing.svg')
  const parser = new DOMParser()
  const drawings = await Promise.all([...names].map(drawPicture))
  const bad = drawings.filter((drawing) => {
    // A parser reports malformed XML as a `parsererror` element instead of throwing.
    const isBroken = parser.parseFromString(drawing, 'image/svg+xml').querySelector('parsererror')
    return drawing === placeholder || isBroken || /NaN|undefined|url\(#(?!\w+\))/.test(drawing)
  })
  // Keeps the test from passing because the pattern found nothing.
  expect(names.size).toBeGreaterThan(200)
  expect(bad).toEqual([])
})

// Some names, such as "constructor", exist on every plain object and must not count as drawings.
test.each([
  '',
  'goods/',
  'goods/constructor.svg',
  'constructor',
  '__proto__/1',
  'goods/mug-9.svg',
  'avatar/0',
  'a/b/c',
])('the unknown picture "%s" is a placeholder', async (name) => {
  expect(await drawPicture(name)).toBe(await drawPicture('nothing.svg'))
})

test('records refer to records that exist', () => {
  // All four kinds share one set, so a SKU may not repeat a product's number either.
  const numbers = [...goods, ...goods.flatMap(({ skus }) => skus), ...articles, ...people].map(
    ({ number }) => number,
  )
  expect(new Set(numbers).size).toBe(numbers.length)

  // Goods belong to lower categories only, and none of these may be empty.
  const shelves = categories.filter(({ parentNo }) => parentNo).map(({ number }) => number)
  expect(goods.filter(({ category }) => !shelves.includes(category))).toEqual([])
  expect(shelves.filter((number) => !goods.some(({ category }) => category === number))).toEqual([])
  const materials = new Map(data.materials.map(({ number, url }) => [number, url]))
  for (const { mainImgUrl, mainImgMaterialNo, categoryNo, title } of articles) {
    expect(materials.get(mainImgMaterialNo), title).toBe(mainImgUrl)
    expect(data.contentCategories.map(({ number }) => number)).toContain(categoryNo)
  }
  expect(
    addresses.filter(({ provinceName, cityName, areaName }) => !provinceName || !cityName || !areaName),
  ).toEqual([])
})

test('there is one SKU for every combination of specifications', () => {
  // Order counts: values a, b and x, y give ax, ay, bx, by. Without specifications, one SKU with
  // no values is expected.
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
