import { onUnmounted } from 'vue'
import { $toast } from '@/common/tools/toast'
import { useAnswer } from '@/composables/useRecord'
import { keep } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { useLoginStore } from '@/store/modules/login'
import { bindingOf, PHONE } from './completeLogin'
import { requestLogin } from './requestLogin'

/** Says that it worked, and leaves time to read it. */
export async function told(): Promise<void> {
  $toast('操作成功')
  await new Promise((resolve) => setTimeout(resolve, 300))
}

const SECRETS = ['password', 'verificationCode', 'authorizationCode']

/** Checks the phone of a new user: repeats the login that asked for it, now with the phone. */
export function usePhoneCheck(goOn: () => Promise<unknown>) {
  const { page } = usePage()
  const login = useLoginStore()
  const { record: binding, load } = useAnswer(() => bindingOf(PHONE))

  // Browsers may drop the page while its user reads the SMS. All but the secrets comes back with it.
  const known = Object.entries({ ...page.kept.login, ...login.loginParams })
  const request = Object.fromEntries(known)
  keep(page, 'login', Object.fromEntries(known.filter(([name]) => !SECRETS.includes(name))))
  onUnmounted(() => login.setLoginParams())

  async function verify(phoneNumber: string, verificationCode: string): Promise<void> {
    await requestLogin({ ...request, userLoginType: 7, phoneNumber, verificationCode })
    await told()
    await goOn()
  }

  return { binding, load, verify }
}
