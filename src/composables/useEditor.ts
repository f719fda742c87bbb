import { $toast } from '@/common/tools/toast'
import { stack } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { useForm, type DraftOptions } from './useForm'

export type { Checks } from './useForm'

export interface EditorOptions<Draft extends object> extends DraftOptions<Draft> {
  save: (draft: Draft) => Promise<unknown>
  /** Deletes the record that is edited, after a question. */
  remove?: () => Promise<unknown>
  askRemoval?: string
  /** Shown when it is saved; nothing for an empty text. */
  saved?: string | (() => string)
  /** The same when the record is deleted. */
  removed?: string
  /** In ms, from there until the page is left. */
  delay?: number
  /** Where to go then; back, unless said otherwise. */
  leave?: () => unknown
}

/**
 * A page that edits one record: a form (`useForm`) that saves it, says so and leaves. `<ZnbEditor :editor="editor">` draws
 * it. The record is fetched with `getExisting`, so that nothing is saved over one that didn't come, and again before it is saved
 * (`shared`). Without `load` it is a new one (`makes`), unless said otherwise.
 */
export function useEditor<Draft extends object>(options: EditorOptions<Draft>) {
  const { page, leave } = usePage()

  const said = () => (typeof options.saved === 'function' ? options.saved() : options.saved)

  async function sayAndLeave(saved: string): Promise<void> {
    $toast(saved)
    if (!stack.includes(page)) return // the user has left meanwhile
    await new Promise((resolve) => setTimeout(resolve, options.delay ?? 500))
    await leave(options.leave)
  }

  const form = useForm<Draft, unknown>({
    makes: !options.load,
    shared: !options.makes,
    ...options,
    send: options.save,
    sent: () => sayAndLeave(said() ?? '保存成功'),
  })

  const remove =
    options.remove &&
    (() => $toast.confirm(options.askRemoval ?? '是否确认删除？', removeAndLeave, options.askTitle))
  async function removeAndLeave(): Promise<void> {
    await options.remove!()
    form.settle()
    void sayAndLeave(options.removed ?? (said() || '删除成功'))
  }

  return { ...form, remove }
}
