import type { SampleFeature } from '..'
import type { Row } from '../collection'
import { daysAgo, now } from '../time'

/** The number of the login by which somebody is here now. */
export const loginOf = (userNo: string): string => `71${userNo}`

const login = (index: number, more: object, number = `71000${index}`) => ({
  number,
  numberStr: number,
  sessionNo: `9020${index}`,
  status: 1,
  currentDeviceFlag: false,
  entityType: 0,
  entityNo: '400001',
  inviteCode: '826601',
  nickname: '林小满',
  brandType: 0,
  deviceType: 0,
  terminalType: 2,
  osType: 0,
  container: 'Safari',
  ip: `115.198.${index}.26`,
  userAgent: 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X)',
  loginActionRecordNo: '',
  createTimeStr: daysAgo(index, `0${index}:16`),
  expireTimeStr: daysAgo(index - 30, `0${index}:16`),
  offlineTimeStr: '',
  ...more,
})

/** Where users are logged in. */
export default {
  serve(api, { owned, people }) {
    const logins = owned<Row & ReturnType<typeof login>>(
      '登录记录',
      [
        login(
          1,
          { currentDeviceFlag: true, deviceModel: 'iPhone 16 Pro', deviceName: '小满的 iPhone' },
          loginOf('400001'),
        ),
        login(2, { deviceType: 1, deviceModel: 'iPad Air', container: '微信' }),
        login(3, { deviceType: 3, osType: 3, deviceModel: 'MacBook Air', container: 'Chrome' }),
        login(4, { status: 0, osType: 1, container: '微信', offlineTimeStr: daysAgo(2, '21:08') }),
        ...people.rows.slice(1).map(({ number: entityNo, inviteCode, nickname }, index) => {
          const device = { entityNo, inviteCode, nickname, deviceModel: 'iPhone 15' }
          return login(index + 5, { ...device, currentDeviceFlag: true }, loginOf(entityNo))
        }),
      ],
      { parties: ['entityNo'] },
    )
    api.get(
      '/systemBackground/loginDeviceManagement',
      ['visitType'],
      logins.list({ same: ['status', 'inviteCode', 'sessionNo'] }),
    )
    api.get(
      '/systemBackground/getLoginDeviceDetail',
      ['number'],
      logins.detail((loginDeviceDto) => ({ loginDeviceDto })),
    )
    api.post(
      '/systemBackground/loginDeviceOffline',
      ['number'],
      logins.change(() => ({ status: 0, offlineTimeStr: now() })),
    )
  },
  examples: { 'packageCustomer1/mine-info/login-detail': { numberStr: '710002' } },
} satisfies SampleFeature
