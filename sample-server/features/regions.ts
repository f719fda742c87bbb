import { areaList } from '@vant/area-data'
import type { SampleFeature } from '..'
import { Refusal } from '../api'

interface Division {
  id: string
  number: string
  name: string
  /** 1 province, 2 city, 3 district, 4 street. */
  level: number
  childList: Division[]
  latitude?: number
  longitude?: number
}

/** Numbers begin with that of the division above: 330000, 330100, 330106. */
const LEVELS = [areaList.province_list, areaList.city_list, areaList.county_list]
const divisions = (level: number, above = ''): Division[] =>
  Object.entries(LEVELS[level] ?? {})
    .filter(([number]) => number.startsWith(above))
    .map(([number, name]) => ({
      id: number,
      number,
      name,
      level: level + 1,
      childList: divisions(level + 1, number.slice(0, 2 * (level + 1))),
    }))

const tree = divisions(0)
const known = new Map<string, Division>()
const remember = (list: Division[]): void =>
  list.forEach((division) => {
    known.set(division.number, division)
    remember(division.childList)
  })
remember(tree)

const STREETS = ['城中街道', '湖滨街道', '文新街道', '东山镇', '双桥镇']

/** The same everywhere, and around the place where the simulated phone is. */
const streetsOf = (district: string): Division[] =>
  STREETS.map((name, at) => {
    const number = `${district}00${at + 1}`
    const position = { latitude: 30.27 + at / 100, longitude: 120.15 + at / 100 }
    return { id: number, number, name, level: 4, childList: [], ...position }
  })

const below = (number: string): Division[] => {
  const division = known.get(number)
  return division?.level === 3 ? streetsOf(number) : (division?.childList ?? [])
}

export default {
  serve(api) {
    api.get('/administrativeDivision/getAddress', [], () => ({ ldata: tree }))
    api.get('/administrativeDivision/getByQueryParam', ['level', 'parentNo'], (call) => ({
      ldata: below(call.text('parentNo')).filter(({ level }) => String(level) === call.text('level')),
    }))
    api.get('/administrativeDivision/getByCoordinate', ['latitude', 'longitude'], (call) => {
      const place = [call.text('latitude'), call.text('longitude')].map(Number)
      if (place.some(Number.isNaN)) throw new Refusal('坐标有误')
      const district = place[1]! > 120.19 ? '330102' : place[1]! > 120.15 ? '330105' : '330106'
      const [provinceInfo, cityInfo, districtInfo] = ['330000', '330100', district].map((number) =>
        known.get(number),
      )
      return { mdata: { provinceInfo, cityInfo, districtInfo, townInfo: streetsOf(district)[0] } }
    })

    api.get('/productOrder/getChildAreaInfo', ['pid'], (call) => {
      const pid = call.text('pid')
      const areas = (pid === '0' ? tree : below(pid)).map(({ id, name }) => ({ id, name }))
      return { mdata: { noSubInfoFlag: !areas.length }, ldata: areas }
    })
  },
} satisfies SampleFeature
