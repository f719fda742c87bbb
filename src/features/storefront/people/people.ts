export const genders = [
  { label: '女生', value: '0' },
  { label: '男生', value: '1' },
  { label: '不限', value: '' },
]

export const constellations = [
  '水瓶座',
  '双鱼座',
  '巨蟹座',
  '处女座',
  '狮子座',
  '摩羯座',
  '白羊座',
  '金牛座',
  '双子座',
  '天秤座',
  '天蝎座',
  '射手座',
]

/** The signs as text characters, in the same order. */
const signs = '♒♓♋♍♌♑♈♉♊♎♏♐'
export const signOf = (constellation = ''): string => {
  const at = constellations.indexOf(constellation)
  return at < 0 ? '' : `${signs[at]}\uFE0E`
}

/** Two columns of about the same height. Nothing moves when more is added. */
export function inColumns<Person extends { dynamicPictureUrlList?: string[] | null }>(people: Person[]) {
  const columns: [Person[], Person[]] = [[], []]
  let lead = 0
  for (const person of people) {
    const height = person.dynamicPictureUrlList?.length ? 274 : 242
    columns[lead <= 0 ? 0 : 1].push(person)
    lead += lead <= 0 ? height : -height
  }
  return columns
}

export const AGES: [number, number] = [16, 40]

export interface PeopleFilter {
  sex: string
  cityNo: string
  districtNo: string
  region: string
  ages: [number, number]
  labels: string[]
  constellations: string[]
}

export const noFilter = (): PeopleFilter => ({
  sex: '',
  cityNo: '',
  districtNo: '',
  region: '',
  ages: [...AGES],
  labels: [],
  constellations: [],
})

/** The oldest end of the range means: that old, or older. */
export const filterConditions = (filter: PeopleFilter) => ({
  sex: filter.sex,
  ageStart: filter.ages[0],
  ageEnd: filter.ages[1] === AGES[1] ? '' : filter.ages[1],
  cityNo: filter.cityNo,
  districtNo: filter.districtNo,
  abilityLabelNoList: filter.labels.join(','),
  constellationList: filter.constellations.join(','),
})
