import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'

/** Who can own records, besides people. */
export interface Party extends Row {
  name: string
  inviteCode?: string
  /** Numbers of the users who may act for it. */
  managers?: string[]
  /** It is there for what it has sold, and nobody chooses it. */
  deleted?: boolean
}

export interface Seller extends Party {
  /** The first is whose it is; the others look after it for them. */
  managers: string[]
}

export const sellers: Seller[] = [
  { number: '800001', name: '山外小集', inviteCode: '8001', ownerNo: '-1', managers: ['400102'] },
  { number: '800002', name: '老方山货铺', inviteCode: '8002', ownerNo: '-1', managers: ['400106', '400102'] },
]

/** The platform itself. */
export const system: Party = { number: '-1', name: '系统', inviteCode: '8000', managers: ['400121'] }

export interface Business extends Party {
  managers: string[]
  joinTime: string
  /** Whether the system collects its income for it (0), or it does so itself. */
  collectionType: number
  /** Whether the system pays on its behalf (1). */
  withdrawPaymentType: number
}

const business = (number: string, name: string, inviteCode: string, managers: string[]): Business => ({
  number,
  name,
  inviteCode,
  managers,
  ownerNo: managers[0],
  joinTime: '2025-03-18 10:26:00',
  collectionType: 0,
  withdrawPaymentType: 1,
})

export const businesses: Business[] = [
  business('500001', '林小满的推广', 'B826601', ['400001']),
  { ...business('500002', '老方山货铺', 'B826606', ['400106']), collectionType: 1, withdrawPaymentType: 0 },
]

export interface App extends Party {
  logo: string
  company: string
  email: string
  /** Between which consoles its managers may switch: "0" those that have the app, "1" all, "2" those of its business. */
  switchBackgroundScope?: string
  browserFavicon?: string
  createTime: string
  userProtocolSupplement?: string
  /** In days, from the approval of a refund until it is paid. */
  refundDelay?: string
}

const app = (number: string, name: string, ownerNo = '800001'): App => ({
  number,
  name,
  ownerNo,
  createTime: daysAgo(Number(number) - 99_900, '10:12'),
  logo: picture('logo.svg'),
  company: '杭州山外文化创意有限公司',
  email: 'hello@shanwai.example',
  refundDelay: '3',
})

export const apps: App[] = [
  app('100001', '山外小集'),
  app('100002', '山外企业购'),
  app('100003', '老方山货铺', '800002'),
]

export interface Shop extends Party {
  slogan: string
  introduction: string
  logo: string
  phone: string
}

/** The shop that all goods are of until somebody adds others. */
export const shop: Shop = {
  number: '200001',
  name: '山外小集',
  ownerNo: '100001',
  slogan: '把山里的日子，带一点回家',
  introduction:
    '2016年开在杭州满觉陇的一间小店，卖茶、碗碟、点心和家里用得上的东西。每一样都是我们自己先用过、吃过，觉得好，才摆上来。',
  logo: picture('logo.svg'),
  phone: '0571-00000816',
}

export const shops: Shop[] = [
  { ...shop, customerNo: '300102' },
  { ...shop, number: '200002', name: '山外小集·茶室' },
  { ...shop, number: '200003', name: '山外小集·花间' },
  { ...shop, number: '200004', name: '老方山货铺', ownerNo: '100003' },
]

export interface Estate extends Party {
  logo: string
}

/** Where residents live; each app looks after its own. */
export const estates: Estate[] = [
  { number: '240001', name: '云栖花园', ownerNo: '100001', logo: picture('icon/building-2.svg') },
  { number: '240002', name: '满觉陇公馆', ownerNo: '100001', logo: picture('icon/building-2.svg') },
  { number: '240003', name: '云栖科创园', ownerNo: '100001', logo: picture('icon/building.svg') },
]
