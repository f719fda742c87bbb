import type { Row } from '../collection'
import { daysAgo } from '../time'

/** What is told of an account, with how far its review is: 1 under review, 2 withdrawn, 3 approved, 4 rejected. */
export interface Track extends Record<string, unknown> {
  status: string
  /** Once approved, it stays connected while a change is under review. */
  isConnected?: boolean
}

export interface OfficialAccount extends Row {
  /** 0 an official account, 2 a mini program. */
  kind: string
  name: string
  type: string
  status: number
  connectionStatus: number
  createTime: string
  updateTime: string
  tracks: Record<string, Track>
}

const SELLER = '800001'

const account = (
  number: string,
  kind: string,
  name: string,
  tracks: OfficialAccount['tracks'],
  more = {},
): OfficialAccount => ({
  number,
  kind,
  name,
  tracks,
  type: '0',
  status: 1,
  connectionStatus: 2,
  ownerNo: SELLER,
  createTime: daysAgo(90),
  updateTime: daysAgo(4),
  ...more,
})

const credentials = (name: string) => ({
  name,
  publicAccountType: '0',
  appId: 'wx8206a1c4e5f90b27',
  appSecret: 'c0ffee0123456789',
  originalId: 'gh_shanwai',
  adminMobilePhone: '13900000000',
  domainVerifyFileName: 'MP_verify_shanwai.txt',
})
export const officialAccounts = [
  account('970001', '0', '山外小集', { 2: { status: '3', ...credentials('山外小集') } }),
  account(
    '970002',
    '0',
    '山外茶友会',
    { 0: { status: '3', name: '山外茶友会', adminMobilePhone: '13900000000' } },
    { status: 0, connectionStatus: 0, type: '1' },
  ),
  account(
    '970003',
    '0',
    '山外小集企业服务',
    { 0: { status: '1', name: '山外小集企业服务', adminMobilePhone: '13900000000' } },
    { status: 0, connectionStatus: 0 },
  ),
  account('970011', '2', '山外小集商城', {
    2: { status: '3', ...credentials('山外小集商城'), usageType: '0', purposeType: '0' },
  }),
]
