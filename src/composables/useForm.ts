import { computed, onScopeDispose, ref, type Ref } from 'vue'
import { isRefusal } from '@/common/api/refusal'
import {
  fieldOf,
  isAsBefore,
  isSame,
  overEmpty,
  setField,
  withChanges,
  type Field,
  type RowsBy,
  type Stored,
} from '@/common/tools/draft'
import { $toast } from '@/common/tools/toast'
import { deepClone } from '@/common/tools/utils'
import { askToDrop } from '@/actions/askToDrop'
import { bringUpToDate, sending, stack } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { lookFirst, type Place } from '@/store/lasting'
import { firstFault, type Checks, type Fault } from './checks'
import { useFields } from './formFields'
import { onOutdated } from './onReturn'
import { useKept } from './useKept'

export interface DraftOptions<Draft extends object> {
  /** A new record's draft. */
  empty: () => Draft
  /**
   * Asks for the stored record, and for what else the form needs; until it is there, nothing can be sent. It runs again at any
   * time, and right before something is sent. Beside the record, it may set what the page shows and what `about` and `gone` go by.
   */
  load?: () => Promise<Stored<NoInfer<Draft>>>
  check?: (draft: Draft, deed?: string) => Checks
  /** Opens the tab on which a field is that has to be mended. */
  show?: (field: string) => unknown
  /** Asked before it is sent. */
  ask?: string | ((draft: Draft, deed?: string) => string | undefined | Promise<string | undefined>)
  askTitle?: string
  /**
   * What the user goes by when they decide, such as the amount of a withdrawal and its payee: nothing is sent once that has changed
   * since the tap. What merely stands beside it, such as a balance, isn't named.
   */
  about?: (draft: Draft, deed?: string) => unknown
  /**
   * What is one value, and never put together from what two people say: the draft, as an address is, or the fields of each of
   * these parts, as `[['owner', 'account'], ['plan.startTime', 'plan.endTime']]`.
   */
  whole?: true | readonly (readonly Field<Draft>[])[]
  /** Lists whose rows are merged one by one, as in `{ orders: 'orderNo' }`, which tells them apart. Any other list is one value. */
  rowsBy?: RowsBy
  /** Why there is nothing left to do, by what the page shows. */
  gone?: () => string | false | undefined
  /** Answers a tap while one is under way. */
  busyText?: string
  /**
   * Something new comes of the draft, which is sent as it is, and of a second try another: when no answer has come, the user is
   * told to look first, there or on the page below. So it is without `load`.
   */
  makes?: boolean | Place
  /** What the browser doesn't remember over a reload: the draft, or these fields of it. */
  secret?: true | readonly (keyof Draft)[]
}

export interface FormOptions<Draft extends object, Sent> extends DraftOptions<Draft> {
  /** Of a stored record, what it doesn't say and the user hasn't entered is missing in `draft`, whatever its type says. */
  send: (draft: Draft, deed?: string) => Promise<Sent>
  /** What comes then: the form is busy until it has ended. Who has left meanwhile gets here all the same. */
  sent: (answer: Sent, deed?: string) => unknown
}

type Kept<Draft> = Record<'draft' | 'baseline' | 'filled', Draft>

/** The draft when the user has tapped, what it was `shown` over, and what they went by. */
interface Tap<Draft> {
  tapped: Draft
  shown: Draft
  about: unknown
  clashes: number
}

const CLASH = '内容已在别处更新，您填写的已保留，请核对后再保存'
const CHANGED = '内容已更新，请核对后再操作'

/**
 * A page with something to fill in and to send: `draft` is what its fields bind to, `submit` checks, asks, sends, and goes
 * on with `sent`. It is busy from the tap until then; whoever goes back with something written is asked first. So the draft
 * holds what is sent and no more: which tab is open isn't in it.
 *
 * Of a record that `load` brings, the user's changes are sent on top of what is stored by then. Where there are several things
 * to do, `submit('withdraw')` says which. What a decision is `about` hasn't changed since the user saw it.
 *
 * `<ZnbEditor :editor="form">` draws it. For a page that saves a record, says so and leaves, there is `useEditor`.
 */
export function useForm<Draft extends object, Sent>(options: FormOptions<Draft, Sent>) {
  const { page } = usePage()
  const { secret, whole = [], rowsBy, makes = !options.load } = options

  const secrets: readonly unknown[] = Array.isArray(secret) ? secret : []
  const harmless = <Value>(value: Value) =>
    JSON.parse(JSON.stringify(value, (name, part) => (secrets.includes(name) ? undefined : part))) as Value
  /** From before a reload. A choice made elsewhere needs the draft to come back to, changed or not. */
  const kept: Kept<Draft> | undefined = useKept('editor', (choosing): Kept<Draft> | undefined =>
    secret !== true && (choosing ? ready.value || kept : hasWritten())
      ? harmless({ draft: draft.value, baseline, filled })
      : undefined,
  )
  const restored = (draft?: Draft) => draft && (secrets.length ? { ...options.empty(), ...draft } : draft)
  const draft = ref(restored(kept?.draft) ?? options.empty()) as Ref<Draft>
  const ready = ref(!options.load)
  const busy = ref(false)
  /** Why nothing was sent at the last try. */
  const fault = ref<Fault>()
  const fields = useFields()

  /* ---- unsaved changes ---- */

  /** The stored record as its fields show it, with the defaults. */
  let filled = restored(kept?.filled) ?? deepClone(draft.value)
  /** Baseline of the dirty check: the same, with what fields have filled in or tidied up by themselves. */
  let baseline = restored(kept?.baseline) ?? deepClone(draft.value)
  let isTouched: boolean = !!kept
  function touched(): void {
    if (isTouched || !ready.value) return
    isTouched = true
    baseline = deepClone(draft.value)
  }
  const isChanged = (): boolean => !isSame(baseline, draft.value)
  const hasWritten = () => isTouched && isChanged()
  /** From here on, nothing of it is lost by leaving. */
  function settle(): void {
    isTouched = false
    baseline = filled = deepClone(draft.value)
    otherVersion.value = undefined
  }

  /** From a tap until its request: who leaves meanwhile takes it back. */
  let isUnsent = false
  page.hasUnsaved = () => !gone.value && (isUnsent || hasWritten() || !!fields.fault())
  /** What the user answers when they want to leave. Nothing is sent behind the question. */
  let leaves: Promise<boolean> | undefined
  page.askToLeave = () => (leaves = isUnsent ? askToDrop('操作还没有提交', '继续提交') : askToDrop())
  /** Before something else takes the place of what is written: whether the user lets it go. */
  const letGo = async (): Promise<boolean> => !page.hasUnsaved?.() || askToDrop()

  const TOUCHES = ['pointerdown', 'keydown', 'input']
  for (const name of TOUCHES) document.addEventListener(name, touched, true)
  onScopeDispose(() => {
    for (const name of TOUCHES) document.removeEventListener(name, touched, true)
    page.hasUnsaved = page.askToLeave = undefined
  })

  /* ---- the stored record ---- */

  let stored: Stored<Draft> | undefined
  /** Why it can't be had any more. */
  const lost = ref<string>()
  const gone = computed(() => lost.value ?? ((!busy.value && options.gone?.()) || undefined))
  /** Where others have changed what the user has changed, too: the draft with theirs, or with the user's after a swap. */
  const otherVersion = ref<Draft>()
  const swapVersions = () => void ([draft.value, otherVersion.value] = [otherVersion.value!, draft.value])

  /** How often others have changed what the user has changed, too. */
  let clashes = 0

  /** The user's changes stay, on top of the record as it is now. */
  function take(now: Stored<Draft>): void {
    stored = deepClone(now)
    const fresh = overEmpty(options.empty(), now)
    const [empty, parts] = whole === true ? [undefined, []] : [options.empty(), whole]
    function merge(before: Draft, changed: Draft, into: Draft, isUnchanged = isSame): Draft {
      const merged = deepClone(withChanges(before, changed, into, empty, rowsBy, isUnchanged))
      for (const part of parts) {
        const [old, now] = [before, changed].map((one) => part.map((field) => fieldOf(one, field)))
        if (!isUnchanged(old, now)) part.forEach((field, at) => setField(merged, field, deepClone(now[at])))
      }
      return merged
    }
    const mine = merge(baseline, draft.value, fresh)
    const theirs = merge(filled, fresh, mine, isAsBefore)
    if (!isAsBefore(mine, theirs)) {
      clashes++
      otherVersion.value = theirs
    } else if (otherVersion.value) otherVersion.value = merge(baseline, otherVersion.value, fresh)
    if (!isSame(draft.value, mine)) draft.value = mine
    baseline = filled = deepClone(fresh)
  }

  async function fetchRecord(): Promise<void> {
    if (!options.load) return
    try {
      take(await options.load())
      lost.value = undefined
      ready.value = true
    } catch (error) {
      if (isRefusal(error)) lost.value = (error as { message?: string }).message || '内容不存在'
      throw error
    }
  }
  let loading: Promise<void> | undefined
  const load = () => (loading ??= fetchRecord().finally(() => (loading = undefined)))
  void load()
  onOutdated(load, () => [stored, gone.value])

  /* ---- sending ---- */

  function findFault(deed?: string, checked = draft.value): Fault | undefined {
    if (!ready.value) {
      void load()
      return { text: '内容还未加载完成，请稍后重试', field: '' }
    }
    const text = options.gone?.() || fields.fault()
    return text ? { text, field: '' } : firstFault(options.check?.(checked, deed))
  }

  /** Whether it can be sent; the user is told what speaks against it. */
  function passes(deed?: string, checked?: Draft): boolean {
    fault.value = findFault(deed, checked)
    const { text, field } = fault.value ?? {}
    if (field) options.show?.(field)
    if (text) $toast(text)
    return !fault.value
  }

  /** The stored record with the user's changes, unless they have to see first what others have made of it. */
  function overStored(tap: Tap<Draft>, deed?: string): Draft | undefined {
    const hasChanged = !isAsBefore(tap.about, options.about?.(draft.value, deed))
    if (hasChanged || clashes > tap.clashes) {
      $toast(hasChanged ? CHANGED : CLASH)
      void bringUpToDate(page)
      return undefined
    }
    const record = makes
      ? tap.tapped
      : withChanges(tap.shown, tap.tapped, stored as Draft, options.empty(), rowsBy)
    return passes(deed, overEmpty(options.empty(), record as Stored<Draft>)) ? record : undefined
  }

  /** Something new that depends on nothing is sent as it is. */
  const mayBeOutdated = !!options.load && (!makes || !!options.about || !!options.gone)
  const hasLeft = async (): Promise<boolean> => (await leaves) || !stack.includes(page)

  async function submit(deed?: string): Promise<void> {
    if (busy.value) return $toast(options.busyText)
    if (!passes(deed)) return
    busy.value = isUnsent = true
    leaves = undefined
    try {
      /** While the user is asked, the record may be loaded again. */
      const tap = {
        tapped: deepClone(draft.value),
        shown: baseline,
        about: deepClone(options.about?.(draft.value, deed)),
        clashes,
      }
      const question = typeof options.ask === 'function' ? await options.ask(tap.tapped, deed) : options.ask
      if (question && ((await hasLeft()) || !(await $toast.ask(question, options.askTitle)))) return
      if (mayBeOutdated) await load()
      if (await hasLeft()) return
      const record = mayBeOutdated ? overStored(tap, deed) : tap.tapped
      if (!record) return
      isUnsent = false
      const request = sending(options.send(record, deed))
      const answer = await (makes
        ? request.catch(lookFirst(page, makes === true ? undefined : makes))
        : request)
      settle()
      await options.sent(answer, deed)
      // Who stays goes on with what the server has made of it.
      if (!makes && stack.includes(page)) void load()
    } finally {
      busy.value = isUnsent = false
    }
  }

  return {
    draft,
    ready,
    busy,
    fault,
    gone,
    otherVersion,
    swapVersions,
    load,
    passes: (deed?: string) => passes(deed),
    submit,
    settle,
    isChanged,
    letGo,
  }
}

/** What draws a form needs of it. */
export interface Form {
  ready: Ref<boolean>
  busy: Ref<boolean>
  fault?: Ref<Fault | undefined>
  gone?: Ref<string | undefined>
  otherVersion?: Ref<object | undefined>
  swapVersions?: () => void
  load: () => Promise<unknown>
  submit: (deed?: string) => Promise<void>
  remove?: () => unknown
}
