/*
 * Checks the two region sources and the choice built on them by `useRegions`. Each choice loads
 * the next level and answers true when there is nothing further to choose. The sources run against
 * stubbed answers, except in the last test, which settles the promises by hand to control their
 * order.
 */
import { expect, it } from 'vitest'
import { startTestApp, type SentCall } from '@/testing'
import { administrativeDivisions, codeOf, deliveryAreas, type Region } from './regions'
import { useRegions } from './useRegions'

/**
 * 仙桃市 is a district right under its province: its level 3 becomes 2 in a Region. 台湾省 is there to
 * be filtered out.
 */
const divisions = [
  {
    number: 42,
    name: '湖北省',
    level: 1,
    childList: [
      { number: 4201, name: '武汉市', level: '2', childList: [{ number: 420102, name: '江岸区', level: 3 }] },
      { number: 429004, name: '仙桃市', level: 3, childList: [] },
    ],
  },
  { number: 71, name: '台湾省', level: 1 },
]
/**
 * Keyed by the pid asked for: '0' gives the provinces, '7' the city, and '8' only the flag that
 * nothing lies below.
 */
const areas: Record<string, object> = {
  0: { ldata: [{ id: 7, name: '湖北省' }] },
  7: { ldata: [{ id: 8, name: '武汉市' }] },
  8: { mdata: { noSubInfoFlag: true } },
}

const startApp = () =>
  startTestApp({
    '/administrativeDivision/getAddress': { ldata: divisions },
    '/administrativeDivision/getByQueryParam': { ldata: [] },
    '/productOrder/getChildAreaInfo': ({ data }: SentCall) => areas[data.pid as string]!,
  })

const names = (regions: Region[] | undefined) => regions?.map(({ name }) => name)

it('goes down level by level, until there is nothing below', async () => {
  startApp()
  const regions = useRegions(deliveryAreas)
  await regions.start()
  expect(await regions.choose(regions.levels[0]![0]!, 0)).toBe(false)
  expect([regions.tab, names(regions.levels[1])]).toEqual([1, ['武汉市']])
  expect(await regions.choose(regions.levels[1]![0]!, 1)).toBe(true)
  expect([0, 1, 2].map((level) => codeOf(regions.path, level))).toEqual(['7', '8', ''])
})

it('takes a district that stands right under its province for one', async () => {
  startApp()
  const regions = useRegions(administrativeDivisions, 2)
  await regions.start()
  expect(names(regions.levels[0])).toEqual(['湖北省'])
  await regions.choose(regions.levels[0]![0]!, 0)
  expect(await regions.choose(regions.levels[1]![1]!, 1)).toBe(true)
  // No city was passed on the way, so level 1 has an empty code and the district is found at level
  // 2.
  expect([1, 2].map((level) => codeOf(regions.path, level))).toEqual(['', '429004'])
})

it('keeps the first level of each source apart, and asks for it once', async () => {
  const calls = startApp()
  for (const source of [deliveryAreas, administrativeDivisions, deliveryAreas, administrativeDivisions])
    expect((await source())[0]!.code).toBe(source === deliveryAreas ? '7' : '42')
  // Four loads make two calls, because each source keeps its list under a key of its own.
  expect(calls).toHaveLength(2)
})

it('follows the later of two taps', async () => {
  const answers: ((regions: Region[]) => void)[] = []
  const regions = useRegions(() => new Promise((resolve) => answers.push(resolve)))
  const region = (name: string): Region => ({ name, code: name, level: 0 })
  const first = regions.choose(region('甲'), 0)
  const second = regions.choose(region('乙'), 0)
  // The later tap is answered first. The empty list for 甲 then comes too late: it must neither end
  // the choice nor replace what lies below 乙.
  answers[1]!([region('乙一')])
  answers[0]!([])
  expect(await Promise.all([first, second])).toEqual([false, false])
  expect([names(regions.path), names(regions.levels.at(-1))]).toEqual([['乙'], ['乙一']])
})
