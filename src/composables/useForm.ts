import { computed, onScopeDispose, ref, type Ref } from 'vue'
import { isRefusal } from '@/common/api/refusal'
import { mergeChanges, overEmpty } from '@/common/tools/draft'
import { $toast } from '@/common/tools/toast'
import { deepClone } from '@/common/tools/utils'
import { askToDrop } from '@/actions/askToDrop'
import { sending, stack } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { suspectDone, type Place } from '@/store/lasting'
import { useFields } from './formFields'
import { onOutdated } from './onReturn'
import { useKept } from './useKept'

/**
 * In the order in which the user is told: the first that holds is shown, and nothing is sent. `field` is what it is about:
 * the element with that `data-field` comes into sight. Rows that the message calls by their label are found without.
 */
export type Checks = [failed: unknown, message: string, field?: string][]

/** Why something can't be sent as it is. With an empty `field`, it is about none. */
export interface Fault {
  text: string
  field?: string
}

export function firstFault(checks: Checks = []): Fault | undefined {
  const [, text, field] = checks.find(([failed]) => failed) ?? []
  return text === undefined ? undefined : { text, field }
}

/** For what is sent without a form: `if (tellFault(checks)) return` */
export function tellFault(checks?: Checks): boolean {
  const fault = firstFault(checks)
  if (fault) $toast(fault.text)
  return !!fault
}

export interface DraftOptions<Draft extends object> {
  /** A new record's draft. */
  empty: () => Draft
  /**
   * Fetches the draft of an existing record, and what else the form needs. Until it is there, nothing can be sent. What
   * the record doesn't say is as in `empty`.
   */
  load?: () => Promise<Partial<Draft>>
  check?: (draft: Draft) => Checks
  /** Opens the tab on which a field is that has to be mended. */
  show?: (field: string) => unknown
  /** Asked before it is sent. */
  ask?: string | ((draft: Draft) => string | undefined | Promise<string | undefined>)
  askTitle?: string
  /** Why there is nothing left to do, by what the page shows. Counts once others were quicker. */
  gone?: () => string | false | undefined
  /** Answers a tap while one is under way. */
  busyText?: string
  /**
   * A new record comes of it, and of a second try another: when no answer has come, the user is told to look first, there or
   * on the page below.
   */
  makes?: boolean | Place
  /** The browser doesn't remember the draft, so a reload begins anew. */
  secret?: boolean
  /**
   * What others have changed since the record was opened is taken in before it is sent, and the user is asked before their
   * text takes the place of another's. So do all editors of records that exist. A function says what of the draft is saved.
   */
  shared?: boolean | ((draft: Draft) => unknown)
  /** How often the user has changed what is sent beside the draft; `load` keeps it, too. */
  changesBeside?: () => number
}

export interface FormOptions<Draft extends object, Sent> extends DraftOptions<Draft> {
  send: (draft: Draft) => Promise<Sent>
  /** What comes then: the form is busy until it has ended. Who has left meanwhile gets here all the same. */
  sent: (answer: Sent) => unknown
}

interface Kept<Draft> {
  draft: Draft
  before?: string
  /** The record that was edited. */
  record?: Draft
}

const CLASH = '内容已在别处更新，您填写的已保留，请核对后再保存'
const REPLACES = '内容已在别处修改，保存会覆盖这些修改，是否继续？'

/**
 * A page with something to fill in and to send: `draft` is what its fields bind to, `submit` checks, asks, sends, and goes
 * on with `sent`. It is busy from the tap until then; whoever goes back with something written is asked first. So the draft
 * holds what is sent and no more: which tab is open isn't in it.
 * `<ZnbEditor :editor="form">` draws it. For a page that saves a record, says so and leaves, there is `useEditor`.
 */
export function useForm<Draft extends object, Sent>(options: FormOptions<Draft, Sent>) {
  const { page, onTop } = usePage()
  /** From before a reload. A choice made elsewhere needs the draft to come back to, changed or not. */
  const kept: Kept<Draft> | undefined = useKept<Kept<Draft>>('editor', (choosing) =>
    !options.secret && (choosing ? ready.value || kept : isChanged())
      ? { draft: draft.value, before, record }
      : undefined,
  )
  const draft = ref(kept?.draft ?? options.empty()) as Ref<Draft>
  const ready = ref(!options.load)
  const busy = ref(false)
  /** The record as it came last. */
  let record: Draft | undefined = kept?.record
  /** Why the record can't be had any more. */
  const lost = ref<string>()
  const overtaken = ref(false)
  const gone = computed(() => lost.value ?? ((overtaken.value && options.gone?.()) || undefined))
  /** Why nothing was sent at the last try. */
  const fault = ref<Fault>()
  const fields = useFields()

  /* ---- what isn't sent yet ---- */

  const written = () => JSON.stringify([draft.value, options.changesBeside?.()])
  /** The draft when the user first touched the page: what has filled itself in until then isn't theirs. */
  let before: string | undefined = kept?.before
  const touched = () => void (ready.value && (before ??= written()))
  const isChanged = () => before !== undefined && before !== written()
  /** From here on, nothing of it is lost by leaving. */
  function settle(): void {
    before = written()
    record &&= deepClone(draft.value)
  }

  page.hasUnsaved = () => !gone.value && (isChanged() || !!fields.fault())
  /** Before something else takes the place of what is written: whether the user lets it go. */
  const letGo = async (): Promise<boolean> => !page.hasUnsaved?.() || askToDrop()

  const TOUCHES = ['pointerdown', 'keydown', 'input']
  for (const name of TOUCHES) document.addEventListener(name, touched, true)
  onScopeDispose(() => {
    for (const name of TOUCHES) document.removeEventListener(name, touched, true)
    page.hasUnsaved = undefined
  })

  /** What the user has written stays, everything else is as in the record. Tells whether somebody else has changed the same. */
  function take(loaded: Partial<Draft>): boolean {
    const now = overEmpty(options.empty(), loaded)
    const wasChanged = isChanged()
    let clashes = false
    if (record) draft.value = mergeChanges(record, draft.value, now, () => (clashes = true))
    else if (!kept) draft.value = now
    if (before && !wasChanged) before = written()
    record = deepClone(now)
    return clashes
  }

  let loading: Promise<void> | undefined
  /** Fetches the record, unless it is already there or on its way. */
  const load = (): Promise<void> =>
    (loading ??= fetchDraft().finally(() => {
      loading = undefined
    }))
  async function fetchDraft(): Promise<void> {
    if (ready.value) return
    if (take(await options.load!())) $toast(CLASH)
    ready.value = true
  }
  void load()

  /* ---- when others edit the same ---- */

  const savedText = (draft?: Draft) =>
    JSON.stringify(typeof options.shared === 'function' && draft ? options.shared(draft) : draft)
  async function mayReplace(load: () => Promise<Partial<Draft>>): Promise<boolean> {
    const opened = record
    const now = await load()
    await onTop() // requests are made on behalf of whoever the page on screen acts for
    const clashes = take(now)
    if (savedText(opened) === savedText(record)) return true
    overtaken.value = true
    if (gone.value) return false
    if (!clashes || (await $toast.ask(REPLACES))) return passes()
    record = opened
    return false
  }

  /* ---- when the other side was quicker ---- */

  async function update(): Promise<void> {
    overtaken.value = true
    if (!options.load || !ready.value) return
    try {
      take(await options.load())
      lost.value = undefined
    } catch (error) {
      if (isRefusal(error)) lost.value = (error as { message?: string }).message || '内容不存在'
      throw error
    }
  }
  onOutdated(update, () => [record, gone.value])

  function findFault(): Fault | undefined {
    if (!ready.value) {
      void load()
      return { text: '内容还未加载完成，请稍后重试', field: '' }
    }
    const text = fields.fault()
    return text ? { text, field: '' } : firstFault(options.check?.(draft.value))
  }

  /** Whether it can be sent; the user is told what speaks against it. */
  function passes(): boolean {
    fault.value = findFault()
    const { text, field } = fault.value ?? {}
    if (field) options.show?.(field)
    if (text) $toast(text)
    return !fault.value
  }

  async function send(): Promise<Sent> {
    try {
      return await options.send(draft.value)
    } catch (error) {
      const { makes } = options
      if (makes) suspectDone(error, page, makes === true ? undefined : makes)
      throw error
    }
  }

  async function submit(): Promise<void> {
    if (busy.value) return $toast(options.busyText)
    if (!passes()) return
    busy.value = true
    try {
      const question = typeof options.ask === 'function' ? await options.ask(draft.value) : options.ask
      if (question && !(await $toast.ask(question, options.askTitle))) return
      if (options.shared && options.load && !(await mayReplace(options.load))) return
      const answer = await sending(send())
      settle()
      await options.sent(answer)
      // Who stays goes on with what the server has made of it.
      if (options.shared && options.load && stack.includes(page)) void options.load().then(take)
    } finally {
      busy.value = false
    }
  }

  return { draft, ready, busy, fault, gone, load, passes, submit, settle, letGo }
}

/** What draws a form needs of it. */
export interface Form {
  ready: Ref<boolean>
  busy: Ref<boolean>
  fault?: Ref<Fault | undefined>
  gone?: Ref<string | undefined>
  load: () => Promise<void>
  submit: () => Promise<void>
  remove?: () => unknown
}
