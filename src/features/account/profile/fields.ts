import type { Checks } from '@/composables/checks'
import type { ChosenAddress } from '@/components/znb-area-choose/chooseAddress'
import { sameCode, type Code } from '@/common/codes'
import { moneyInput } from '@/common/tools/money'
import { $toast } from '@/common/tools/toast'

/** What members tell of themselves. Typed values are texts; the empty text is none. */
export interface Profile extends TypedProfile {
  birthday: string
  /** 0 female, 1 male. */
  sex: 0 | 1
  place: Place
}
export type TypedProfile = Record<Typed, string>

export interface Place {
  text: string
  /** What to send for it. A saved place says nothing of its position, which stays as it is. */
  fields: Partial<Record<(typeof PLACE_FIELDS)[number], Code>>
}

const PLACE_FIELDS = [
  'provinceNo',
  'cityNo',
  'districtNo',
  'townNo',
  'longitude',
  'latitude',
  'detailSite',
] as const

const TYPED = [
  'wechatId',
  'douyinId',
  'description',
  'height',
  'weight',
  'chestSize',
  'waistSize',
  'hipSize',
] as const
type Typed = (typeof TYPED)[number]

interface Division {
  number?: Code
  name?: string
}
export type Divisions = Partial<
  Record<'provinceInfo' | 'cityInfo' | 'districtInfo' | 'townInfo', Division | null>
>

/** The saved profile, as far as the member has told. */
export type SavedProfile = Partial<Record<Typed | 'nickName' | 'birthday' | 'sex', Code | null>> &
  Divisions & { locationInfo?: Divisions | null }

export const readTyped = (saved: SavedProfile = {}): TypedProfile =>
  Object.fromEntries(TYPED.map((name) => [name, String(saved[name] ?? '')])) as TypedProfile

export function readProfile(saved: SavedProfile = {}): Profile {
  return {
    ...readTyped(saved),
    birthday: String(saved.birthday ?? '').slice(0, 10),
    sex: sameCode(saved.sex, 1) ? 1 : 0,
    place: savedPlace(saved.locationInfo ?? saved),
  }
}

export function savedPlace({ provinceInfo, cityInfo, districtInfo, townInfo }: Divisions): Place {
  const [provinceNo, cityNo, districtNo, townNo] = [provinceInfo, cityInfo, districtInfo, townInfo].map(
    (division) => division?.number ?? '',
  )
  const names = [provinceInfo, cityInfo, districtInfo].map((division) => division?.name ?? '')
  return { text: names.join(''), fields: { provinceNo, cityNo, districtNo, townNo } }
}

/** Without an address the place is emptied as a whole. */
export function placeOf(address?: ChosenAddress): Place {
  const fields = PLACE_FIELDS.map((name) => [name, address?.[name] ?? ''])
  return { text: address?.locationName ?? '', fields: Object.fromEntries(fields) }
}

/* ---- what may be typed ---- */

const identifier = (text: string) => text.replace(/\W/g, '')
const wholeNumber = (text: string) => text.replace(/\D/g, '').replace(/^0+/, '')

function decimal(typed: string): string {
  const text = typed.includes(',') ? moneyInput(typed) : typed
  if (/^(\d+(\.\d{0,2})?)?$/.test(text)) return text
  $toast('只能输入数字，小数点后只能保留两位')
  return ''
}

/** With exactly one digit after the point, rounded as people do it. */
export const oneDecimal = (text: string): string =>
  text && (Math.round(Math.round(Number(text) * 100) / 10) / 10).toFixed(1)

/** Makes of what has been typed into a field what may stand there. */
export const profileRules: Partial<Record<keyof Profile, (text: string) => string>> = {
  wechatId: identifier,
  douyinId: identifier,
  height: wholeNumber,
  weight: decimal,
  chestSize: wholeNumber,
  waistSize: wholeNumber,
  hipSize: wholeNumber,
}

export const profileChecks = {
  birthday: (profile: Pick<Profile, 'birthday'>): Checks => [
    [!profile.birthday, '请输入您的生日', 'birthday'],
  ],
  body: (profile: TypedProfile, { sizes = true } = {}): Checks => [
    [!profile.douyinId, '请输入您的抖音号'],
    [!profile.height, '请输入您的身高'],
    [!profile.weight, '请输入您的体重'],
    [sizes && !(profile.chestSize && profile.waistSize && profile.hipSize), '请输入您的三围'],
  ],
}
