/*
 * Sample addresses, together with the defaults that a new one gets. Each record is built in
 * layers, of which the later wins: newDomain, then what the samples share, then what sets this one
 * apart. As newDomain is exported, a change to it reaches the samples as well as whoever imports
 * it.
 */
import type { Row } from '../collection'
import { daysAgo } from '../time'

/** An address under which pages and codes are served. Switches are "1" and "0". */
export interface Domain extends Row {
  name: string
  status: string
  weChatBanStatus: string
  alipayBanStatus: string
  recycleFlag: string
  recycleTime?: string
  asEntryDomain?: string
  asLandingDomain?: string
  forGeneral?: string
  forShopping?: string
  asWeChatWebDomain?: string
  asWeChatJSDomain?: string
  allPositionFlag?: string
  relationList?: object[]
  createUserNo?: string
  createTime: string
  updateTime: string
}

/**
 * The named fields come after status and can replace it, as the second entry of 910001 does with
 * "2".
 */
const users = (specifyMethod: number, named: object = {}) => ({ specifyMethod, status: '1', ...named })

/** What a new one is used for, unless its owner says otherwise. */
export const newDomain = {
  status: '1',
  weChatBanStatus: '1',
  alipayBanStatus: '1',
  forGeneral: '1',
  forShopping: '1',
  asEntryDomain: '1',
  asLandingDomain: '1',
}

/**
 * As more is a plain object, the compiler doesn't check its keys. A relationList in it replaces
 * the default users(2) as a whole; nothing is merged.
 */
const domain = (number: string, name: string, ownerNo: string, more: object = {}): Domain => ({
  number,
  name,
  ownerNo,
  ...newDomain,
  recycleFlag: '0',
  asWeChatWebDomain: '1',
  asWeChatJSDomain: '1',
  allPositionFlag: '1',
  createTime: daysAgo(200, '11:20'),
  updateTime: daysAgo(12, '15:08'),
  createUserNo: '400121',
  relationList: [users(2)],
  ...more,
})

export const domains: Domain[] = [
  domain('910001', 'm.shanwai.example', '-1', {
    relationList: [
      users(3),
      users(1, { entityType: '3', entityInviteCode: '8002', entityName: '老方山货铺', status: '2' }),
    ],
  }),
  domain('910002', 'q.shanwai.example', '-1', {
    asEntryDomain: '0',
    allPositionFlag: '0',
    weChatBanStatus: '0',
    relationList: [users(3)],
  }),
  domain('910003', 'shop.shanwai.example', '800001'),
  domain('910004', 'tea.shanwai.example', '800001', { forGeneral: '0' }),
  domain('910005', 'fang.example', '800002', { status: '0', weChatBanStatus: '2' }),
  domain('910006', 'old.shanwai.example', '800001', {
    status: '0',
    recycleFlag: '1',
    recycleTime: daysAgo(6, '09:41'),
  }),
]
