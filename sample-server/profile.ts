import { areaList } from '@vant/area-data'
import type { Person } from './people'

const FIELDS = [
  ...['nickName', 'birthday', 'sex', 'wechatId', 'douyinId', 'description'],
  ...['height', 'weight', 'chestSize', 'waistSize', 'hipSize', 'labelNoList'],
]

const division = (names: Record<string, string>, number: unknown) =>
  names[String(number)] ? { number, name: names[String(number)] } : undefined
const fileUrl = (materialNo: unknown) => `/api/upload/file/${materialNo as string}`

/** What members tell of themselves, in one step or in several: what isn't sent stays as it is. */
export function tellProfile(person: Person, given: Record<string, unknown>): void {
  const saved = { ...(person.customerInfo as object) } as Record<string, unknown>
  for (const field of FIELDS) if (field in given) saved[field] = given[field]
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
  const before = (saved.photographList ?? []) as { imgNo: string; imgUrl: string }[]
  if (Array.isArray(given.photographNoList))
    saved.photographList = given.photographNoList.map(
      (imgNo: string) => before.find((photo) => photo.imgNo === imgNo) ?? { imgNo, imgUrl: fileUrl(imgNo) },
    )
  if (given.videoNo && given.videoNo !== saved.videoNo)
    Object.assign(saved, { videoNo: given.videoNo, videoUrl: fileUrl(given.videoNo) })
  person.customerInfo = saved
}
