import { onScopeDispose, ref, type Ref } from 'vue'
import { $toast } from '@/common/tools/toast'
import { sending, stack } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { useKept } from './useKept'

/** In the order in which the user is told: the first that holds is shown, and nothing is sent. */
export type Checks = [failed: unknown, message: string][]

export interface EditorOptions<Draft extends object> {
  /** A new record's draft. */
  empty: () => Draft
  /** Fetches the draft of an existing record, and what else the form needs. Until it is there, nothing can be saved. */
  load?: () => Promise<Draft>
  check?: (draft: Draft) => Checks
  /** Asked before it is sent. */
  ask?: string | ((draft: Draft) => string | undefined | Promise<string | undefined>)
  askTitle?: string
  save: (draft: Draft) => Promise<unknown>
  /** Deletes the record that is edited, after a question. */
  remove?: () => Promise<unknown>
  askRemoval?: string
  /** Shown when it is saved. */
  saved?: string
  /** In ms, from there until the page is left. */
  delay?: number
  /** Where to go then; back, unless said otherwise. */
  leave?: () => unknown
  /** Answers a tap while one is being saved. */
  busyText?: string
  /** The browser doesn't remember the draft, so a reload begins anew. */
  secret?: boolean
  /** How often the user has changed what is saved beside the draft. */
  changesBeside?: () => number
}

interface Kept<Draft> {
  draft: Draft
  before?: string
}

/**
 * A page that edits one record: `draft` is what the form binds to, `submit` checks, asks, saves, tells and leaves.
 * It is busy from the tap until the page is left. `<ZnbEditor :editor="editor">` draws the form around it.
 */
export function useEditor<Draft extends object>(options: EditorOptions<Draft>) {
  const { page, leave } = usePage()
  /** From before a reload. A choice made elsewhere needs the draft to come back to, changed or not. */
  const kept: Kept<Draft> | undefined = useKept<Kept<Draft>>('editor', (choosing) =>
    !options.secret && (choosing ? ready.value || kept : isChanged())
      ? { draft: draft.value, before }
      : undefined,
  )
  const draft = ref(kept?.draft ?? options.empty()) as Ref<Draft>
  const ready = ref(!options.load)
  const busy = ref(false)

  /* ---- what isn't saved yet ---- */

  const written = () => JSON.stringify([draft.value, options.changesBeside?.()])
  /** The draft when the user first touched the page: what has filled itself in until then isn't theirs. */
  let before: string | undefined = kept?.before
  const touched = () => void (ready.value && (before ??= written()))
  const isChanged = () => before !== undefined && before !== written()

  page.hasUnsaved = isChanged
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
    ready.value = true
  }
  void load()

  async function submit(): Promise<void> {
    if (busy.value) return $toast(options.busyText)
    if (!ready.value) {
      void load()
      return $toast('内容还未加载完成，请稍后重试')
    }
    const failed = options.check?.(draft.value).find(([failed]) => failed)
    if (failed) return $toast(failed[1])
    busy.value = true
    try {
      const question = typeof options.ask === 'function' ? await options.ask(draft.value) : options.ask
      if (question && !(await $toast.ask(question, options.askTitle))) return
      await sending(options.save(draft.value))
      before = written()
      $toast(options.saved ?? '保存成功')
      if (!stack.includes(page)) return // the user has left meanwhile
      await new Promise((resolve) => setTimeout(resolve, options.delay ?? 500))
      await leave(options.leave)
    } finally {
      busy.value = false
    }
  }

  const remove =
    options.remove &&
    (() => $toast.confirm(options.askRemoval ?? '是否确认删除？', removeAndLeave, options.askTitle))
  async function removeAndLeave(): Promise<void> {
    await options.remove!()
    before = written()
    $toast(options.saved || '删除成功')
    setTimeout(() => void leave(options.leave), options.delay ?? 500)
  }

  return { draft, ready, busy, load, submit, remove }
}

export type Editor = Pick<ReturnType<typeof useEditor>, 'ready' | 'busy' | 'load' | 'submit' | 'remove'>
