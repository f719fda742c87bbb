/*
 * Lists the sample terminals, one for each type. `terminal` supplies the common settings, and its
 * `mark` gives the one field that identifies a program of that type: a package name, a page host
 * or a mini program id.
 */
import type { Row } from '../collection'
import { daysAgo } from '../time'

/** A program through which people reach the apps: "0" Android, "1" iOS, "2" web, "3" and "4" mini programs. */
export interface Terminal extends Row {
  type: string
  name: string
  appNativePackageName?: string
  pageLocationHost?: string
  miniProgramAppId?: string
  createTime: string
  payConfigSource?: string
  allowPayWhenDifferentApp?: string
  redirectFlag?: string
  /**
   * An alternation such as '1120|1121' covers several versions at once.
   */
  redirectVersionRegex?: string
  redirectAppNo?: string
  publicTerminalForBusiness?: string
  publicTerminalForSystem?: string
  enableSwitchAppByQueryParam?: string
}

/**
 * `mark` is spread before the common settings, so it can't change them; the first terminal sets
 * its redirect outside the call for that reason. The number must be numeric, as it gives the age:
 * '1' is 399 days old, '5' is 395.
 */
const terminal = (number: string, type: string, name: string, mark: Partial<Terminal>): Terminal => ({
  number,
  type,
  name,
  ...mark,
  ownerNo: '100001',
  createTime: daysAgo(400 - Number(number), '16:05'),
  payConfigSource: '1',
  allowPayWhenDifferentApp: '1',
  redirectFlag: '0',
  publicTerminalForBusiness: '0',
  publicTerminalForSystem: '0',
  enableSwitchAppByQueryParam: '1',
})

export const terminals: Terminal[] = [
  {
    ...terminal('1', '0', '山外小集', { appNativePackageName: 'example.shanwai.shop' }),
    redirectFlag: '1',
    redirectVersionRegex: '1120|1121',
    redirectAppNo: '100002',
  },
  terminal('2', '1', '山外小集', { appNativePackageName: 'example.shanwai.shop' }),
  terminal('3', '2', '官网商城', { pageLocationHost: 'm.shanwai.example' }),
  terminal('4', '3', '山外小集', { miniProgramAppId: 'wx8206a1c4e5f90b27' }),
  terminal('5', '4', '山外小集', { miniProgramAppId: '2021004100000816' }),
]
