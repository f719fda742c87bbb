import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { createSampleServer } from '@sample/index'
import { $storage } from '@/common/storage'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { inPage } from '@/components/testing'
import { stack } from '@/platform/pages'
import { usePhone } from '@/platform/phone'
import { standOn, startTestApp, stored } from '@/testing'
import { useLoggedIn } from '@/store/loggedIn'
import { useLoginStore } from '@/store/modules/login'
import { useOperateEntityStore } from '@/store/modules/operateEntity'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { completeLogin, completeMeetLogin } from './completeLogin'
import { useLogin, type Login } from './useLogin'
import { usePhoneCheck } from './usePhoneCheck'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]
const opened = () => push.mock.calls.map(([route]) => route)

/** The login page against the sample server, with the SMS way chosen. */
async function openLogin(): Promise<Login> {
  startTestApp()
  const server = createSampleServer()
  vi.stubGlobal('fetch', (url: string, init: RequestInit) =>
    server.request(new URL(url, location.href).href.replace('/api', ''), init),
  )
  standOn('/packageCustomer1/login/index')
  let login!: Login
  mount({
    setup() {
      login = useLogin({ checkPhone: true, complete: completeLogin })
      return () => null
    },
  })
  await login.loadWays()
  await vi.waitFor(() => expect(login.sms.picture).toBeTruthy())
  return login
}

/** Reads the picture as a person does. */
const readCaptcha = (login: Login) => />(\d{4})</.exec(decodeURIComponent(login.sms.picture))![1]!

async function askForCode(login: Login) {
  login.sms.captcha = readCaptcha(login)
  await login.sms.send()
  login.sms.code = '123456'
}

beforeEach(() => {
  push.mockClear()
  vi.mocked($toast).mockClear()
})

it('logs in by SMS code, keeps nothing of the login, and clears what the user before has left', async () => {
  const login = await openLogin()
  $storage.setRecord('sellerUser', { entityNo: 'old' })
  useOperateEntityStore().setOperateEntityInfo({ operateEntityNo: 'old' })
  login.account = '13800000000'
  await askForCode(login)
  login.agreed = true
  await login.logInByCode()

  expect(opened()).toEqual(['shopPages/home/first'])
  expect(stored('token')).toMatch(/^session-/)
  expect(useLoggedIn().loggedIn).toBe(true)
  expect(useLoginStore().loginParams).toEqual({})
  expect(useOperateEntityStore().operateEntityInfo).toEqual({})
  await vi.waitFor(() => expect(useUserInfoStore().userInfo.inviteCode).toBe('826601'))
  expect(JSON.stringify(localStorage)).not.toMatch(/123456|"old/)
})

it('offers the ways of the tenant, whose codes may be numbers', async () => {
  const supportPlatformConfig = { defaultPlatformType: 3, supportPlatformTypes: [0, 3] }
  startTestApp({ '/loginConfig/config': { mdata: { supportPlatformConfig } } })
  standOn('/packageCustomer1/login/index')
  const login = inPage(() => useLogin({ checkPhone: true, complete: completeLogin }))
  await login.loadWays()
  expect([login.way, login.others.map(({ key }) => key)]).toEqual(['password', ['wechat']])
})

it('sends a new user to the invitation code', async () => {
  const login = await openLogin()
  login.account = '13911112222'
  await askForCode(login)
  login.agreed = true
  await login.logInByCode()
  expect(opened()).toEqual(['/packageCustomer1/login/bind-code'])
})

it.each(['13800000000', '13911112222'])(
  'leaves %s where they have gone back to meanwhile',
  async (account) => {
    const login = await openLogin()
    login.account = account
    await askForCode(login)
    login.agreed = true
    const loggedIn = login.logInByCode()
    stack.length = 0
    standOn('/shopPages/home/first')
    await loggedIn
    expect([opened(), stored('token')]).toEqual([[], expect.stringMatching(/^session-/)])
  },
)

it('leaves a login whose phone has to be checked to the page that does it, and no secret behind', async () => {
  const login = await openLogin()
  usePhone({ weChatLogin: () => Promise.resolve('one-time') })
  login.agreed = true
  await login.logInByWeChat()
  expect(opened()).toEqual(['/packageCustomer1/login/check-phone'])
  expect(useLoginStore().loginParams).toMatchObject({
    authorizationCode: 'one-time',
    registerSourceType: '0',
  })

  const page = standOn('/packageCustomer1/login/check-phone')
  const check = mount({ setup: () => (usePhoneCheck(() => Promise.resolve()), () => null) })
  expect(page.kept.login).toMatchObject({ registerSourceType: '0' })
  expect(JSON.stringify(page.kept)).not.toContain('one-time')
  check.unmount()
  expect(useLoginStore().loginParams).toEqual({})
})

it('hands the whole request to the phone check of the club, while a member is not registered', async () => {
  const request = { userLoginType: '3', password: 'p' }
  startTestApp({ '/bindDataConfig/detail': { mdata: { type: 0 } } })
  standOn('/packageCustomer3/meet/login/index')
  await completeMeetLogin({ result: 1 }, request)
  expect(useLoginStore().loginParams).toEqual(request)
  expect(opened()).toEqual(['packageCustomer3/meet/login/bind-phone'])
})

it('logs in by password, and only with the right one', async () => {
  const login = await openLogin()
  Object.assign(login, { account: '826601', password: 'wrong', agreed: true })
  await expect(login.logInByPassword()).rejects.toBeTruthy()
  expect(lastToast()).toBe('账号或密码错误')
  expect([stored('token'), login.busy]).toEqual(['', false])
  login.password = '123456'
  await login.logInByPassword()
  expect(opened()).toEqual(['shopPages/home/first'])
})

it.each([
  [{ account: '123' }, '请输入正确的手机号'],
  [{ account: '13800000000' }, '请输入验证码'],
])('refuses %j before anything is sent', async (typed, reason) => {
  const login = await openLogin()
  Object.assign(login, typed)
  await login.logInByCode()
  expect(lastToast()).toBe(reason)
})

const linked = { encodeOpenId: 'open', encodeCode: 'code', userNo: '9', newRegisterFlag: true }
it.each<[string, string, object, object]>([
  ['an address joins nobody to its sender', `?${new URLSearchParams(linked as never)}`, {}, {}],
  ['who switches users logs in as the chosen one', '', { linked }, linked],
])(
  '%s',
  async (_, query, kept, { encodeOpenId = '', encodeCode = '', userNo = '' }: Partial<typeof linked>) => {
    const calls = startTestApp({ '/loginForAllPlatform': {} })
    Object.assign(standOn(`/packageCustomer1/login/index${query}`).kept, kept)
    const login = inPage(() => useLogin({ checkPhone: true, complete: async () => {} }))
    Object.assign(login, { account: '826601', password: '1', agreed: true })
    await login.logInByPassword()
    const sent = calls.find(({ path }) => path === '/loginForAllPlatform')?.data
    expect(sent).toMatchObject({ encodeOpenId, encodeAuthorizationCode: encodeCode, appointUserNo: userNo })
  },
)

it('asks for consent', async () => {
  const login = await openLogin()
  Object.assign(login, { account: '826601', password: '123456' })
  await login.logInByPassword()
  expect(lastToast()).toBe('请先阅读并同意《用户协议》与《隐私协议》')
  expect(opened()).toEqual([])
})

it('starts no waiting time for a code that was refused, and shows a new picture', async () => {
  const login = await openLogin()
  const before = login.sms.picture
  login.account = '13800000000'
  login.sms.captcha = '0000'
  await login.sms.send()
  expect(lastToast()).toBe('图形验证码错误')
  expect(login.sms.left).toBe(0)
  await vi.waitFor(() => expect(login.sms.picture).not.toBe(before))
})
