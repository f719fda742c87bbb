import { picture } from '../pictures'
import { namesOfDistrict } from './administrativeDivisions'

export interface Person {
  number: string
  name: string
  phone: string
  avatar: string
  city: string
}

const person = (number: string, name: string, phone: string, avatar: number, city: string): Person => ({
  number,
  name,
  phone,
  avatar: picture(`avatar/${avatar}.svg`),
  city,
})

/** The customers, partners and staff of the shop. The first is who is logged in. */
export const people: Person[] = [
  person('400001', '林小满', '13800000000', 1, '杭州'),
  person('400102', '周牧之', '13900001207', 2, '杭州'),
  person('400103', '沈清禾', '15800003316', 3, '上海'),
  person('400104', '陈砚', '18600005528', 4, '北京'),
  person('400105', '许苗苗', '13700002081', 5, '杭州'),
  person('400106', '老方', '13500006619', 6, '绍兴'),
  person('400107', '卷卷', '18800007734', 7, '苏州'),
  person('400108', '赵一诺', '15900004452', 8, '南京'),
  person('400109', '何师傅', '13600008803', 9, '宁波'),
  person('400110', '吴阿姨', '13300009160', 10, '杭州'),
  person('400111', '叶知秋', '17700001975', 11, '广州'),
  person('400112', '程野', '18500003641', 12, '深圳'),
  person('400113', '宋宋', '15000005297', 3, '成都'),
  person('400114', '顾南舟', '13800006058', 12, '上海'),
  person('400115', '小鱼干', '18900002346', 7, '厦门'),
  person('400116', '郑和平', '13400007181', 6, '嘉兴'),
  person('400117', '苏念', '15700008429', 11, '武汉'),
  person('400118', '韩东', '17600004870', 4, '西安'),
  person('400119', '白露', '18200009513', 8, '长沙'),
  person('400120', '江上清风', '13100003702', 2, '重庆'),
]

export interface Address {
  number: string
  person: string
  receiver: string
  phone: string
  district: string
  province: string
  city: string
  districtName: string
  street: string
  label: string
  isDefault: boolean
}

const address = (
  number: string,
  receiver: Person,
  district: string,
  street: string,
  label: string,
  isDefault = false,
): Address => {
  const [province, city, districtName] = namesOfDistrict(district)
  return {
    number,
    person: people[0]!.number,
    receiver: receiver.name,
    phone: receiver.phone,
    district,
    province,
    city,
    districtName,
    street,
    label,
    isDefault,
  }
}

/** The address book of who is logged in. */
export const addresses: Address[] = [
  address('410001', people[0]!, '330106', '文三路 88 号 云起大厦 3 幢 802 室', '公司', true),
  address('410002', people[0]!, '330105', '小河直街 48 号', '家'),
  address('410003', people[2]!, '310106', '愚园路 361 弄 12 号 301 室', '朋友'),
  address('410004', people[6]!, '320508', '平江路 76 号', ''),
]
