/*
 * Builds the sample library of folders, pictures and videos as one flat list, in which the tree
 * exists only through `parentNo`. Small builders make the entries, and `libraryOf` then stamps
 * each group with its owner. They share one day counter, so the order in which entries are written
 * decides their dates.
 */
import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'
import { people } from './people'

/** A folder (`type` "0") or a file ("1") of the material library; `parentNo` is the folder that it lies in. */
export interface Material extends Row {
  name: string
  type: '0' | '1'
  /** "0" folder, "1" other file, "2" picture, "3" video. */
  subType: string
  url: string
  size?: number
  /**
   * Set for videos only; folders have neither this nor a size.
   */
  duration?: number
  relatedTerminalResource?: string
  createTime: string
  updateTime: string
}

/**
 * Counts down once per entry, across all owners. Inserting an entry therefore shifts the dates of
 * all that follow it.
 */
let day = 120
/**
 * `createTime` has to come first, as it lowers `day` for both: the first entry is created 119 days
 * ago and updated 60 days ago, half of that rounded up.
 */
const dates = () => ({
  createTime: daysAgo(--day, '10:20'),
  updateTime: daysAgo(Math.ceil(day / 2), '16:45'),
})

const folder = (number: string, name: string, parentNo?: string): Material => ({
  number,
  name,
  type: '0',
  subType: '0',
  url: '',
  parentNo,
  ...dates(),
})

/**
 * Numbers follow position: the second name in folder 5503 becomes 550302, so inserting one
 * renumbers those after it. Integer-like keys come in ascending order, however they are written.
 * An empty `kind` leaves out the subfolder, slash included.
 */
const pictures = (parentNo: string, kind: string, names: Record<string, string>): Material[] =>
  Object.entries(names).map(([drawing, name], index) => ({
    number: `${parentNo}${String(index + 1).padStart(2, '0')}`,
    name,
    type: '1',
    subType: '2',
    url: picture(`${kind && `${kind}/`}${drawing}.svg`),
    size: 184_320 + index * 20_480,
    parentNo,
    ...dates(),
  }))

const video = (number: string, name: string, file: number, parentNo: string): Material => ({
  number,
  name,
  type: '1',
  subType: '3',
  url: picture(`video/${file}.mp4`),
  size: 61_440,
  duration: 6,
  parentNo,
  ...dates(),
})

/** What a seller has, or the platform for all of them. */
const libraryOf = (ownerNo: string, ...materials: Material[]) =>
  materials.map((material) => ({ ...material, ownerNo }))

/**
 * Nothing checks that a `parentNo` names a folder listed here.
 */
export const materials: Material[] = [
  ...libraryOf(
    '800001',
    folder('5501', '小集素材'),
    folder('5502', '商品图', '5501'),
    folder('5503', '茶与茶器', '5502'),
    folder('5504', '餐桌', '5502'),
    folder('5505', '文章配图', '5501'),
    folder('5506', '活动海报', '5501'),
    folder('5507', '短视频', '5501'),
    ...pictures('5503', 'goods', {
      longjing: '明前龙井',
      'longjing-2': '明前龙井 茶汤',
      'red-tea': '九曲红梅',
      'celadon-pot': '青瓷侧把壶',
      'celadon-pot-2': '青瓷侧把壶 细节',
      gaiwan: '盖碗',
      kettle: '煮茶壶',
    }),
    ...pictures('5504', 'goods', {
      'rice-bowls': '饭碗',
      'deep-plate': '深盘',
      mug: '马克杯',
      'clay-casserole': '砂锅',
      'wooden-spoons': '木勺',
    }),
    ...pictures('5505', 'article', {
      1: '一杯龙井',
      2: '满觉陇的桂花',
      3: '龙泉窑口',
      4: '萝卜牛腩煲',
      5: '亚麻和羊毛',
      6: '安静的角落',
    }),
    ...pictures('5506', 'banner', {
      spring: '明前新茶到店',
      table: '好好吃一顿饭',
      osmanthus: '满陇桂雨',
      gift: '送一份像样的礼',
    }),
    video('550701', '三十秒学会高冲低斟', 1, '5507'),
    video('550702', '新砂锅第一次用，先煮一锅粥', 2, '5507'),
  ),
  ...libraryOf(
    people[0]!.customerNo,
    folder('5510', '我的店铺'),
    ...pictures('5510', 'article', { 3: '店铺门头' }),
    folder('5509', '我的证件'),
    ...pictures('5509', '', { 'id-card': '身份证正面', 'id-card-back': '身份证反面' }),
  ),
  ...libraryOf(
    '-1',
    folder('5508', '平台公共素材'),
    ...pictures('5508', 'icon', { gift: '礼物', ticket: '优惠券', truck: '配送', headset: '客服' }),
  ),
]
