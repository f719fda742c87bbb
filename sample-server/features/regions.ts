/*
 * Answers questions about addresses from a tree that is built once on loading. `toTree` nests the
 * divisions and at the same time enters each in `known`, so that later lookups by number need not
 * search the tree. Streets are not part of that index: `streetsOf` makes them on demand from the
 * number of a district, and `below` decides which source applies.
 */
import type { SampleFeature } from '..'
import { Refusal } from '../api'
import { administrativeDivisions, type AdministrativeDivision } from '../data/administrativeDivisions'

interface Division {
  id: string
  number: string
  name: string
  /** 1 province, 2 city, 3 district, 4 street. */
  level: number
  childList: Division[]
  /**
   * Set only on the streets that `streetsOf` makes; `toTree` leaves both out.
   */
  latitude?: number
  longitude?: number
}

/**
 * Has to exist before `tree` is built, because `toTree` fills it along the way.
 */
const known = new Map<string, Division>()

const toTree = (divisions: AdministrativeDivision[], level = 1): Division[] =>
  divisions.map(({ number, name, children }) => {
    const division = { id: number, number, name, level, childList: toTree(children, level + 1) }
    known.set(number, division)
    return division
  })
const tree = toTree(administrativeDivisions)

const STREETS = ['城中街道', '湖滨街道', '文新街道', '东山镇', '双桥镇']

/** The same everywhere, around the place where the simulated phone is. */
const streetsOf = (district: string): Division[] =>
  STREETS.map((name, index) => {
    // For district 330106 the first street is 330106001 at 30.27, 120.15, and the second 330106002
    // at 30.28, 120.16.
    const number = `${district}00${index + 1}`
    const position = { latitude: 30.27 + index / 100, longitude: 120.15 + index / 100 }
    return { id: number, number, name, level: 4, childList: [], ...position }
  })

/**
 * A number that is not in `known`, such as that of a street made above, has nothing below it and
 * gives an empty list.
 */
function below(number: string): Division[] {
  const division = known.get(number)
  return division?.level === 3 ? streetsOf(number) : (division?.childList ?? [])
}

/** The simulated phone and its places are in three districts of Hangzhou, from west to east. */
const districtAt = (longitude: number): string =>
  longitude < 120.15 ? '330106' : longitude < 120.19 ? '330105' : '330102'

/** Where people live and goods are sent to. */
export default {
  serve(api) {
    api.get('/administrativeDivision/getAddress', [], () => ({ ldata: tree }))
    api.get('/administrativeDivision/getByQueryParam', ['level', 'parentNo'], ({ text }) => ({
      ldata: below(text('parentNo')).filter(({ level }) => String(level) === text('level')),
    }))
    api.get('/administrativeDivision/getByCoordinate', ['latitude', 'longitude'], ({ text }) => {
      const longitude = Number(text('longitude'))
      // Empty text becomes 0 and other text NaN, so one test refuses both, along with a coordinate
      // of exactly 0.
      if (!longitude || !Number(text('latitude'))) throw new Refusal('坐标有误')
      const district = districtAt(longitude)
      // Province and city are fixed; only the district depends on the position. Longitude 120.16
      // gives 330105, and the town is the first street there.
      const [provinceInfo, cityInfo, districtInfo] = ['330000', '330100', district].map((number) =>
        known.get(number),
      )
      return { mdata: { provinceInfo, cityInfo, districtInfo, townInfo: streetsOf(district)[0] } }
    })

    api.get('/productOrder/getChildAreaInfo', ['pid'], ({ text }) => {
      // `'0'` stands for the root, whose children are the top level of the tree.
      const areas = text('pid') === '0' ? tree : below(text('pid'))
      return { mdata: { noSubInfoFlag: !areas.length }, ldata: areas.map(({ id, name }) => ({ id, name })) }
    })
  },
} satisfies SampleFeature
