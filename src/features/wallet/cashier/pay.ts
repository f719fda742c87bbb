import { postJson } from '@/common/api/base'
import { isOn, sameCode, type Code, type Flag } from '@/common/codes'
import { $toast } from '@/common/tools/toast'
import { payCode } from '@/components/znb-pay-auth/payCode'
import { appEvents } from '@/platform/events'
import { phone, type PhoneError } from '@/platform/phone'
import { reported } from '@/platform/reported'
import { isElsewhere, payType } from './methods'

/** `unknown`: the money may be on its way. `free`: nothing had to be paid. */
export type Outcome = 'paid' | 'failed' | 'unknown' | 'free'

/** What the server answers to a payment that is asked for. */
export interface Payment {
  /** Decided with the question itself. */
  outcome?: Outcome
  /** It wants to know first who the user is in WeChat. */
  silentAuthFlag?: Flag
  /** "0": there is nothing to pay. */
  zeroOrder?: Code
  /** The method that the other app uses, where the server chooses it. */
  payType?: Code
  /** What the other app wants, as the server built it. */
  order?: object
}

const AFTER_RETURN = 3000

/** Whoever comes back from another app without an answer from it doesn't wait for one. */
function backWithoutAnswer(): { returned: Promise<Outcome>; forget: () => void } {
  let forget = () => {}
  const returned = new Promise<Outcome>((resolve) => {
    const back = () => setTimeout(() => resolve('unknown'), AFTER_RETURN)
    appEvents.on('app-show', back)
    forget = () => appEvents.off('app-show', back)
  })
  return { returned, forget }
}

async function payElsewhere(provider: 'alipay' | 'wxpay', order: unknown): Promise<Outcome> {
  const { returned, forget } = backWithoutAnswer()
  try {
    return await Promise.race([phone.pay(provider, order).then((): Outcome => 'paid'), returned])
  } catch (error) {
    const { reason, message } = error as PhoneError
    if (reason !== 'unsupported') return 'failed'
    $toast(message) // another method may do
    throw reported(error as PhoneError)
  } finally {
    forget()
  }
}

/**
 * Asks the server for a payment, proves who the user is where it wants to know, and lets them pay. `ask` is called a
 * second time only when the first call was no more than that question. Another app opens when `elsewhere` has resolved.
 * It rejects when nothing was paid and the user may try again.
 */
export async function pay(
  ask: () => Promise<Payment>,
  code: Code | undefined,
  appId: string,
  elsewhere: () => Promise<void>,
): Promise<Outcome> {
  let payment = await ask()
  if (isOn(payment.silentAuthFlag)) {
    const authorizationCode = await payCode(String(code ?? ''))
    await postJson('/parseWeChatAuthInfo', { authorizationCode, userLoginType: '0', appId })
    payment = await ask()
  }
  if (payment.outcome) return payment.outcome
  if (payment.zeroOrder !== undefined && sameCode(payment.zeroOrder, 0)) return 'free'

  const [way, order = {}] = [payment.payType ?? code, payment.order]
  if (sameCode(way, payType.balance)) return 'paid'
  if (!isElsewhere(way)) {
    $toast('选择的支付方式不支持')
    throw reported(new Error('unknown way to pay'))
  }
  await elsewhere()
  return sameCode(way, payType.alipay)
    ? payElsewhere('alipay', (order as { orderInfo?: string }).orderInfo)
    : payElsewhere('wxpay', { ...order })
}
