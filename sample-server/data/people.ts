import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'
import { namesOfDistrict } from './administrativeDivisions'
import { shop } from './entities'

/** What members of the club tell of themselves. */
export interface Profile {
  nickName?: string
  birthday?: string
  /** 1 a man. */
  sex?: number | string
  height?: string
  weight?: string
  description?: string
  labelNoList?: (number | string)[]
  photographList?: { imgNo: string; imgUrl: string }[]
  videoUrl?: string
  [field: string]: unknown
}

/** What a talent can be booked for, and under which terms. */
export interface Offer {
  labelNo: string
  duration: string | number
  unitPrice: string | number
  servicePeriodNo?: string
  servicePeriodName?: string
}

/** A user, who is also a customer of the shop. */
export interface Person extends Row {
  customerNo: string
  nickname: string
  inviteCode: string
  /** The invitation code of who brought them; empty for the first. */
  invitedBy: string
  avatarUrl: string
  phone: string
  password: string
  city: string
  /** What stands for them in the captains' program: "0" captain, "1" senior, "2" golden. */
  distributionRole: string
  /** The level that was given in advance, if any. */
  preSetRole?: string
  businessEntityNo: string
  registerTime: string
  /** When they joined the business party. */
  joinTime: string
  lastActiveTime: string
  /** As a talent: "1" to "4" how far the audit is; "0" out of service, "1" free, "2" busy. */
  infoCollectAuditStatus?: string
  serviceStatus?: string
  offers?: Offer[]
  /** The first user of the same person, who has several. */
  accountOf?: string
  /** What the tenant still asks a new user for. */
  askPhone: boolean
  askInviteCode: boolean
  /** Of the club's registration, as far as it is under way. */
  toldSteps?: number[]
  customerInfo?: Profile
  [field: string]: unknown
}

/** Portraits of men. */
const MEN = [2, 4, 6, 9, 12]
/** Those with grey hair. */
const OLD = [6, 10]
const WORDS = [
  '住在满觉陇，周末常在店里泡茶。\n喜欢绿茶，也收旧茶器。',
  '开过三年小饭馆，最拿手的是一碗片儿川。',
  '带着相机走山路，知道哪里的日落最好看。',
]
const profile = (index: number, nickName: string, avatar: number): Profile => ({
  nickName,
  birthday: `${(OLD.includes(avatar) ? 1954 : 1994) + (index % 9)}-${String(1 + (index % 12)).padStart(2, '0')}-${10 + (index % 19)}`,
  sex: Number(MEN.includes(avatar)),
  height: String((MEN.includes(avatar) ? 171 : 158) + (index % 9)),
  weight: String((MEN.includes(avatar) ? 62 : 46) + (index % 9)),
  ...(index % 3 && { chestSize: 80 + index, waistSize: 60 + index, hipSize: 84 + index }),
  description: WORDS[index % WORDS.length],
  labelNoList: [0, 5, 8].map((step) => 880001 + ((index + step) % 18)),
  wechatId: `xiaoji_${826600 + index}`,
  douyinId: index % 2 ? `dy${826600 + index}` : '',
})

const person = (index: number, nickname: string, phone: string, avatar: number, city: string): Person => ({
  number: String(400100 + index),
  customerNo: String(300100 + index),
  nickname,
  inviteCode: String(826600 + index),
  invitedBy: index > 1 ? String(826600 + Math.ceil((index - 1) / 4)) : '',
  avatarUrl: picture(`avatar/${avatar}.svg`),
  phone,
  password: '123456',
  city,
  distributionRole: index < 3 ? '2' : index < 8 ? '1' : '0',
  businessEntityNo: '500001',
  registerTime: daysAgo(700 - index * 31, '09:26'),
  joinTime: daysAgo(698 - index * 31, '11:40'),
  lastActiveTime: daysAgo(index % 6, '21:08'),
  ...(index % 5 === 4 && { preSetRole: '1' }),
  infoCollectAuditStatus: String((index % 4) + 1),
  serviceStatus: String(index % 3),
  askPhone: false,
  askInviteCode: false,
  customerInfo: profile(index, nickname, avatar),
})

/** Everybody can log in with their phone and 123456. The first is the buyer of most examples,
 * the second manages the shop, the last runs the platform. */
export const people: Person[] = [
  {
    ...person(1, '林小满', '13800000000', 1, '杭州'),
    number: '400001',
    customerNo: '300001',
    customerInfo: {
      nickName: '林小满',
      birthday: '1996-05-21',
      sex: 0,
      description: '周末常在满觉陇泡茶',
      wechatId: 'xiaoman_521',
      douyinId: 'xiaoman521',
      height: '165',
      weight: '49.5',
      chestSize: '84',
      waistSize: '62',
      hipSize: '88',
      labelNoList: [880001, 880007, 880011],
      provinceInfo: { number: '330000', name: '浙江省' },
      cityInfo: { number: '330100', name: '杭州市' },
      districtInfo: { number: '330106', name: '西湖区' },
      avatarNo: 'avatar-1',
      avatarUrl: picture('avatar/1.svg'),
      photographList: [1, 7, 11].map((index) => ({
        imgNo: `photo-${index}`,
        imgUrl: picture(`avatar/${index}.svg`),
      })),
      videoNo: 'video-1',
      videoUrl: picture('video/1.mp4'),
    },
  },
  person(2, '周牧之', '13900000000', 2, '杭州'),
  person(3, '沈清禾', '15800003316', 3, '上海'),
  person(4, '陈砚', '18600005528', 4, '北京'),
  person(5, '许苗苗', '13700002081', 5, '杭州'),
  person(6, '老方', '13500006619', 6, '绍兴'),
  person(7, '卷卷', '18800007734', 7, '苏州'),
  person(8, '赵一诺', '15900004452', 8, '南京'),
  person(9, '何师傅', '13600008803', 9, '宁波'),
  person(10, '吴阿姨', '13300009160', 10, '杭州'),
  person(11, '叶知秋', '17700001975', 11, '广州'),
  person(12, '程野', '18500003641', 12, '深圳'),
  person(13, '宋宋', '15000005297', 3, '成都'),
  person(14, '顾南舟', '13800006058', 12, '上海'),
  person(15, '小鱼干', '18900002346', 7, '厦门'),
  person(16, '郑和平', '13400007181', 6, '嘉兴'),
  person(17, '苏念', '15700008429', 11, '武汉'),
  person(18, '韩东', '17600004870', 4, '西安'),
  person(19, '白露', '18200009513', 8, '长沙'),
  person(20, '江上清风', '13100003702', 2, '重庆'),
  // Has to send the application as a talent again.
  { ...person(21, '苏景行', '13600000000', 4, '杭州'), infoCollectAuditStatus: '1' },
]

/** A receiving address. */
export interface Address extends Row {
  contactName: string
  contactPhone: string
  provinceId: string
  cityId: string
  areaId: string
  streetId: string
  provinceName: string
  cityName: string
  areaName: string
  streetName: string
  detailedAddress: string
  defaultFlag: boolean
  /** Of a shop's: "100" sends, "101" takes back, "102" is for customers, "103" is a shop. */
  addressType?: string
  name?: string
  remark?: string
  shopNo?: string
}

const address = (
  number: string,
  { nickname, phone }: Person,
  areaId: string,
  detailedAddress: string,
  defaultFlag = false,
): Address => {
  const [provinceName, cityName, areaName] = namesOfDistrict(areaId)
  return {
    number,
    ownerNo: people[0]!.customerNo,
    contactName: nickname,
    contactPhone: phone,
    provinceId: `${areaId.slice(0, 2)}0000`,
    cityId: `${areaId.slice(0, 4)}00`,
    areaId,
    streetId: `${areaId}001`,
    provinceName,
    cityName,
    areaName,
    streetName: '城中街道',
    detailedAddress,
    defaultFlag,
  }
}

/** The address book of the first, and that of the shop. */
export const addresses: Address[] = [
  address('410001', people[0]!, '330106', '文三路 88 号 云起大厦 3 幢 802 室', true),
  address('410002', people[0]!, '330105', '小河直街 48 号'),
  address('410003', people[2]!, '310106', '愚园路 361 弄 12 号 301 室'),
  address('410004', people[6]!, '320508', '平江路 76 号'),
  ...[
    ['410101', '101', '后院收货处', '330106', '满觉陇路 16 号', '请在包裹内附上订单编号'],
    ['420001', '102', '西湖门店', '330106', '龙井路 18 号', '每日 10:00-20:00，请带好提货人手机'],
    ['420002', '102', '小河直街茶室', '330105', '小河直街 48 号', ''],
    ['420003', '100', '临平仓库', '330113', '东湖北路 6 号 2 号库', '工作日 17:00 截单'],
  ].map(([number, addressType, name, areaId, detailedAddress, remark]) => ({
    ...address(number!, people[1]!, areaId!, detailedAddress!),
    addressType,
    name,
    remark,
    ownerNo: shop.number,
    shopNo: shop.number,
  })),
]
