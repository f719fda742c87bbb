import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { $toast } from '@/common/tools/toast'
import { keep } from '@/platform/pages'
import { usePage } from '@/platform/usePage'

/** In the order in which the user is told: the first that holds is shown, and nothing is sent. */
export type Checks = [failed: unknown, message: string][]

export interface EditorOptions<Draft extends object> {
  /** A new record's draft. */
  empty: () => Draft
  /** Fetches the draft of an existing record. Until it is there, nothing can be saved. */
  load?: () => Promise<Draft>
  check?: (draft: Draft) => Checks
  /** Asked before it is sent. */
  ask?: string | ((draft: Draft) => string | undefined)
  askTitle?: string
  save: (draft: Draft) => Promise<unknown>
  /** Deletes the record that is edited, after a question. */
  remove?: () => Promise<unknown>
  /** Shown when it is saved. */
  saved?: string
  /** What is typed outlives a reload of the browser at any time, not only while something is chosen elsewhere. */
  lasting?: boolean
  /** In ms, from there until the page is left. */
  delay?: number
  /** Where to go then; back, unless said otherwise. */
  leave?: () => unknown
  /** Answers a tap while one is being saved. */
  busyText?: string
}

/**
 * A page that edits one record: `draft` is what the form binds to, `submit` checks, asks, saves, tells and leaves.
 * It is busy from the tap until the page is left. `<ZnbEditor :editor="editor">` draws the form around it.
 */
export function useEditor<Draft extends object>(options: EditorOptions<Draft>) {
  const { page, leave } = usePage()
  /** From before a reload, while the user was choosing something on another page. */
  const kept = page.kept.draft as Draft | undefined
  const draft = ref(kept ?? options.empty()) as Ref<Draft>
  const ready = ref(!options.load || !!kept)
  const busy = ref(false)
  let isSaved = false
  const keepDraft = () => void (ready.value && !isSaved && keep(page, 'draft', draft.value))
  page.events.on('pick', keepDraft)
  page.events.on('show', () => page.kept.draft && keep(page, 'draft'))
  if (options.lasting) {
    let timer: ReturnType<typeof setTimeout>
    const keepSoon = () => {
      clearTimeout(timer)
      timer = setTimeout(keepDraft, 300)
    }
    watch(draft, keepSoon, { deep: true })
    page.events.on('show', keepSoon)
    onScopeDispose(() => clearTimeout(timer))
  }

  let loading: Promise<void> | undefined
  /** Fetches the record, unless it is already there or on its way. */
  const load = (): Promise<void> =>
    (loading ??= fetchDraft().finally(() => {
      loading = undefined
    }))
  async function fetchDraft(): Promise<void> {
    if (ready.value) return
    draft.value = await options.load!()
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
      const question = typeof options.ask === 'function' ? options.ask(draft.value) : options.ask
      if (question && !(await $toast.ask(question, options.askTitle))) return
      await options.save(draft.value)
      isSaved = true
      $toast(options.saved ?? '保存成功')
      await new Promise((resolve) => setTimeout(resolve, options.delay ?? 500))
      await leave(options.leave)
    } finally {
      busy.value = false
    }
  }

  const remove = options.remove && (() => $toast.confirm('是否确认删除？', removeAndLeave))
  async function removeAndLeave(): Promise<void> {
    await options.remove!()
    $toast(options.saved ?? '删除成功')
    setTimeout(() => void leave(options.leave), options.delay ?? 500)
  }

  return { draft, ready, busy, load, submit, remove }
}

export type Editor = Pick<ReturnType<typeof useEditor>, 'ready' | 'busy' | 'load' | 'submit' | 'remove'>
