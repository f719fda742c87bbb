import { areaList } from '@vant/area-data'

export interface AdministrativeDivision {
  number: string
  name: string
  children: AdministrativeDivision[]
}

const { province_list: provinces, city_list: cities, county_list: districts } = areaList

/** A number begins with the digits of what it belongs to. */
const within = (
  list: Record<string, string>,
  digits: string,
  childrenOf: (number: string) => AdministrativeDivision[] = () => [],
): AdministrativeDivision[] =>
  Object.entries(list)
    .filter(([number]) => number.startsWith(digits))
    .map(([number, name]) => ({ number, name, children: childrenOf(number) }))

/** Provinces, their cities and districts. */
export const administrativeDivisions = within(provinces, '', (province) =>
  within(cities, province.slice(0, 2), (city) => within(districts, city.slice(0, 4))),
)

/** The province, the city and the district of a district's number. */
export const namesOfDistrict = (number: string): [province: string, city: string, district: string] => [
  provinces[`${number.slice(0, 2)}0000`] ?? '',
  cities[`${number.slice(0, 4)}00`] ?? '',
  districts[number] ?? '',
]

export const nameOfDivision = (number: string): string =>
  provinces[number] ?? cities[number] ?? districts[number] ?? ''
