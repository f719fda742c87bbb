/*
 * Reads and writes what a person has told of themselves, which lies in `customerInfo`. Saving a
 * profile fills a copy and puts it in place as the last step; the short description and the filter
 * read it from there. The filter takes sex and sign from the short description, so the two can't
 * differ on them.
 */
import { areaList } from '@vant/area-data'
import dayjs from 'dayjs'
import type { Call } from './api'
import type { Profile } from './data/people'
import type { Person } from './people'

/* The signs of the zodiac, and the day of each month on which the next begins. */
const SIGNS = '摩羯 水瓶 双鱼 白羊 金牛 双子 巨蟹 狮子 处女 天秤 天蝎 射手'.split(' ')
const BEGINS = [20, 19, 21, 20, 21, 22, 23, 23, 23, 24, 23, 22]

/** Somebody in short, as all lists and profiles tell them. */
export function characterOf(person?: Person) {
  const { sex, birthday } = person?.customerInfo ?? {}
  // Without a birthday, or with an empty one, year is undefined or 0, and neither decade nor sign
  // is told.
  const [year, month, day] = birthday?.split('-').map(Number) ?? []
  // 1996-03-05 gives 95后, as 96 is rounded down to 95, and 双鱼座: day 5 is before the 21st, so the
  // index is 3 - 1 = 2. Late December reaches 12, which % 12 turns into 0, 摩羯.
  return {
    ...(sex !== undefined && sex !== '' && { sex: Number(sex) }),
    ...(year && {
      afterFewYear: `${String(Math.floor((year % 100) / 5) * 5).padStart(2, '0')}后`,
      constellation: `${SIGNS[(month! - Number(day! < BEGINS[month! - 1]!)) % 12]}座`,
    }),
  }
}

const FIELDS = [
  ...['nickName', 'birthday', 'sex', 'wechatId', 'douyinId', 'description'],
  ...['height', 'weight', 'chestSize', 'waistSize', 'hipSize', 'labelNoList'],
]

const division = (names: Record<string, string>, number: unknown) =>
  names[String(number)] ? { number, name: names[String(number)] } : undefined
const fileUrl = (materialNo: unknown) => `/api/upload/file/${materialNo as string}`

/** What members tell of themselves, in one step or in several: what isn't sent stays as it is. */
export function tellProfile(person: Person, given: Record<string, unknown>): void {
  const saved = { ...person.customerInfo } as Profile
  // `in` rather than a look at the value, so that an empty string that is sent clears the field.
  for (const field of FIELDS) if (field in given) saved[field] = given[field]
  // The place is replaced as a whole: a province sent without a city drops the city saved before.
  if ('provinceNo' in given)
    saved.locationInfo = {
      provinceInfo: division(areaList.province_list, given.provinceNo),
      cityInfo: division(areaList.city_list, given.cityNo),
      districtInfo: division(areaList.county_list, given.districtNo),
      townInfo: given.townNo ? { number: given.townNo, name: '' } : undefined,
    }
  if (given.avatarNo) {
    person.avatarUrl = fileUrl(given.avatarNo)
    Object.assign(saved, { avatarNo: given.avatarNo, avatarUrl: person.avatarUrl })
  }
  /* Photos and video that were there before keep their address. */
  const before = saved.photographList ?? []
  // The numbers sent decide which photos stay and in which order; an empty list removes them.
  if (Array.isArray(given.photographNoList))
    saved.photographList = given.photographNoList.map(
      (imgNo: string) => before.find((photo) => photo.imgNo === imgNo) ?? { imgNo, imgUrl: fileUrl(imgNo) },
    )
  if (given.videoNo && given.videoNo !== saved.videoNo)
    Object.assign(saved, { videoNo: given.videoNo, videoUrl: fileUrl(given.videoNo) })
  person.customerInfo = saved
}

/** Whether somebody is among those whom a filter of people leaves. */
export function isSought(person: Person, { text }: Call): boolean {
  const { birthday, ...told } = person.customerInfo ?? {}
  const { districtInfo } = (told.locationInfo ?? told) as { districtInfo?: { number: string } }
  const { sex, constellation } = characterOf(person)
  // When no birthday is stored, dayjs measures from now: the age is 0, which passes unless
  // `ageStart` is higher.
  const age = dayjs().diff(birthday, 'year')
  // An empty condition lets everybody through; otherwise one match among the person's own values
  // is enough.
  const isOneOf = (field: string, ...own: unknown[]) =>
    !text(field) || own.some((value) => text(field).split(',').includes(String(value)))
  return (
    isOneOf('inviteCode', person.inviteCode) &&
    isOneOf('sex', sex) &&
    isOneOf('constellationList', constellation) &&
    isOneOf('abilityLabelNoList', ...(person.offers ?? []).map(({ labelNo }) => labelNo)) &&
    isOneOf('districtNo', districtInfo?.number) &&
    (!text('cityNo') || areaList.city_list[text('cityNo')] === `${person.city}市`) &&
    age >= Number(text('ageStart')) &&
    age <= Number(text('ageEnd') || Infinity)
  )
}
