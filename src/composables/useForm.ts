import { onScopeDispose, ref, type Ref } from 'vue'
import { isRefusal } from '@/common/api/refusal'
import { $toast } from '@/common/tools/toast'
import { deepClone } from '@/common/tools/utils'
import { askToDrop } from '@/actions/askToDrop'
import { sending } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { useFields } from './formFields'
import { onOutdated } from './onReturn'
import { useKept } from './useKept'

/** In the order in which the user is told: the first that holds is shown, and nothing is sent. */
export type Checks = [failed: unknown, message: string][]

export interface DraftOptions<Draft extends object> {
  /** A new record's draft. */
  empty: () => Draft
  /** Fetches the draft of an existing record, and what else the form needs. Until it is there, nothing can be sent. */
  load?: () => Promise<Draft>
  check?: (draft: Draft) => Checks
  /** Asked before it is sent. */
  ask?: string | ((draft: Draft) => string | undefined | Promise<string | undefined>)
  askTitle?: string
  /** Answers a tap while one is under way. */
  busyText?: string
  /** The browser doesn't remember the draft, so a reload begins anew. */
  secret?: boolean
  /** How often the user has changed what is sent beside the draft. */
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
}

const isSame = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other)

/**
 * A page with something to fill in and to send: `draft` is what its fields bind to, `submit` checks, asks, sends, and goes
 * on with `sent`. It is busy from the tap until then; whoever goes back with something written is asked first.
 * `<ZnbEditor :editor="form">` draws it. For a page that saves a record, says so and leaves, there is `useEditor`.
 */
export function useForm<Draft extends object, Sent>(options: FormOptions<Draft, Sent>) {
  const { page } = usePage()
  /** From before a reload. A choice made elsewhere needs the draft to come back to, changed or not. */
  const kept: Kept<Draft> | undefined = useKept<Kept<Draft>>('editor', (choosing) =>
    !options.secret && (choosing ? ready.value || kept : isChanged())
      ? { draft: draft.value, before }
      : undefined,
  )
  const draft = ref(kept?.draft ?? options.empty()) as Ref<Draft>
  const ready = ref(!options.load)
  const busy = ref(false)
  /** As it was fetched, and what stood beside it then. */
  let came: { draft: Partial<Draft>; beside?: number } = { draft: {} }
  /** Why there is nothing left to send. */
  const gone = ref<string>()
  /** Why nothing was sent at the last try. */
  const fault = ref<string>()
  const fields = useFields()

  /* ---- what isn't sent yet ---- */

  const written = () => JSON.stringify([draft.value, options.changesBeside?.()])
  /** The draft when the user first touched the page: what has filled itself in until then isn't theirs. */
  let before: string | undefined = kept?.before
  const touched = () => void (ready.value && (before ??= written()))
  const isChanged = () => before !== undefined && before !== written()
  /** From here on, nothing of it is lost by leaving. */
  const settle = () => void (before = written())

  page.hasUnsaved = () => !gone.value && (isChanged() || !!fields.fault())
  /** Before something else takes the place of what is written: whether the user lets it go. */
  const letGo = async (): Promise<boolean> => !page.hasUnsaved?.() || askToDrop()

  const TOUCHES = ['pointerdown', 'keydown', 'input']
  for (const name of TOUCHES) document.addEventListener(name, touched, true)
  onScopeDispose(() => {
    for (const name of TOUCHES) document.removeEventListener(name, touched, true)
    page.hasUnsaved = undefined
  })

  let loading: Promise<void> | undefined
  /** Fetches the record, unless it is already there or on its way. */
  const load = (): Promise<void> =>
    (loading ??= fetchDraft().finally(() => {
      loading = undefined
    }))
  async function fetchDraft(): Promise<void> {
    if (ready.value) return
    const loaded = await options.load!()
    // What else the form shows has come with it.
    if (!kept) draft.value = loaded
    came = { draft: deepClone(loaded), beside: options.changesBeside?.() }
    ready.value = true
  }
  void load()

  /* ---- when the other side was quicker ---- */

  /** What the user has written stays, everything else comes up to date. */
  async function update(): Promise<void> {
    if (!ready.value || options.changesBeside?.() !== came.beside) return
    try {
      const now = await options.load!()
      const isMine = ([name, value]: [string, unknown]) => !isSame(value, came.draft[name as keyof Draft])
      const wasChanged = isChanged()
      draft.value = { ...now, ...Object.fromEntries(Object.entries(draft.value).filter(isMine)) }
      if (before && !wasChanged) settle()
      came.draft = deepClone(now)
      gone.value = undefined
    } catch (error) {
      if (isRefusal(error)) gone.value = (error as { message?: string }).message || '内容不存在'
      throw error
    }
  }
  if (options.load) onOutdated(update, () => [came.draft, gone.value])

  function findFault(): string | undefined {
    if (!ready.value) {
      void load()
      return '内容还未加载完成，请稍后重试'
    }
    return fields.fault() ?? options.check?.(draft.value).find(([failed]) => failed)?.[1]
  }

  async function submit(): Promise<void> {
    if (busy.value) return $toast(options.busyText)
    fault.value = findFault()
    if (fault.value) return $toast(fault.value)
    busy.value = true
    try {
      const question = typeof options.ask === 'function' ? await options.ask(draft.value) : options.ask
      if (question && !(await $toast.ask(question, options.askTitle))) return
      const answer = await sending(options.send(draft.value))
      settle()
      await options.sent(answer)
    } finally {
      busy.value = false
    }
  }

  return { draft, ready, busy, fault, gone, load, submit, settle, letGo }
}

/** What draws a form needs of it. */
export interface Form {
  ready: Ref<boolean>
  busy: Ref<boolean>
  fault?: Ref<string | undefined>
  gone?: Ref<string | undefined>
  load: () => Promise<void>
  submit: () => Promise<void>
  remove?: () => unknown
}
