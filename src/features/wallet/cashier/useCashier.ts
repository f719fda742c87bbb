import { computed, onUnmounted, ref, watch } from 'vue'
import { isUnanswered } from '@/common/api/base'
import { isRefusal } from '@/common/api/refusal'
import { isOn, sameCode } from '@/common/codes'
import { isSame } from '@/common/tools/draft'
import { latestOnly } from '@/common/tools/latest'
import { cents } from '@/common/tools/money'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { isEmpty } from '@/common/tools/utils'
import { onOutdated } from '@/composables/onReturn'
import { keep, stack } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { isElsewhere, isTransfer, type PayMethod } from './methods'
import { pay, type Outcome, type Payment } from './pay'

/** What the cashier offers for a choice. */
export interface Desk {
  /** At most one method of each group pays. */
  groups: PayMethod[][]
  /** Whether the choice covers the amount. */
  payable?: boolean
  /** Why there is nothing to pay. */
  gone?: string
}

export interface Wish {
  method: PayMethod
  /** The codes of all chosen methods. */
  picked: string[]
  /** As typed. */
  amount: string
}

export interface CashierOptions {
  /** Methods of several groups pay together, and the server says how they share the amount. */
  combined?: boolean
  /** One method pays all that is due, as the server says. */
  due?: boolean
  load: (picked: string[]) => Promise<Desk>
  /** The user types how much. */
  amount?: {
    title: string
    first?: string
    /** In yuan. */ most?: string
    /** Also for transfers. */ always?: boolean
  }
  button: string
  ask: (wish: Wish) => Promise<Payment>
  /** Proves to this WeChat app who the user is. */
  appId: string
  /** Where it leads. The cashier stays busy until then. */
  done: (outcome: Outcome, wish: Wish) => unknown
}

const SETTLED = 500

/** ".5" and "5." are as good as typed in full. */
const plain = (amount: string): string => amount.replace(/^\./, '0.').replace(/\.$/, '')

/**
 * The desk at which something is paid: its methods, the choice among them, the amount, and the payment, which is
 * asked for once. The caller says what is paid and where it leads; `<CashierDesk :cashier="cashier">` draws it.
 */
export function useCashier(options: CashierOptions) {
  const { combined = false, due = false } = options
  /** The server says what is to be paid, and by which methods. */
  const priced = combined || due
  const { page, onShow, onTop } = usePage()
  const groups = ref<PayMethod[][]>([])
  const loaded = ref(false)
  const payable = ref(true)
  const gone = ref<string>()
  /** The chosen codes of each group. */
  const choice = ref<string[][]>([])
  const current = ref<PayMethod>()
  const amount = ref(options.amount?.first ?? '')
  /** The server doesn't know the last choice yet. */
  const settling = ref(false)
  const busy = ref(false)

  const latest = latestOnly()
  async function load(): Promise<void> {
    if (resumed) return resumed
    const asked = choice.value
    try {
      const desk = await latest(options.load(asked.flat()))
      groups.value = desk.groups
      payable.value = desk.payable ?? true
      gone.value = desk.gone
      if (due) takeOne()
      loaded.value = true
    } catch (error) {
      if (isRefusal(error)) loaded.value = false // `FirstLoad` says why
      throw error
    } finally {
      // What is ticked is what the server knows, also when it hasn't heard of the last choice. The next one has its own turn.
      if (combined && choice.value === asked) takeChecked()
    }
  }

  function takeChecked(): void {
    const checked = groups.value.map((group) => group.filter((method) => isOn(method.checked)))
    choice.value = checked.map((group) => group.map(({ type }) => String(type)))
    current.value = checked.flat().at(-1) ?? current.value
    settling.value = false
  }

  /** The one that was picked, as the server has it now, or else the one that it proposes. */
  function takeOne(): void {
    const methods = groups.value.flat().filter(({ disabled }) => !isOn(disabled))
    current.value =
      methods.find(({ type }) => sameCode(type, current.value?.type)) ??
      methods.filter(({ checked }) => isOn(checked)).at(-1)
    choice.value = [current.value ? [String(current.value.type)] : []]
  }

  let timer: ReturnType<typeof setTimeout> | undefined
  function pick(method: PayMethod, group: number): void {
    if (busy.value || isOn(method.disabled)) return
    const code = String(method.type)
    current.value = method
    if (!combined) return void (choice.value = [[code]])
    const taken = sameCode(choice.value[group]?.[0], code)
    choice.value = groups.value.map((_, index) =>
      index !== group ? (choice.value[index] ?? []) : taken ? [] : [code],
    )
    settling.value = true
    clearTimeout(timer)
    timer = setTimeout(() => void load(), SETTLED)
  }

  const isPicked = (method: PayMethod, group: number): boolean =>
    !!choice.value[combined ? group : 0]?.includes(String(method.type))

  /** For a choice that the server doesn't know yet, `submit` finds out. */
  const ready = computed(() => loaded.value && (payable.value || settling.value))
  /** It is the same by every method, but may be told with one alone. */
  const price = computed(() =>
    due ? groups.value.flat().find(({ payAmount }) => !isEmpty(payAmount))?.payAmount : undefined,
  )

  function amountFault(transfer: boolean): string | undefined {
    if (due) return isEmpty(price.value) ? '请输入支付金额' : undefined
    const { always, most } = options.amount ?? { always: false }
    if (!options.amount || (transfer && !always)) return undefined
    if (!(cents(amount.value) > 0)) return '请输入支付金额'
    return most && cents(amount.value) > cents(most) ? '支付金额超出应付金额' : undefined
  }

  /** Whether the server takes the last choice as it is: what it makes of it else, the user sees before they pay. */
  async function isTaken(): Promise<boolean> {
    const wished = choice.value
    busy.value = true
    await new Promise((resolve) => watch(settling, resolve, { once: true }))
    busy.value = false
    return stack.includes(page) && isSame(choice.value, wished)
  }

  async function submit(): Promise<void> {
    if (busy.value || (settling.value && !(await isTaken())) || (priced && !ready.value)) return
    const method = current.value
    if (!method) return $toast('请选择支付方式')
    const transfer = isTransfer(method.type) && (!priced || isOn(method.transfer))
    const fault = amountFault(transfer)
    if (fault) return $toast(fault)
    if (transfer) return openTransfer(method)

    const sum = String(price.value ?? amount.value)
    const wish: Wish = { method, picked: choice.value.flat(), amount: plain(sum) }
    await finish(askOnce(wish), wish)
  }

  async function askOnce(wish: Wish): Promise<Outcome> {
    const { method, picked } = wish
    const codes = combined && !isOn(method.transfer) ? picked : [method.type]
    const settles = !codes.every(isElsewhere)
    const ask = async (): Promise<Payment> => {
      if (settles) begin(wish)
      try {
        return await options.ask(wish)
      } catch (error) {
        if (!settles || !isUnanswered(error)) throw error
        $toast('正在确认支付结果') // the last message says to try again
        return { outcome: 'unknown' }
      }
    }
    return pay(ask, method.type, options.appId, async () => {
      if (!stack.includes(page)) $toast('支付未完成')
      await onTop()
      begin(wish)
    })
  }

  /* ---- from here on, money may move: a reload asks what has become of it ---- */

  const begin = (wish: Wish) => keep(page, 'paying', wish)

  async function finish(payment: Promise<Outcome>, wish: Wish): Promise<void> {
    busy.value = true
    try {
      await options.done(await payment, wish)
    } finally {
      busy.value = false
      keep(page, 'paying')
    }
  }

  const begun = page.kept.paying
  const resumed = begun && finish(Promise.resolve('unknown'), begun)

  onShow(() => loaded.value && !busy.value && (page.updating ?? load()))
  onOutdated(load, () => [groups.value, payable.value])
  onUnmounted(() => clearTimeout(timer))

  return {
    combined,
    priced,
    price,
    button: options.button,
    amountTitle: options.amount?.title,
    groups,
    loaded,
    gone,
    ready,
    busy,
    amount,
    load,
    pick,
    isPicked,
    submit,
  }
}

export type Cashier = ReturnType<typeof useCashier>

/** The payee travels in memory: a link from outside must not show a stranger's account. */
const openTransfer = (method: PayMethod): void =>
  void $nRouter.push('/packageCustomer1/fund/recharge/transfer-accounts', null, undefined, { payee: method })
