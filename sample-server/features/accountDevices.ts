/*
 * Shows on which devices users are logged in, and lets a login be ended. The logins belong to
 * people and are shared with the login code; nothing is stored here. Each answer is worked out
 * from a login's user agent, its user and, where somebody logged in for that user, the agent. The
 * list and the detail share one converter, which needs the call to mark the caller's own login.
 */
import dayjs from 'dayjs'
import type { SampleFeature } from '..'
import type { Call } from '../api'
import type { Login } from '../logins'

/** What browsers say of where they run: its model, and the codes of the device and its system. */
const devices: [sign: RegExp, deviceModel: string, deviceType: number, osType: number][] = [
  [/iPhone/, 'iPhone', 0, 0],
  [/iPad/, 'iPad', 1, 0],
  [/Android/, 'Android 手机', 0, 1],
  [/Windows/, 'Windows 电脑', 3, 2],
  [/Mac OS/, 'Mac', 3, 3],
]
/**
 * The first sign found wins, so the order matters: Edge's user agent also contains Chrome and
 * Safari, and Chrome's contains Safari.
 */
const browsers = {
  MicroMessenger: '微信',
  Firefox: 'Firefox',
  Edg: 'Edge',
  Chrome: 'Chrome',
  Safari: 'Safari',
}

/** Where users are logged in. */
export default {
  serve(api, { people }) {
    const { logins } = people

    // The token is taken out here so that it doesn't reach the answer with the rest of the login.
    function show({ token, agentNo = '', offlineTime, ...login }: Login, call: Call) {
      const [user, agent] = [login.entityNo, agentNo].map(people.find)
      // iPhones and iPads also name Mac OS in their user agent, so their rows must stand before
      // it. With no match, model and type stay undefined and the system is 4.
      const [, deviceModel, deviceType, osType = 4] =
        devices.find(([sign]) => sign.test(login.userAgent)) ?? []
      return {
        ...login,
        numberStr: login.number,
        sessionNo: login.number,
        currentDeviceFlag: login.number === people.loginOf(call)?.number,
        entityType: 0,
        inviteCode: user?.inviteCode,
        nickname: user?.nickname,
        proxyUserInviteCode: agent?.inviteCode,
        proxyUserNickname: agent?.nickname,
        brandType: 0,
        terminalType: 2,
        deviceModel,
        deviceType,
        osType,
        container: Object.entries(browsers).find(([sign]) => login.userAgent.includes(sign))?.[1] ?? '浏览器',
        createTimeStr: login.createTime,
        expireTimeStr: dayjs(login.createTime).add(30, 'day').format('YYYY-MM-DD HH:mm:ss'),
        offlineTimeStr: offlineTime,
      }
    }
    api.get(
      '/systemBackground/loginDeviceManagement',
      ['visitType'],
      logins.list({
        same: { status: 'status', number: 'sessionNo' },
        // Without an invitation code every login passes; with one, a login whose user isn't found
        // drops out.
        where: ({ entityNo }, { text }) =>
          !text('inviteCode') || people.find(entityNo)?.inviteCode === text('inviteCode'),
        show,
      }),
    )
    api.get('/systemBackground/getLoginDeviceDetail', ['number'], (call) => ({
      mdata: { loginDeviceDto: show(logins.seen(call), call) },
    }))
    api.post('/systemBackground/loginDeviceOffline', ['number'], logins.change(people.logOut))
  },
  examples: { 'packageCustomer1/mine-info/login-detail': { numberStr: '710002' } },
} satisfies SampleFeature
