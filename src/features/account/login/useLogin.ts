import { computed, reactive, ref, watch } from 'vue'
import { getRecord } from '@/common/api/base'
import { isOneOf, sameCode, type Code } from '@/common/codes'
import { manifest } from '@/common/manifest'
import { $toast } from '@/common/tools/toast'
import { phone, type PhoneError } from '@/platform/phone'
import { useView } from '@/composables/useKept'
import { usePage } from '@/platform/usePage'
import { useInfoStore } from '@/store/modules/info'
import { useStatusStore } from '@/store/modules/status'
import { requestLogin, type LoginAnswer, type LoginRequest } from './requestLogin'
import { useSmsCode } from './useSmsCode'
import { startAuth } from './webLogin'

export type LoginWay = 'wechat' | 'phone' | 'password'

/** Ways that the app offers; a tenant chooses among them by code. */
const loginWays: { key: LoginWay; code: string; name: string }[] = [
  { key: 'wechat', code: '0', name: '微信登录' },
  { key: 'phone', code: '2', name: '验证码登录' },
  { key: 'password', code: '3', name: '密码登录' },
]

const isPhoneNumber = (text: string) => /^((\+|00)86)?1\d{10}$/.test(text)

/** Who has several users logs in as another of them, or joins a new one to them. A link could join them to a stranger's. */
export interface LinkedLogin {
  userNo?: string
  newRegisterFlag?: boolean
  encodeCode?: string
  encodeOpenId?: string
}

export interface LoginOptions {
  /** Refuses what can't be a phone number before the server does. */
  checkPhone: boolean
  /** What follows a successful login; gets the request too, for a step that has to repeat it. */
  complete: (answer: LoginAnswer, request: LoginRequest) => Promise<void>
}

/** The three ways to log in, with everything that their forms bind to. */
export function useLogin({ checkPhone, complete }: LoginOptions) {
  const linked = usePage().page.kept.linked
  const info = useInfoStore()

  const chosen = useView<LoginWay | undefined>('way', undefined)
  /** The tenant's own, until the page is loaded again. */
  const usual = ref<LoginWay>()
  const way = computed({ get: () => chosen.value ?? usual.value, set: (other) => (chosen.value = other) })
  const offered = ref<LoginWay[]>([])
  const others = computed(() =>
    loginWays.filter(({ key }) => offered.value.includes(key) && key !== way.value),
  )

  const account = useView('account', '')
  const password = ref('')
  const agreed = ref(false)
  const busy = ref(false)
  const wrongPhone = () => (checkPhone && !isPhoneNumber(account.value) ? '请输入正确的手机号' : undefined)

  const sms = useSmsCode({
    contentType: 0,
    phone: () => account.value,
    check: () => wrongPhone(),
    wait: 59,
    later: true,
  })
  watch(way, (now) => now === 'phone' && void sms.renewCaptcha(), { immediate: true })

  interface LoginSettings {
    supportPlatformConfig?: { defaultPlatformType?: Code; supportPlatformTypes?: Code[] }
  }

  /** Which ways the tenant offers; without an answer, the SMS code alone. */
  async function loadWays(): Promise<void> {
    try {
      const answer = await getRecord<LoginSettings>('/loginConfig/config')
      info.setLoginInfo(answer as Record<string, unknown>)
      const { defaultPlatformType, supportPlatformTypes } = answer.supportPlatformConfig ?? {}
      offered.value = loginWays
        .filter(({ code }) => isOneOf(code, supportPlatformTypes))
        .map(({ key }) => key)
      usual.value ??= loginWays.find(({ code }) => sameCode(code, defaultPlatformType))?.key ?? 'phone'
    } catch {
      usual.value ??= 'phone'
    }
  }

  const shared = () => ({
    encodeOpenId: linked?.encodeOpenId ?? '',
    encodeAuthorizationCode: linked?.encodeCode ?? '',
    newRegisterFlag: linked?.newRegisterFlag ?? false,
    appointUserNo: linked?.userNo ?? '',
  })

  /** Sends a request, then completes the login; nothing else can be sent until that has ended. */
  async function logIn(params: object): Promise<void> {
    if (busy.value) return
    busy.value = true
    try {
      const request = { ...shared(), ...params }
      await complete(await requestLogin(request), request)
    } finally {
      busy.value = false
    }
  }

  const withCode = () => ({
    appId: '-1',
    userLoginType: '6',
    registerSourceType: '5',
    phoneNumber: account.value,
    verificationCode: sms.code,
    uuid: sms.uuid,
  })

  const refuse = (reason: string | false | undefined): boolean => {
    const why = reason || (!agreed.value && '请先阅读并同意《用户协议》与《隐私协议》')
    if (why) $toast(why)
    return !!why
  }

  async function logInByCode(): Promise<void> {
    if (refuse(wrongPhone() ?? (!sms.code && '请输入验证码'))) return
    await logIn(withCode())
  }

  async function logInByPassword(): Promise<void> {
    // Anything that isn't as long as a phone number is an invitation code.
    const wrong = account.value.length === 11 ? wrongPhone() : !account.value && '请输入手机号/邀请码'
    if (refuse(wrong)) return
    await logIn({ ...withCode(), password: password.value, loginAccount: account.value, userLoginType: '3' })
    password.value = ''
  }

  async function logInByWeChat(): Promise<void> {
    if (refuse(false) || busy.value) return
    if (useStatusStore().isH5InWeChat) return startAuth()
    const authorizationCode = await phone.weChatLogin().catch((error: PhoneError) => {
      if (error.reason !== 'cancelled') $toast(error.message)
    })
    if (!authorizationCode) return
    const appId = manifest.weChat.loginAppId
    await logIn({ appId, authorizationCode, userLoginType: '0', registerSourceType: '0' })
  }

  return reactive({
    way,
    others,
    account,
    password,
    agreed,
    busy,
    sms,
    loadWays,
    logInByCode,
    logInByPassword,
    logInByWeChat,
  })
}

export type Login = ReturnType<typeof useLogin>
