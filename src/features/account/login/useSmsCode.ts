import { computed, reactive, ref } from 'vue'
import { getRecord, post } from '@/common/api/base'
import { $toast } from '@/common/tools/toast'
import { useBusy } from '@/composables/useBusy'
import { useKept } from '@/composables/useKept'
import { useCountdown } from '@/composables/usePolling'
import { isOn, type Flag } from '@/common/codes'

type ContentType = 0 | 1 | 2 | 3

export interface SmsCodeOptions {
  /** What the code is for: 0 login, 1 password, 2 phone change, 3 phone binding. */
  contentType: ContentType | (() => ContentType)
  /** The number typed; not needed when the code goes to the bound phone. */
  phone: () => string
  /** Sends it to the phone that the account is bound to. */
  toBoundPhone?: () => boolean
  check?: () => string | undefined
  /** In seconds, before another can be asked for. */
  wait?: number
  /** The form isn't shown yet: whoever shows it fetches the picture. */
  later?: boolean
}

/**
 * An SMS code, guarded by a picture that only people can read. A refused request costs no waiting time. Whoever looks for
 * the code in another app may find this one loaded anew: the code that has been sent still counts, and so does the wait.
 */
export function useSmsCode({
  contentType,
  phone,
  toBoundPhone = () => false,
  check,
  wait = 60,
  later = false,
}: SmsCodeOptions) {
  const picture = ref('')
  const captcha = ref('')
  const code = ref('')
  /** Goes along with the code when logging in. */
  const uuid = ref('')
  let key = ''

  const { busy, run } = useBusy()
  const countdown = useCountdown()
  const waiting = computed(() => busy.value || countdown.left.value > 0)

  const sent = useKept('sms code', () => ({
    uuid: uuid.value,
    until: Date.now() + countdown.left.value * 1000,
  }))
  if (sent) {
    uuid.value = sent.uuid
    countdown.start((sent.until - Date.now()) / 1000)
  }

  async function renewCaptcha(): Promise<void> {
    captcha.value = ''
    const answer = await getRecord<{ image: string; key: string }>('/user/getImageValidateCode')
    picture.value = answer.image ?? ''
    key = answer.key ?? ''
  }

  async function send(): Promise<void> {
    if (waiting.value) return
    const wrong = check ? check() : !phone() && !toBoundPhone() ? '请输入手机号' : undefined
    if (wrong) return $toast(wrong)
    await run(async () => {
      type Sent = { successFlag?: Flag; uuid?: string }
      const answer = await post<{ mdata: Sent }>('/user/sendSmsValidateCode', {
        usePhoneNumberFlag: toBoundPhone() ? 0 : 1,
        phoneNumber: phone(),
        smsTemplateType: 5,
        contentType: typeof contentType === 'function' ? contentType() : contentType,
        validateKey: key,
        validateCode: captcha.value,
      })
      if (!isOn(answer.mdata?.successFlag ?? true)) {
        $toast(answer.message || '验证码发送失败，请重试')
        return renewCaptcha()
      }
      uuid.value = answer.mdata?.uuid ?? ''
      countdown.start(wait)
    })
  }

  function reset(): void {
    code.value = ''
    countdown.stop()
    void renewCaptcha()
  }

  if (!later) void renewCaptcha()
  return reactive({ picture, captcha, code, uuid, waiting, left: countdown.left, renewCaptcha, send, reset })
}

export type SmsCode = ReturnType<typeof useSmsCode>
